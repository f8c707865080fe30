/*
 * Runs the popup that shows one weapon with its stats, parts progress, skins and model, and lets
 * the player page through similar weapons, upgrade or build. InitValues derives the level, the
 * next level and whether an upgrade is ready; RefreshUI calls it first and redraws from those
 * fields, so a change of weapon or level must be followed by a refresh. An upgrade goes from
 * UpgradeOnClick through CompleteUpgrade to PlayUpgradeSequence, which holds the input shield
 * until EndUpgradeSequence. m_canCycleWeapons blocks paging and upgrading while a purchase is
 * under way.
 */
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"

#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/money/PartPurchaseManager.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/weapons/ArmoryWeaponZoomScreen.h"
#include "screens/equip/Loadout.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/shield/InputShield.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/gestures/SwipeRegisterComponent.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;
using ViewState = ArmoryModelView::ViewState;

namespace
{

constexpr int StageOfFirstSkin = 6;

} // namespace

void ArmoryWeaponDetailsScreen::Describe(engine::TypeBuilder<ArmoryWeaponDetailsScreen>& type)
{
    type.Method("UpgradeOnClick", &ArmoryWeaponDetailsScreen::UpgradeOnClick)
        .Method("ExitOnClick", &ArmoryWeaponDetailsScreen::ExitOnClick)
        .Method("ChangePageOnClick", &ArmoryWeaponDetailsScreen::ChangePageOnClick)
        .Method("ZoomOnClick", &ArmoryWeaponDetailsScreen::ZoomOnClick)
        .Method("BuyWeaponParts", &ArmoryWeaponDetailsScreen::BuyWeaponParts)
        .Method("SetTab", &ArmoryWeaponDetailsScreen::SetTab)
        .Method("OnPurchaseSkinClicked", &ArmoryWeaponDetailsScreen::OnPurchaseSkinClicked)
        .Method("OnEquipSkinClicked", &ArmoryWeaponDetailsScreen::OnEquipSkinClicked)
        .Method("OnDefaultClicked", &ArmoryWeaponDetailsScreen::OnDefaultClicked)
        .Method("ResetSkinSelection", &ArmoryWeaponDetailsScreen::ResetSkinSelection)
        .Method("TurnOffSkinNotifications", &ArmoryWeaponDetailsScreen::TurnOffSkinNotifications)
        .Method("DebugToggleButtons", &ArmoryWeaponDetailsScreen::DebugToggleButtons)
        .Method("DebugIncrementWeaponLevel", &ArmoryWeaponDetailsScreen::DebugIncrementWeaponLevel)
        .Method("DebugIncrementPartsOwned", &ArmoryWeaponDetailsScreen::DebugIncrementPartsOwned)
        .Method("DebugMakeReadyToBuild", &ArmoryWeaponDetailsScreen::DebugMakeReadyToBuild)
        .Method("DebugMakeReadyToUpgrade", &ArmoryWeaponDetailsScreen::DebugMakeReadyToUpgrade)
        .Field("m_animator", &ArmoryWeaponDetailsScreen::m_animator)
        .Field("m_categoryIndexText", &ArmoryWeaponDetailsScreen::m_categoryIndexText)
        .Field("m_weaponNameText", &ArmoryWeaponDetailsScreen::m_weaponNameText)
        .Field("m_weaponDescText", &ArmoryWeaponDetailsScreen::m_weaponDescText)
        .Field("m_unlockText", &ArmoryWeaponDetailsScreen::m_unlockText)
        .Field("m_partsTitle", &ArmoryWeaponDetailsScreen::m_partsTitle)
        .Field("m_partsText", &ArmoryWeaponDetailsScreen::m_partsText)
        .Field("m_upgradeButtonText", &ArmoryWeaponDetailsScreen::m_upgradeButtonText)
        .Field("m_upgradeCostText", &ArmoryWeaponDetailsScreen::m_upgradeCostText)
        .Field("m_permanentAmmoNameText", &ArmoryWeaponDetailsScreen::m_permanentAmmoNameText)
        .Field("m_goLeftButton", &ArmoryWeaponDetailsScreen::m_goLeftButton)
        .Field("m_goRightButton", &ArmoryWeaponDetailsScreen::m_goRightButton)
        .Field("m_upgradeButton", &ArmoryWeaponDetailsScreen::m_upgradeButton)
        .Field("m_navButtons", &ArmoryWeaponDetailsScreen::m_navButtons)
        .Field("m_weaponStatsParent", &ArmoryWeaponDetailsScreen::m_weaponStatsParent)
        .Field("m_upgradeInfo", &ArmoryWeaponDetailsScreen::m_upgradeInfo)
        .Field("m_unlockInfo", &ArmoryWeaponDetailsScreen::m_unlockInfo)
        .Field("m_notification", &ArmoryWeaponDetailsScreen::m_notification)
        .Field("m_zoomButton", &ArmoryWeaponDetailsScreen::m_zoomButton)
        .Field("m_permanentAmmoNode", &ArmoryWeaponDetailsScreen::m_permanentAmmoNode)
        .Field("m_partsIcon", &ArmoryWeaponDetailsScreen::m_partsIcon)
        .Field("m_animatedCogsGroup", &ArmoryWeaponDetailsScreen::m_animatedCogsGroup)
        .Field("m_debug", &ArmoryWeaponDetailsScreen::m_debug)
        .Field("m_partsBar", &ArmoryWeaponDetailsScreen::m_partsBar)
        .Field("m_manufacturerLogo", &ArmoryWeaponDetailsScreen::m_manufacturerLogo)
        .Field("m_permanentAmmoImage", &ArmoryWeaponDetailsScreen::m_permanentAmmoImage)
        .Field("m_weaponStats", &ArmoryWeaponDetailsScreen::m_weaponStats)
        .Field("m_modelView", &ArmoryWeaponDetailsScreen::m_modelView)
        .Field("m_swipeRegister", &ArmoryWeaponDetailsScreen::m_swipeRegister)
        .Field("m_stateRules", &ArmoryWeaponDetailsScreen::m_stateRules)
        .Field("m_informationComposite", &ArmoryWeaponDetailsScreen::m_informationComposite)
        .Field("m_ghostglow", &ArmoryWeaponDetailsScreen::m_ghostglow)
        .Field("m_listItemTemplate", &ArmoryWeaponDetailsScreen::m_listItemTemplate)
        .Field("m_selectedSkinInfo", &ArmoryWeaponDetailsScreen::m_selectedSkinInfo)
        .Field("m_defaultSkinInfo", &ArmoryWeaponDetailsScreen::m_defaultSkinInfo)
        .Field("m_skinsTabButton", &ArmoryWeaponDetailsScreen::m_skinsTabButton)
        .Field("m_statsTabButton", &ArmoryWeaponDetailsScreen::m_statsTabButton)
        .Field("m_skinListRoot", &ArmoryWeaponDetailsScreen::m_skinListRoot)
        .Field("m_skinContainer", &ArmoryWeaponDetailsScreen::m_skinContainer)
        .Field("m_statsContainer", &ArmoryWeaponDetailsScreen::m_statsContainer)
        .Field("m_skinsTabBadgeNew", &ArmoryWeaponDetailsScreen::m_skinsTabBadgeNew)
        .Field("m_skinsTabBadgeUnlocked", &ArmoryWeaponDetailsScreen::m_skinsTabBadgeUnlocked)
        .Field("m_equipSkinButton", &ArmoryWeaponDetailsScreen::m_equipSkinButton)
        .Field("m_lockedContainer", &ArmoryWeaponDetailsScreen::m_lockedContainer)
        .Field("m_unlockTickBox", &ArmoryWeaponDetailsScreen::m_unlockTickBox)
        .Field("m_unlockDoneText", &ArmoryWeaponDetailsScreen::m_unlockDoneText)
        .Field("m_tapToChangeContainer", &ArmoryWeaponDetailsScreen::m_tapToChangeContainer)
        .Field("m_defaultSkinTickBox", &ArmoryWeaponDetailsScreen::m_defaultSkinTickBox)
        .Field("m_defaultSkinHighlight", &ArmoryWeaponDetailsScreen::m_defaultSkinHighlight)
        .Field("m_lockedByChapterText", &ArmoryWeaponDetailsScreen::m_lockedByChapterText)
        .Field("m_lockedByWeaponText", &ArmoryWeaponDetailsScreen::m_lockedByWeaponText)
        .Field("m_unlockRequirementsDescText", &ArmoryWeaponDetailsScreen::m_unlockRequirementsDescText)
        .Field("m_unlockRequirementsProgressText", &ArmoryWeaponDetailsScreen::m_unlockRequirementsProgressText)
        .Field("m_unlockNormalButton", &ArmoryWeaponDetailsScreen::m_unlockNormalButton)
        .Field("m_unlockCostText", &ArmoryWeaponDetailsScreen::m_unlockCostText);
}

