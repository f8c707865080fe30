/*
 * Runs the skin half of the weapon page: the list of skins, the one tried on, the unlock panel and
 * the equip button. UpdateSkins is the full refresh; it settles purchases first and then redraws
 * everything from the skins manager and the selection. A click on a row or on the default look
 * takes a shorter path that moves the selection, dresses the model and updates the button and the
 * panel. Buying and equipping go to the manager and end in the full refresh. The methods share
 * m_selectedSkin, where null stands for the weapon's own look, so it has to be set before the
 * others are called.
 */
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/ArmoryParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/buttons/TabButton.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <vector>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

// Sorts a copy, rarest first, because the rarity is negated: rarity 3 becomes -3 and comes before
// rarity 1 at -1. Equal rarities go by lower version, then by lower id, so the order stays the
// same from one refresh to the next.
std::vector<WeaponSkinData*> ArmoryWeaponDetailsScreen::Skins() const
{
    auto skins = m_skinsManager->GetSkinsForWeapon(*m_weaponDefinition);
    std::ranges::sort(skins, {}, [](const WeaponSkinData* skin) {
        return std::tuple(-static_cast<int>(skin->m_rarity), skin->m_version, skin->m_id);
    });
    return skins;
}

bool ArmoryWeaponDetailsScreen::IsOwned(const WeaponSkinData& skin) const
{
    return std::ranges::count(m_skinsManager->GetOwnedSkinsForWeapon(*m_weaponDefinition), skin.m_id) > 0;
}

// Melee weapons take no skins at any level, and other weapons take none while their level is below
// zero.
bool ArmoryWeaponDetailsScreen::CanTakeSkins() const
{
    return m_currentLevel >= 0 && !Utils::IsWeaponMelee(*m_weaponDefinition);
}

// The buttons have to be pressed before the last call, since ShowEquippedSkinCard asks the stats
// button whether its tab is open.
void ArmoryWeaponDetailsScreen::SetTab(bool stats)
{
    Show(m_skinContainer, !stats);
    Show(m_statsContainer, stats);
    m_statsTabButton->Press(stats);
    m_skinsTabButton->Press(!stats);
    Show(m_tapToChangeContainer, stats);
    Show(m_weaponDescText, stats);
    ShowEquippedSkinCard();
}

void ArmoryWeaponDetailsScreen::ShowEquippedSkinCard() const
{
    m_selectedSkinInfo->Initialize(*m_weaponDefinition, m_weaponDefinition->CurrentSkin(), {.equipped = true});
    Show(m_selectedSkinInfo, m_statsTabButton->IsPressed() && !Skins().empty() && m_currentLevel >= 0);
}

// Null moves the highlight to the default row. It only marks the choice; the model, the equip
// button and the unlock panel are left to the caller.
void ArmoryWeaponDetailsScreen::SetSelectedSkin(WeaponSkinData* skin)
{
    m_selectedSkin = skin;
    Show(m_defaultSkinHighlight, !skin);
    for (const auto& row : m_skinList)
        row->SetHighlighted(row->Skin() == skin);
}

// The order matters. Missions are updated before their Completed flag is read, and purchases come
// before the rows are drawn, so that a skin bought here already shows as owned. The rows need
// their skins before SetSelectedSkin can find the one to highlight.
void ArmoryWeaponDetailsScreen::UpdateSkins()
{
    const std::vector<WeaponSkinData*> skins = Skins();
    if (skins.empty())
    {
        // A selection left from another weapon would otherwise be put on this one, and the skins
        // tab would have nothing to list.
        m_selectedSkin = nullptr;
        SetTab(true);
    }
    else
        m_skinsManager->UpdateUnlockMissions();
    for (WeaponSkinData* skin : skins)
        if (CanTakeSkins() && skin->m_unlockCondition.Completed && !IsOwned(*skin))
            m_skinsManager->BuySkin(*m_weaponDefinition, *skin);

    ShowSkinRows(skins);
    SetSelectedSkin(m_selectedSkin);
    ApplySkin(m_selectedSkin);
    ShowEquippedSkinCard();
    UpdateSkinUnlockPanel();
    UpdateEquipButton();
    m_defaultSkinInfo->Initialize(*m_weaponDefinition, nullptr, {});
    Show(m_defaultSkinTickBox, !m_weaponDefinition->CurrentSkin());
}

