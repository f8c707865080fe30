/*
 * Sets the length of the player's free aiming mode, if there is one, before the base raises the
 * event and switches the trigger off; without the mode only the base part happens.
 */
#include "game/triggers/FreeAimTrigger.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"

void FreeAimTrigger::Describe(engine::TypeBuilder<FreeAimTrigger>& type)
{
    type.Field("m_freeAimTime", &FreeAimTrigger::m_freeAimTime);
}

void FreeAimTrigger::Trigger()
{
    if (FreeAimingModeNoSnapping* freeAim = GameContext::Instance()->PlayerAttack->FreeAim())
        freeAim->SetModeLength(m_freeAimTime);
    Super::Trigger();
}
