/*
 * Shows an effect and plays a sound where a shot meets the scenery. Init finds the aim node and
 * fills the effect pools; after that TargetSelected and ActionMissed each work out a direction and
 * hand it to Strike, which casts a ray and passes what it meets to PlaceEffect. There the first
 * fitting entry of m_surfaces is chosen, or m_usual if none fits. An effect that was shown starts
 * the cooldown, which OnUpdate runs down and CanStrike asks about before the next ray.
 */
#include "weapons/impacts/ShotImpactComponent.h"

#include "engine/maths/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"

#include <algorithm>
#include <cmath>

using engine::SceneObject;
using engine::Vector3;

namespace
{

constexpr float UsualCooldown = 0.2f; // seconds, to reckon with for weapons that have none

// The reference comes by value, so the coroutine keeps its own copy; the one in ShowEffect is gone
// long before the wait ends.
engine::Routine GiveBack(GameObjectPoolReference effect, float seconds)
{
    co_await engine::Seconds(seconds);
    effect.Dispose();
}

} // namespace

void ShotImpactComponent::Surface::Describe(engine::TypeBuilder<Surface>& type)
{
    type.Field("m_materials", &Surface::m_materials)
        .Field("m_grounds", &Surface::m_grounds)
        .Field("m_impactEffects", &Surface::m_impactEffects)
        .Field("m_impactSound", &Surface::m_impactSound);
}

void ShotImpactComponent::Describe(engine::TypeBuilder<ShotImpactComponent>& type)
{
    // The usual surface has no record of its own in content: its two settings stand directly on
    // the component. It needs no materials or grounds, being what is left when nothing else fits.
    type.Field("m_impactEffects", &ShotImpactComponent::m_usual, &Surface::m_impactEffects)
        .Field("m_impactSound", &ShotImpactComponent::m_usual, &Surface::m_impactSound)
        .Field("m_surfaces", &ShotImpactComponent::m_surfaces)
        .Field("m_cooldown", &ShotImpactComponent::m_cooldown)
        .Field("m_effectDuration", &ShotImpactComponent::m_effectDuration)
        .Field("m_lowestDirtImpactSize", &ShotImpactComponent::m_lowestDirtImpactSize)
        .Field("m_highestDirtImpactSize", &ShotImpactComponent::m_highestDirtImpactSize)
        .Field("m_playOnHit", &ShotImpactComponent::m_playOnHit)
        .Field("m_YOffsetOnHit", &ShotImpactComponent::m_YOffsetOnHit)
        .Field("m_minRange", &ShotImpactComponent::m_minRange)
        .Field("m_isValidToActivate", &ShotImpactComponent::m_isValidToActivate)
        .Field("m_hitLayer", &ShotImpactComponent::m_hitLayer)
        .Field("m_avoidLayer", &ShotImpactComponent::m_avoidLayer);
}

bool ShotImpactComponent::Surface::Covers(const SceneObject& struck) const
{
    // A FootstepSurface on the struck object decides alone: if its ground is not listed the answer
    // is no, whatever the material. Materials are also looked for on the parents, grounds are not.
    if (const auto* ground = struck.GetComponent<FootstepSurface>())
        return std::ranges::find(m_grounds, ground->Surface()) != m_grounds.end();
    const auto* material = struck.GetComponentInParents<ImpactMaterial>();
    return material && std::ranges::find(m_materials, material->Material()) != m_materials.end();
}

bool ShotImpactComponent::Surface::ShowEffect(const engine::PhysicsHit& hit, float scale, float seconds)
{
    const GameObjectPoolReference effect = m_impactEffects.AllocateGameObject();
    if (!effect.IsValid())
        return false;
    engine::Transform& place = effect.Instance()->Transform();
    // Turns the effect's up axis onto the surface normal, so on a wall it points straight out of
    // the wall.
    place.SetPositionAndRotation(hit.point, engine::Quaternion::FromTo(Vector3::Up(), hit.normal));
    place.SetLocalScale(Vector3::One() * scale);
    // Run by the world manager and not by this component, so the effect still goes back to its
    // pool when the weapon is gone.
    GameContext::Instance()->WorldManager->StartRoutine(GiveBack(effect, seconds));
    return true;
}

