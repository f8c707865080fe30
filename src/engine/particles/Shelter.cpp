/*
 * Keeps the list of enabled shelters that weather particle systems test their particles against.
 */
#include "engine/particles/Shelter.h"

#include <vector>

namespace engine
{

namespace
{

std::vector<Shelter*>& EnabledShelters()
{
    static std::vector<Shelter*> shelters;
    return shelters;
}

} // namespace

// The span holds only until the next shelter is enabled or disabled.
std::span<Shelter* const> Shelter::All()
{
    return EnabledShelters();
}

void Shelter::OnEnable()
{
    EnabledShelters().push_back(this);
}

void Shelter::OnDisable()
{
    std::erase(EnabledShelters(), this);
}

} // namespace engine
