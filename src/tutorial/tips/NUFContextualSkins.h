#pragma once

#include "content/bundles/BundledObject.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "tutorial/tips/NUFContextualStepBase.h"

class ArmoryWeaponDetailsScreen;
class StageSelectScreen;
class WeaponDefinition;

/// Leads the player to the first skin that can be had, and waits until it is taken. Until then nothing is stored, so
/// that whoever ends the game on the way begins anew.
class NUFContextualSkins : public NUFContextualStepBase
{
    ENGINE_TYPE(NUFContextualSkins, NUFContextualStepBase)

public:
    void Cleanup() override;

protected:
    void OnSceneLoaded(std::string_view sceneName) override;

private:
    WeaponSkinData& TaughtSkin();
    void OnMapAtRest();
    engine::Routine LeadToSkin();
    engine::Routine ShowNews();
    bool IsMapOpen() const;
    engine::Routine OpenWeapon();
    engine::Routine WaitForPurchase();
    bool IsWeaponOpen() const;
    void OnSkinBought(const WeaponSkinData& skin);
    void OnSkinEquipped(const WeaponDefinition&, const WeaponSkinData* skin);
    void HoldProfileWrites(bool hold);

    BundledObjectOf<WeaponSkinsDefinition> m_skinDefintion; // of one weapon
    int m_skinIndex = 0;                                    // in that list
    float m_darkenatorDelay = 0.0f;                         // seconds behind the shield, before the prompt shows

    engine::Ref<StageSelectScreen> m_stageSelect;
    engine::Ref<ArmoryWeaponDetailsScreen> m_weaponDetails;
    bool m_waitingForPurchase = false;
    bool m_holdsProfileWrites = false;
};