// A missing popup or one of another type comes out of the cast as null, so callers must check.
ArmoryWeaponDetailsScreen* ArmoryWeaponDetailsScreen::Loaded()
{
    return dynamic_cast<ArmoryWeaponDetailsScreen*>(
        GameContext::Instance()->UIManager->GetUIPopup(Constants::ArmoryWeaponDetailsSceneName, true));
}

void ArmoryWeaponDetailsScreen::OnCreate()
{
    UIPopup::OnCreate();
    Show(m_debug, false);
    // The sign is turned round: a swipe with direction -1 pages forward, as the right button
    // would.
    m_swipeRegister->OnSwiped.Add(this, [this](int direction) { ChangePageOnClick(-direction); });
    // Raised between the two passes of the upgrade sequence, just before the next-level bars would
    // start.
    m_weaponStats.OnFinishAnimatingCurrentBar.Add(this, &ArmoryWeaponDetailsScreen::UpdateCanDisplayUpgradeValues);
    m_skinsManager = GameContext::Instance()->WeaponSkinsManager;
    LocaliseTextExtensions::SetParameters(m_lockedByChapterText, {StageOfFirstSkin});
    m_modelView->OnTransitionComplete.Add(this, &ArmoryWeaponDetailsScreen::OnModelChangeComplete);
    Localisation::AddLanguageChangeHandler(*this);
}

