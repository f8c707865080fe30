/*
 * Strikes the zombie that was hit, then carries the damage on to others. The whole chain is
 * planned at the moment of the hit; each jump then runs as its own routine, which waits in
 * proportion to its depth, shows an arc, and hurts and stuns its target. The routines of one
 * strike share a list of kills, which the last of them reports once. They run on the world manager
 * and not on this component, so they check on waking that the component, its weapon and the
 * zombies are still there.
 */
#include "weapons/damage/ElectricArcChainedComponent.h"

#include "engine/picture/Material.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/lines/ElectricArcEffect.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageData.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <iterator>

using engine::Ref;
using engine::SceneObject;

namespace
{

float DistanceBetween(const Ref<SceneObject>& a, const Ref<SceneObject>& b)
{
    return engine::Distance(a->Transform().Position(), b->Transform().Position());
}

/// What is left at this depth of the chain. Never less than nothing: the arc does not heal.
float ShareAtDepth(float falloff, int depth)
{
    // With a falloff of 0.3, depth 2 leaves 0.4, and depth 4 leaves 0 instead of −0.2.
    return std::max(0.0f, 1.0f - falloff * static_cast<float>(depth));
}

// Takes off the one material instance it was given. Zombie or material may be gone by the time the
// wait ends.
engine::Routine CoRemoveMaterial(Ref<ZombieBehaviour> zombie, Ref<engine::Material> material, float seconds)
{
    // Keeps the current visible for at least a frame, even when the stun time has faded to 0 deep
    // in the chain.
    co_await engine::NextFrame();
    co_await engine::Seconds(seconds);
    if (zombie && material)
        zombie->RemoveMaterialInstance(*material);
}

} // namespace

void ElectricArcChainedComponent::Describe(engine::TypeBuilder<ElectricArcChainedComponent>& type)
{
    using Self = ElectricArcChainedComponent;
    type.Field("m_targetSelectionRect", &Self::m_targetSelectionRect)
        .Field("m_arcEffectPool", &Self::m_arcEffectPool)
        .Field("m_arcLinkDuration", &Self::m_arcLinkDuration)
        .Field("m_arcDelayPerDepthLevel", &Self::m_arcDelayPerDepthLevel);
}

void ElectricArcChainedComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    constexpr int Arcs = 10;
    Super::Init(weapon, data);
    // A pool that already has arcs is not filled again when Init runs once more.
    if (m_arcEffectPool.m_prefab && m_arcEffectPool.Size() == 0)
        m_arcEffectPool.Initialise(Arcs);
}

void ElectricArcChainedComponent::OnDestroy()
{
    Super::OnDestroy();
    if (m_arcEffectPool.Size() > 0)
        m_arcEffectPool.Destroy();
}

void ElectricArcChainedComponent::PostZombieDamaged(SceneObject& target, const DamageInfo& damageInfo)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return;
    const float stunTime = DataAs<ChainedStrikeData>().m_stunTime;
    // Only the zombie that was hit directly is scorched here; Shock does not do it for the jumps.
    Scorch(*zombie);
    ShowCurrent(*zombie, stunTime);
    // The dead need no stun. The last argument is true only while switched off, whereas Shock
    // passes true for each jump.
    if (!damageInfo.fatal)
        Stun(*zombie, stunTime, !Enabled());
    if (!Enabled())
        return;
    const std::vector<HitData> hits = FindTargets(target);
    // Owned jointly by the routines, because they outlive this call.
    const auto killed = std::make_shared<PlayerAttack::Kills>();
    for (const HitData& hit : hits)
        GameContext::Instance()->WorldManager->StartRoutine(
            CoTransferToTarget(this, hit, damageInfo.damageAmount, killed, &hit == &hits.back()));
}

// Takes the nearest candidate within reach of the current source, again and again. When nobody is
// near enough, the zombies already reached become the source in the order they were reached, so
// depths never decrease along the list. With a reach of 3, the struck one at 0 and others at 2 and
// 4, the first is hit at depth 1 and, as 4 is too far from 0, the second from there at depth 2.
std::vector<ElectricArcChainedComponent::HitData> ElectricArcChainedComponent::FindTargets(
    SceneObject& fromTarget) const
{
    constexpr float Height = 4.0f; // metres
    const auto& data = DataAs<ChainedStrikeData>();
    const engine::Rect& box = m_targetSelectionRect;
    // The box is placed by the player, not by the struck zombie: whoever stands outside it is not
    // reached, however near to the chain.
    WeaponTargets candidates = m_weapon->ZombieManager->GetZombiesInBox(
        m_weapon->PlayerPhysics->Transform().Position(), {}, box.width, box.height, 0.0f, Height, box.width, true);
    std::erase(candidates, &fromTarget);

    std::vector<HitData> hits;
    Ref<SceneObject> source = &fromTarget;
    size_t next = 0; // of those who were reached, who passes it on when nobody is left around the source
    // Nothing is counted up here: depth changes only with the source, and each pass either adds a
    // hit or moves the source on.
    for (int depth = 1; std::ssize(hits) < data.m_maxNumberOfJumps && !candidates.empty();)
    {
        const auto nearest =
            std::ranges::min_element(candidates, {}, [&](const auto& other) { return DistanceBetween(source, other); });
        const float distance = DistanceBetween(source, *nearest);
        if (distance > data.m_maxJumpDistance)
        {
            // Everyone reached has had a turn as source. This also ends the search when nobody is
            // near the struck zombie.
            if (next == hits.size())
                break;
            source = hits[next].Target;
            depth = hits[next].Depth + 1;
            ++next;
            continue;
        }
        // The arc starts from the first zombie reached that is at least as near as the source,
        // which keeps links short. Only the drawn link changes: with a reach of 3 and zombies at 2
        // and 3 from a source at 0, the second is linked to the first but stays at depth 1.
        const auto relay = std::ranges::find_if(
            hits, [&](const HitData& hit) { return DistanceBetween(hit.Target, *nearest) <= distance; });
        // The target is copied into the hit before the erase makes the iterator invalid.
        hits.push_back({relay != hits.end() ? relay->Target : source, *nearest, depth});
        candidates.erase(nearest);
    }
    return hits;
}

