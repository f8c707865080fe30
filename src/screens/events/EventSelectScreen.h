#pragma once

#include "engine/controls/Graphic.h"
#include "ui/UIScreen.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Brenzo::Orbalt::Services
{
struct RankedRewardResult;
}
class EventDefinition;
class EventSelectEventItemUI;
class EventTypeDefinition;
class GenericEventUIDefinitions;
class SurvivalEventManager;

/// The running event of the active track as a large card, and those to come beside it. While the prize of a finished
/// one waits, or nothing runs, it says so.
class EventSelectScreen : public UIScreen
{
    ENGINE_TYPE(EventSelectScreen, UIScreen)

public:
    // For those that found out while this screen was covered.
    static void CheckConnectivityOnFocusRegained() { s_checkConnectivityOnFocusRegained = true; }
    static void ExitToStoryOnFocusRegained() { s_exitToHubOnFocusRegained = true; }

    /// Whether the prize of a finished event is being claimed.
    bool RefreshScreen(bool forceRefresh);
    void OnSelectCurrentEvent();
    /// For the tutorial.
    void SetInteractableNUF(bool enabledByNUF);
    bool DisabledByNuf() const { return m_disabledByNUF; }
    /// Of the running event. None without content for it.
    EventTypeDefinition* CurrentEventTypeDefinition() const { return m_currentEventTypeDefinition.get(); }

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnScreenExit() override;
    void OnBackButtonHit() override;

private:
    using Event = std::shared_ptr<EventDefinition>;
    /// What a card was made for; side stories have no id of the backend.
    static int BackendID(const Event& event);

    void EventLoaded() { RefreshScreen(false); }
    void EventResultHandled(const EventDefinition&, const Brenzo::Orbalt::Services::RankedRewardResult&)
    {
        RefreshScreen(false);
    }
    void ChooseTrack() const;
    void ShowEventOver(const Event& event) const;
    void InitFullscreenEventUI(const Event& event, bool force);
    void InitHalfscreenEventUI(const Event& event);
    /// Makes the cards anew, unless those events have them already.
    bool KeepsCards(const std::vector<Event>& events, bool force);
    void InstantiateEventUI(const Event& event, engine::SceneObject& parent, std::string_view uiSize, bool currentEvent,
                            bool upNext);
    const engine::SceneObject* GetUIPrefab(const std::string& name, std::string_view uiSize, bool hasGroup) const;
    void ListenToEvents(bool listen);
    engine::Routine RecheckConnectivity();

    static inline bool s_checkConnectivityOnFocusRegained = false;
    static inline bool s_exitToHubOnFocusRegained = false;

    engine::Ref<engine::SceneObject> m_halfscreenEventNode;
    engine::Ref<engine::SceneObject> m_halfscreenEventParent;
    engine::Ref<engine::SceneObject> m_halfscreenEventNextEventsParent;
    engine::Ref<engine::SceneObject> m_halfscreenVIPEventNextEventsParent; // for side stories
    engine::Ref<engine::SceneObject> m_fullscreenEventNode;
    engine::Ref<engine::SceneObject> m_fullscreenEventParent;
    engine::Ref<engine::SceneObject> m_eventOverNode;
    engine::Ref<engine::Graphic> m_eventOverPrizeText;
    engine::Ref<GenericEventUIDefinitions> m_uiDefinitions;

    engine::Ref<SurvivalEventManager> m_eventManager;
    std::vector<engine::Ref<EventSelectEventItemUI>> m_eventSelectItemUI;
    std::vector<int> m_shownEventIDs; // those of the cards
    engine::Ref<EventTypeDefinition> m_currentEventTypeDefinition;
    bool m_disabledByNUF = false;
};
