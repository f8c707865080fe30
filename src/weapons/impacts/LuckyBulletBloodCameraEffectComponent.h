#pragma once

#include "weapons/impacts/BloodCameraEffectComponent.h"

#include <memory>

class SpecialRoundEveryReloadComponent;

/// A kill with the one special round of a clip splashes differently.
class LuckyBulletBloodCameraEffectComponent : public BloodCameraEffectComponent
{
    ENGINE_TYPE(LuckyBulletBloodCameraEffectComponent, BloodCameraEffectComponent)

public:
    using BloodCameraEffectComponent::PlayEffect;
    void PlayEffect(const engine::SceneObject* target) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Ref<SpecialRoundEveryReloadComponent> m_specialRoundComponent;
    std::vector<std::unique_ptr<ParticleEffectPool>> m_effectPools; // for usual rounds, and for the special one
};
