/*
 * Sends the dog off along the road and gives the player a reward when it is back. The leader is
 * looked up once the squad is ready, and Apply starts CoRetrieveItems on it, which covers the way
 * out, the wait, the way back and the reward. CoWaitToStop does nothing here, so the Finish at the
 * end of that routine is what ends the ability. From Apply until then the dog cannot save the
 * player from death.
 */
#include "companions/abilities/SquadAbilityFindItems.h"

#include "companions/abilities/AbilityActors.h"
#include "companions/behaviour/SquadLeaderToFollowCompanionBehaviour.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/CrateAudioManager.h"
#include "utils/collections/ListUtils.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/projectiles/GrenadeAttack.h"

using engine::Vector3;

namespace
{

/// Nobody wants what they have enough of, or cannot use on this road.
bool IsUseful(const CrateContents& contents)
{
    const auto game = GameContext::Instance();
    if (contents.m_crateItem == CrateItem::Knife)
        return !game->PlayerLastChance->ShankSaveAvailable();
    // Two separate reasons rule a grenade out: the level forbids them, or the player carries the
    // maximum.
    if (contents.m_crateItem == CrateItem::Grenade)
        return !game->WorldManager->m_levelDefinitionHeader->m_disableGrenades &&
               !game->GrenadeAttack->IsAtMaxGrenades();
    // Whatever is neither knife nor grenade ends up here. The test also keeps ProcessRewards from
    // drawing an index out of an empty list of options.
    return !game->WeaponCrateManager->WeaponCrateOptions().empty();
}

} // namespace

void SquadAbilityDataFindItems::Describe(engine::TypeBuilder<SquadAbilityDataFindItems>& type)
{
    type.Field("m_runawayDistance", &SquadAbilityDataFindItems::m_runawayDistance)
        .Field("m_runawaySpeed", &SquadAbilityDataFindItems::m_runawaySpeed)
        .Field("m_offscreenTime", &SquadAbilityDataFindItems::m_offscreenTime)
        .Field("m_getBackSpeed", &SquadAbilityDataFindItems::m_getBackSpeed)
        .Field("m_possibleRewards", &SquadAbilityDataFindItems::m_possibleRewards);
}

OwnedAbility SquadAbilityDataFindItems::Create()
{
    return MakeAbility<SquadAbilityFindItems>(*this);
}

SquadAbilityFindItems::SquadAbilityFindItems(SquadAbilityDataFindItems& data) : SquadAbility(data)
{
    World().OnSquadInitialized.Add(this, &SquadAbilityFindItems::OnSquadInitialized);
}

void SquadAbilityFindItems::OnSquadInitialized()
{
    World().OnSquadInitialized.Remove(this, &SquadAbilityFindItems::OnSquadInitialized);
    m_squadLeader = AbilityActors::OfPlayerOrFirstMember<SquadLeaderToFollowCompanionBehaviour>();
    if (m_squadLeader)
        m_squadLeader->ShowObjectsInMouth(false);
}

bool SquadAbilityFindItems::CanApply() const
{
    return AbilityActors::CanBeCalled(m_squadLeader.get());
}

void SquadAbilityFindItems::Apply()
{
    // The old setting is saved before it is overwritten, so that a dog which could not save the
    // player before does not gain that by its errand.
    m_canSaveState = m_squadLeader->CanSavePlayerFromDeath();
    m_squadLeader->SetCanSavePlayerFromDeath(false);
    m_squadLeader->StartRoutine(CoRetrieveItems());
}

engine::Routine SquadAbilityFindItems::CoRetrieveItems()
{
    engine::Transform& dog = m_squadLeader->Transform();
    const Vector3 player = PlayerPosition();
    // Fixed at the start, although the player may move on: from z 100 the dog runs to 350 by
    // default, however far the player gets meanwhile.
    const Vector3 goal(player.x, 0.0f, player.z + Data().m_runawayDistance);
    m_squadLeader->PlaySpecialAudio();
    AbilityActors::TakeOver(*m_squadLeader, *this);
    dog.SetRotation({});
    while (dog.Position().z < goal.z)
    {
        // Height is left out of the direction, so the speed along the road does not depend on how
        // high the dog stands.
        const Vector3 way = goal - dog.Position();
        AbilityActors::Move(*m_squadLeader, Vector3(way.x, 0.0f, way.z).Normalised() * Data().m_runawaySpeed);
        co_await engine::NextFrame();
    }

    // Counted from the arrival and not from the trigger, because the way out takes a varying time.
    const float arrival = engine::Time::Level();
    while (engine::Time::Level() < arrival + Data().m_offscreenTime)
        co_await engine::NextFrame();

    m_squadLeader->ShowObjectsInMouth(true);
    // The player's place is read anew in each frame, so the dog follows a moving target. It has
    // arrived as soon as it is no longer ahead in z, whatever the sideways distance.
    while (dog.Position().z > PlayerPosition().z)
    {
        const Vector3 way = PlayerPosition() - dog.Position();
        dog.SetRotation(engine::Quaternion::LookRotation(way));
        AbilityActors::Move(*m_squadLeader, way.Normalised() * Data().m_getBackSpeed);
        co_await engine::NextFrame();
    }
    m_squadLeader->ShowObjectsInMouth(false);
    m_squadLeader->PlaySpecialAudio();
    dog.SetRotation({});
    m_squadLeader->SetEnabled(true);
    ProcessRewards();
    m_squadLeader->SetCanSavePlayerFromDeath(m_canSaveState);
    Finish();
}

// Useless items are left out before the draw, so they cannot win it and leave the player with
// nothing while something useful was on offer. The result points into m_possibleRewards of the
// data and is not the caller's to delete.
const CrateContents* SquadAbilityFindItems::DrawReward() const
{
    std::vector<const CrateContents*> useful;
    for (const CrateContents& contents : Data().m_possibleRewards)
        if (IsUseful(contents))
            useful.push_back(&contents);
    return GetRandomWeightedItem(useful);
}

void SquadAbilityFindItems::ProcessRewards() const
{
    const CrateContents* reward = DrawReward();
    // The dog has come back for nothing then: there is no sound, no award and no event for a
    // collected crate.
    if (!reward)
        return;
    WeaponCrateManager& crates = *GameContext::Instance()->WeaponCrateManager;
    crates.Audio()->PlayAudio(reward->m_crateItem, *m_squadLeader->GetObject());
    // Grenades have a call of their own. The other two share one and differ in the index: 0 for
    // the knife, and for anything else a number drawn from the count of weapon options.
    if (reward->m_crateItem == CrateItem::Grenade)
        crates.AwardOnlyGrenadeFromContents(*reward);
    else if (reward->m_crateItem == CrateItem::Knife)
        crates.AwardCrateContents(*reward, 0);
    else
        crates.AwardCrateContents(*reward,
                                  static_cast<size_t>(RNGUtils::Next(ListUtils::CountOf(crates.WeaponCrateOptions()))));
    crates.OnWeaponCrateCollected.Raise();
}
