#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
class Graphic;
class Selectable;
class SpriteImage;
} // namespace engine
class PlayerProfile;
class SmartText;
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

    /// The place of a perk on the card of that weapon.
    struct PerkUI
    {
        ENGINE_RECORD(PerkUI)

        engine::Ref<engine::SceneObject> m_perkRoot;
        engine::Ref<engine::SpriteImage> m_perkImage;
        engine::Ref<SmartText> m_perkNameText;
        engine::Ref<engine::SceneObject> m_active;
        engine::Ref<engine::SceneObject> m_inactive;
    };

    static inline engine::Event<> OnReadyForUpgradeImpression;
    static inline engine::Event<> OnReadyForUpgradeConversion;
    static inline engine::Event<> OnWeaponUnderPoweredImpression;
    static inline engine::Event<> OnWeaponUnderPoweredConversion;

    /// Once it shows.
    void Init();

    /// Leaves, as its second button does.
    void OnBackButtonHit();

    // For its buttons
    void Retry();
    void Exit();
    void Upgrade();

protected:
    void OnUpdate() override;

private:
    void ShowDistance() const;
    engine::Routine TakeAnswersLater();

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Selectable> m_retryButton;
    engine::Ref<engine::Graphic> m_titleText;
    engine::Ref<engine::Graphic> m_messageText;
    engine::Ref<SmartText> m_distanceText; // how far it still was; its parent hides where that is unknown
    float m_restNeeded = 0.5f; // seconds without a key until it takes answers: hands still hammer from the struggle

    // The card that offers a better weapon. Content may have one; the game fills none of it.
    std::vector<PerkUI> m_perksUI;
    engine::Ref<SmartText> m_upgradePromoText;
    engine::Ref<SmartText> m_upgradeButtonText;
    engine::Ref<SmartText> m_recommendedLevelText;
    int m_maxUpsellFrequency = 3;

    engine::Ref<PlayerProfile> m_playerProfile;
    std::string m_expiredTimerString;
    WeaponUpgradeDetails m_upgradeDetails;
    bool m_exiting = false; // a button that is still held must not choose again
    bool m_continueHeld = false;
};