void ArmoryWeaponDetailsScreen::OnDestroy()
{
    m_weaponStats.StopBars(); // the game moves them, and would go on
    // Pairs with the registration in OnCreate, so that a language change no longer reaches a
    // destroyed screen.
    Localisation::RemoveLanguageChangeHandler(*this);
}

// Builds the list to page through from the selected weapon: the melee weapons for a melee one,
// else those of its class. The sort has to come before the search, because
// m_currentWeaponListIndex is a place in the sorted list. A weapon that isn't found falls back to
// place 0, though the weapon itself is still shown.
void ArmoryWeaponDetailsScreen::OnPopupEnter()
{
    WeaponDefinition& weapon = ArmoryParts::SelectedWeapon();
    m_weaponList =
        Utils::IsWeaponMelee(weapon) ? Utils::GetMeleeWeaponList() : ArmoryParts::WeaponsOfClass(weapon.m_class);
    ArmoryParts::SortByPower(m_weaponList);
    const auto place =
        std::ranges::find(m_weaponList, weapon.m_weaponIndex, [](const auto& other) { return other->m_weaponIndex; });
    m_currentWeaponListIndex = place == m_weaponList.end() ? 0 : static_cast<int>(place - m_weaponList.begin());

    // Read once and cleared, so the paging buttons and the index text appear just for the visit
    // that set the flag.
    const bool fromArmory = m_playerProfile->GetValue(ProfileKeys::UIWeaponDetailsViewedFromArmory).ToBoolean();
    m_playerProfile->SetValue(ProfileKeys::UIWeaponDetailsViewedFromArmory, false);
    Show(m_navButtons, fromArmory);
    Show(m_categoryIndexText, fromArmory);

    m_modelView->DestroyModel(); // it may still be on its way out
    ShowWeapon(weapon);
    SetTab(true);
    m_modelView->LoadDetails();
}

