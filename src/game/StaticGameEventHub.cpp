/*
 * Passes what happens in a run on to the static events, so that those who report it need not know
 * who listens. Each function raises its event at once, within the call. Most hand back what Raise
 * returns; the state change and the knockback drop it.
 */
#include "game/StaticGameEventHub.h"

#include "presentation/cutscenes/CutsceneType.h"

void StaticGameEventHub::InvokeZombieStateChanged(ZombieBehaviour& zombie, SceneObject& object, ZombieState oldState,
                                                  ZombieState newState)
{
    OnZombieStateChange.Raise(zombie, object, oldState, newState);
}

bool StaticGameEventHub::InvokeZombieSound(ZombieBehaviour& zombie, SceneObject& object, ZombieSound sound)
{
    return OnZombieSound.Raise(zombie, object, sound);
}

void StaticGameEventHub::InvokeZombieKnockback(ZombieBehaviour& zombie, SceneObject& object)
{
    OnZombieKnockback.Raise(zombie, object);
}

bool StaticGameEventHub::InvokePropCollision(SceneObject& prop, SceneObject& hit, ImpactMaterial* material,
                                             PropCollisionType type)
{
    return OnPropCollision.Raise(prop, hit, material, type);
}

bool StaticGameEventHub::InvokeCutsceneStarted(CutsceneType type)
{
    // The general event goes first, then the one for an intro or outro; other types raise only the
    // general one. The answer comes from the general event alone: a listener to just the intro
    // event does not make it true.
    const bool handled = OnCutsceneStarted.Raise();
    if (type == CutsceneType::Intro)
        OnIntroCutsceneStarted.Raise();
    else if (type == CutsceneType::Outro)
        OnOutroCutsceneStarted.Raise();
    return handled;
}

bool StaticGameEventHub::InvokeIntroCutsceneFinished()
{
    return OnIntroCutsceneFinished.Raise();
}

bool StaticGameEventHub::InvokeOutroCutsceneFinished()
{
    return OnOutroCutsceneFinished.Raise();
}

bool StaticGameEventHub::InvokeRetryPopupShown()
{
    return OnRetryPopupShown.Raise();
}
