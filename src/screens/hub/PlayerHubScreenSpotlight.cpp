#include "core/log/Log2.h"
#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "online/RemoteSpotlightOverride.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubQueries.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/HubSpotlightUI.h"
#include "screens/hub/ImageIdDatabase.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/hub/SpotlightManager.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextExtensions.h"
#include "ui/loading/PicturesAhead.h"

namespace
{

std::string SpotlightAssetID(SpotlightModes mode)
{
    return HubSpotlightUI::GetAssetIDForMode(mode, SurvivalEventManager::EventOverride);
}

bool FailSpotlight(std::string_view message, const std::string& id)
{
    Log2::Log(LogLevel::Error, Log2::Spotlight, message, id);
    return false;
}

/// A label without a key would go on showing its last words.
void ShowTextOrNothing(const engine::Ref<engine::Graphic>& label, const std::string& key,
                       const LocaliseText::TextParameters& parameters = {})
{
    label->SetEnabled(!key.empty());
    if (!key.empty())
        LocaliseTextExtensions::SetText(label, key, parameters);
}

} // namespace

void PlayerHubScreen::RefreshSpotlight(const std::string& overrideId)
{
    if (!m_spotlightManager)
    {
        Log2::Log(LogLevel::Error, Log2::Spotlight,
                  "ERROR: PlayerHubScreen is missing a reference to the spotlight item or manager. Cannot update the "
                  "spotlight");
        return;
    }
    if (m_spotlightItem)
        engine::DestroyNow(m_spotlightItem->GetObject());

    const SpotlightModes heaviest = m_spotlightManager->GetPriorityMode();
    std::string assetID;
    std::optional<SpotlightModes> shown = CheckForDebugOverride(overrideId, heaviest);
    if (!shown)
        shown = CheckForOnlineOverride();
    if (!shown)
        shown = ShowHeaviestMode(assetID);
    const SpotlightModes mode = shown.value_or(heaviest);

    m_spotlightManager->SetCurrentPriority(mode);
    if (mode != heaviest) // its card would go without a badge, for a spotlight that it does not have
        m_spotlightManager->OnSpotlightModeChange.Raise(mode);
    SpotlightType = TabOf(mode);
    m_spotlightData = HubQueries::AnalyticsName(SpotlightType, assetID);
    SetTitle(mode);
    SetSubtitle(mode);
    m_targetTime = SetupTimer(SpotlightType, SurvivalEventManager::EventOverride);
    UpdateTimer();
}

std::optional<SpotlightModes> PlayerHubScreen::CheckForDebugOverride(const std::string& overrideId, SpotlightModes mode)
{
    if (!overrideId.empty() && TryInstantiateSpotlight(overrideId))
        return mode;
    const auto* forced = m_spotlightManager->GetSpotlightOverride();
    if (forced && TryInstantiateSpotlight(SpotlightAssetID(forced->SpotlightMode)))
        return forced->SpotlightMode;
    return std::nullopt;
}

std::optional<SpotlightModes> PlayerHubScreen::CheckForOnlineOverride()
{
    const auto remote = GameContext::Instance()->RemoteSpotlightOverride;
    const std::optional<SpotlightModes> mode = remote ? remote->TryGetModeOverride() : std::nullopt;
    return mode && TryInstantiateSpotlight(SpotlightAssetID(*mode)) ? mode : std::nullopt;
}

/// When none has a panel, the answer is the last.
std::optional<SpotlightModes> PlayerHubScreen::ShowHeaviestMode(std::string& assetID)
{
    std::optional<SpotlightModes> mode;
    for (const auto& entry : m_spotlightManager->GetSpotlightPriorityList())
    {
        mode = entry.SpotlightModePriority.SpotlightMode;
        if (!IsValidEvent(*mode))
            continue;
        assetID = SpotlightAssetID(*mode);
        if (!assetID.empty() && TryInstantiateSpotlight(assetID)) // having nothing on offer is no fault
            break;
    }
    return mode;
}

bool PlayerHubScreen::IsValidEvent(SpotlightModes mode)
{
    if (mode == SpotlightModes::SideStories)
        return !HubModeButton::IsCurrentEventExipired(EventTrackType::SideStory);
    return mode != SpotlightModes::Event || !HubModeButton::IsCurrentEventExipired(SurvivalEventManager::EventOverride);
}

bool PlayerHubScreen::TryInstantiateSpotlight(const std::string& id)
{
    const auto [spotlight, resource] = m_definitions->GetTemplate(id);
    if (!spotlight || !resource->IsValid())
        return FailSpotlight("Failed to load spotlight due to missing template or prefab. ID: {0}", id);
    const engine::SceneObject* original = resource->Load(false);
    if (!original || !original->GetComponent<HubSpotlightUI>())
        return FailSpotlight("Failed to load spotlight gameobject. ID: {0}", id);
    PicturesAhead::ReadAll(*original);
    HubSpotlightUI* panel = engine::Instantiate(*original->GetComponent<HubSpotlightUI>(), m_spotlightParent.get());
    if (!panel->Initalise(*spotlight, m_hubCamera.get()))
    {
        engine::Destroy(panel->GetObject());
        return FailSpotlight("Failed to load spotlight assets. ID: {0}", id);
    }
    m_spotlightItem = panel;
    return true;
}

void PlayerHubScreen::SetTitle(SpotlightModes mode)
{
    if (m_loadedIcon)
        m_loadedIcon->Unload();
    m_loadedIcon = m_sidestoryTitles->GetWithId(SpotlightAssetID(mode));
    if (m_loadedIcon && !Utils::LoadImageIfValid(&m_loadedIcon->m_imageResource, *m_titleImage))
        std::exchange(m_loadedIcon, nullptr)->Unload();
    m_titleImageObject->SetActive(m_loadedIcon != nullptr);
    m_titleTextObject->SetActive(!m_loadedIcon);
    if (!m_loadedIcon)
        ShowTextOrNothing(m_titleText, HubSpotlightUI::GetTitleKeyForMode(mode, SurvivalEventManager::EventOverride));
}

void PlayerHubScreen::SetSubtitle(SpotlightModes mode) const
{
    std::string parameter;
    const std::string key = HubSpotlightUI::GetSubTitleKeyForMode(mode, parameter);
    if (parameter.empty())
        ShowTextOrNothing(m_subtitleText, key);
    else
        ShowTextOrNothing(m_subtitleText, key, {parameter});
}

void PlayerHubScreen::UpdateTimer() const
{
    m_timerObject->SetActive(m_targetTime.has_value());
    if (!m_targetTime)
        return;
    const base::TimeSpan left = *m_targetTime - Utils::GetServerTime();
    LocaliseTextExtensions::SetText(m_timeText, left.TotalSeconds() > 0.0 ? ExtensionMethods::GetTimeRemaining(left)
                                                                          : Localisation::Translate("TIMER_EXPIRED"));
}