// The weapon is set first because RefreshUI reads nearly everything from it, and the skin before
// the refresh because InitValues hands m_selectedSkin to m_ghostglow.
void ArmoryWeaponDetailsScreen::ShowWeapon(WeaponDefinition& weapon)
{
    m_weaponDefinition = &weapon;
    SetSelectedSkin(weapon.CurrentSkin());
    RefreshUI();
}

void ArmoryWeaponDetailsScreen::OnFocusLost()
{
    // The model is drawn over all popups, and only the zoom is about it.
    if (!dynamic_cast<ArmoryWeaponZoomScreen*>(GameContext::Instance()->UIManager->GetTopMostPopup()))
        m_modelView->SetModelCameraEnabled(false);
}

// Undoes what BuyWeaponParts and OnFocusLost switched off: RefreshUI turns the model camera on
// again and AllowPaging lets the player page. The refresh also picks up parts or currency gained
// in the popup that closed, without a full update of the skins.
void ArmoryWeaponDetailsScreen::OnFocusRegained()
{
    m_animator->SetTrigger("PopupClosedOverArmoryWeaponDetails");
    RefreshUI(false);
    m_modelView->SetViewState(ViewState::Details);
    AllowPaging(true);
}

void ArmoryWeaponDetailsScreen::OnOutroAnimStarted()
{
    m_modelView->SetViewState(ViewState::Start);
}

void ArmoryWeaponDetailsScreen::ExitOnClick()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    MarkUpgradeAsSeen();
    ClosePopup();
}

// The shield has to be released and paging restored before the early return, or a popup opened
// again in the meantime would inherit a blocked state. What follows the return would take the
// model and skin away from that new visit.
void ArmoryWeaponDetailsScreen::OnPopupExit()
{
    m_playerProfile->SetValue(ProfileKeys::FromRetryNavigateToWeaponDetails, false);
    EndUpgradeSequence();
    AllowPaging(true);
    if (ArmoryParts::IsOnTop(*this)) // opened again before it had gone
        return;
    m_modelView->DestroyModel();
    // Repeats what ExitOnClick does, for closings that didn't go through that button. Writing the
    // same level twice changes nothing.
    MarkUpgradeAsSeen();
    SetSelectedSkin(nullptr);
}

// Stores the level at which the player saw that an upgrade was ready. With level 4 and enough
// parts, 4 goes under this weapon's key; without enough parts the stored value stays as it was.
void ArmoryWeaponDetailsScreen::MarkUpgradeAsSeen() const
{
    if (!m_hasEnoughParts)
        return;
    m_playerProfile->SetValue(
        ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(m_weaponDefinition->m_weaponIndex), m_currentLevel);
    GameContext::Instance()->UIManager->RefreshFrame();
}

// Ignores both numbers, as the upgrade button is the one it offers.
engine::Animator* ArmoryWeaponDetailsScreen::GetNufButtonAnimator(int, int)
{
    return m_upgradeButton->GetComponent<engine::Animator>();
}

void ArmoryWeaponDetailsScreen::InitValues()
{
    const WeaponDefinition& weapon = *m_weaponDefinition;
    m_currentLevel = Utils::GetWeaponCurrentLevel(weapon, false);
    // Null at the last level. With 10 levels, level 8 points to level 9 and level 9 to nothing,
    // while an unbuilt weapon at -1 points to level 0. The null then makes m_hasEnoughParts false
    // too.
    m_nextWeaponLevel =
        m_currentLevel < weapon.NumWeaponLevels() - 1 ? &weapon.GetWeaponLevel(m_currentLevel + 1) : nullptr;
    m_hasEnoughParts = m_nextWeaponLevel && Utils::CanUpgradeWeapon(weapon);
    // Unbuilt weapons have no current numbers to compare with and melee weapons show no stats, so
    // neither gets next-level bars.
    m_canDisplayUpgradeValues = m_hasEnoughParts && m_currentLevel >= 0 && !Utils::IsWeaponMelee(weapon);
    SetText(m_weaponNameText, ArmoryParts::TitleKey(weapon));
    SetText(m_weaponDescText, StringUtils::Format(Constants::WeaponDescKeyFormat, weapon.m_weaponIndex));
    m_informationComposite->Show(weapon);
    m_ghostglow.RefreshModel(weapon, m_selectedSkin);
}

