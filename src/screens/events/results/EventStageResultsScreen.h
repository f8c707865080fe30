#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "ui/UIScreen.h"

#include <cstdint>
#include <string>
#include <vector>

class EventProgress;
class EventStageResultsItemUI;
class EventStageResultsScreenAnimation;
class TextLerp;
class UIStateRules;
class XPResultsContainer;

/// What a stage of an event brought: its points, row by row, which then fly to the journey's total; on a second page
/// what weapons and companion have learnt. Side stories begin there.
class EventStageResultsScreen : public UIScreen
{
    ENGINE_TYPE(EventStageResultsScreen, UIScreen)

public:
    struct EventBackground
    {
        ENGINE_RECORD(EventBackground)

        std::string m_eventName;
        engine::Ref<engine::SceneObject> m_background;
    };
    enum class EventStageResultsState : int32_t
    {
        EventResults,
        XPContainers,
        Skip,
    };
    enum class AnimationEvent : int32_t
    {
        PointTrails,
    };
    enum class AudioEffect : int32_t
    {
        KillTallySlam,
        PointFinishedEffect,
        PointTrail,
        PointTrailFill,
        TitleSlam,
        RewardSwish,
        RewardImpact,
    };

    /// It has been shown since the game started, and has asked for the player's rank.
    static inline bool s_leaderboardLoadingFromResults = false;

    /// To the second page, and from there to the map.
    void OnExit();
    /// Shows at once what is still to come of this page.
    void ForceSetFinalState();
    void EnableTapToSkip(bool enable) const;
    void TriggerAnimation(AnimationEvent event);
    static void TriggerAudio(AudioEffect effect);
    /// Counts the journey's points up, after all rows.
    engine::Routine StartFinalPointCountUp();

    void OnScreenEnter() override;
    void OnBackButtonHit() override { OnExit(); }

private:
    void ShowBackground(bool isSideStory) const;
    void InitEventUI();
    void InitRows(const EventProgress& progress) const;
    void ShowJourneyPoints(int points);
    engine::Routine StartAnimationSequence(bool isSideStory);
    engine::Routine ExitSoon();
    engine::Routine ProcessTrails();
    void TriggerAudioNumbered(int effect) { TriggerAudio(static_cast<AudioEffect>(effect)); }

    engine::Ref<engine::Graphic> m_eventName; // optional
    engine::Ref<engine::Graphic> m_stageNum;
    engine::Ref<EventStageResultsScreenAnimation> m_animation;
    engine::Ref<EventStageResultsItemUI> m_completionUI;
    engine::Ref<EventStageResultsItemUI> m_weapon01UI;
    engine::Ref<EventStageResultsItemUI> m_weapon02UI;
    engine::Ref<EventStageResultsItemUI> m_companionUI;
    engine::Ref<EventStageResultsItemUI> m_otherKillsUI;
    engine::Ref<UIStateRules> m_backgroundStateRules; // "EventBackground", "SideStoryBackground"
    std::vector<EventBackground> m_backgroundSprites; // of side stories
    std::vector<engine::Ref<EventStageResultsItemUI>> m_eventStageResultUIItems; // as they follow each other
    engine::Ref<engine::Graphic> m_journeyPointsText;
    engine::Ref<TextLerp> m_journeyPointsTextLerp;
    engine::Ref<engine::SceneObject> m_newBestUI;
    engine::Ref<engine::SceneObject> m_tapToSkipButton;
    engine::Ref<XPResultsContainer> m_xpContainer;
    engine::Ref<engine::SceneObject> m_fullScreenDarken;
    float m_trailInterval = 0.1f; // seconds

    EventStageResultsState m_resultsState = EventStageResultsState::EventResults;
    int m_newJourneyPointsTotal = 0;
    int m_prevJourneyPointsTotal = 0;
    bool m_speedUp = false;
};
