/*
 * Gives each enabled player its turn in a frame, and holds what players share: writing a pose and
 * sending a clip's events. Enabling puts a player into a global list, ordered by instance id, and
 * disabling takes it out. AdvanceAll first runs the list with each player's own frame time, then
 * gives those just added a step of zero seconds.
 */
#include "engine/animation/AnimationPlayer.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/objects/UpdateList.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

namespace
{

/// Those that are switched on, in order of creation.
UpdateList g_players;

// Add and Remove must get the same key, so it rests on the instance id alone.
uint64_t OrderOf(const AnimationPlayer& player)
{
    return static_cast<uint64_t>(player.InstanceId());
}

Argument ArgumentOf(const AnimationClip::Event& event)
{
    return std::visit(
        [](const auto& argument) {
            if constexpr (std::is_same_v<std::decay_t<decltype(argument)>, std::monostate>)
                return Argument();
            else
                return Argument(argument);
        },
        event.argument);
}

void AdvanceSafely(AnimationPlayer& player, float seconds)
{
    // An exception ends only this player's turn; the others still get theirs.
    try
    {
        player.Advance(seconds);
    }
    catch (...)
    {
        Log::CurrentException(player.Path());
    }
}

} // namespace

void AnimationPlayer::Describe(TypeBuilder<AnimationPlayer>& type)
{
    type.Field("m_animateOffScreen", &AnimationPlayer::m_animateOffScreen);
}

void AnimationPlayer::AdvanceAll()
{
    g_players.Run([](Component& component) {
        auto& player = static_cast<AnimationPlayer&>(component);
        AdvanceSafely(player, player.FrameTime());
    });
    // What a clip has just switched on is drawn in this frame already: in its first pose, not as it was built.
    g_players.RunAdded([](Component& component) { AdvanceSafely(static_cast<AnimationPlayer&>(component), 0.0f); });
}

void AnimationPlayer::ReportSeen()
{
    m_seenInFrame = Time::Frame();
}

// Reports come after this frame's animation step. Seen in frame 10, a player still counts as seen
// in 11, but no longer in 12 without a new report.
bool AnimationPlayer::IsSeen() const
{
    return m_seenInFrame < 0 || Time::Frame() - m_seenInFrame <= 1; // this frame is yet to be drawn
}

void AnimationPlayer::OnEnable()
{
    m_seenInFrame = -1;
    g_players.Add(*this, OrderOf(*this));
}

void AnimationPlayer::OnDisable()
{
    // Only an object that is switched off but lives on is put to rest. Disabling just the
    // component leaves the pose as it is.
    g_players.Remove(OrderOf(*this));
    if (!GetObject()->ActiveInHierarchy() && !GetObject()->IsDying())
        Rest();
}

float AnimationPlayer::FrameTime() const
{
    return Time::Delta();
}

void AnimationPlayer::WritePose(const std::vector<ClipShare>& pose)
{
    using Write = AnimationTargets::Write;
    m_targets.Apply(pose, m_animateOffScreen || IsSeen() ? Write::All : Write::Values);
}

bool AnimationPlayer::CallEvents(const std::vector<const AnimationClip::Event*>& events)
{
    for (const AnimationClip::Event* event : events)
    {
        // Any call may destroy this player or switch off its object, so this is asked before each
        // one; the remaining events are then dropped.
        if (IsDestroyed() || !GetObject()->ActiveInHierarchy())
            return false;
        Send(*GetObject(), event->method, ArgumentOf(*event));
    }
    return !IsDestroyed() && GetObject()->ActiveInHierarchy();
}

} // namespace engine
