#pragma once

#include <algorithm>
#include <string>
#include <vector>

/// What the lists of named places have in common. A place has an `ID`.
namespace PlaceLists
{

/// In place of the first of its name, else at the end.
template <typename Place>
void Put(std::vector<Place>& places, Place place)
{
    const auto found = std::ranges::find(places, place.ID, &Place::ID);
    (found != places.end() ? *found : places.emplace_back()) = std::move(place);
}

template <typename Place>
std::vector<std::string> Names(const std::vector<Place>& places)
{
    std::vector<std::string> names;
    for (const Place& place : places)
        names.push_back(place.ID);
    return names;
}

} // namespace PlaceLists