engine::Routine ElectricArcChainedComponent::CoTransferToTarget(Ref<ElectricArcChainedComponent> component, HitData hit,
                                                                float damage,
                                                                std::shared_ptr<PlayerAttack::Kills> killed,
                                                                bool lastTarget)
{
    // With 0.25 seconds per level, a jump at depth 2 strikes after half a second.
    co_await engine::Seconds(component->m_arcDelayPerDepthLevel * static_cast<float>(hit.Depth));
    // The last hit is also among the deepest, but others may share its depth. One more frame lets
    // them add their kills before the report.
    if (lastTarget)
        co_await engine::NextFrame();
    if (!component || !component->m_weapon)
        co_return;
    PlayerAttack& attack = *component->m_weapon->PlayerAttack;
    GameObjectPoolReference arc;
    if (hit.Target && hit.Target->ActiveInHierarchy()) // its pool may have taken it back
    {
        ZombieBehaviour& zombie = *hit.Target->GetComponent<ZombieBehaviour>();
        arc = component->ShowArc(hit, zombie);
        std::ranges::move(attack.GatherKills([&] { component->Shock(zombie, damage, hit.Depth); }),
                          std::back_inserter(*killed));
    }
    // Stands outside the check on the target, so the kills of the others are reported even if the
    // last zombie has gone.
    if (lastTarget)
        attack.OnZombieKilledByWeapon(component->Weapon(), *killed);
    co_await engine::Seconds(component->m_arcLinkDuration);
    if (arc.IsValid())
        arc.Dispose();
}

GameObjectPoolReference ElectricArcChainedComponent::ShowArc(const HitData& hit, ZombieBehaviour& zombie)
{
    // The sound comes first, so a jump is heard even when no arc can be drawn.
    if (m_audioComponent)
        m_audioComponent->TriggerAudio("Zap");
    const auto* source =
        hit.Source && hit.Source->ActiveInHierarchy() ? hit.Source->GetComponent<ZombieBehaviour>() : nullptr;
    // The source may have been deactivated since the chain was planned. The jump still does its
    // damage, only without an arc.
    if (!source || m_arcEffectPool.Size() == 0)
        return {};
    // They face the player: the left arm is on the right.
    const bool toTheRight = zombie.Transform().Position().x > source->Transform().Position().x;
    SceneObject* from = toTheRight ? source->LeftArm() : source->RightArm();
    SceneObject* to = toTheRight ? zombie.RightArm() : zombie.LeftArm();
    const GameObjectPoolReference arc = from && to ? m_arcEffectPool.AllocateGameObject() : GameObjectPoolReference();
    if (arc.IsValid())
    {
        zombie.AddProp(arc);
        arc.Instance()->GetComponent<ElectricArcEffect>()->Activate(*from, *to);
    }
    return arc;
}

// `damage` is that of the original hit, so the falloff is counted from there by depth and does not
// compound from jump to jump.
void ElectricArcChainedComponent::Shock(ZombieBehaviour& zombie, float damage, int depth)
{
    const float stunTime = DataAs<ChainedStrikeData>().m_stunTime * ShareAtDepth(ChainedStrikeData::StunFalloff, depth);
    ShowCurrent(zombie, stunTime);
    DamageInfo info;
    info.damageAmount = damage * ShareAtDepth(ChainedStrikeData::DamageFalloff, depth);
    info.deathAnimation = "ElectrocutedDeath";
    info.weapon = m_weapon;
    GameContext::Instance()->ZombieDamage->WeaponDamageZombie(*zombie.GetObject(), info);
    // Read only after the damage has been dealt, since the record then tells whether the zombie
    // died.
    if (!info.fatal)
        Stun(zombie, stunTime, true);
    m_weapon->PlayerAttack->OnZombieHit(*zombie.GetObject(), info);
}

void ElectricArcChainedComponent::ShowCurrent(ZombieBehaviour& zombie, float seconds) const
{
    if (m_floatingCurrentMaterial)
        GameContext::Instance()->WorldManager->StartRoutine(
            CoRemoveMaterial(&zombie, &zombie.AddMaterialInstance(*m_floatingCurrentMaterial), seconds));
}
