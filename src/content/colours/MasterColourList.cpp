#include "content/colours/MasterColourList.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void MasterColourList::MasterColour::Describe(engine::TypeBuilder<MasterColour>& type)
{
    type.Field("m_key", &MasterColour::m_key)
        .Field("m_colour", &MasterColour::m_colour)
        .Field("m_overrideAlpha", &MasterColour::m_overrideAlpha);
}

void MasterColourList::Describe(engine::TypeBuilder<MasterColourList>& type)
{
    type.Field("m_masterColours", &MasterColourList::m_masterColours);
}

MasterColourList::MasterColour MasterColourList::GetColour(std::string_view key) const
{
    const auto found = std::ranges::find(m_masterColours, key, &MasterColour::m_key);
    if (found != m_masterColours.end())
        return *found;
    engine::Log::Warning("Couldn't find Master Colour: " + std::string(key));
    return {"", engine::Colour(1.0f, 0.0f, 1.0f)};
}
