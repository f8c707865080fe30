/*
 * Looks at intervals whether its object should carry an effect, and borrows one from a pool or
 * gives it back accordingly. Initialise has to come first, as OnUpdate idles until there is a
 * parent for the effect. The pool is held by a bare pointer and must outlive its use here.
 */
#include "zombies/effects/PeriodicEnvironmentEffect.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/pools/GameObjectPool.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerMovement.h"
#include "utils/timing/Timers.h"
#include "zombies/ZombieBehaviour.h"

#include <algorithm>

using engine::Vector3;

void PeriodicEnvironmentEffectData::Describe(engine::TypeBuilder<PeriodicEnvironmentEffectData>& type)
{
    type.Field("DistanceFromPlayerRestriction", &PeriodicEnvironmentEffectData::DistanceFromPlayerRestriction)
        .Field("SurfaceTextures", &PeriodicEnvironmentEffectData::SurfaceTextures)
        .Field("UpdateRate", &PeriodicEnvironmentEffectData::UpdateRate)
        .Field("AttachmentTag", &PeriodicEnvironmentEffectData::AttachmentTag);
}

void PeriodicEnvironmentEffect::Initialise(const PeriodicEnvironmentEffectData& data, ZombieBehaviour* zombie,
                                           GameObjectPool& effectPool)
{
    m_data = data;
    m_zombieBehaviour = zombie;
    m_effectPool = &effectPool;
    m_effectParent = data.AttachmentTag.empty() ? GetObject() : GetObject()->FindBelowByTag(data.AttachmentTag);
}

void PeriodicEnvironmentEffect::OnUpdate()
{
    if (!m_effectParent || !Utils::UpdateTimer(m_currentTimer, engine::Time::Delta()))
        return;
    // Restarted before the decision, so that every outcome, even a pool with nothing left, is
    // looked at again after UpdateRate seconds.
    m_currentTimer = m_data.UpdateRate;
    if (!ShouldShow())
        m_currentEffectReference.Dispose();
    else if (!m_currentEffectReference.IsValid()) // also when it went back with the zombie's last life
        Show();
}

bool PeriodicEnvironmentEffect::ShouldShow() const
{
    const Vector3 here = Transform().Position();
    const Vector3 player = GameContext::Instance()->PlayerMovement->Transform().Position();
    // These tests come first, so the terrain is only looked up near the player and for the living.
    // A distance equal to the limit still shows.
    if (engine::Distance(here, player) > m_data.DistanceFromPlayerRestriction ||
        (m_zombieBehaviour && m_zombieBehaviour->IsDead()))
        return false;
    const auto& surfaces = m_data.SurfaceTextures;
    return surfaces.empty() || std::ranges::find(surfaces, Utils::GetTerrainPrimarySurface(here)) != surfaces.end();
}

void PeriodicEnvironmentEffect::Show()
{
    // Others may hold all the effects; the reference is then invalid and the next look tries
    // again.
    m_currentEffectReference = m_effectPool->AllocateGameObject();
    if (!m_currentEffectReference.IsValid())
        return;
    engine::SceneObject& effect = *m_currentEffectReference.Instance();
    // Parented before the local values are set, since those are relative to the node.
    effect.SetParent(m_effectParent.get());
    effect.Transform().SetLocalPosition(Vector3::Zero());
    effect.Transform().SetLocalScale(Vector3::One());
    effect.Transform().SetRotation(engine::Quaternion::Identity());
    // As a prop it goes back when the zombie's life ends. A companion has no zombie, so its effect
    // stays until ShouldShow refuses.
    if (m_zombieBehaviour)
        m_zombieBehaviour->AddProp(m_currentEffectReference);
}
