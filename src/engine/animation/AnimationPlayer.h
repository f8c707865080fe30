#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationTargets.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{

/// What clip players and animators have in common: a turn in each frame's animation step, and objects to move.
class AnimationPlayer : public Component
{
    ENGINE_TYPE(AnimationPlayer, Component)

public:
    /// Moves on by this time: writes the pose, then makes the calls that came due. 0 applies what was asked for since.
    virtual void Advance(float seconds) = 0;

    /// Told not to, it moves nothing while no camera sees its skinned meshes; time, values and calls go on.
    void SetAnimateOffScreen(bool animate) { m_animateOffScreen = animate; }
    /// Each skinned mesh below tells it in every frame in which it is seen. Until one does, all counts as seen.
    void ReportSeen();

    /// The animation step of a frame.
    static void AdvanceAll();

protected:
    AnimationPlayer() = default;

    void OnEnable() override;
    void OnDisable() override;

    /// The length of this frame for this player.
    virtual float FrameTime() const;
    /// Its object was switched off.
    virtual void Rest() = 0;

    void WritePose(const std::vector<ClipShare>& pose);
    /// Tells whether the object is still there for more.
    bool CallEvents(const std::vector<const AnimationClip::Event*>& events);

    AnimationTargets m_targets;

private:
    bool IsSeen() const;

    bool m_animateOffScreen = true;
    int m_seenInFrame = -1; // the last one; negative: nobody told yet
};

} // namespace engine
