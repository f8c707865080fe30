#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Animator;
class SpriteImage;
} // namespace engine
class AmmoRechargeComponent;
class SmartText;

/// How many rounds one of the player's weapons has left in all, and how soon the next comes where they recharge.
class AmmoCountUI : public engine::Component
{
    ENGINE_TYPE(AmmoCountUI, engine::Component)

public:
    /// For the weapon that the player has now.
    void Init(bool isPrimary);
    /// A negative total has no end.
    void SetAmmoCount(int ammoCount, int ammoStored, bool lowAmmo);
    void OnAmmoCollected();

protected:
    void OnUpdate() override;

private:
    void OnAmmoIncrement();
    void OnTimerReset();

    std::vector<engine::Ref<SmartText>> m_text;
    engine::Ref<engine::SpriteImage> m_fillImage;
    engine::Ref<engine::Animator> m_hudAnimator;
    engine::Ref<AmmoRechargeComponent> m_ammoRechargeComponent; // none: it does not recharge
};
