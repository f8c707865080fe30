#pragma once

#include "engine/controls/Graphic.h"
#include "ui/UIScreen.h"

#include <memory>
#include <string>
#include <vector>

class CompanionNameHelper;
class EventDefinition;
class EventPrizeItem;
class LocaliseText;
class SideStoriesItemUI;
class SideStoriesScrollSnap;
class SurvivalEventManager;

/// The side stories beside each other, and what the one in the middle is about and brings. After the last stage of one
/// the player gets its prizes here.
class SideStoriesSelectScreen : public UIScreen
{
    ENGINE_TYPE(SideStoriesSelectScreen, UIScreen)

public:
    /// The story that was begun last; empty without one.
    std::string CurrentEventName() const;
    void EnterOnClick();
    void EventLoaded();
    /// The text key of what it is about.
    static std::string DescriptionKey(std::string_view eventName);
    /// For developers: the side stories' progress is forgotten.
    void LoadTestEvent();

    void OnScreenEnter() override;
    void OnFocusRegained() override;
    void OnScreenExit() override;
    void OnBackButtonHit() override;

protected:
    void OnCreate() override;

private:
    void Init();
    void LoadEventPanels();
    const SideStoriesItemUI* TemplateFor(const EventDefinition& story) const;
    SideStoriesItemUI* PanelFor(const std::string& eventName) const;
    const EventDefinition* StoryOf(const SideStoriesItemUI& panel) const;
    void ListenToList(bool listen);
    void MoveToInProgressSideStory();
    void RefreshScreen();
    void LoadLastStory();
    void CheckSideStoryComplete();

    void OnSideStoryItemClicked(SideStoriesItemUI& panel);
    void OnSelectedSideStoryChange(SideStoriesItemUI& panel);
    void UpdateNewNotification(const SideStoriesItemUI& panel, const EventDefinition* story) const;
    void UpdateSideStoryDescription(const SideStoriesItemUI& panel) const;
    std::string GetAppUpdateText() const;

    bool CheckForProgressionLoss() const;
    void AskWhetherToLoseProgress();
    void EnterEvent(const std::string& eventName);

    engine::Ref<CompanionNameHelper> m_companionNameHelper;
    bool m_enableItemClickToEnterStory = false;
    std::vector<engine::Ref<SideStoriesItemUI>> m_sideStoryElementPrefabs; // one for each title, and "UPGRADE"
    engine::Ref<SideStoriesScrollSnap> m_scrollSnap;
    engine::Ref<engine::SceneObject> m_scrollRoot;
    engine::Ref<engine::SceneObject> m_enterButton;
    engine::Ref<engine::Graphic> m_timerEndsStartsInText; // optional, like the next four
    engine::Ref<LocaliseText> m_sideStoryDescription;
    engine::Ref<engine::SceneObject> m_shortStoryText;
    engine::Ref<engine::SceneObject> m_updateVersionTitleText;
    engine::Ref<engine::SceneObject> m_tapToEnter;
    engine::Ref<EventPrizeItem> m_eventPrize;

    engine::Ref<SurvivalEventManager> m_eventManager;
    std::shared_ptr<const EventDefinition> m_currentEventDef;
    std::vector<engine::Ref<SideStoriesItemUI>> m_sideStoryElements;
    engine::Ref<SideStoriesItemUI> m_currentSideStory;
    std::vector<std::shared_ptr<EventDefinition>> m_allEvents; // those that open first come first
    bool m_exitToHubOnFocusRegained = false;
};