// InitValues has to run first, since the steps below read the level and the flags it sets.
// ShowUnlockText must stay ahead of SetupLockedState: it hides m_unlockInfo, which the rules for a
// locked weapon then show again. With updateSkins false just the unlock panel of the skins is
// brought up to date.
void ArmoryWeaponDetailsScreen::RefreshUI(bool updateSkins)
{
    InitValues();
    Show(m_notification,
         ArmoryNotificationManager::ShouldShowWeaponNotification(*m_weaponDefinition, *m_playerProfile));
    Show(m_upgradeInfo, !Utils::IsWeaponMelee(*m_weaponDefinition));
    m_modelView->SetModelCameraEnabled(true);
    RefreshUpgradeButtonUI();
    ShowUnlockText();
    FormWeaponIndex();
    ArmoryParts::ShowLogo(*m_weaponDefinition, m_manufacturerLogo.get());
    ArmoryParts::ShowAbility(*m_weaponDefinition, m_permanentAmmoNode, m_permanentAmmoNameText, *m_permanentAmmoImage);
    SetupLockedState();
    if (updateSkins)
        UpdateSkins();
    else
        UpdateSkinUnlockPanel();
    RefreshWeaponStats();
}

// Tells three stages apart by level: below WeaponLevelUnlocked the weapon is locked, from there up
// to -1 it can be built, and from 0 on it is built. Melee weapons count as built but show no
// progress. The progress bar also disappears at the last level, where there is nothing left to
// collect for.
void ArmoryWeaponDetailsScreen::RefreshUpgradeButtonUI()
{
    const bool isMelee = Utils::IsWeaponMelee(*m_weaponDefinition);
    const bool isUnlocked = isMelee || m_currentLevel >= Constants::WeaponLevelUnlocked;
    const bool isBuilt = isMelee || m_currentLevel >= 0;
    const bool showsProgress = !isMelee && m_nextWeaponLevel && isUnlocked;
    Show(m_partsBar, showsProgress);
    Show(m_partsTitle, showsProgress);
    Show(m_partsIcon, showsProgress);
    const int progress = Utils::GetWeaponProgression(*m_weaponDefinition, true);
    const int target = Utils::GetWeaponTarget(*m_weaponDefinition, true);
    // A target of zero would read as a count out of nothing, so the text is hidden then.
    Show(m_partsText, showsProgress && target > 0);
    SetText(m_partsText, "XP_COUNT", {ArmoryParts::Thousands(progress), ArmoryParts::Thousands(target)});
    m_partsBar->SetValue(Loadout::ShareOf(progress, target));
    SetText(m_partsTitle, !isBuilt           ? "WEAPON_BUILD_PROGRESS"
                          : m_hasEnoughParts ? "COLLECTIONS_UPGRADE_READY"
                                             : "UPGRADE_PROGRESS");
    Show(m_animatedCogsGroup, !isMelee && m_hasEnoughParts);

    // Enough parts alone don't bring the button up; a weapon that is still locked keeps it hidden.
    Show(m_upgradeButton, m_hasEnoughParts && m_currentLevel != Constants::WeaponLevelLocked);
    const bool builds = !isBuilt && isUnlocked;
    SetText(m_upgradeButtonText, builds ? "WEAPON_BUILD" : "UPGRADE");
    // Switches off the parent, so whatever surrounds the cost text goes with it. A build shows no
    // price.
    m_upgradeCostText->GetObject()->Parent()->SetActive(!builds);
    // At the last level the old cost text stays in place, but the upgrade button is hidden there
    // because m_hasEnoughParts is false.
    if (m_nextWeaponLevel)
        SetText(m_upgradeCostText,
                CurrencyHandler::GetCurrencyString(std::max(m_nextWeaponLevel->m_unlockCost.Cost(), 0), true));
}

