#pragma once

#include "weapons/flashes/MuzzleFlashComponent.h"

namespace engine
{
class Animator;
}

/// Several muzzles that fire in turn.
class AlternatingMuzzleFlashComponent : public MuzzleFlashComponent
{
    ENGINE_TYPE(AlternatingMuzzleFlashComponent, MuzzleFlashComponent)

public:
    /// Of the next shot.
    int MuzzleFlashIndex() const;
    engine::SceneObject* MuzzleFlashLocator() const override;
    void LoadMuzzleEffect() override;
    void TriggerMuzzleFlash() override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

private:
    std::vector<engine::Ref<engine::SceneObject>> m_muzzleFlashLocators;
    engine::Ref<engine::Animator> m_animator; // knows which hand it is; optional
    bool m_locatorsMatchClipSize = false;     // one muzzle for each round
};
