#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Animator;
}
class HumanCompanionDefinition;

// What the clips of a struggle call for. Each sound differs from the one before, where there is another.

/// On the hands that fight: the player groans, and gets their breath back afterwards.
class PlayerLastChanceAnimationEvents : public engine::Component
{
    ENGINE_TYPE(PlayerLastChanceAnimationEvents, engine::Component)

public:
    void PlayStruggleAudio();
    void StopStruggleAudio();

    /// −1 before the first.
    static int PrevStruggleAudioIndex() { return m_prevStruggleAudioIndex; }

protected:
    void OnLateUpdate() override;

private:
    static inline int m_prevStruggleAudioIndex = -1;

    bool m_startBreathingAfterStruggleAudio = false;
};

/// On a soldier that saves the player: what it says, and what the player says to that.
class SoldierLastChanceAnimationEvents : public engine::Component
{
    ENGINE_TYPE(SoldierLastChanceAnimationEvents, engine::Component)

public:
    void SoldierTakedownQuipAudio();
    void PlaySoldierPistolSaveReactionAudio();

    /// Without those that don't go with the groan that was just heard.
    static std::vector<int> ValidTakedownAudioIndices(const HumanCompanionDefinition& soldier);

protected:
    void OnLateUpdate() override;

private:
    static inline int m_prevTakedownQuipIndex = -1;
    static inline int m_prevSoldierSaveReactionAudioIndex = -1;

    bool m_startBreathingAfterPistolSave = false;
};

/// Tells the animator beside it whether the player fights by tapping.
class StruggleAnimator : public engine::Component
{
    ENGINE_TYPE(StruggleAnimator, engine::Component)

public:
    void Fight(bool tapFight);
    void NewEvent() {} // clips may call it, and nothing happens

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::Animator> m_anim;
};
