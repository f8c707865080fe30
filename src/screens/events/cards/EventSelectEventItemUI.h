#pragma once

#include "base/DateTime.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"

#include <memory>
#include <string>

class EventDefinition;
class EventSelectScreen;

/// The card of an event that runs or is to come: how long, how hard, and the way in. Every text is optional.
class EventSelectEventItemUI : public engine::Component
{
    ENGINE_TYPE(EventSelectEventItemUI, engine::Component)

public:
    /// The clock runs until `targetTime`.
    void Init(std::shared_ptr<const EventDefinition> eventDef, EventSelectScreen& eventSelectScreen,
              base::DateTime targetTime, bool currentEvent, bool isUpNext, std::string minimumAppVersion);
    const std::shared_ptr<const EventDefinition>& EventDefinition() const { return m_eventDef; }

    void StartTimer();
    void StopTimer() { CancelCalls(&EventSelectEventItemUI::UpdateTimer); }
    /// For the tutorial.
    void SetInteractable(bool enabledByNUF);

    void EnterOnClick();
    void LaunchEventInfoTypePopup();

private:
    void UpdateTimer();
    void ShowVersion(bool isRecentEnough) const;
    void ShowDifficulty() const;
    void RefreshEnterButtonState() const;

    engine::Ref<engine::Graphic> m_timeText;
    engine::Ref<engine::Graphic> m_upNextText;
    engine::Ref<engine::Graphic> m_outdatedVersionText;
    engine::Ref<engine::Graphic> m_eventTypeTitleText;
    engine::Ref<engine::Graphic> m_eventRulesText; // optional; only a card that fills the screen has room for it
    engine::Ref<engine::Graphic> m_eventDifficultyText;
    engine::Ref<engine::SceneObject> m_newNotification;     // optional
    engine::Ref<engine::Button> m_enterEventButton;         // optional
    engine::Ref<engine::SpriteImage> m_eventDifficultyIcon; // optional

    engine::Ref<EventSelectScreen> m_eventSelectScreen;
    std::shared_ptr<const ::EventDefinition> m_eventDef;
    base::DateTime m_targetTime;
    bool m_isCurrentEvent = false;
    bool m_enabledByNUF = true;
    std::string m_minimumAppVersion = "1.0.0";
};
