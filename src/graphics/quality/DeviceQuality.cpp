/*
 * Turns a QualitySetting into an engine quality level plus terrain, fog, focus, shader and frame
 * rate values, and tells listeners. Default, saved and stepped choices all go through
 * ApplyQualitySetting, which selects the level, copies the matching row of Tiers and raises
 * OnQualitySettingChanged. A saved or loaded choice sets m_qualityIsOverridden, which keeps
 * ApplyTunedQualitySetting from replacing it. The shadow and menu methods write straight to the
 * engine's picture settings.
 */
#include "graphics/quality/DeviceQuality.h"

#include "core/log/Log2.h"
#include "engine/assets/Preferences.h"
#include "engine/picture/Picture.h"
#include "engine/picture/PictureQuality.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <array>

using engine::Picture;
using engine::QualityLevels;
using Phase = UIManager::IntendedPhase;

namespace
{

constexpr std::string_view ChosenQualityKey = "QualitySetting";
constexpr int Qualities = 4;
constexpr int LampsInMenus = 4;
constexpr float ShadowDistanceInMenus = 10.0f; // metres

struct Tier
{
    const char* krellQuality;
    float terrainDetailDensity;
    float terrainPixelError;
    int terrainMaximumLod;
    DeviceQuality::ShaderLodLevel shaderLod;
    DeviceQuality::FogMode fog;
    DeviceQuality::DOFMode depthOfField;
    float shadowDistance; // metres, in a run
};

using enum DeviceQuality::ShaderLodLevel;
using Fog = DeviceQuality::FogMode;
using Focus = DeviceQuality::DOFMode;
// TierOf indexes this by the setting's number, so the rows must stay in the order of
// QualitySetting. The last two differ only in the engine level they name.
constexpr std::array<Tier, Qualities> Tiers = {{
    {"Good", 0.2f, 20.0f, 2, LodLow, Fog::Basic, Focus::Low, 45.0f},
    {"Beautiful", 0.6f, 10.0f, 1, LodMedium, Fog::Volumetric, Focus::Low, 45.0f},
    {"Fantastic", 1.0f, 5.0f, 0, LodHigh, Fog::Volumetric, Focus::High, 60.0f},
    {"Max", 1.0f, 5.0f, 0, LodHigh, Fog::Volumetric, Focus::High, 60.0f},
}};

// Null for any value outside Low to Max, which is how LoadAndApplyProfileQuality rejects a stored
// number.
const Tier* TierOf(QualitySetting quality)
{
    return quality >= QualitySetting::Low && quality <= QualitySetting::Max ? &Tiers[static_cast<size_t>(quality)]
                                                                            : nullptr;
}

Phase IntendedPhase()
{
    const auto game = GameContext::Instance();
    return game && game->UIManager ? game->UIManager->GetIntendedPhase() : Phase::Unset;
}

} // namespace

DeviceQuality::DeviceQuality()
{
    // Only passes on the members' initial values. ApplyQualitySetting would call the virtual
    // WantedFrameRate, which does not reach a subclass from this constructor.
    NotifyQualitySettingsChanged();
}

const char* DeviceQuality::GetKrellQualityFromQualitySetting(QualitySetting quality)
{
    const Tier* tier = TierOf(quality);
    return tier ? tier->krellQuality : "Fantastic";
}

// What there is to set

void DeviceQuality::SetQualityFogMode(FogMode mode)
{
    m_fogMode = mode;
    NotifyQualitySettingsChanged();
}

void DeviceQuality::SetQualityDOFMode(DOFMode mode)
{
    m_dofMode = mode;
    NotifyQualitySettingsChanged();
}

void DeviceQuality::SetShaderLODLevel(ShaderLodLevel level)
{
    m_shaderLodLevel = level;
    NotifyQualitySettingsChanged();
}

void DeviceQuality::SetQualityFrameRate(TargetFrameRate rate)
{
    m_targetFrameRate = rate;
    NotifyQualitySettingsChanged();
}

void DeviceQuality::NotifyQualitySettingsChanged()
{
    engine::Time::SetTargetFrameRate(static_cast<int>(m_targetFrameRate));
    // DeviceDefault waits for the display; a fixed rate such as FPS30 turns the waiting off.
    Picture::Quality().waitsForDisplay = m_targetFrameRate == TargetFrameRate::DeviceDefault;
    OnQualitySettingChanged.Raise(*this);
}

void DeviceQuality::ApplyQualitySetting(QualitySetting quality)
{
    const char* name = GetKrellQualityFromQualitySetting(quality);
    const std::vector<std::string>& names = QualityLevels::Names();
    const auto level = std::ranges::find(names, name);
    if (level == names.end())
        return;
    QualityLevels::Select(static_cast<int>(level - names.begin()));
    // Read after Select, so that they belong to the new level. SetMenuSpecificQuality writes over
    // the engine's texture limit and lamps and needs these two to restore them.
    m_masterTextureLimitDefault = Picture::Quality().textureLimit;
    m_pixelLightCountDefault = Picture::Quality().lamps;
    m_lodBias = Picture::Quality().lodBias;
    // Must be set before ApplyPlatformQualityChanges, which finds its tier by it. Listeners are
    // told last, when all the values agree.
    m_currentQualitySetting = quality;
    ApplyPlatformQualityChanges();
    NotifyQualitySettingsChanged();
    Log2::Log(LogLevel::Info, Log2::Platform, "Quality setting set to ({0}:{1})", base::EnumToText(quality), name);
}

