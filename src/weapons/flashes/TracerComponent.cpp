/*
 * Draws a line from the muzzle for some of the weapon's shots. WeaponAction counts shots down, and
 * TargetDamaged or ActionMissed then tells where the bullet went; the first such report with the
 * count at zero or below can spawn the line and set the count anew. SpawnTracer keeps the hit and
 * the frame number, so that OnLateUpdate can lay the same line again from the muzzle's later
 * position.
 */
#include "weapons/flashes/TracerComponent.h"

#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"
#include "graphics/lines/LineTracer.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/flashes/MuzzleFlashComponent.h"
#include "weapons/flashes/TracerData.h"
#include "zombies/DamageInfo.h"

using engine::SceneObject;
using engine::Vector3;

void TracerData::Describe(engine::TypeBuilder<TracerData>& type)
{
    type.Field("m_tracerFrequency", &TracerData::m_tracerFrequency);
}

const engine::Type& TracerData::GetComponentType() const
{
    return TracerComponent::StaticType();
}

void TracerComponent::Describe(engine::TypeBuilder<TracerComponent>& type)
{
    type.Field("origin", &TracerComponent::origin)
        .Field("m_regularTracerPrefab", &TracerComponent::m_regularTracerPrefab);
}

void TracerComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // With an origin set, m_muzzleFlash stays empty and Muzzle falls back to that origin.
    if (!origin)
        m_muzzleFlash = GetComponent<MuzzleFlashComponent>();
}

SceneObject* TracerComponent::GetTracerPrefab() const
{
    SceneObject* special = m_weapon ? m_weapon->Ammo->TracerEffect() : nullptr;
    return special ? special : m_regularTracerPrefab.get();
}

SceneObject* TracerComponent::Muzzle() const
{
    return m_muzzleFlash ? m_muzzleFlash->MuzzleFlashLocator() : origin.get();
}

bool TracerComponent::ShouldFireTracer() const
{
    return m_bulletsTillNextTracer <= 0 && GetTracerPrefab() && Muzzle();
}

void TracerComponent::WeaponAction(bool)
{
    // Shots without a tracer prefab are not counted. At a frequency of 3 the count goes 2, 1, 0
    // after a tracer, so the third shot gets the next one; the very first shot takes it from 0 to
    // -1 and gets one too.
    if (GetTracerPrefab())
        --m_bulletsTillNextTracer;
}

void TracerComponent::TargetDamaged(SceneObject& target, DamageInfo& damage)
{
    if (!ShouldFireTracer())
        return;
    const auto tag = damage.isCriticalHit ? Constants::TagLocatorTargetHead : Constants::TagLocatorBloodSplatter;
    // A target without the tagged node gets no line, and the count stays where it is, so the next
    // report may still spawn one.
    if (const SceneObject* wound = target.FindBelowByTag(tag))
        SpawnTracer(wound->Transform().Position());
}

void TracerComponent::ActionMissed()
{
    if (ShouldFireTracer())
        SpawnTracer(std::nullopt);
}

void TracerComponent::SpawnTracer(std::optional<Vector3> hit)
{
    const SceneObject* tracer = engine::Instantiate(*GetTracerPrefab(), Muzzle()->Transform().Position(),
                                                    engine::Quaternion::Identity(), origin.get());
    m_tracer = tracer->GetComponentInChildren<LineTracer>();
    m_hit = hit;
    m_shotInFrame = engine::Time::Frame();
    LayTracer();
    // Setting the count here also means that a shot which damages several targets draws one line,
    // to the first that has the node, as long as the frequency is above zero.
    m_bulletsTillNextTracer = DataAs<TracerData>().m_tracerFrequency;
}

void TracerComponent::LayTracer() const
{
    const SceneObject* muzzle = Muzzle();
    if (m_tracer && muzzle)
        m_tracer->Init(muzzle->Transform().Position(), EndOfTracer(*muzzle, m_hit));
}

void TracerComponent::OnLateUpdate()
{
    // Just the frame of the shot is corrected; afterwards the line no longer follows the muzzle.
    if (m_shotInFrame == engine::Time::Frame())
        LayTracer();
}

Vector3 TracerComponent::EndOfTracer(const SceneObject& muzzle, std::optional<Vector3> hit) const
{
    constexpr float LengthOfAMiss = 50.0f; // metres
    const Vector3 start = muzzle.Transform().Position();
    if (!hit)
        return start + muzzle.Transform().Forward() * LengthOfAMiss;
    // A piercing bullet goes on past what it hit. With a hit 10 units away and a range of 40, the
    // line keeps its direction but ends 40 units from the muzzle.
    if (m_weapon && m_weapon->Ammo->AmmoHasType(AmmoType::PIERCING))
        return start + (*hit - start).Normalised() * m_weapon->LevelDefinition().Range();
    return *hit;
}
