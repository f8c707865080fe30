#pragma once

#include "tutorial/tips/NUFContextualStepBase.h"

class ArmoryWeaponSelectScreen;

/// Points the way to a weapon that the player could upgrade, from the tab bar to the button.
class NUFContextualWeaponUpgrade : public NUFContextualStepBase
{
    ENGINE_TYPE_PLAIN(NUFContextualWeaponUpgrade, NUFContextualStepBase)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene) override;

private:
    bool IsWeaponReadyToUpgrade() const;
    void OnFrameSwitched(FrameButton tab, FrameButton tabBefore);
    void OnUpgradeBtnClicked();
    void OnWeaponsTab();
    engine::Routine Highlight(engine::Ref<ArmoryWeaponSelectScreen> list);
    void Point(const std::string& screen, bool active) { StartRoutine(HUBNUFPrompt(screen, 0, active)); }
    static ArmoryWeaponSelectScreen* WeaponList();

    bool m_weaponReadyToUpgrade = false;
};