void ShotImpactComponent::Surface::PlaySound(const SceneObject* object) const
{
    if (m_impactSound != ImpactSound::None)
        Audio::PlaySoundEvent(m_impactSound == ImpactSound::Metal ? Audio::ShotImpactMetal : Audio::ShotImpactDirt,
                              object);
}

/// The usual one last.
std::vector<ShotImpactComponent::Surface*> ShotImpactComponent::AllSurfaces()
{
    // The pointers lead into this component and hold as long as m_surfaces is not changed.
    std::vector<Surface*> surfaces;
    for (const auto& surface : m_surfaces)
        surfaces.push_back(surface.get());
    surfaces.push_back(&m_usual);
    return surfaces;
}

void ShotImpactComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    if (!weapon)
        return;
    m_aim = weapon->WeaponModel->FindBelowByTag(Constants::TagWeaponLookatNode);
    // So many that they are not taken faster than they come back.
    const float interval = std::max(weapon->LevelDefinition().m_cooldownLength, m_cooldown);
    // Duration over interval, rounded up: effects of 2 s with 0.75 s between shots need 2 / 0.75 =
    // 2.67, so 3. The longer of the two cooldowns counts, since neither lets effects follow
    // faster.
    const int size = static_cast<int>(std::ceil(m_effectDuration / (interval > 0.0f ? interval : UsualCooldown)));
    // A pool that is already filled is left alone, so a further Init keeps the size reckoned for
    // the first weapon.
    for (Surface* surface : AllSurfaces())
        if (surface->m_impactEffects.m_prefab && surface->m_impactEffects.Size() == 0)
            surface->m_impactEffects.Initialise(size);
}

void ShotImpactComponent::OnDestroy()
{
    for (Surface* surface : AllSurfaces())
        surface->m_impactEffects.Destroy();
}

void ShotImpactComponent::OnUpdate()
{
    Utils::UpdateTimer(m_currentCooldown, engine::Time::Delta());
}

void ShotImpactComponent::TargetSelected(SceneObject& target, int)
{
    // Not normalised on purpose of m_minRange: the vector reaches from the aim to the point on the
    // target. From (0, 1.5, 0) to feet at (0, 0, 10) with an offset of 0.5 it is (0, -1, 10).
    if (m_playOnHit && CanStrike())
        Strike(target.Transform().Position() + Vector3::Up() * m_YOffsetOnHit - m_aim->Transform().Position());
}

void ShotImpactComponent::ActionMissed()
{
    if (CanStrike())
        Strike(m_aim->Transform().Forward());
}

void ShotImpactComponent::Strike(const Vector3& direction)
{
    // The start is moved along by a share of the direction as given. With m_minRange 0.5, a target
    // 8 m away puts it 4 m out, while a miss, whose direction has length 1, puts it 0.5 m out. The
    // weapon's range is counted from there. Callers check CanStrike first, as m_aim is used here
    // without a look.
    const auto hit =
        engine::Physics::CastRay(m_aim->Transform().Position() + direction * m_minRange, direction.Normalised(),
                                 m_weapon->LevelDefinition().Range(), m_hitLayer | m_avoidLayer);
    // Avoided layers are in the ray's mask so that they block it; without them it would go on and
    // mark what lies behind. Layer 3, for instance, is tested as bit 1 << 3 = 8.
    if (hit && (m_avoidLayer & 1u << hit->collider->GetObject()->Layer()) == 0)
        PlaceEffect(*hit);
}

void ShotImpactComponent::PlaceEffect(const engine::PhysicsHit& hit)
{
    const auto special = std::ranges::find_if(
        m_surfaces, [&](const auto& surface) { return surface->Covers(*hit.collider->GetObject()); });
    Surface& surface = special != m_surfaces.end() ? **special : m_usual;
    const float scale = engine::Random::Range(m_lowestDirtImpactSize, m_highestDirtImpactSize);
    // With no free effect there is no sound and no cooldown either, so the next shot may try
    // again.
    if (!surface.ShowEffect(hit, scale, m_effectDuration))
        return;
    surface.PlaySound(GetObject());
    m_currentCooldown = m_cooldown;
}
