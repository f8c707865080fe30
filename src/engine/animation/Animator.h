#pragma once

#include "engine/animation/AnimationPlayer.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/StateBehaviour.h"

#include <memory>
#include <vector>

namespace engine
{

class AnimatorRun;

/// Plays the states of a controller, which its parameters lead from one to the next. Parameters and states are named by
/// text or hash. What the controller does not have, or has of another kind, is harmless: it is not written, and reads
/// as false or 0.
///
/// Switching off the object resets the animator unless it keeps its state.
class Animator final : public AnimationPlayer
{
    ENGINE_TYPE(Animator, AnimationPlayer)

public:
    Animator();
    ~Animator() override;

    AnimatorController* Controller() const { return m_controller.get(); }
    /// Another one begins in its first states, with its own parameters.
    void SetController(AnimatorController* controller);
    /// All clips of the controller, in its order.
    std::vector<AnimationClip*> Clips() const;

    bool HasParameter(NameHash name) const;
    bool GetBool(NameHash name) const;
    int GetInt(NameHash name) const;
    float GetFloat(NameHash name) const;
    void SetBool(NameHash name, bool value);
    void SetInt(NameHash name, int value);
    void SetFloat(NameHash name, float value);
    /// Stays set until a transition uses it.
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);

    /// A transition takes effect at once: from then on the old state only fades out.
    AnimatorState CurrentState(int layer = 0) const;
    /// In the first layer that has such a state; false when none has.
    bool Play(NameHash state, float normalisedTime = 0.0f);
    /// To the first states and the parameters' first values.
    void Reset();

    int LayerCount() const;
    void SetLayerWeight(int layer, float weight); // 0 to 1

    void SetSpeed(float speed) { m_speed = speed; } // 1 is normal
    void SetUnscaledTime(bool unscaled) { m_unscaledTime = unscaled; }
    void SetKeepState(bool keep) { m_keepState = keep; }

    void Advance(float seconds) override;

    /// For clips that drive a parameter.
    void DriveParameter(NameHash name, float value);

protected:
    float FrameTime() const override;
    void Rest() override;

private:
    void SetTriggerNamed(std::string name) { SetTrigger(name); }
    void ResetTriggerNamed(std::string name) { ResetTrigger(name); }
    void PlayNamed(std::string name) { Play(name); }

    /// The states and parameters as they are now; none without a controller.
    AnimatorRun* Run() const;

    Ref<AnimatorController> m_controller;
    float m_speed = 1.0f;
    bool m_unscaledTime = false; // goes on while the game stands still
    bool m_keepState = false;    // while its object is switched off

    /// Shared with running callbacks, which may take the controller away.
    mutable std::shared_ptr<AnimatorRun> m_run;
};

} // namespace engine