// Sources other than the three named here fall back to the story text.
void ArmoryWeaponDetailsScreen::ShowUnlockText() const
{
    using enum ContentSource;
    const ContentSource source = m_weaponDefinition->m_weaponSource;
    Show(m_unlockInfo, false); // the rules for "Locked" bring it back
    SetText(m_unlockText, source == Event          ? "WEAPON_DETAILS_UNLOCK_EVENT"
                          : source == DailyCarnage ? "WEAPON_DETAILS_UNLOCK_DAILY"
                          : source == SideStory    ? "WEAPON_DETAILS_UNLOCK_SIDE_STORIES"
                                                   : "WEAPON_DETAILS_UNLOCK_STORY");
}

void ArmoryWeaponDetailsScreen::FormWeaponIndex() const
{
    if (!m_weaponDefinition)
        return;
    const int count = static_cast<int>(m_weaponList.size());
    const std::string name = Localisation::Translate(ArmoryParts::ClassKey(m_weaponDefinition->m_class));
    // Its label writes in capitals.
    m_categoryIndexText->GetComponent<LocaliseText>()->SetValue(
        StringUtils::Format("{0}  {1}/{2}", name, std::min(m_currentWeaponListIndex + 1, count), count));
    m_goLeftButton->SetInteractable(count > 1);
    m_goRightButton->SetInteractable(count > 1);
}

// Both tags can apply at once. The level is read here with true as second argument, where
// InitValues passes false, so don't swap in m_currentLevel without checking what that changes.
void ArmoryWeaponDetailsScreen::SetupLockedState() const
{
    std::vector<std::string> tags;
    if (Utils::GetWeaponCurrentLevel(*m_weaponDefinition, true) < Constants::WeaponLevelUnlocked)
        tags.emplace_back("Locked");
    if (m_hasEnoughParts)
        tags.emplace_back("Upgrade");
    m_stateRules->ApplyRulesWithTag(tags);
}

void ArmoryWeaponDetailsScreen::RefreshWeaponStats()
{
    const bool isMelee = Utils::IsWeaponMelee(*m_weaponDefinition);
    Show(m_weaponStatsParent, !isMelee);
    if (!isMelee)
        m_weaponStats.Init(*m_weaponDefinition, m_currentLevel, m_canDisplayUpgradeValues);
}

// Runs in the middle of the upgrade sequence. RefreshUI has by then worked out m_hasEnoughParts
// for the new level, so next-level bars move just when yet another upgrade is within reach.
void ArmoryWeaponDetailsScreen::UpdateCanDisplayUpgradeValues()
{
    m_weaponStats.ShowNextLevelValues = m_canDisplayUpgradeValues = m_hasEnoughParts;
}

// Paging is switched off before the purchase, which also shuts out another press, as the guard
// above checks m_canCycleWeapons. The level goes up in CompleteUpgrade and just after
// CompletePurchase has returned true.
void ArmoryWeaponDetailsScreen::UpgradeOnClick()
{
    // A second press may come in the same frame, before the shield keeps it out.
    if (!m_hasEnoughParts || !m_canCycleWeapons || m_holdsShield || !ArmoryParts::IsOnTop(*this))
        return;
    AllowPaging(false);
    // The power level being bought: level 3 with an offset of 10 gives 14. It goes with the weapon
    // index into the purchase's details.
    const int power = m_currentLevel + m_weaponDefinition->m_weaponPowerLevelOffset + 1;
    if (m_nextWeaponLevel->m_unlockCost.CompletePurchase(
            IncrementContext::WeaponUpgrade,
            {std::to_string(m_weaponDefinition->m_weaponIndex), std::to_string(power)}))
        CompleteUpgrade();
}

