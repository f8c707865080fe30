#pragma once

#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "screens/events/results/EventStageResultsScreen.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class TextLerp;
struct EventChallenge;

/// One way in which a stage brought points: so many kills, and what they were worth.
class EventStageResultsItemUI : public engine::Component
{
    ENGINE_TYPE(EventStageResultsItemUI, engine::Component)

public:
    /// Without a challenge the key says what it is about.
    void Init(const EventChallenge* challenge, std::string_view descriptionKey, int kills, int points);
    void Hide();
    bool Hidden() const { return m_hidden; }

    /// Counts the kills up, or without any the points.
    void StartAnim();
    void InstantFinish();
    /// Sends the points to the journey's total; false when there are none.
    bool TriggerTrail() const;

private:
    void ShowChallenge(const EventChallenge& challenge) const;
    void ShowPoints(int points);
    void OnTextLerpFinished();
    engine::Routine FinishSoon();
    void CountFinished();
    void TriggerAudio(int effect);

    int m_itemIndex = 0; // from 0
    engine::Ref<engine::Graphic> m_descText;
    engine::Ref<engine::Graphic> m_killsText;
    engine::Ref<TextLerp> m_killsTextLerp;
    engine::Ref<engine::Graphic> m_pointsText;
    engine::Ref<TextLerp> m_pointsTextLerp;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SpriteImage> m_challengeImage;

    bool m_hidden = false;
    int m_kills = 0;
    int m_points = 0;
    bool m_instantFinish = false;
    bool m_counting = false;
};

/// Lets the rows count one after the other, then the journey's total.
class EventStageResultsScreenAnimation : public engine::Component
{
    ENGINE_TYPE(EventStageResultsScreenAnimation, engine::Component)

public:
    using Items = std::vector<engine::Ref<EventStageResultsItemUI>>;

    void Init(Items items, std::string introTrigger);
    engine::Routine AnimationCoroutine();
    /// Whatever it waits for is over.
    void InstantFinish() { m_speedUp = true; }
    engine::Animator& Animator() const { return *m_animator; }

private:
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<EventStageResultsScreen> m_screen;
    float m_timeIntervalSeconds = 1.0f; // between two rows

    Items m_items;
    std::string m_introTrigger;
    bool m_speedUp = false;
};

/// Hands on what the screen's clips ask for.
class EventStageResultsScreenAnimEvents : public engine::Component
{
    ENGINE_TYPE(EventStageResultsScreenAnimEvents, engine::Component)

public:
    void TriggerAnimation(int event);

private:
    engine::Ref<EventStageResultsScreen> m_screen;
};

/// The sounds of ranks and prizes, for clips.
class EventStageResultsScreenAudio : public engine::Component
{
    ENGINE_TYPE(EventStageResultsScreenAudio, engine::Component)

public:
    enum class AudioEffect : int32_t
    {
        TopSurvivors,
        Prize,
        YourRanked,
    };

    void TriggerAudio(int effect);
};
