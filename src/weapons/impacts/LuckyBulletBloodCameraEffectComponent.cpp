/*
 * Chooses between two pools of camera blood by whether the special round is due, then leaves the
 * playing to the base class. Overriding the virtual PlayEffect covers kills and the player's death
 * alike.
 */
#include "weapons/impacts/LuckyBulletBloodCameraEffectComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/rounds/SpecialRoundEveryReloadComponent.h"

void LuckyBulletBloodCameraEffectComponent::Describe(engine::TypeBuilder<LuckyBulletBloodCameraEffectComponent>& type)
{
    type.Field("m_specialRoundComponent", &LuckyBulletBloodCameraEffectComponent::m_specialRoundComponent)
        .Field("m_effectPools", &LuckyBulletBloodCameraEffectComponent::m_effectPools);
}

void LuckyBulletBloodCameraEffectComponent::OnCreate()
{
    // The base finds the camera here, without which no pool could play.
    Super::OnCreate();
    for (const auto& pool : m_effectPools)
        pool->Initialise(GetObject());
}

void LuckyBulletBloodCameraEffectComponent::OnDestroy()
{
    Super::OnDestroy();
    for (const auto& pool : m_effectPools)
        pool->Cleanup();
}

void LuckyBulletBloodCameraEffectComponent::PlayEffect(const engine::SceneObject* target)
{
    if (!target)
        return;
    const SpecialRoundEveryReloadComponent* round = m_specialRoundComponent.get();
    // Without a round component every kill counts as usual.
    const bool isSpecial = round && round->ShotsToSpecial() <= 0 && round->IsSpecialShotValid();
    // Index 1 is the special pool, and at() throws if the data holds too few. A zombie's own
    // splatter still goes before either.
    PlayEffect(PoolFor(*target, *m_effectPools.at(isSpecial ? 1 : 0)));
}