void ArmoryWeaponDetailsScreen::CompleteUpgrade()
{
    const int index = m_weaponDefinition->m_weaponIndex;
    // Has to be read before RefreshUI, which replaces m_currentLevel with the new level.
    const bool builds = m_currentLevel == Constants::WeaponLevelUnlocked;
    // A newly built weapon starts its kill count from zero.
    if (builds)
        m_playerProfile->SetValue(ProfileKeys::StatZombiesKilledBy(index), 0);
    m_playerProfile->IncrementValue(ProfileKeys::WeaponLevel(index), 1, IncrementContext::NotRelevant);
    m_playerProfile->Flush(); // price and level together
    // From here on m_currentLevel, m_nextWeaponLevel and m_hasEnoughParts describe the state after
    // the upgrade. The sequence and the OnWeaponUpgraded event below rely on that.
    RefreshUI();

    TriggerAudio(builds ? AudioType::Build : AudioType::Upgrade);
    // A build has no earlier numbers to animate from, so it gets its own trigger with the model
    // camera off, while an upgrade plays the stat sequence.
    if (builds)
    {
        m_modelView->SetModelCameraEnabled(false);
        Trigger("WeaponBuild");
    }
    else
    {
        if (engine::Animator* model = m_modelView->WeaponModelAnimator())
            model->SetTrigger("Fire");
        m_upgradeSequence = StartRoutine(PlayUpgradeSequence());
    }

    OnWeaponUpgraded.Raise(*m_weaponDefinition, m_nextWeaponLevel, m_currentLevel);
    OnUpgradeBtnClicked.Raise();
    // The flag is cleared afterwards, so a visit that came from a retry reports success for its
    // first upgrade alone.
    if (m_playerProfile->GetValue(ProfileKeys::FromRetryNavigateToWeaponDetails).ToBoolean())
        OnReadyForUpgradeSuccess.Raise();
    m_playerProfile->SetValue(ProfileKeys::FromRetryNavigateToWeaponDetails, false);
    CloudSaveManager::Save();
    GameContext::Instance()->UIManager->RefreshFrame();
    // Paging may return while the sequence is still running: a page change ends it, and
    // m_holdsShield keeps a second upgrade out until then.
    AllowPaging(true);
}

// Takes the shield, lets the stats play from the level before to m_currentLevel, then gives the
// shield back. The final RefreshWeaponStats sets the rows from the current values, whatever the
// animation left in them.
engine::Routine ArmoryWeaponDetailsScreen::PlayUpgradeSequence()
{
    m_holdsShield = true;
    Utils::EnableInputShield(true, false);
    co_await m_weaponStats.PlayUpgradeSequence(m_weaponDefinition.get(), m_currentLevel, m_animator, m_hasEnoughParts);
    // Cleared first, so that EndUpgradeSequence doesn't stop the very routine that is calling it.
    m_upgradeSequence = {};
    EndUpgradeSequence();
    RefreshWeaponStats();
}

// Can be called at any time: the exchange lets the rest run once for each time the shield was
// taken, so the shield isn't released twice. Leaving, paging and the sequence's own end all come
// through here.
void ArmoryWeaponDetailsScreen::EndUpgradeSequence()
{
    if (!std::exchange(m_holdsShield, false))
        return;
    StopRoutine(m_upgradeSequence);
    // The bars run on the game context, so stopping the sequence alone would leave them writing
    // into the rows.
    m_weaponStats.StopBars();
    Utils::EnableInputShield(false, false);
}

void ArmoryWeaponDetailsScreen::ChangePageOnClick(int direction)
{
    if (!m_canCycleWeapons || m_weaponList.empty() || !ArmoryParts::IsOnTop(*this))
        return;
    // Must come before the weapon changes, or bars of the old weapon would go on overwriting the
    // rows of the new one.
    EndUpgradeSequence();
    const int count = static_cast<int>(m_weaponList.size());
    // Wraps at both ends. With 5 weapons, going back from 0 gives (0 + 4) % 5 = 4, and going on
    // from 4 gives 5 % 5 = 0. A direction of 0 counts as forward. The empty list was turned away
    // above, so count is not zero.
    m_currentWeaponListIndex = (m_currentWeaponListIndex + (direction < 0 ? count - 1 : 1)) % count;
    WeaponDefinition& weapon = *m_weaponList[static_cast<size_t>(m_currentWeaponListIndex)];
    m_playerProfile->SetValue(ProfileKeys::UIArmorySelectedWeapon, weapon.m_weaponIndex);
    m_weaponDefinition = &weapon;
    // The old skin belongs to the weapon just left, so it is dropped before the models switch;
    // ShowWeapon then selects the new weapon's own.
    m_selectedSkin = nullptr;
    m_modelView->SwitchWeaponModels();
    ShowWeapon(weapon);
    m_playerProfile->Flush();
}

