/*
 * Draws one weapon slot and decides which weapons may go into it. The screen sets m_rules and the
 * current weapon, and RefreshUI then hides every view and shows the one that fits: disabled,
 * holding a weapon, or empty. Clicks go back to the screen, which owns the list of weapons that
 * m_currentWeaponIndex points into. Disable writes to m_rules, so a slot once disabled stays so
 * through later refreshes until its rules are set anew.
 */
#include "screens/equip/WeaponLoadoutItem.h"

#include "base/Text.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Selectable.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/equip/Loadout.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "text/Culture.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/widgets/states/LabelledObjectEnabler.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <array>

namespace
{

/// With its object, so that keys and gamepads move on from a button that is taken away.
void Offer(engine::Button& button, bool isOffered)
{
    button.SetEnabled(isOffered);
    button.GetObject()->SetActive(isOffered);
}

// In an event the selected difficulty goes before the next stage, and 0 stands for neither.
// Otherwise the chapter, the stage and the elite mode held in the profile decide.
int RecommendedLevel()
{
    if (Loadout::IsEventRun())
    {
        if (const EventDifficultyData* tier = Game::Events().SelectedDifficultyData())
            return tier->GetRecommendedWeaponLevel();
        const EventStageDefinition* stage = Game::Events().GetNextEventStage();
        return stage ? stage->m_recommendedWeaponLevel : 0;
    }
    const PlayerProfile& profile = Game::Profile();
    const auto& levels = *GameContext::Instance()->BalancingManager->RecommendedWeaponLevelDefinitions();
    return levels.GetRecommendedWeaponLevelForStage(profile.GetValue(ProfileKeys::UIChapterIndex),
                                                    profile.GetValue(ProfileKeys::UIStageChapterIndex),
                                                    profile.GetValue(ProfileKeys::RunPlayingEliteMode));
}

/// Any besides what the weapon or its skin has loaded anyway.
bool HasAmmoToChoose(const WeaponDefinition& weapon)
{
    const WeaponClass kind = weapon.m_class;
    const bool ownsPermanent = SpecialAmmoHelpers::IsAmmoUnlocked(weapon.m_permanentSpecialAmmo, kind);
    // The bool counts as 1: with a total of 1 that is the permanent kind, 1 − 1 = 0 leaves nothing
    // to choose.
    if (SpecialAmmoHelpers::GetTotalNumberOfSpecialAmmoOwned(kind) - ownsPermanent <= 0)
        return false;
    const AmmoType ofSkin = weapon.GetSkinAmmoBoost();
    const bool skinBringsOne = ofSkin != AmmoType::STANDARD && SpecialAmmoHelpers::GetAmmoCount(kind, ofSkin) > 0;
    // If the skin's kind is in stock, a count of 1 offers no choice, while a count of 2 does.
    return !skinBringsOne || SpecialAmmoHelpers::GetNumberOfSpecialAmmoOwned(kind) != 1;
}

// Without a weapon the sprite is cleared and the image switched off, so that no earlier picture
// stays behind.
void ShowPicture(engine::SpriteImage& image, const WeaponDefinition* weapon)
{
    image.SetSprite(weapon ? Utils::GetWeaponDetailsSprite(*weapon, Utils::GetWeaponSpritesDefinition()) : nullptr);
    image.SetEnabled(weapon != nullptr);
}

} // namespace

void WeaponLoadoutItem::EquippedWeaponUI::Describe(engine::TypeBuilder<EquippedWeaponUI>& type)
{
    type.Field("Node", &EquippedWeaponUI::Node)
        .Field("WeaponNameText", &EquippedWeaponUI::WeaponNameText)
        .Field("WeaponLevelUi", &EquippedWeaponUI::WeaponLevelUi)
        .Field("WeaponImage", &EquippedWeaponUI::WeaponImage)
        .Field("EventBonusBadge", &EquippedWeaponUI::EventBonusBadge);
}

void WeaponLoadoutItem::UnequippedWeaponUI::Describe(engine::TypeBuilder<UnequippedWeaponUI>& type)
{
    type.Field("Node", &UnequippedWeaponUI::Node)
        .Field("WeaponNameText", &UnequippedWeaponUI::WeaponNameText)
        .Field("WeaponLevelText", &UnequippedWeaponUI::WeaponLevelText)
        .Field("WeaponImage", &UnequippedWeaponUI::WeaponImage)
        .Field("EventText", &UnequippedWeaponUI::EventText)
        .Field("EventLogo", &UnequippedWeaponUI::EventLogo);
}

