/*
 * Starts a routine when an object with a listed tag enters; it moves the free aiming cone frame by
 * frame towards the target width. The player's attack is fetched in OnStart, and the routine
 * relies on it.
 */
#include "game/triggers/PlayerLookAtTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"

#include <algorithm>
#include <cmath>

void PlayerLookAtTrigger::Describe(engine::TypeBuilder<PlayerLookAtTrigger>& type)
{
    type.Field("m_tags", &PlayerLookAtTrigger::m_tags)
        .Field("m_angleChange", &PlayerLookAtTrigger::m_angleChange)
        .Field("m_targetValue", &PlayerLookAtTrigger::m_targetValue)
        .Field("m_duration", &PlayerLookAtTrigger::m_duration);
}

void PlayerLookAtTrigger::OnStart()
{
    m_playerAttack = GameContext::Instance()->PlayerAttack;
}

void PlayerLookAtTrigger::OnTriggerEnter(engine::Collider& other)
{
    // With an empty list nobody sets it off.
    if (std::ranges::find(m_tags, other.GetObject()->Tag()) == m_tags.end())
        return;
    // Stopped first, or two routines would set the cone in the same frames.
    StopAllRoutines();
    StartRoutine(MoveCone());
}

engine::Routine PlayerLookAtTrigger::MoveCone()
{
    const engine::Ref<FreeAimingModeNoSnapping> freeAim = m_playerAttack->FreeAim();
    if (!freeAim)
        co_return;
    const float start = std::abs(freeAim->CurrentAngle());
    for (float progress = 0.0f; progress < 1.0f; progress += engine::Time::Delta() / m_duration)
    {
        // The angles are to one side, the cone takes both, hence the doubling: from 10 to 30
        // degrees, half way is 2 * 20 = 40.
        freeAim->SetConeAngle(2.0f * (start + progress * (m_targetValue - start)));
        co_await engine::NextFrame();
    }
}
