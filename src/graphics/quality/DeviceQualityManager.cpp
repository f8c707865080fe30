/*
 * Owns the device's quality object and passes its settings on to the picture. Initialise listens
 * to the quality's change event, then applies the default and the profile's setting; a raised
 * change comes back through QualitySettingChanged, which sets the scale factors and, once a phase
 * is intended, shadows and menu quality. Phase changes and autotune results come in through
 * handlers of their own and act on the same object.
 */
#include "graphics/quality/DeviceQualityManager.h"

#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityPC.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

using Phase = UIManager::IntendedPhase;

DeviceQualityManager::DeviceQualityManager() : m_deviceQuality(std::make_unique<DeviceQualityPC>()) {}

void DeviceQualityManager::Initialise()
{
    // Has to come before the two calls below, so that a change they raise is already handled here.
    m_deviceQuality->OnQualitySettingChanged.Add(this, &DeviceQualityManager::QualitySettingChanged);
    m_deviceQuality->ApplyDefaultQualitySetting();
    // Follows the default, so that what the profile holds has the last word.
    m_deviceQuality->LoadAndApplyProfileQuality();
    if (const auto& ui = GameContext::Instance()->UIManager)
        ui->OnPhaseChangeScenesUnloaded.Add(this, &DeviceQualityManager::OnPhaseChangeScenesUnloaded);
}

QualitySetting DeviceQualityManager::CurrentQuality()
{
    const auto game = GameContext::Instance();
    // Without a game or a manager the answer is Max, so callers need no check of their own.
    return game && game->DeviceQualityManager ? game->DeviceQualityManager->DeviceQuality().CurrentQualitySetting()
                                              : QualitySetting::Max;
}

void DeviceQualityManager::RefreshQualitySettings()
{
    m_deviceQuality->ApplyQualitySetting(m_deviceQuality->CurrentQualitySetting());
}

void DeviceQualityManager::IncrementQuality()
{
    m_deviceQuality->IncrementQualityLevel();
}

void DeviceQualityManager::QualitySettingChanged(::DeviceQuality& quality)
{
    const QualitySetting current = quality.CurrentQualitySetting();
    quality.SetupGameScaleFactor(quality.GetGameScaleFactor(current));
    quality.SetupUIScaleFactor(quality.GetUIScaleFactor(current));
    const auto& ui = GameContext::Instance()->UIManager;
    const Phase phase = ui ? ui->GetIntendedPhase() : Phase::Unset;
    // Before a phase is intended only the scale factors are set; shadows and menu quality are left
    // to OnPhaseChangeScenesUnloaded.
    if (phase == Phase::Unset)
        return;
    quality.SetupShadowSettings();
    quality.SetMenuSpecificQuality(phase == Phase::Menus);
}

void DeviceQualityManager::OnPhaseChangeScenesUnloaded(std::string_view phaseName, bool, std::string_view)
{
    m_deviceQuality->SetupGameScaleFactor(-1.0f);
    m_deviceQuality->SetupUIScaleFactor(-1.0f);
    m_deviceQuality->SetupShadowSettings();
    m_deviceQuality->SetMenuSpecificQuality(phaseName == Constants::MenuPhaseName);
}

void DeviceQualityManager::OnAutoTuneSettingsArrived(const Brenzo::Core::JsonMap& settings, int)
{
    constexpr std::string_view QualitySettingsAutoTuneKey = "zq2Quality";
    const auto* value = settings.Find(QualitySettingsAutoTuneKey);
    const std::string* name = value ? value->As<std::string>() : nullptr;
    // A missing key and a value that is no string both end here, and the quality stays as it was.
    if (!name)
        return;
    const auto quality = base::EnumFromNameIgnoreCase<QualitySetting>(*name);
    if (!quality)
    {
        engine::Log::Warning("Parsing Autotune Quality failed: there is no \"" + *name + "\"");
        return;
    }
    // Stored before it is applied, since DefaultQualitySetting of the desktop reads it.
    m_deviceQuality->AutoTunedQualitySetting = *quality;
    m_deviceQuality->ApplyTunedQualitySetting();
}