// The click handlers are private and registered by name, as nothing in the class calls them. The
// rules, the current weapon and the last level are left out: they are set while the screen runs.
void WeaponLoadoutItem::Describe(engine::TypeBuilder<WeaponLoadoutItem>& type)
{
    type.Field("m_weaponSlotIndex", &WeaponLoadoutItem::m_weaponSlotIndex)
        .Field("m_button", &WeaponLoadoutItem::m_button)
        .Field("m_slotDisabledNode", &WeaponLoadoutItem::m_slotDisabledNode)
        .Field("m_equippedWeaponUi", &WeaponLoadoutItem::m_equippedWeaponUi)
        .Field("m_laterNode", &WeaponLoadoutItem::m_laterNode)
        .Field("m_unequippedWeaponUi", &WeaponLoadoutItem::m_unequippedWeaponUi)
        .Field("m_unequippedWeaponUiEvent", &WeaponLoadoutItem::m_unequippedWeaponUiEvent)
        .Field("m_forceEquippedWeaponUi", &WeaponLoadoutItem::m_forceEquippedWeaponUi)
        .Field("m_trialWeaponUI", &WeaponLoadoutItem::m_trialWeaponUI)
        .Field("m_ammoButton", &WeaponLoadoutItem::m_ammoButton)
        .Field("m_ammoNodeUnavailable", &WeaponLoadoutItem::m_ammoNodeUnavailable)
        .Field("m_ammoNodeAvailable", &WeaponLoadoutItem::m_ammoNodeAvailable)
        .Field("m_ammoNodeEquipped", &WeaponLoadoutItem::m_ammoNodeEquipped)
        .Field("m_ammoEquippedNameText", &WeaponLoadoutItem::m_ammoEquippedNameText)
        .Field("m_ammoEquippedIcon", &WeaponLoadoutItem::m_ammoEquippedIcon)
        .Field("m_animator", &WeaponLoadoutItem::m_animator)
        .Field("m_levelNumberAnimator", &WeaponLoadoutItem::m_levelNumberAnimator)
        .Field("m_stateRules", &WeaponLoadoutItem::m_stateRules)
        .Field("m_preRunScreen", &WeaponLoadoutItem::m_preRunScreen)
        .Method("OnClick", &WeaponLoadoutItem::OnClick)
        .Method("OnHeld", &WeaponLoadoutItem::OnHeld)
        .Method("AmmoOnClick", &WeaponLoadoutItem::AmmoOnClick);
}

void WeaponLoadoutItem::OnClick()
{
    m_preRunScreen->SelectedWeaponOnClick(*this);
}

void WeaponLoadoutItem::OnHeld()
{
    m_preRunScreen->SelectedWeaponOnHeld(*this);
}

void WeaponLoadoutItem::AmmoOnClick()
{
    m_preRunScreen->EquipPerkOnClick(*this);
}

// Only stores the place and plays the animation, also when the same place is set again. The views
// stay as they are until RefreshUI.
void WeaponLoadoutItem::SetCurrentWeapon(int position)
{
    m_currentWeaponIndex = position;
    if (position != NoWeapon && m_animator)
        m_animator->SetTrigger("Selected");
}

// Looked up anew on each call, so the same place gives another weapon once the screen's list
// changes. Within the class this method hides the type of the same name, hence the :: before the
// type elsewhere.
WeaponDefinition* WeaponLoadoutItem::WeaponDefinition() const
{
    return m_preRunScreen->WeaponAt(m_currentWeaponIndex);
}

bool WeaponLoadoutItem::IsWeaponAllowed(const ::WeaponDefinition& weapon) const
{
    if (!weapon.m_equippable)
        return false;
    // An event with its own loadout replaces the slot's rules altogether: a weapon off its list is
    // refused even if owned, and a listed one needs either a trial or ownership.
    if (const EventWeaponLoadout* eventWeapons = Loadout::EventWeapons())
    {
        const EventWeaponLoadoutItem* listed = eventWeapons->GetDataForWeapon(weapon);
        return listed && (listed->m_allowTrial || Loadout::Owns(weapon));
    }
    if (!Loadout::Owns(weapon))
        return false;
    // Goes before the class rule, so WeaponClass has no effect on a slot that takes anything.
    if (m_rules.CanEquipAnyWeapon)
        return !Utils::IsHiddenWeaponClass(weapon.m_class);
    // The test for NONE keeps a slot without a class from accepting weapons that have none either.
    return m_rules.WeaponClass != WeaponClass::NONE && weapon.m_class == m_rules.WeaponClass;
}

void WeaponLoadoutItem::ApplySelectionHighlightUI(bool selected) const
{
    if (m_stateRules)
        m_stateRules->ApplyRulesWithTag(selected ? "WeaponSlotSelected" : "WeaponSlotUnselected");
}

