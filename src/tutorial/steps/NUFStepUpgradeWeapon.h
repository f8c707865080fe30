#pragma once

#include "tutorial/NUFStepBase.h"

class StageSelectScreen;
class WeaponDefinition;
class WeaponLevelDefinition;

/// Gold is for better weapons: the player improves their first one, and has a look at the daily mode.
class NUFStepUpgradeWeapon : public NUFStepBase
{
    ENGINE_TYPE(NUFStepUpgradeWeapon, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::UpgradeWeapon; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    /// Also for what is on top again.
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    bool IsDailyModeShown() const;
    void OnMapSequenceOver();
    engine::Routine SendToArmory();
    void StopSendingToArmory();
    engine::Routine ChooseWeapon();
    void UpgradeWeapon();
    void OnWeaponUpgraded(const WeaponDefinition& weapon, const WeaponLevelDefinition* definition, int level);
    void Finish();

    int m_weaponToUpgradeWeaponIndex = 6;

    engine::Ref<StageSelectScreen> m_stageSelectScreen;
    engine::RoutineHandle m_sendingToArmoryCoroutine;
    bool m_hasUpgradedWeapon = false;
};
