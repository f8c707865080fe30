/*
 * Builds the texts that tell one event track's stored values from another's, by track number or
 * track name.
 */
#include "utils/EventTracks.h"

#include "profile/ProfileKeys.h"

std::string ExtensionMethods::GetModeBasedProfileValue(EventTrackType track, std::string_view value)
{
    return std::string(value) + '_' + std::to_string(static_cast<int>(track));
}

std::string ExtensionMethods::EventTrackKey::operator()(EventTrackType track) const
{
    // Side stories left out of the count share the blank key, with no track number added.
    if (track == EventTrackType::SideStory && m_sideStories == SideStories::DoNotCount)
        return std::string(ProfileKeys::BlankValue);
    return GetModeBasedProfileValue(track, m_value);
}

std::string ExtensionMethods::EventTrackCloudKeyPostfix(EventTrackType track)
{
    return base::EnumToText(track);
}
