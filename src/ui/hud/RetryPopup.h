#pragma once

#include "base/Enum.h"
#include "content/weapons/AmmoType.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
}
class PlayerProfile;
class WeaponDefinition;

/// After a lost stage: try again, go, or see to better weapons. A panel of the run's display.
class RetryPopup : public engine::Component
{
    ENGINE_TYPE(RetryPopup, engine::Component)

public:
    /// A weapon that could be made better.
    struct WeaponUpgradeDetails
    {
        engine::Ref<WeaponDefinition> weapon;
        int weaponLevel = 0;
        bool canUpgrade = false;
        bool isMaxed = false;
        bool wasLastUsed = false;
        int priority = 0;
    };

    static inline engine::Event<> OnReadyForUpgradeImpression;
    static inline engine::Event<> OnReadyForUpgradeConversion;
    static inline engine::Event<> OnWeaponUnderPoweredImpression;
    static inline engine::Event<> OnWeaponUnderPoweredConversion;

    /// Once it shows.
    void Init();

    // For its buttons
    void Retry();
    void Exit();
    void Upgrade();

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<PlayerProfile> m_playerProfile;
    WeaponUpgradeDetails m_upgradeDetails;
    bool m_exiting = false; // only the first choice counts
};
