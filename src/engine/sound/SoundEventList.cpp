/*
 * Keeps one list of event names for the whole program, to which a component adds its names when
 * enabled and from which it takes them when disabled.
 */
#include "engine/sound/SoundEventList.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void SoundEventList::Describe(TypeBuilder<SoundEventList>& type)
{
    type.Field("eventNames", &SoundEventList::m_eventNames);
}

std::vector<std::string>& SoundEventList::Registered()
{
    // The first entry is taken from the start, so added names begin at 1 and 0 can mean unknown.
    static std::vector<std::string> names{""};
    return names;
}

int SoundEventList::PositionOf(std::string_view name)
{
    const std::vector<std::string>& names = Registered();
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? 0 : static_cast<int>(found - names.begin());
}

void SoundEventList::OnEnable()
{
    for (const std::string& name : m_eventNames)
        if (PositionOf(name) == 0)
            Registered().push_back(name);
}

void SoundEventList::OnDisable()
{
    std::vector<std::string>& names = Registered();
    // Erasing moves later names down by one, so each position is looked up anew.
    for (const std::string& name : m_eventNames)
        if (const int position = PositionOf(name); position > 0)
            names.erase(names.begin() + position);
}

} // namespace engine