void ArmoryWeaponDetailsScreen::ShowSkinRows(const std::vector<WeaponSkinData*>& skins)
{
    // Rows are added but not removed: after a weapon with 5 skins, one with 3 uses the first three
    // rows and hides the other two.
    while (m_skinList.size() < skins.size())
    {
        SkinListItemUI* row = engine::Instantiate(*m_listItemTemplate, m_skinListRoot.get());
        // The listener is added once, when the row is made, and reads the row's skin at the time
        // of the click. It therefore stays right when the row is given to another skin; adding it
        // on each refresh would handle a click several times.
        row->OnSelected()->AddListener(this, [this, row](const engine::Argument&) { OnSkinClicked(*row); });
        ButtonAudioTrigger::AddButtonSoundsToHierarchy(*row->GetObject());
        m_skinList.push_back(row);
    }
    const bool showsBadges = m_skinsManager->WeaponSkinsUnlockedInStory();
    bool anyNew = false;
    bool anyUnlocked = false;
    for (size_t i = 0; i < m_skinList.size(); ++i)
    {
        Show(m_skinList[i], i < skins.size());
        if (i >= skins.size())
            continue;
        WeaponSkinData& skin = *skins[i];
        // The status is read before the marks because both badges depend on it. A new skin loses
        // its badge once seen, while the unlocked badge has its own seen flag and also needs a
        // completed mission and a skin not yet owned. Neither appears before the story has opened
        // weapon skins.
        const auto status = m_skinsManager->GetSkinSeenStatus(*m_weaponDefinition, skin);
        const SkinListItemUI::Marks marks{
            .owned = IsOwned(skin),
            .equipped = m_skinsManager->GetEquippedWeaponSkin(*m_weaponDefinition) == skin.m_id,
            .badgeNew = showsBadges && status.newInThisVersion && !status.seen,
            .badgeUnlocked = showsBadges && !status.unlockedSeen && !IsOwned(skin) && skin.m_unlockCondition.Completed,
        };
        m_skinList[i]->Initialize(*m_weaponDefinition, &skin, marks);
        m_skinList[i]->GetObject()->SetName(skin.m_name);
        anyNew |= marks.badgeNew;
        anyUnlocked |= marks.badgeUnlocked;
    }
    Show(m_skinsTabBadgeNew, anyNew);
    // One badge at a time: with one new skin and one unlocked skin in the list, the tab shows only
    // the new badge.
    Show(m_skinsTabBadgeUnlocked, anyUnlocked && !anyNew);
}

void ArmoryWeaponDetailsScreen::UpdateEquipButton() const
{
    // Three cases: the equipped look is selected, so there is nothing to do and the button hides;
    // the default look is selected while a skin is equipped, so it shows; another skin is
    // selected, and it shows only if that skin is owned.
    Show(m_equipSkinButton,
         m_selectedSkin != m_weaponDefinition->CurrentSkin() && (!m_selectedSkin || IsOwned(*m_selectedSkin)));
}

void ArmoryWeaponDetailsScreen::UpdateSkinUnlockPanel() const
{
    const bool isLocked = m_selectedSkin && !IsOwned(*m_selectedSkin);
    Show(m_zoomButton, !isLocked);
    Show(m_lockedContainer, isLocked);
    // Below this point a skin is certainly selected, so the pointer can be used without another
    // check.
    if (!isLocked)
        return;
    const bool tooEarly = !m_skinsManager->WeaponSkinsUnlockedInStory();
    Show(m_lockedByChapterText, tooEarly);
    Show(m_lockedByWeaponText, m_lockedByChapterText && !tooEarly && !CanTakeSkins());

    using enum WeaponSkinUnlockCondition::SkinUnlockMissionType;
    const WeaponSkinUnlockCondition& mission = m_selectedSkin->m_unlockCondition;
    // These three kinds of mission get no progress text, only their description and, when
    // completed, the tick.
    const bool isCounted = mission.m_type != CompleteEventDifficultyXYtimes && mission.m_type != CompleteYChapters &&
                           mission.m_type != BecomeVIP;
    // Progress counts from where the mission started: a current value of 130 with a start of 100
    // gives 30, shown against a goal of 50 as 30 of 50. A negative start is taken as 0 so that it
    // does not add to the progress. A locked weapon shows 0 without asking the mission.
    const int value = m_currentLevel == Constants::WeaponLevelLocked
                          ? 0
                          : mission.GetCurrentValue(*m_weaponDefinition) - std::max(mission.m_startValue, 0);
    Show(m_unlockTickBox, mission.Completed);
    Show(m_unlockDoneText, mission.Completed);
    Show(m_unlockRequirementsProgressText, !mission.Completed && isCounted);
    SetText(m_unlockRequirementsDescText, mission.GetTranslatedConditionString());
    SetText(m_unlockRequirementsProgressText, CurrencyHandler::GetCurrencyString(value, false) + "/" +
                                                  CurrencyHandler::GetCurrencyString(mission.m_paramY, false));
    Show(m_unlockNormalButton, !mission.Completed);
    m_unlockNormalButton->SetInteractable(mission.Completed);
    for (const auto& label : m_unlockCostText)
        SetText(label, CurrencyHandler::GetCurrencyString(m_selectedSkin->m_cost, false));
}