// Covers both ways to page: the flag stops the buttons and the upgrade, the swipe register stops
// gestures. Whoever passes false depends on a later call with true, such as the one in
// OnFocusRegained.
void ArmoryWeaponDetailsScreen::AllowPaging(bool allowed)
{
    m_canCycleWeapons = allowed;
    SetSwipeState(allowed);
}

void ArmoryWeaponDetailsScreen::SetSwipeState(bool on)
{
    m_swipeRegister->SetEnabled(on);
    engine::Log::Plain(StringUtils::Format("SWIPE STATE: {0}", on));
}

void ArmoryWeaponDetailsScreen::ZoomOnClick()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    Trigger("WeaponZoomOnClick");
    m_modelView->SetViewState(ViewState::Zoom);
}

// Paging and the model camera stay off until OnFocusRegained turns them on again. The camera has
// to go because the model would be drawn over a popup.
void ArmoryWeaponDetailsScreen::BuyWeaponParts()
{
    AllowPaging(false);
    PartPurchaseManager::BuyWeaponParts(*m_weaponDefinition);
    m_modelView->SetModelCameraEnabled(false);
}

void ArmoryWeaponDetailsScreen::TriggerAudio(AudioType type) const
{
    if (!m_weaponDefinition)
        return;
    switch (type)
    {
    case AudioType::Build:
        return Audio::PlaySoundEvent(Audio::WeaponBuildButtonPush);
    case AudioType::Upgrade:
        return Audio::PlaySoundEvent(Audio::ArmoryWeaponDetailsBuildUpgrade);
    case AudioType::Weapon:
        // An unbuilt weapon gets the plain button sound instead of its own selection sound.
        return m_currentLevel >= 0 ? Audio::PlayWeaponSelect(*m_weaponDefinition)
                                   : Audio::PlaySoundEvent(Audio::ButtonNext);
    case AudioType::Fire:
        return Audio::PlayWeaponSingleShot(*m_weaponDefinition, m_selectedSkin);
    }
}

void ArmoryWeaponDetailsScreen::DebugToggleButtons()
{
    // A missing m_debug makes the condition false before ActiveSelf is reached.
    Show(m_debug, m_debug && !m_debug->ActiveSelf());
}

void ArmoryWeaponDetailsScreen::DebugIncrementWeaponLevel(int increment)
{
    if (!Utils::DebugIncrementWeaponLevel(*m_weaponDefinition, increment, *m_playerProfile))
        return;
    m_playerProfile->Flush();
    RefreshUI();
}

void ArmoryWeaponDetailsScreen::DebugIncrementPartsOwned(int increment)
{
    if (m_nextWeaponLevel && m_nextWeaponLevel->UnlockCriteria())
        m_nextWeaponLevel->UnlockCriteria()->IncrementGoal(increment);
    RefreshUI();
}

// The difference brings the level to WeaponLevelUnlocked from either side, so it may be negative.
// The first call has to refresh m_nextWeaponLevel before the second uses it to meet the conditions
// for building.
void ArmoryWeaponDetailsScreen::DebugMakeReadyToBuild()
{
    DebugIncrementWeaponLevel(Constants::WeaponLevelUnlocked - m_currentLevel);
    DebugMakeReadyToUpgrade();
}

// Meets both needs of an upgrade: it completes the unlock criteria, if there are some, and adds
// premium currency equal to the cost. A negative cost adds nothing. The refresh then lets
// InitValues find the upgrade ready. At the last level there is nothing to prepare.
void ArmoryWeaponDetailsScreen::DebugMakeReadyToUpgrade()
{
    if (!m_nextWeaponLevel)
        return;
    if (ProgressionCondition* condition = m_nextWeaponLevel->UnlockCriteria())
        condition->ForceCompletion();
    m_currencyHandler->Increment(CurrencyType::Premium, std::max(m_nextWeaponLevel->m_unlockCost.Cost(), 0),
                                 IncrementContext::Debug, true);
    RefreshUI();
}
