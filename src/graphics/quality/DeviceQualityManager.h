#pragma once

#include "core/json/JsonValue.h"
#include "engine/objects/Component.h"
#include "graphics/quality/DeviceQuality.h"

#include <memory>
#include <string_view>

/// Knows what the device is good for, and suits it to what is being entered, the menus or a run.
class DeviceQualityManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(DeviceQualityManager, engine::Component)

public:
    DeviceQualityManager();

    /// With what suits the device, unless the player has chosen.
    void Initialise();
    /// What the game is played at.
    static QualitySetting CurrentQuality();
    ::DeviceQuality& DeviceQuality() const { return *m_deviceQuality; }

    void RefreshQualitySettings();
    void IncrementQuality();
    /// What others found out about devices like this. A choice of the player's stands.
    void OnAutoTuneSettingsArrived(const Brenzo::Core::JsonMap& settings, int group);

private:
    void QualitySettingChanged(::DeviceQuality& quality);
    void OnPhaseChangeScenesUnloaded(std::string_view phaseName, bool booting, std::string_view newScene);

    std::unique_ptr<::DeviceQuality> m_deviceQuality;
};
