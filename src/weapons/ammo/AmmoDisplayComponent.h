#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

class AnimationEventRegistor;

/// Shows the rounds in the clip on the weapon's model, which has an event for each number.
class AmmoDisplayComponent : public WeaponComponent
{
    ENGINE_TYPE(AmmoDisplayComponent, WeaponComponent)

public:
    void UpdateAmmo(int ammo);

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;
    void ActionMissed() override;
    void ReloadFinished() override;

private:
    std::string m_eventFormatString = "DisplayAmmo{0}";
    engine::Ref<AnimationEventRegistor> m_eventRegistor;
};
