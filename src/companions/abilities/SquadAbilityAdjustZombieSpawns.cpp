#include "companions/abilities/SquadAbilityAdjustZombieSpawns.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/abilities/SquadAbilityCharge.h"
#include "companions/behaviour/SquadLeaderCompanionBehaviour.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameModeManager.h"
#include "utils/scene/SceneExtensions.h"
#include "zombies/ZombieManager.h"

void SquadAbilityAdjustZombieSpawnsData::Describe(engine::TypeBuilder<SquadAbilityAdjustZombieSpawnsData>& type)
{
    type.Field("m_zombieSpawnSection", &SquadAbilityAdjustZombieSpawnsData::m_zombieSpawnSection)
        .Field("m_VFXObjectName", &SquadAbilityAdjustZombieSpawnsData::m_VFXObjectName)
        .Field("m_trigger", &SquadAbilityAdjustZombieSpawnsData::m_trigger)
        .Field("m_minRemainingDistance", &SquadAbilityAdjustZombieSpawnsData::m_minRemainingDistance);
}

OwnedAbility SquadAbilityAdjustZombieSpawnsData::Create()
{
    return MakeAbility<SquadAbilityAdjustZombieSpawns>(*this);
}

OwnedAbility SquadAbilityAdjustZombieSpawnsVariantData::Create()
{
    return MakeAbility<SquadAbilityAdjustZombieSpawnsVariant>(*this);
}

SquadAbilityAdjustZombieSpawns::SquadAbilityAdjustZombieSpawns(SquadAbilityAdjustZombieSpawnsData& data)
    : SquadAbility(data)
{
    World().OnSquadInitialized.Add(this, &SquadAbilityAdjustZombieSpawns::Init);
}

void SquadAbilityAdjustZombieSpawns::Init()
{
    World().OnSquadInitialized.Remove(this, &SquadAbilityAdjustZombieSpawns::Init);
    m_squadLeader = AbilityActors::OfPlayerOrSquad<SquadLeaderCompanionBehaviour>();
    if (m_squadLeader && !Data().m_VFXObjectName.empty())
        m_vfxObj = ExtensionMethods::FindInChildren(*m_squadLeader->GetObject(), Data().m_VFXObjectName);
}

float SquadAbilityAdjustZombieSpawns::CooldownAfterUse() const
{
    return SquadAbility::CooldownAfterUse() - (m_squadLeader ? m_squadLeader->AbilityCooldownReduction() : 0.0f);
}

float SquadAbilityAdjustZombieSpawns::Duration() const
{
    return SquadAbility::Duration() + (m_squadLeader ? m_squadLeader->AbilityDurationIncrease() : 0.0f);
}

bool SquadAbilityAdjustZombieSpawns::SwapSpawns() const
{
    const auto game = GameContext::Instance();
    const float needed = Data().m_minRemainingDistance;
    if (needed > 0.0f && needed > game->GameModeManager->GetRemainingRunDistance())
        return false;
    ZombieSpawnDefinition::TempOverride = Data().m_zombieSpawnSection;
    game->ZombieManager->ResetNextZombieTimer();
    return true;
}

void SquadAbilityAdjustZombieSpawns::LetLeaderCall() const
{
    ShowEffect(true);
    m_squadLeader->Animator()->SetTrigger(Data().m_trigger);
    m_squadLeader->PlaySpecialAudio();
}

void SquadAbilityAdjustZombieSpawns::ShowEffect(bool show) const
{
    if (m_vfxObj)
        m_vfxObj->SetActive(show);
}

void SquadAbilityAdjustZombieSpawns::Apply()
{
    if (SwapSpawns())
        LetLeaderCall();
}

engine::Routine SquadAbilityAdjustZombieSpawns::CoWaitToStop()
{
    co_await engine::Seconds(Duration());
    OnFinished();
}

void SquadAbilityAdjustZombieSpawns::OnFinished()
{
    ZombieSpawnDefinition::TempOverride = nullptr;
    Finish();
    ShowEffect(false);
}

engine::Routine SquadAbilityAdjustZombieSpawnsVariant::CoWaitToStop()
{
    constexpr engine::NameHash Gait = CompanionBehaviour::PARAM_SPEED;
    constexpr float InView = 26.0f;    // metres ahead of the player
    constexpr float LongestRun = 2.5f; // seconds
    SquadAbilityCharge::StopFirstOther(*this, *m_squadLeader);
    m_squadLeader->SetEnabled(false);
    const float gait = m_squadLeader->Animator()->GetFloat(Gait);
    while (m_squadLeader && TimeSinceUse() < LongestRun && AbilityActors::RunAhead(*m_squadLeader, InView))
        co_await engine::NextFrame();
    if (m_squadLeader)
        LetLeaderCall();
    co_await engine::Seconds(Duration() - TimeSinceUse());
    if (m_squadLeader)
    {
        m_squadLeader->SetEnabled(true);
        m_squadLeader->Animator()->SetFloat(Gait, gait);
        m_squadLeader->Respawn();
    }
    OnFinished();
}
