#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>
#include <string>

namespace engine
{
class Animator;
}
class ZombieBehaviour;

/// Once in a run, this weapon kills the zombie that got hold of the player who has it in hand.
class LastChanceSaveComponent : public WeaponComponent
{
    ENGINE_TYPE(LastChanceSaveComponent, WeaponComponent)

public:
    /// What becomes of the empty weapon while it can still save.
    enum class NoAmmoBehaviour : int32_t
    {
        MaintainWeapon,
        SwapToOffhandButCanSwapBack,
        SwapToOffHandCantSwapBack,
        CantUseWeaponWithoutAmmo,
    };
    ENUM_NAMES_IN_CLASS(NoAmmoBehaviour, MaintainWeapon, SwapToOffhandButCanSwapBack, SwapToOffHandCantSwapBack,
                        CantUseWeaponWithoutAmmo)

    bool HasSaved() const { return m_hasSaved; }
    /// Even when it is empty.
    bool CanEquip() const { return !m_hasSaved && m_noAmmoBehavour != NoAmmoBehaviour::CantUseWeaponWithoutAmmo; }
    const std::string& ZombieDeathAnimation() const { return m_zombieDeathAnimation; }
    const std::string& CameraAnimTrigger() const { return m_cameraAnimTrigger; }

    // The struggle, in this order
    void StartStruggle(ZombieBehaviour& zombie);
    void LastChanceKill();
    bool LastChanceAnimsPlaying() const;
    void PlayLastChanceAudio();

    bool CanSwapToWeapon() override;
    bool FinishedWithWeapon() override;

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Animator> m_animator;
    std::string m_startLastChanceAnimTrigger;
    std::string m_killAnimTrigger;
    std::string m_zombieDeathAnimation;
    std::string m_cameraAnimTrigger;
    NoAmmoBehaviour m_noAmmoBehavour = NoAmmoBehaviour::MaintainWeapon;

    bool m_hasSaved = false;
    engine::Ref<ZombieBehaviour> m_zombie;
};
