/*
 * Keeps the clock of an ability and leads it through one use. Trigger asks IsReady and CanApply,
 * then Activate calls Apply, notes the time, starts CoWaitToStop and tells the listeners; the
 * routine ends the use with Finish. Times count from m_creationTime, and a negative
 * m_lastUsageTime means that it was not used yet.
 */
#include "companions/abilities/SquadAbility.h"

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"

namespace
{

// An event that gives exactly this value leaves the time to the ability's own data.
constexpr float AsTheAssetSays = -1.0f;

/// Of a time that has passed; whoever has not to wait is done.
float ShareOf(float time, float passed)
{
    // Avoids a division by zero where there is no wait.
    return time > 0.0f ? passed / time : 1.0f;
}

float OfEventOr(float (SurvivalEventManager::*time)() const, float own)
{
    const auto game = GameContext::Instance();
    if (game->PlayerProfile->GetCurrentGameMode() != GameMode::Event || !game->SurvivalEventManager)
        return own;
    const float ofEvent = (game->SurvivalEventManager.get()->*time)();
    return ofEvent == AsTheAssetSays ? own : ofEvent;
}

} // namespace

const engine::Type& SquadAbility::StaticType()
{
    static const engine::Type type(
        {.name = "SquadAbility", .fullName = "SquadAbility", .base = &engine::Object::StaticType()});
    return type;
}

SquadAbility::SquadAbility(SquadAbilityData& data) : m_abilityData(&data), m_creationTime(engine::Time::Level())
{
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &SquadAbility::OnIntroCutsceneFinished);
}

void SquadAbility::OnIntroCutsceneFinished()
{
    // Once is enough: the first wait starts anew here, so that the cutscene does not use it up.
    StaticGameEventHub::OnIntroCutsceneFinished.Remove(this, &SquadAbility::OnIntroCutsceneFinished);
    m_creationTime = engine::Time::Level();
}

WorldManager& SquadAbility::World()
{
    return *GameContext::Instance()->WorldManager;
}

engine::Vector3 SquadAbility::PlayerPosition()
{
    return GameContext::Instance()->PlayerMovement->Transform().Position();
}

float SquadAbility::TimeSinceCreation() const
{
    return engine::Time::Level() - m_creationTime;
}

float SquadAbility::InitialCooldown() const
{
    return OfEventOr(&SurvivalEventManager::GetSquadAbilityInitialCooldown, m_abilityData->m_initialCooldown);
}

float SquadAbility::CooldownAfterUse() const
{
    return OfEventOr(&SurvivalEventManager::GetSquadAbilityCooldown, m_abilityData->m_cooldownAfterUse);
}

float SquadAbility::Duration() const
{
    return OfEventOr(&SurvivalEventManager::GetSquadAbilityDuration, m_abilityData->m_duration);
}

bool SquadAbility::IsReady() const
{
    const bool isDiscarded = IsDestroyed(); // with its squad, though a routine still waits for the next use
    if (isDiscarded || GameContext::Instance()->PlayerMovement->OnVehicle())
        return false;
    if (!WasUsed())
        return TimeSinceCreation() >= InitialCooldown();
    // Used at 30 with a cooldown of 20, it is ready at 50, provided that it has ended by then.
    return !m_isActive && TimeSinceCreation() >= m_lastUsageTime + CooldownAfterUse();
}

float SquadAbility::CooldownPortionDone() const
{
    if (m_isActive)
        return 0.0f;
    if (!WasUsed())
        return ShareOf(InitialCooldown(), TimeSinceCreation());
    // With a cooldown of 20, 5 seconds after the last noted time give 0.25.
    return IsReady() ? 1.0f : ShareOf(CooldownAfterUse(), TimeSinceUse());
}

bool SquadAbility::Trigger()
{
    if (!IsReady() || !CanApply())
        return false;
    Activate();
    return true;
}

void SquadAbility::Activate()
{
    m_isActive = true;
    Apply();
    // Before the routine starts, since routines measure their progress by TimeSinceUse. During
    // Apply the time of the former use still stands.
    m_lastUsageTime = TimeSinceCreation();
    World().StartRoutine(CoWaitToStop());
    OnSquadAbilityActivated.Raise(*this);
}

engine::Routine SquadAbility::CoWaitToStop()
{
    // Kinds that do not override this are active for a frame, and cool down from the trigger.
    co_await engine::NextFrame();
    Finish(false);
}

void SquadAbility::Finish(bool coolDownFromHere)
{
    m_isActive = false;
    // Moves the start of the cooldown to the end of the use: triggered at 30 and ended at 35, a
    // cooldown of 20 lasts until 55, not 50.
    if (coolDownFromHere)
        m_lastUsageTime = TimeSinceCreation();
}
