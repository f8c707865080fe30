/*
 * Replaces the targets of a shot with one place drawn at random from the weapon's current targets,
 * among which empty places may be mixed.
 */
#include "weapons/targeting/SpreadComponent.h"

#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void SpreadData::Describe(engine::TypeBuilder<SpreadData>& type)
{
    type.Field("m_spreadTargets", &SpreadData::m_spreadTargets);
}

const engine::Type& SpreadData::GetComponentType() const
{
    return SpreadComponent::StaticType();
}

void SpreadComponent::Describe(engine::TypeBuilder<SpreadComponent>& type)
{
    type.Field("DefaultData", &SpreadComponent::DefaultData);
}

bool SpreadComponent::GetTargetsToDamageWithShot(WeaponTargets& targets)
{
    WeaponTargets& places = m_weapon->CurrentTargets();
    if (places.empty())
        return false;
    const int spread = OwnDataOrLevels(DefaultData).m_spreadTargets;
    // The test for a positive spread comes first and guards the division. With 3, shot counts 0, 3
    // and 6 add no empty places, while 1, 2 and 4 do.
    const bool mayMiss = spread > 0 && m_weapon->ShotsFiredThisTrigger() % spread != 0;
    if (mayMiss && places.size() < static_cast<size_t>(spread))
        places.resize(static_cast<size_t>(spread));
    const int hit = engine::Random::Range(0, static_cast<int>(places.size()));
    // The one entry may be empty, which is a miss.
    targets = {places[static_cast<size_t>(hit)]};
    return true;
}
