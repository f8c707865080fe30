#pragma once

#include "engine/objects/Component.h"

struct EventChallenge;
class SmartText;

namespace engine
{
class SpriteImage;
}

/// What brings points in this stage of an event. Side stories count none.
class PauseMenuEventUI : public engine::Component
{
    ENGINE_TYPE(PauseMenuEventUI, engine::Component)

public:
    /// One way to earn points.
    struct EventChallengeGameUI
    {
        ENGINE_RECORD(EventChallengeGameUI)

        void ShowPoints(int points) const;
        /// Hides without a challenge.
        void ShowChallenge(const EventChallenge* challenge, int pointsOfAKill) const;

        engine::Ref<engine::SceneObject> Container;
        engine::Ref<engine::SpriteImage> Icon; // only of a challenge
        engine::Ref<SmartText> DescriptionText;
        engine::Ref<SmartText> PointsText;
    };

    void RefreshUI();

private:
    EventChallengeGameUI m_completionChallengeUI;
    EventChallengeGameUI m_weapon01ChallengeUI;
    EventChallengeGameUI m_weapon02ChallengeUI;
    EventChallengeGameUI m_companionChallengeUI;
    EventChallengeGameUI m_otherKillsUI;
};
