/*
 * Fires on a timer by turning itself a little at random, putting an aim point far ahead and
 * passing that to its weapon components as if it were a chosen target. OnStart collects those
 * components and creates the aim point, both of which Fire relies on. After each shot the original
 * rotation is restored.
 */
#include "weapons/impacts/EnemyFakeWeaponBehaviour.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"
#include "weapons/flashes/WeaponParicleEffects.h"

using engine::Quaternion;

void EnemyFakeWeaponBehaviour::Describe(engine::TypeBuilder<EnemyFakeWeaponBehaviour>& type)
{
    type.Field("m_nextSeconds", &EnemyFakeWeaponBehaviour::m_nextSeconds)
        .Field("m_secondsBetweenRounds", &EnemyFakeWeaponBehaviour::m_secondsBetweenRounds)
        .Field("m_xDeviationMaxDegrees", &EnemyFakeWeaponBehaviour::m_xDeviationMaxDegrees)
        .Field("m_yDeviationMaxDegrees", &EnemyFakeWeaponBehaviour::m_yDeviationMaxDegrees);
}

void EnemyFakeWeaponBehaviour::OnStart()
{
    for (WeaponComponent* component : GetObject()->GetComponentsInChildren<WeaponComponent>())
    {
        m_weaponComponents.push_back(component);
        // There is neither weapon nor data here, so a component used under this object has to cope
        // with null for both in Init.
        component->Init(nullptr, nullptr);
    }
    m_lookAtObj = engine::SceneObject::Create("AimPoint", GetObject());
    if (auto* particles = GetComponentInChildren<OnFireParticleComponent>())
        particles->WeaponAction(true);
}

void EnemyFakeWeaponBehaviour::TargetSelected(engine::SceneObject& target, int targetIndex)
{
    for (const auto& component : m_weaponComponents)
        component->TargetSelected(target, targetIndex);
}

void EnemyFakeWeaponBehaviour::OnUpdate()
{
    // The due time is absolute game time, not a countdown. The next one is counted from the frame
    // that fired, so a late frame delays the later shots as well.
    if (engine::Time::Game() <= m_nextSeconds)
        return;
    Fire();
    m_nextSeconds = engine::Time::Game() + m_secondsBetweenRounds;
}

void EnemyFakeWeaponBehaviour::Fire()
{
    constexpr float FarAhead = 500.0f; // metres
    const Quaternion straight = Transform().LocalRotation();
    // The setting is the full width of the spread: 10 degrees give an angle from -5 to 5.
    const float pitch = RNGUtils::Range(-m_xDeviationMaxDegrees / 2.0f, m_xDeviationMaxDegrees / 2.0f);
    const float yaw = RNGUtils::Range(-m_yDeviationMaxDegrees / 2.0f, m_yDeviationMaxDegrees / 2.0f);
    // Turned before the target is announced, because components such as EnemyShotImpactComponent
    // shoot along their own forward direction and not at the target.
    Transform().SetLocalRotation(straight * Quaternion::Euler(pitch, 0.0f, 0.0f) * Quaternion::Euler(0.0f, yaw, 0.0f));
    m_lookAtObj->Transform().SetPosition(Transform().Position() + Transform().Forward() * FarAhead);
    TargetSelected(*m_lookAtObj, 0);
    // Put back so that deviations don't add up from shot to shot and the aim stays around the same
    // line.
    Transform().SetLocalRotation(straight);
}
