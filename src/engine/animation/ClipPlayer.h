#pragma once

#include "engine/animation/AnimationPlayer.h"
#include "engine/animation/Fade.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Plays clips by name: zombies, props. A clip without loop stops playing at its end, and the object keeps that pose
/// until the next clip. Speed 0 still counts as playing. Names without a clip play nothing, and asking for one is
/// harmless.
///
/// What a clip moves goes back to its place when another clip takes over that does not move it, and when the object is
/// switched off, which also ends all clips.
class ClipPlayer final : public AnimationPlayer
{
    ENGINE_TYPE(ClipPlayer, AnimationPlayer)

public:
    static constexpr float DefaultFade = 0.3f; // seconds

    /// Under its own name or another; a clip of that name is replaced.
    void AddClip(AnimationClip* clip, std::string_view name = {});
    void RemoveClip(std::string_view name);
    bool HasClip(std::string_view name) const { return Find(name) != nullptr; }
    /// In the order in which they were added.
    std::vector<std::string> ClipNames() const;

    // These tell whether there is such a clip. One that plays already goes on from where it is.

    /// The first clip.
    bool Play();
    bool Play(std::string_view name);
    bool CrossFade(std::string_view name, float seconds = DefaultFade);
    /// From one loop into another at the same share of its round: feet keep their step, and a crowd that breaks into a
    /// run at once does not do so as one.
    bool CrossFadeInStep(std::string_view name, float seconds = DefaultFade);
    /// Fades over when the present clip and those queued before are about to end; a loop never does.
    bool Queue(std::string_view name, float seconds = DefaultFade);
    /// Shakes whatever else plays, which goes on: the clip's first seconds swell to this share of the pose and ebb away
    /// again. It makes no calls, and takes over from the last one played this way.
    bool PlayOver(std::string_view name, float share, float seconds);

    /// Ends all clips, also those queued. The object keeps its pose.
    void Stop();
    bool IsPlaying() const;
    bool IsPlaying(std::string_view name) const; // also while it fades out
    /// Poses the object now.
    void Sample();

    // Of one clip; the speed stays with it until it is set again.
    float ClipLength(std::string_view name) const; // seconds at speed 1
    float ClipTime(std::string_view name) const;   // seconds
    void SetClipTime(std::string_view name, float seconds);
    float ClipSpeed(std::string_view name) const; // 1 is normal
    void SetClipSpeed(std::string_view name, float speed);

    void Advance(float seconds) override;

protected:
    void OnEnable() override;
    void Rest() override;

private:
    struct ClipState
    {
        std::string name;
        Ref<AnimationClip> clip;
        float speed = 1.0f;
        float time = 0.0f; // seconds
        Fade fade{};       // its share of the pose
        bool playing = false;
        bool justStarted = false; // what the clip calls at its very beginning is still to come
        int binding = -1;
    };
    struct QueuedClip
    {
        std::string name;
        float fade; // seconds
    };
    struct Overlay
    {
        float Weight() const;

        std::string name;
        int binding;
        float share;
        float length; // seconds
        float time = 0.0f;
    };

    void PlayNamed(std::string name) { Play(name); }
    void CrossFadeNamed(std::string name) { CrossFade(name); }

    /// Content's clips become states when they are first needed.
    std::vector<ClipState>& States() const;
    ClipState* Find(std::string_view name) const;
    void FadeTo(ClipState& next, float seconds);
    void Move(ClipState& state, float seconds, std::vector<const AnimationClip::Event*>& events);
    void StartQueued();
    void Pose();

    std::vector<Ref<AnimationClip>> m_clips; // as authored
    bool m_playAutomatically = false;        // the first clip, whenever the object is switched on

    mutable std::vector<ClipState> m_states;
    mutable bool m_hasStates = false;
    std::vector<QueuedClip> m_queue;
    std::optional<Overlay> m_overlay;
    std::vector<ClipShare> m_pose; // kept for its memory
};

} // namespace engine