void WeaponLoadoutItem::RefreshUI()
{
    HideViews();
    RefreshAmmoUI();
    const ::WeaponDefinition* weapon = WeaponDefinition();
    // Has to come before the branches below, since Disable takes the button away again. An empty
    // slot offers no button, whatever its rules.
    Offer(*m_button, weapon && (m_rules.SlotIsPlayersChoice || m_rules.SlotIsForceEquip));
    if (m_rules.SlotDisabled)
        Disable();
    else if (weapon)
        ShowWeapon(*weapon);
    else if (m_rules.SlotIsPlayersChoice)
        RefreshUnequippedWeaponUI(Loadout::EventWeapons() && m_unequippedWeaponUiEvent.Node ? m_unequippedWeaponUiEvent
                                                                                            : m_unequippedWeaponUi);
}

void WeaponLoadoutItem::HideViews() const
{
    ListUtils::SetActive(std::array{m_slotDisabledNode, m_laterNode, m_equippedWeaponUi.Node,
                                    m_forceEquippedWeaponUi.Node, m_trialWeaponUI.Node, m_unequippedWeaponUi.Node,
                                    m_unequippedWeaponUiEvent.Node},
                         false);
    // The logo is switched separately from its node when the slot is drawn, so hiding the node is
    // not enough.
    if (m_unequippedWeaponUiEvent.EventLogo)
        m_unequippedWeaponUiEvent.EventLogo->GetObject()->SetActive(false);
}

void WeaponLoadoutItem::Disable()
{
    // Kept in the rules, so that the next RefreshUI comes straight here even if a weapon has been
    // set by then.
    m_rules.SlotDisabled = true;
    HideViews();
    m_slotDisabledNode->SetActive(true);
    Offer(*m_button, false);
}

void WeaponLoadoutItem::ShowWeapon(const ::WeaponDefinition& weapon)
{
    // Compares the weapon's own index, not its place in the list. A slot therefore counts as
    // forced or on trial only while it shows the very weapon that the profile records for it.
    const auto isUnder = [&](const ProfileKeys::IndexedKey& key) {
        return Game::Profile().GetValue(key(m_weaponSlotIndex)).ToInt32() == weapon.m_weaponIndex;
    };
    const bool isForced = isUnder(ProfileKeys::RunWeaponSlotForced);
    const bool isTrial = Loadout::EventWeapons() && isUnder(ProfileKeys::RunWeaponSlotTrial);
    const int level = Utils::GetWeaponCurrentLevel(weapon, false);
    // A negative level means that the player lacks the weapon. That is accepted only if an event
    // loadout, a forced slot or the level itself supplies it.
    if (level < 0 && !Loadout::EventWeapons() && !isForced && !m_rules.SlotNamesWeapon)
        return Disable();

    // Forced goes before trial, but a missing node passes the choice on: a weapon that is both,
    // without a forced view, gets the trial view.
    EquippedWeaponUI& view = isForced && m_forceEquippedWeaponUi.Node ? m_forceEquippedWeaponUi
                             : isTrial && m_trialWeaponUI.Node        ? m_trialWeaponUI
                                                                      : m_equippedWeaponUi;
    view.Node->SetActive(true);
    // The view outlasts this call, so a level forced on an earlier weapon must be cleared before
    // Init reads the view again.
    view.WeaponLevelUi.ForcedLevel.reset();
    // Levels count from 0, so of 10 levels the highest is 9, and a forced 12 is cut to 9. For a
    // named weapon that the player lacks, −1 becomes 0.
    if (isForced)
        view.WeaponLevelUi.ForcedLevel = std::min(GetForcedWeaponLevel(weapon, level), weapon.NumWeaponLevels() - 1);
    else if (m_rules.SlotNamesWeapon)
        view.WeaponLevelUi.ForcedLevel = std::max(level, 0);
    // The exchange comes first in the condition, so the level is remembered even without an
    // animator. It is the player's level that is compared, not the forced one. As the memory
    // starts at 0, a first weapon at level 3 plays the animation and one at level 0 does not.
    if (std::exchange(m_lastLevelSet, level) != level && m_levelNumberAnimator)
        m_levelNumberAnimator->SetTrigger("ChangeWeaponLVL");

    LocaliseTextExtensions::SetText(view.WeaponNameText, Utils::GetWeaponTitle(weapon.m_weaponIndex) +
                                                             Loadout::BoostIcon(weapon.m_permanentSpecialAmmo) +
                                                             Loadout::BoostIcon(weapon.GetSkinAmmoBoost()));
    view.WeaponLevelUi.Init(weapon, isTrial);
    ShowPicture(*view.WeaponImage, &weapon);
    view.EventBonusBadge.Initialise(&weapon);
}

