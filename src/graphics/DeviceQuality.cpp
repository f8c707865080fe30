/*
 * Maps a quality setting to the engine's level by name, remembers it, and stores or restores the
 * player's choice through the preferences.
 */
#include "graphics/DeviceQuality.h"

#include "engine/assets/Preferences.h"
#include "engine/picture/PictureQuality.h"

#include <algorithm>

namespace
{

constexpr std::string_view ChosenQualityKey = "QualitySetting";

} // namespace

void DeviceQuality::ApplyQualitySetting(QualitySetting quality)
{
    const std::vector<std::string>& names = engine::QualityLevels::Names();
    const auto level = std::ranges::find(names, GetKrellQualityFromQualitySetting(quality));
    if (level == names.end())
        return;
    engine::QualityLevels::Select(static_cast<int>(level - names.begin()));
    // Set only after a level was found, so an unknown name leaves the former setting in place.
    m_currentQualitySetting = quality;
}

void DeviceQuality::SaveProfileQuality() const
{
    // Stored as a number, so reordering QualitySetting would change what saved choices mean.
    engine::Preferences::SetInt(ChosenQualityKey, static_cast<int>(m_currentQualitySetting));
}

void DeviceQuality::LoadAndApplyProfileQuality()
{
    // Nothing saved gives −1, which fails the range test and leaves the present quality.
    const auto chosen = static_cast<QualitySetting>(engine::Preferences::GetInt(ChosenQualityKey, -1));
    if (chosen >= QualitySetting::Low && chosen <= QualitySetting::Max)
        ApplyQualitySetting(chosen);
}
