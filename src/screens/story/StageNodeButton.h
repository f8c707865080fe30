#pragma once

#include "engine/controls/Selectable.h"

namespace engine
{
class Animator;
}

/// The button of a stage on the map. All its looks are its animator's; parameters that this lacks are passed over.
class StageNodeButton : public engine::Button
{
    ENGINE_TYPE(StageNodeButton, engine::Button)

public:
    engine::Animator* Animator() const { return m_animator.get(); }

    void Lock() const;
    void Unlock() const;
    /// Open, without a show.
    void RemoveLock() const;
    /// The animation calls StageNodeAnimationEvents::LaunchStar once for each.
    void PlayStarSequence(int stars) const;
    void SetStageComplete(bool complete) const;

    void PointerDown(const engine::PointerEvent& event) override;
    void PointerUp(const engine::PointerEvent& event) override;
    void Selected() override;
    void Submitted() override;

private:
    /// A finger that is lifted anywhere ends the press.
    engine::Routine TrackPress();
    engine::Animator& WakeAnimator() const;

    engine::Ref<engine::Animator> m_animator;
    engine::RoutineHandle m_pointerDownCoroutine;
};
