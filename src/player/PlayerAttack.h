#pragma once

#include "base/StandIn.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <functional>
#include <string_view>

class PlayerInput;
class WeaponBehaviour;
struct CrateContents;

/// Everything that the player does with weapons. They have none yet.
STAND_IN class PlayerAttack : public engine::Component
{
    ENGINE_TYPE_PLAIN(PlayerAttack, engine::Component)

public:
    engine::Event<WeaponBehaviour*, engine::SceneObject*> OnWeaponEquipEvent;
    /// Whether the player moves on, or stands still to aim freely.
    std::function<void(bool)> OnMovementStateChanged;

    void SetPlayerInput(PlayerInput* input);
    WeaponBehaviour* EquippedWeapon() const { return nullptr; }

    void EquipWeapon(std::string_view, [[maybe_unused]] bool playStartingAnim) {}
    void StoreWeaponState() {}
    void CratePickedUp(const CrateContents*, [[maybe_unused]] std::string_view weaponName,
                       [[maybe_unused]] bool allowBonusPickup, [[maybe_unused]] int ammoOverrideAmount)
    {}
    void DeactivateFreeAim() {}

protected:
    void OnCreate() override;

private:
    engine::Ref<PlayerInput> m_playerInput;
};
