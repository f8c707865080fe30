/*
 * Keeps a companion moving among positions around the player that its definition lists in sets.
 * Before the run a first set and position are drawn; from then on a routine started in OnInit
 * waits out a random duration and draws the next. The two indices it leaves behind are the shared
 * state: distance ahead, sideways offset and facing are all read through them, so a new draw
 * redirects the companion at once.
 */
#include "companions/behaviour/FreeRoamingCompanionBehaviour.h"

#include "companions/CompanionData.h"
#include "companions/SquadAbilityData.h"
#include "content/companions/FreeRoamingCompanionDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/maths/Random.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Contact.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Layers.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerMovement.h"

using engine::Quaternion;
using engine::Random;
using engine::Time;
using engine::Vector3;

void FreeRoamingCompanionBehaviour::Describe(engine::TypeBuilder<FreeRoamingCompanionBehaviour>& type)
{
    type.Field("m_specialEffects", &FreeRoamingCompanionBehaviour::m_specialEffects);
}

const FreeRoamingCompanionData& FreeRoamingCompanionBehaviour::RoamingData() const
{
    return static_cast<const FreeRoamingCompanionDefinition&>(*m_companionDefinition).m_freeRoamingCompanionData;
}

// There must be at least one set, and each set needs at least one position, since the indices
// drawn here are used unchecked.
void FreeRoamingCompanionBehaviour::OnBeforeInit(LevelDefinitionHeader& header, CompanionDefinition& definition)
{
    CompanionBehaviour::OnBeforeInit(header, definition);
    const FreeRoamingCompanionData& data = RoamingData();
    m_positionSetNumber = Random::Range(0, static_cast<int>(data.Positions.size()));
    PickNextPosition();
    if (data.m_ability)
        header.m_levelSquadData.m_abilities.push_back(data.m_ability);
}

void FreeRoamingCompanionBehaviour::OnInit()
{
    CompanionBehaviour::OnInit();
    if (m_specialEffects.HasData())
        EffectsPool.Initialise(nullptr, &m_specialEffects);
    StartRoutine(Roam());
}

void FreeRoamingCompanionBehaviour::AddSkill(const CompanionSkill* skill)
{
    CompanionBehaviour::AddSkill(skill);
    // Both a null skill and a level without data leave SkillData as it was; a later HAYWIRE skill
    // overwrites an earlier one.
    const CompanionSkill::Data* data = skill ? skill->GetData(m_currentLevel) : nullptr;
    if (data && skill->m_type == CompanionSkill::CompanionSkillType::HAYWIRE)
        SkillData = *data;
}

// Where it runs

float FreeRoamingCompanionBehaviour::TargetDistanceAhead() const
{
    return RoamingData().At(m_positionSetNumber, m_positionIndex).TargetDistanceAhead;
}

float FreeRoamingCompanionBehaviour::XDistanceMinimum() const
{
    return RoamingData().At(m_positionSetNumber, m_positionIndex).XDistanceMinimum;
}

Vector3 FreeRoamingCompanionBehaviour::Way() const
{
    return PlayerPosition() + Vector3(XDistanceMinimum(), 0.0f, TargetDistanceAhead()) - Position();
}

void FreeRoamingCompanionBehaviour::UpdateRotation()
{
    TurnTowards(Way());
}

void FreeRoamingCompanionBehaviour::CheckForRetreat()
{
    // The base check is not called, so riding a vehicle is the only reason to retreat tested here.
    if (m_playerMovement->OnVehicle())
        StartRetreating();
}

/// Of another set than the last.
void FreeRoamingCompanionBehaviour::PickNextPosition()
{
    // Adding 1 plus a draw below the number of other sets can't come full circle: with 4 sets and
    // set 2 current, the sums 3, 4 and 5 wrap to 3, 0 and 1. A single set is simply kept.
    const auto& sets = RoamingData().Positions;
    const int others = static_cast<int>(sets.size()) - 1;
    if (others > 0)
        m_positionSetNumber = (m_positionSetNumber + 1 + Random::Range(0, others)) % (others + 1);
    m_positionIndex =
        Random::Range(0, static_cast<int>(sets[static_cast<size_t>(m_positionSetNumber)].Positions.size()));
}

engine::Routine FreeRoamingCompanionBehaviour::Roam()
{
    while (m_playerDeath->IsAlive())
    {
        while (Time::Level() < m_lastPositionChangeTime + m_currentPositionDuration)
            co_await engine::NextFrame();
        if (!Enabled())
        {
            // After being disabled it rejoins from behind the player without its old target,
            // unless the level has ended for it.
            while (!Enabled())
                co_await engine::NextFrame();
            if (State() == CompanionState::EndOfLevelStill)
                co_return;
            SetState(CompanionState::Running);
            m_zombieAttackTarget = nullptr;
            Transform().SetPosition(PlayerPosition() - Vector3(0.0f, 0.0f, Data().StayBackDistance));
        }
        m_lastPositionChangeTime = Time::Level();
        m_currentPositionDuration =
            Random::Range(RoamingData().m_minDurationAtPosition, RoamingData().m_maxDurationAtPosition);
        PickNextPosition();
        // Without this wait a duration of zero would spin the loop within one frame.
        co_await engine::NextFrame();
    }
}

void FreeRoamingCompanionBehaviour::OnCapsuleContact(const engine::CapsuleContact& contact)
{
    if (contact.other.GetObject()->Layer() != Constants::LayerGround)
        m_characterController->IgnoreContacts(contact.other);
}
