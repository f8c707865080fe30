#pragma once

#include "base/Enum.h"
#include "engine/events/Event.h"
#include "graphics/quality/QualitySetting.h"

#include <cstdint>

/// What a device can do at each quality, and which of them it is played at. There is one kind for each platform.
class DeviceQuality
{
public:
    enum class TargetFrameRate : int32_t // any other number will do too
    {
        DeviceDefault = -1,
        FPS15 = 15,
        FPS20 = 20,
        FPS30 = 30,
        FPS60 = 60,
        FPS300 = 300,
    };
    enum class DOFMode : int32_t
    {
        Low,
        High,
        Unset,
    };
    enum class FogMode : int32_t
    {
        Basic,
        Volumetric, // lies on the ground too
        Unset,
    };
    enum class ShaderLodLevel : int32_t
    {
        Unset = 0,
        LodLow = 398,
        LodMedium = 399,
        LodHigh = 400,
    };
    ENUM_NAMES_IN_CLASS(ShaderLodLevel, Unset, LodLow, LodMedium, LodHigh)

    /// The picture's size, as a share of the screen's.
    float GameScaleFactor = 0.0f;
    float UIScaleFactor = 0.0f;
    float GameDPI = 0.0f; // of that picture
    engine::Event<DeviceQuality&> OnQualitySettingChanged;
    QualitySetting AutoTunedQualitySetting = QualitySetting::None; // found out for this device by others like it

    // For terrain
    float TerrainDetailObjectDensityMultiplier = 0.0f;
    float TerrainHeightMapPixelError = 0.0f;
    int TerrainHeightMapMaximumLOD = 0;

    virtual ~DeviceQuality() = default;
    DeviceQuality(const DeviceQuality&) = delete;
    DeviceQuality& operator=(const DeviceQuality&) = delete;

    QualitySetting CurrentQualitySetting() const { return m_currentQualitySetting; }
    /// Before a level adds its wish.
    float QualitySettingLODBias() const { return m_lodBias; }

    // Setting one of these tells everybody.
    FogMode QualityFogMode() const { return m_fogMode; }
    void SetQualityFogMode(FogMode mode);
    DOFMode QualityDOFMode() const { return m_dofMode; }
    void SetQualityDOFMode(DOFMode mode);
    ShaderLodLevel ShaderLODLevel() const { return m_shaderLodLevel; }
    void SetShaderLODLevel(ShaderLodLevel level);
    TargetFrameRate QualityFrameRate() const { return m_targetFrameRate; }
    void SetQualityFrameRate(TargetFrameRate rate);
    void NotifyQualitySettingsChanged();

    /// Selects the engine's level of that name; without one nothing changes.
    void ApplyQualitySetting(QualitySetting quality);
    void IncrementQualityLevel();
    void DecrementQualityLevel();
    /// The present one is the player's own choice from now on.
    void SaveProfileQuality();
    void LoadAndApplyProfileQuality();
    void ApplyTunedQualitySetting();
    float GetCappedScaleByHeight(float settingScale, int heightCap) const;
    bool SupportsColourGrading() const;

    /// Where the player has not chosen.
    virtual QualitySetting DefaultQualitySetting() const = 0;
    virtual void ApplyDefaultQualitySetting() { ApplyQualitySetting(DefaultQualitySetting()); }
    virtual float GetGameScaleFactor(QualitySetting) const { return 1.0f; }
    virtual float GetUIScaleFactor(QualitySetting) const { return 1.0f; }
    /// Take effect while the game is, or the menus are, what is being entered. −1 keeps the factor.
    virtual void SetupGameScaleFactor(float) {}
    virtual void SetupUIScaleFactor(float) {}
    virtual int GetNativeScreenHeight() const = 0;
    virtual int GetNativeScreenWidth() const = 0;
    virtual void SetupShadowSettings() const;
    virtual float GetShadowDistance() const; // metres, in a run
    virtual int GetDeviceScore() const { return -1; }
    virtual int GetGraphicsDeviceScore() const { return 0; }
    /// Menus can afford finer textures, and more lamps.
    virtual void SetMenuSpecificQuality(bool inMenu) const;
    virtual bool IsTroubleDevice() const { return false; }
    /// Phones draw as often as the profile says, a desktop as often as its display.
    virtual bool TakesFrameRateFromProfile() const { return false; }

    /// What the engine calls it.
    static const char* GetKrellQualityFromQualitySetting(QualitySetting quality);

protected:
    DeviceQuality();
    virtual TargetFrameRate WantedFrameRate() const { return m_targetFrameRate; }

private:
    void ApplyPlatformQualityChanges();

    QualitySetting m_currentQualitySetting = QualitySetting::None;
    FogMode m_fogMode = FogMode::Basic;
    DOFMode m_dofMode = DOFMode::High;
    ShaderLodLevel m_shaderLodLevel = ShaderLodLevel::LodLow;
    TargetFrameRate m_targetFrameRate = TargetFrameRate::DeviceDefault;
    bool m_qualityIsOverridden = false;
    float m_lodBias = 1.0f;
    // Of the engine's level, which menus change
    int m_masterTextureLimitDefault = 0;
    int m_pixelLightCountDefault = 0;
};
