#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "liveops/events/EventChallenge.h"

class ChallengeDefinition;

/// Kills that an event rewards: a picture, what they are, and how much more they count.
class EventChallengeIconUI : public engine::Component
{
    ENGINE_TYPE(EventChallengeIconUI, engine::Component)

public:
    void Init(const EventChallenge& challenge) const;
    static bool UseWeaponClassIcon(EventChallenge::EventChallengeType type);
    engine::SpriteImage& GetIcon(EventChallenge::EventChallengeType type) const;

private:
    engine::Ref<engine::Graphic> m_nameText;
    engine::Ref<engine::Graphic> m_multiplierText;
    engine::Ref<engine::SpriteImage> m_icon;
    engine::Ref<engine::SpriteImage> m_iconWeaponClass;
};

/// A challenge in a list, with how often it was done and what that was worth.
class EventChallengeItemUI : public engine::Component
{
    ENGINE_TYPE(EventChallengeItemUI, engine::Component)

public:
    /// Hides without a challenge.
    void Init(const ChallengeDefinition* challenge, int completions, int points) const;

private:
    engine::Ref<engine::Graphic> m_challengeTitleText;
    engine::Ref<engine::Graphic> m_completionsText;
    engine::Ref<engine::Graphic> m_pointsText;
};
