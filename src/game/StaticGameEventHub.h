#pragma once

#include "engine/events/Event.h"

#include <cstdint>

namespace engine
{
class SceneObject;
}
class ImpactMaterial;
class ZombieBehaviour;
enum class CutsceneType : int32_t;
enum class PropCollisionType : int32_t;
enum class ZombieSound : int32_t;
enum class ZombieState : int32_t;

/// What happens in a run, for those who make it heard, seen or counted. Keeps its handlers from run to run.
///
/// An Invoke function tells whether anybody was listening.
class StaticGameEventHub
{
public:
    using SceneObject = engine::SceneObject;

    /// The old state, then the new one.
    static inline engine::Event<ZombieBehaviour&, SceneObject&, ZombieState, ZombieState> OnZombieStateChange;
    static inline engine::Event<ZombieBehaviour&, SceneObject&, ZombieSound> OnZombieSound;
    static inline engine::Event<ZombieBehaviour&, SceneObject&> OnZombieKnockback;
    /// The prop, what ran into it, and what the prop is made of, if it says so.
    static inline engine::Event<SceneObject&, SceneObject&, ImpactMaterial*, PropCollisionType> OnPropCollision;
    /// Any cutscene; the event of its kind follows.
    static inline engine::Event<> OnCutsceneStarted;
    static inline engine::Event<> OnIntroCutsceneStarted;
    static inline engine::Event<> OnOutroCutsceneStarted;
    static inline engine::Event<> OnIntroCutsceneFinished;
    static inline engine::Event<> OnOutroCutsceneFinished;
    static inline engine::Event<> OnRetryPopupShown;

    static void InvokeZombieStateChanged(ZombieBehaviour& zombie, SceneObject& object, ZombieState oldState,
                                         ZombieState newState);
    static bool InvokeZombieSound(ZombieBehaviour& zombie, SceneObject& object, ZombieSound sound);
    static void InvokeZombieKnockback(ZombieBehaviour& zombie, SceneObject& object);
    static bool InvokePropCollision(SceneObject& prop, SceneObject& hit, ImpactMaterial* material,
                                    PropCollisionType type);
    static bool InvokeCutsceneStarted(CutsceneType type);
    static bool InvokeIntroCutsceneFinished();
    static bool InvokeOutroCutsceneFinished();
    static bool InvokeRetryPopupShown();
};
