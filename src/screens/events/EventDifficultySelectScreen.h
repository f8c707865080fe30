#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/PagedList.h"
#include "engine/controls/Selectable.h"
#include "liveops/EventTrackType.h"
#include "ui/UIPopup.h"

#include <optional>
#include <vector>

class EventDefinition;
class ScrollDots;

/// A tier of an event on its card: how hard it is, and what it adds to the easiest.
class DifficultySelectItem : public engine::Component
{
    ENGINE_TYPE(DifficultySelectItem, engine::Component)

public:
    /// Tiers count from 0.
    void Init(int index, const EventDefinition& event);
    void RefreshCompletedState();
    bool Completed() const { return m_completed; }
    bool CompletedAnimationPending = false;

    /// How much more the second value is, in whole percent.
    static int PercentageDiff(float value1, float value2);

private:
    void ShowBonus(engine::Ref<engine::SceneObject> node, engine::Ref<engine::Graphic> text, float easiest,
                   float value) const;
    void InitDifficultyConditions(const EventDefinition& event) const;
    void InitSquadSavesText(int saves) const;
    void InitRevivesText(int revives) const;

    engine::Ref<engine::Graphic> m_difficultyTitle;
    engine::Ref<engine::SpriteImage> m_difficultyIcon;
    engine::Ref<engine::Graphic> m_recommendedLevelText;
    engine::Ref<engine::SceneObject> m_killPointsMultiplierNode;
    engine::Ref<engine::Graphic> m_killPointsMultiplierText;
    engine::Ref<engine::SceneObject> m_scMultiplierNode;
    engine::Ref<engine::Graphic> m_scMultiplierText;
    engine::Ref<engine::SceneObject> m_squadSavesNode;
    engine::Ref<engine::Graphic> m_squadSavesText;
    engine::Ref<engine::Graphic> m_numSquadSavesText;
    engine::Ref<engine::SceneObject> m_revivesNode;
    engine::Ref<engine::Graphic> m_revivesText;
    engine::Ref<engine::Graphic> m_numRevivesText;
    std::vector<engine::Ref<engine::SceneObject>> m_nonVIPTreatment;

    int m_difficultyTierIndex = -1;
    bool m_completed = false;
};

/// The tiers of the active event, a page each. One that the player has not opened yet says which comes first.
class EventDifficultySelectScreen : public engine::Component
{
    ENGINE_TYPE(EventDifficultySelectScreen, engine::Component)

public:
    /// Never with more tiers than the first time.
    void Init(int numItems);
    void SelectDifficulty(int index) { m_scrollSnap->JumpToPage(index); }
    void OnPageChange(int index);
    /// The event is played on this tier from now on.
    void StartJourneyOnClick();
    void SetCompletedAnimationPending(int index);
    /// For developers: opens all tiers.
    void DebugCompleteAllDifficulties() const;

private:
    void UpdateLockedState(int index) const;

    engine::Ref<engine::SceneObject> m_difficultyItemPrefab;
    std::vector<engine::Ref<DifficultySelectItem>> m_items;
    engine::Ref<ScrollDots> m_scrollDots;
    engine::Ref<engine::PagedList> m_scrollSnap; // tells OnPageChange
    engine::Ref<engine::SceneObject> m_carouselContent;
    engine::Ref<engine::Button> m_startButton;
    engine::Ref<engine::SceneObject> m_lockedNode;
    engine::Ref<engine::Graphic> m_lockedText;
    int m_startIndex = 0;

    int m_currentIndex = -1;
    std::optional<EventTrackType> m_lastTrackType;
};

/// Asks on which tier a journey is to be, once there is more than one to choose from.
class EventDifficultyPopup : public UIPopup
{
    ENGINE_TYPE(EventDifficultyPopup, UIPopup)

public:
    /// Whether the coming journey leaves a choice.
    static bool IsNeeded();
    /// Begins the journey on the tier that was chosen.
    void StartOnClick();

    void OnPopupEnter() override;

private:
    engine::Ref<EventDifficultySelectScreen> m_tiers;
};
