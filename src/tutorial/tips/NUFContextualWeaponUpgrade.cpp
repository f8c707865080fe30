#include "tutorial/tips/NUFContextualWeaponUpgrade.h"

#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "ui/ScreenNames.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

void NUFContextualWeaponUpgrade::Init(NUFManager& nufManager, PlayerProfile& playerProfile)
{
    NUFContextualStepBase::Init(nufManager, playerProfile);
    ArmoryWeaponDetailsScreen::OnUpgradeBtnClicked.Add(this, &NUFContextualWeaponUpgrade::OnUpgradeBtnClicked);
    FrameScreen::OnFrameSwitched.Add(this, &NUFContextualWeaponUpgrade::OnFrameSwitched);
    m_weaponReadyToUpgrade = IsWeaponReadyToUpgrade();
    OnScreenOrPopupEnter(Constants::FrameScreenName);
}

void NUFContextualWeaponUpgrade::Cleanup()
{
    NUFContextualStepBase::Cleanup();
    ArmoryWeaponDetailsScreen::OnUpgradeBtnClicked.Remove(this, &NUFContextualWeaponUpgrade::OnUpgradeBtnClicked);
    FrameScreen::OnFrameSwitched.Remove(this, &NUFContextualWeaponUpgrade::OnFrameSwitched);
}

ArmoryWeaponSelectScreen* NUFContextualWeaponUpgrade::WeaponList()
{
    return dynamic_cast<ArmoryWeaponSelectScreen*>(
        GameContext::Instance()->UIManager->GetUIPopup(Constants::ArmoryWeaponSelectSceneName, true));
}

bool NUFContextualWeaponUpgrade::IsWeaponReadyToUpgrade() const
{
    return std::ranges::any_of(Utils::GetWeaponList(), [](const engine::Ref<WeaponDefinition>& weapon) {
        const int level = Utils::GetWeaponCurrentLevel(*weapon, false);
        if (level < 0 || Utils::IsWeaponLevelMax(*weapon, false))
            return false;
        const int target = Utils::GetWeaponTarget(*weapon, false);
        return target >= 2 && Utils::GetWeaponProgression(*weapon, false) >= target &&
               weapon->GetWeaponLevel(level + 1).m_unlockCost.CanAfford();
    });
}

void NUFContextualWeaponUpgrade::OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view newScene)
{
    NUFContextualStepBase::OnPhaseChangeEnd(phase, booting, newScene);
    if (phase == Constants::MenuPhaseName)
        m_weaponReadyToUpgrade = IsWeaponReadyToUpgrade();
}

void NUFContextualWeaponUpgrade::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    if (!m_weaponReadyToUpgrade)
        return;
    if (screenName == Constants::FrameScreenName)
        Point(Constants::FrameScreenName, true);
    else if (screenName == Constants::ArmoryWeaponSelectScreenName && WeaponList() &&
             WeaponList()->CurrentTab() == ArmoryTab::Weapon)
        OnWeaponsTab();
    else if (screenName == Constants::ArmoryWeaponDetailsScreenName)
        Point(Constants::ArmoryWeaponDetailsScreenName, true);
}

void NUFContextualWeaponUpgrade::OnFrameSwitched(FrameButton tab, FrameButton)
{
    if (!m_weaponReadyToUpgrade)
        return;
    if (tab == FrameButton::Weapons)
        OnWeaponsTab();
    else
        Point(Constants::FrameScreenName, true);
}

void NUFContextualWeaponUpgrade::OnWeaponsTab()
{
    ArmoryWeaponSelectScreen* list = WeaponList();
    if (!list)
        return;
    Point(Constants::FrameScreenName, false);
    StartRoutine(Highlight(list));
}

/// The tab is chosen before its list shows.
engine::Routine NUFContextualWeaponUpgrade::Highlight(engine::Ref<ArmoryWeaponSelectScreen> list)
{
    co_await engine::Until([list] { return !list || list->ActiveAndEnabled(); });
    if (list)
        list->StartRoutine(list->ActivateWeaponUpgradeNUFWhenReady(true));
}

void NUFContextualWeaponUpgrade::OnUpgradeBtnClicked()
{
    ArmoryWeaponDetailsScreen::OnUpgradeBtnClicked.Remove(this, &NUFContextualWeaponUpgrade::OnUpgradeBtnClicked);
    Point(Constants::ArmoryWeaponDetailsScreenName, false);
    if (ArmoryWeaponSelectScreen* list = WeaponList())
        list->ActivateWeaponUpgradeNUF(false);
    SetNUFDone();
}
