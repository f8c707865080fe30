#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>
#include <string>

/// Has the arms make a movement of their own when the weapon fires, hits or kills.
class TriggerAnimOnFireComponent : public WeaponComponent
{
    ENGINE_TYPE(TriggerAnimOnFireComponent, WeaponComponent)

public:
    enum class EffectTriggerType : int32_t
    {
        Fire,
        Hit,
        Fatal,
    };
    ENUM_NAMES_IN_CLASS(EffectTriggerType, Fire, Hit, Fatal)

    void WeaponAction(bool triggerHeld) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
    void ActionReleased() override;
    void OnUnequip() override { ActionReleased(); } // it will not hear of the release

private:
    void Play() const;

    std::string m_animTrigger;
    bool m_looping = false; // then it names a bool, which stays set until the trigger is released
    EffectTriggerType m_triggerType = EffectTriggerType::Fire;
};