// The selection goes first because all later steps read it. A skin with a completed mission that
// is not owned yet is bought and equipped by this same click, if the weapon can take it.
void ArmoryWeaponDetailsScreen::OnSkinClicked(const SkinListItemUI& item)
{
    SetSelectedSkin(item.Skin());
    UpdateEquipButton();
    m_skinsManager->SetSkinSeenStatus(*m_weaponDefinition, *m_selectedSkin);
    ApplySkin(m_selectedSkin);
    UpdateSkinUnlockPanel();
    if (m_selectedSkin->m_unlockCondition.Completed && CanTakeSkins() && !IsOwned(*m_selectedSkin))
        OnPurchaseSkinClicked();
}

void ArmoryWeaponDetailsScreen::OnPurchaseSkinClicked()
{
    if (!m_selectedSkin)
        return;
    // Bought before it is equipped, and both before UpdateSkins, which draws the owned and
    // equipped marks from what the manager then holds.
    m_skinsManager->BuySkin(*m_weaponDefinition, *m_selectedSkin);
    m_skinsManager->EquipSkin(*m_weaponDefinition, m_selectedSkin);
    if (engine::Animator* model = m_modelView->WeaponModelAnimator())
        model->SetTrigger("Fire");
    TriggerAudio(AudioType::Fire);
    UpdateSkins();
    OnWeaponSkinPurchases.Raise(*m_selectedSkin);
}

void ArmoryWeaponDetailsScreen::OnEquipSkinClicked()
{
    // A null selection is passed on as it is; that is how the player returns to the weapon's own
    // look.
    m_skinsManager->EquipSkin(*m_weaponDefinition, m_selectedSkin);
    UpdateSkins();
}

void ArmoryWeaponDetailsScreen::OnDefaultClicked()
{
    // Only tries the default look on. The equipped skin stays until the equip button is pressed.
    SetSelectedSkin(nullptr);
    ApplySkin(nullptr);
    UpdateEquipButton();
    UpdateSkinUnlockPanel();
}

void ArmoryWeaponDetailsScreen::ResetSkinSelection()
{
    SetSelectedSkin(m_weaponDefinition->CurrentSkin());
    ApplySkin(m_selectedSkin);
    UpdateEquipButton();
    UpdateSkinUnlockPanel();
}

void ArmoryWeaponDetailsScreen::TurnOffSkinNotifications()
{
    // Hides the badge on the tab only. The next ShowSkinRows works it out again from the seen
    // status, so it comes back while a new skin is still unseen.
    Show(m_skinsTabBadgeNew, false);
}

void ArmoryWeaponDetailsScreen::ApplySkin(const WeaponSkinData* skin) const
{
    // Does nothing without a model or while the previous one is still there. A skin chosen in that
    // time is kept in m_selectedSkin, and OnModelChangeComplete applies it.
    engine::SceneObject* model = m_modelView->WeaponModel();
    if (!model || m_modelView->HasPreviousModel())
        return;
    m_modelView->RefreshOffset(skin);
    ArmoryParts::Dress(*model, skin);
    m_ghostglow.RefreshModel(*m_weaponDefinition, skin);
}

void ArmoryWeaponDetailsScreen::OnModelChangeComplete()
{
    // Without a selection the new model gets the skin that is equipped, or its own look if there
    // is none.
    ApplySkin(m_selectedSkin ? m_selectedSkin : m_weaponDefinition->CurrentSkin());
    TriggerAudio(AudioType::Weapon); // the model brings its sounds
}