void DeviceQuality::ApplyPlatformQualityChanges()
{
    // Without a tier these values stay as they were, although the engine's level has been changed
    // to the fallback name.
    if (const Tier* tier = TierOf(m_currentQualitySetting))
    {
        TerrainDetailObjectDensityMultiplier = tier->terrainDetailDensity;
        TerrainHeightMapPixelError = tier->terrainPixelError;
        TerrainHeightMapMaximumLOD = tier->terrainMaximumLod;
        m_fogMode = tier->fog;
        m_dofMode = tier->depthOfField;
        m_shaderLodLevel = tier->shaderLod;
    }
    // The base WantedFrameRate returns the present rate and so keeps it; a subclass's answer
    // replaces whatever SetQualityFrameRate had set.
    m_targetFrameRate = WantedFrameRate();
}

void DeviceQuality::IncrementQualityLevel()
{
    // Wraps round at the top: (3 + 1) % 4 = 0.
    ApplyQualitySetting(static_cast<QualitySetting>((static_cast<int>(m_currentQualitySetting) + 1) % Qualities));
}

void DeviceQuality::DecrementQualityLevel()
{
    const int next = static_cast<int>(m_currentQualitySetting) - 1;
    ApplyQualitySetting(next < 0 ? QualitySetting::Max : static_cast<QualitySetting>(next));
}

// The player's choice

void DeviceQuality::SaveProfileQuality()
{
    Log2::Log(LogLevel::Info, Log2::Platform, "Saving Quality Setting {0} to Player Profile",
              base::EnumToText(m_currentQualitySetting));
    engine::Preferences::SetInt(ChosenQualityKey, static_cast<int>(m_currentQualitySetting));
    m_qualityIsOverridden = true;
}

void DeviceQuality::LoadAndApplyProfileQuality()
{
    // A missing entry reads as −1, which has no tier, so m_qualityIsOverridden stays as it is and
    // a default can still be applied.
    const auto chosen = static_cast<QualitySetting>(engine::Preferences::GetInt(ChosenQualityKey, -1));
    if (!TierOf(chosen))
        return;
    Log2::Log(LogLevel::Info, Log2::Platform, "Applying Quality Setting {0} from Player Profile",
              base::EnumToText(chosen));
    ApplyQualitySetting(chosen);
    m_qualityIsOverridden = true;
}

void DeviceQuality::ApplyTunedQualitySetting()
{
    if (!m_qualityIsOverridden)
        ApplyDefaultQualitySetting();
}

// What depends on where the player is

float DeviceQuality::GetCappedScaleByHeight(float settingScale, int heightCap) const
{
    // The smallest of the three wins. With a setting of 0.7 and a cap of 720, a screen 1440 high
    // gives 720 / 1440 = 0.5; one 600 high gives 1.2, so 0.7 stands. The 1.0 rules out enlarging.
    return std::min({static_cast<float>(heightCap) / static_cast<float>(GetNativeScreenHeight()), settingScale, 1.0f});
}

bool DeviceQuality::SupportsColourGrading() const
{
    // Every device has it in a run; in menus, or while the phase is unset, trouble devices go
    // without.
    return IntendedPhase() == Phase::Game || !IsTroubleDevice();
}

float DeviceQuality::GetShadowDistance() const
{
    const Tier* tier = TierOf(m_currentQualitySetting);
    return tier ? tier->shadowDistance : Tiers.front().shadowDistance;
}

void DeviceQuality::SetupShadowSettings() const
{
    const Phase phase = IntendedPhase();
    // Until a phase is known the engine keeps the distance it has.
    if (phase != Phase::Unset)
        Picture::Quality().shadowDistance = phase == Phase::Game ? GetShadowDistance() : ShadowDistanceInMenus;
}

void DeviceQuality::SetMenuSpecificQuality(bool inMenu) const
{
    if (IsTroubleDevice())
    {
        Log2::Log(LogLevel::Info, Log2::Platform, "Device is terrible: bail!");
        return;
    }
    Log2::Log(LogLevel::Info, Log2::Platform, "SetMenuSpecificQuality");
    engine::PictureQuality& picture = Picture::Quality();
    // A limit of 2 becomes 1 in menus and 2 again afterwards, while 0 stays 0. ApplyQualitySetting
    // must have recorded the defaults first.
    picture.textureLimit = inMenu ? std::max(m_masterTextureLimitDefault - 1, 0) : m_masterTextureLimitDefault;
    picture.lamps = inMenu ? LampsInMenus : m_pixelLightCountDefault;
}