// Never below the current level; the upper limit is left to the caller. With a current level of 2
// and others at 4 and 7, the result is 7. If the event's stage gives 5 it is 5, and if the stage
// gives 0 it is 2, because any level from 0 up replaces that of the others.
int WeaponLoadoutItem::GetForcedWeaponLevel(const ::WeaponDefinition& weapon, int current) const
{
    int ofOthers = 0;
    for (const auto& slot : m_preRunScreen->SelectedWeaponUIItems())
        if (const ::WeaponDefinition* other = slot->WeaponDefinition(); other && other != &weapon)
            ofOthers = std::max(ofOthers, Utils::GetWeaponCurrentLevel(*other, false));
    const int ofStage = Loadout::IsEventRun() ? Game::Events().GetForceEquipWeaponLevelForNextStage() : -1;
    return std::max(current, ofStage >= 0 ? ofStage : ofOthers);
}

void WeaponLoadoutItem::RefreshUnequippedWeaponUI(const UnequippedWeaponUI& view)
{
    if (!CanEquipSomethingInSlot())
        return Disable();

    // Just the slot whose turn it is invites a choice; the others show m_laterNode, or nothing if
    // that is missing. Their texts are filled in all the same.
    const bool isNext = m_preRunScreen->GetNextWeaponSlotIndexToFill() == m_weaponSlotIndex;
    view.Node->SetActive(isNext);
    if (m_laterNode)
        m_laterNode->SetActive(!isNext);
    if (view.EventLogo)
        view.EventLogo->GetObject()->SetActive(isNext);
    LocaliseTextExtensions::SetText(view.WeaponLevelText, "RECOMMENDED_WEAPON_LEVEL", {RecommendedLevel()});
    ShowEvent(view);

    if (m_rules.CanEquipAnyWeapon)
    {
        LocaliseTextExtensions::SetText(view.WeaponNameText, "EQUIP_ANY_WEAPON");
        return ShowPicture(*view.WeaponImage, nullptr);
    }
    LocaliseTextExtensions::SetText(view.WeaponNameText, "EQUIP_WEAPON_CLASS",
                                    {Localisation::Translate(::WeaponDefinition::GetClassString(m_rules.WeaponClass))});
    // The first weapon of the class serves as the example, whether or not the player owns it. With
    // none in the list the picture is switched off.
    const Utils::WeaponList& weapons = m_preRunScreen->WeaponDefinitions();
    const auto example = std::ranges::find(weapons, m_rules.WeaponClass, [](const auto& one) { return one->m_class; });
    ShowPicture(*view.WeaponImage, example != weapons.end() ? example->get() : nullptr);
}

void WeaponLoadoutItem::ShowEvent(const UnequippedWeaponUI& view)
{
    if (!Loadout::IsEventRun() || !Game::Events().CurrentEvent())
        return;
    // The one name serves as the key of the translated title and as the label that picks the logo.
    const std::string event = Game::Events().CurrentEvent()->EventNameNoPart();
    if (view.EventText && Loadout::EventWeapons())
    {
        const std::string text = base::Replace(Localisation::Translate("EVENT_WEAPONS_ONLY"), "[event name]",
                                               Localisation::Translate(event));
        LocaliseTextExtensions::SetText(view.EventText, Localisation::GetCurrentCulture().ToUpper(text));
    }
    if (view.EventLogo)
        view.EventLogo->EnableObjectsWithLabel(event);
}

// Looks at this slot alone: a weapon that already sits in another slot still counts. An empty list
// gives false, which disables the slot.
bool WeaponLoadoutItem::CanEquipSomethingInSlot() const
{
    return std::ranges::any_of(m_preRunScreen->WeaponDefinitions(),
                               [this](const auto& weapon) { return IsWeaponAllowed(*weapon); });
}

void WeaponLoadoutItem::RefreshAmmoUI() const
{
    const ::WeaponDefinition* weapon = WeaponDefinition();
    // An empty slot counts as STANDARD, which stands for no special choice.
    const AmmoType chosen =
        weapon ? SpecialAmmoHelpers::GetSelectedAmmo(weapon->m_weaponIndex, false) : AmmoType::STANDARD;
    const bool hasChosen = chosen != AmmoType::STANDARD;
    // Ammunition already chosen keeps the button, even if there is nothing else to change to. As
    // hasChosen implies canChoose, exactly one of the three nodes below is active.
    const bool canChoose = hasChosen || (weapon && HasAmmoToChoose(*weapon));
    Offer(*m_ammoButton, canChoose);
    m_ammoNodeUnavailable->SetActive(!canChoose);
    m_ammoNodeAvailable->SetActive(canChoose && !hasChosen);
    m_ammoNodeEquipped->SetActive(hasChosen);
    // Past this point there is a weapon, since without one the choice is STANDARD; that is why it
    // is used unchecked below.
    if (!hasChosen)
        return;
    m_ammoEquippedIcon->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(weapon->m_class, chosen, true, false));
    LocaliseTextExtensions::SetText(m_ammoEquippedNameText, SpecialAmmoHelpers::GetAmmoTypeStringTableKey(chosen));
}
