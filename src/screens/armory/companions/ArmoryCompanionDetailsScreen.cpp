/*
 * Shows one companion of the armory in full and lets the player browse to the others, rename,
 * share or upgrade it. OnPopupEnter takes the companion from the profile and passes it to Init, as
 * Browse does with a neighbour. Init sets m_companionDefinition, on which nearly all else depends,
 * then fills in the texts, the model and the badge. RefreshInfo begins with ReadProfile, whose
 * level, next level data and parts flag are shared by the Populate methods, RefreshModel and
 * MarkUpgradeAsSeen. An owned companion appears as a model, another one as a photo.
 */
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"

#include "base/Sort.h"
#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSkills.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/armory/ArmoryNotificationManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/armory/companions/CompanionPopups.h"
#include "screens/equip/Loadout.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "utils/Constants.h"

#include <algorithm>
#include <string>
#include <vector>

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;
using ViewState = ArmoryModelView::ViewState;

namespace
{

/// As the armory lists them.
std::vector<engine::Ref<CompanionDefinition>> CompanionsToBrowse()
{
    // A copy of the list, so removing and sorting entries here leaves the source as it was. The
    // definitions themselves are shared, which PlaceIn relies on.
    auto companions = Utils::GetCompanionList();
    std::erase_if(companions,
                  [](const auto& companion) { return Utils::IsHiddenCompanionClass(companion->m_companionClass); });
    // Stable, so companions with an equal sorting order keep their order from the list and
    // browsing gives the same sequence each time.
    base::StableSort(companions, [](const auto& a, const auto& b) { return a->m_sortingOrder < b->m_sortingOrder; });
    return companions;
}

// Finds the companion by the address of its definition, not by an id. One that is not in the list,
// such as a hidden one, counts as being at place 0.
int PlaceIn(const std::vector<engine::Ref<CompanionDefinition>>& companions, const CompanionDefinition& companion)
{
    const auto found = std::ranges::find(companions, &companion, [](const auto& other) { return other.get(); });
    return found == companions.end() ? 0 : static_cast<int>(found - companions.begin());
}

/// Two of them share their story.
int DescriptionOf(int companionIndex)
{
    // Index 4 uses the description of index 1; other indices use their own.
    return companionIndex == 4 ? 1 : companionIndex;
}

} // namespace

void ArmoryCompanionDetailsScreen::Stat::Describe(engine::TypeBuilder<Stat>& type)
{
    type.Field("m_now", &Stat::m_now).Field("m_best", &Stat::m_best).Field("m_bar", &Stat::m_bar);
}

// The slash belongs to the first label: 35 of 60 is written as "35 /" and "60". The bar may be
// left out, and a share outside 0 to 1 is cut to that range.
void ArmoryCompanionDetailsScreen::Stat::Show(const std::string& now, const std::string& best, float share) const
{
    SetText(m_now, now + " /");
    SetText(m_best, best);
    if (m_bar)
        m_bar->SetValue(std::clamp(share, 0.0f, 1.0f));
}

// The compiler checks the member pointers but not the strings, so renaming a member does not
// rename its entry here.
void ArmoryCompanionDetailsScreen::Describe(engine::TypeBuilder<ArmoryCompanionDetailsScreen>& type)
{
    type.Method("NextCompanion", &ArmoryCompanionDetailsScreen::NextCompanion)
        .Method("PreviousCompanion", &ArmoryCompanionDetailsScreen::PreviousCompanion)
        .Method("EditNameOnClick", &ArmoryCompanionDetailsScreen::EditNameOnClick)
        .Method("OnShareClicked", &ArmoryCompanionDetailsScreen::OnShareClicked)
        .Method("OnExitClicked", &ArmoryCompanionDetailsScreen::OnExitClicked)
        .Method("OnUpgradeClicked", &ArmoryCompanionDetailsScreen::OnUpgradeClicked)
        .Method("OnBuyPartsClicked", &ArmoryCompanionDetailsScreen::OnBuyPartsClicked)
        .Method("DebugToggleButtons", &ArmoryCompanionDetailsScreen::DebugToggleButtons)
        .Method("DebugIncrementCompanionLevel", &ArmoryCompanionDetailsScreen::DebugIncrementCompanionLevel)
        .Method("DebugMakeReadyToAdopt", &ArmoryCompanionDetailsScreen::DebugMakeReadyToAdopt)
        .Method("DebugMakeReadyToUpgrade", &ArmoryCompanionDetailsScreen::DebugMakeReadyToUpgrade)
        .Method("DebugIncrementPartsOwned", &ArmoryCompanionDetailsScreen::DebugIncrementPartsOwned)
        .Field("m_animator", &ArmoryCompanionDetailsScreen::m_animator)
        .Field("m_currentIndexText", &ArmoryCompanionDetailsScreen::m_currentIndexText)
        .Field("m_companionNameText", &ArmoryCompanionDetailsScreen::m_companionNameText)
        .Field("m_companionBreedText", &ArmoryCompanionDetailsScreen::m_companionBreedText)
        .Field("m_levelText", &ArmoryCompanionDetailsScreen::m_levelText)
        .Field("m_maxLevelText", &ArmoryCompanionDetailsScreen::m_maxLevelText)
        .Field("m_zombiePrefText", &ArmoryCompanionDetailsScreen::m_zombiePrefText)
        .Field("m_description", &ArmoryCompanionDetailsScreen::m_description)
        .Field("m_unlockText", &ArmoryCompanionDetailsScreen::m_unlockText)
        .Field("m_specialTitleText", &ArmoryCompanionDetailsScreen::m_specialTitleText)
        .Field("m_specialDescText", &ArmoryCompanionDetailsScreen::m_specialDescText)
        .Field("m_specialBonusTitleText", &ArmoryCompanionDetailsScreen::m_specialBonusTitleText)
        .Field("m_specialBonusNameText", &ArmoryCompanionDetailsScreen::m_specialBonusNameText)
        .Field("m_specialBonusIconImage", &ArmoryCompanionDetailsScreen::m_specialBonusIconImage)
        .Field("m_attackSpeed", &ArmoryCompanionDetailsScreen::m_attackSpeed)
        .Field("m_special", &ArmoryCompanionDetailsScreen::m_special)
        .Field("m_specialBonus", &ArmoryCompanionDetailsScreen::m_specialBonus)
        .Field("m_specialSkillObject", &ArmoryCompanionDetailsScreen::m_specialSkillObject)
        .Field("m_specialBonusNodes", &ArmoryCompanionDetailsScreen::m_specialBonusNodes)
        .Field("m_photo", &ArmoryCompanionDetailsScreen::m_photo)
        .Field("m_companionImage", &ArmoryCompanionDetailsScreen::m_companionImage)
        .Field("m_changeNameButton", &ArmoryCompanionDetailsScreen::m_changeNameButton)
        .Field("m_notification", &ArmoryCompanionDetailsScreen::m_notification)
        .Field("m_lockedObjects", &ArmoryCompanionDetailsScreen::m_lockedObjects)
        .Field("m_treatsAmountObject", &ArmoryCompanionDetailsScreen::m_treatsAmountObject)
        .Field("m_treatsTitleText", &ArmoryCompanionDetailsScreen::m_treatsTitleText)
        .Field("m_treatsAmountText", &ArmoryCompanionDetailsScreen::m_treatsAmountText)
        .Field("m_partsProgressBar", &ArmoryCompanionDetailsScreen::m_partsProgressBar)
        .Field("m_readyBar", &ArmoryCompanionDetailsScreen::m_readyBar)
        .Field("m_upgradeButton", &ArmoryCompanionDetailsScreen::m_upgradeButton)
        .Field("m_upgradeButtonText", &ArmoryCompanionDetailsScreen::m_upgradeButtonText)
        .Field("m_upgradeCostText", &ArmoryCompanionDetailsScreen::m_upgradeCostText)
        .Field("m_buyPartsButton", &ArmoryCompanionDetailsScreen::m_buyPartsButton)
        .Field("m_debug", &ArmoryCompanionDetailsScreen::m_debug)
        .Field("m_informationComposite", &ArmoryCompanionDetailsScreen::m_informationComposite)
        .Field("m_modelView", &ArmoryCompanionDetailsScreen::m_modelView)
        .Field("m_nameHelper", &ArmoryCompanionDetailsScreen::m_nameHelper)
        .Field("m_ghostGlow", &ArmoryCompanionDetailsScreen::m_ghostGlow);
}

void ArmoryCompanionDetailsScreen::OnCreate()
{
    UIPopup::OnCreate();
    Show(m_debug, false);
    m_modelView->CanPlayAudio = true;
    // Paired with the removal in OnDestroy, so that no language change is reported to a destroyed
    // screen.
    Localisation::AddLanguageChangeHandler(*this);
}

void ArmoryCompanionDetailsScreen::OnDestroy()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

// Resets what belongs to a single visit. The impression flag is cleared here and not in Browse, so
// a visit reports the buy button at most once, however many companions are looked at.
void ArmoryCompanionDetailsScreen::OnPopupEnter()
{
    m_impressionRecorded = false;
    StopRoutine(m_upgradeSequence); // it can be open again before it had gone
    m_upgradeUnderway = false;
    m_modelView->CanPlayAudio = true;
    // Whoever opens the popup has to store the companion under UISelectedCompanionDetails first.
    Init(*Utils::GetCompanionDefinition(m_playerProfile->GetValue(ProfileKeys::UISelectedCompanionDetails)));
}

// The order matters: the definition is read by all that follows, and RefreshInfo works out
// m_hasEnoughParts before ShowModel uses it to excite the model.
void ArmoryCompanionDetailsScreen::Init(CompanionDefinition& companion)
{
    m_companionDefinition = &companion;
    RefreshInfo();
    ShowModel();
    RefreshBadge();
}

// Another popup may have changed the name, the level or the parts in the meantime, so the profile
// is read anew. Regaining focus also turns the model's camera back on, through RefreshModel.
void ArmoryCompanionDetailsScreen::OnFocusRegained()
{
    RefreshInfo();
    ShowModel();
}

// The Details view is for owned companions, as RefreshModel has destroyed the model of any other;
// those get the sound of the photo instead.
void ArmoryCompanionDetailsScreen::ShowModel()
{
    RefreshModel();
    if (IsOwned())
        m_modelView->SetViewState(ViewState::Details);
    else
        Audio::PlaySoundEvent(Audio::ArmoryCompanionDetailsPhoto);
}

void ArmoryCompanionDetailsScreen::RefreshModel()
{
    m_modelView->SetCompanionId(Index());
    m_ghostGlow.RefreshModel(*m_companionDefinition);
    if (!IsOwned())
    {
        // When browsing from an owned companion to one that is not, the model of the former is
        // still there and has to go before the photo takes its place.
        m_modelView->DestroyModel();
        m_modelView->StopAllSounds();
        m_companionImage->SetSprite(Utils::GetCompanionSprites(Index()).BaseSprite());
        return;
    }
    m_modelView->Initialise();
    m_modelView->SetModelCameraEnabled(ArmoryParts::IsOnTop(*this)); // it would be drawn over all popups
    m_modelView->SetExcited(m_hasEnoughParts);
}

// Does nothing while another popup lies on top, so a late click cannot close this screen beneath
// it.
void ArmoryCompanionDetailsScreen::OnExitClicked()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    MarkUpgradeAsSeen();
    ClosePopup();
}

// Sends the view back to its start while the popup animates out. The model itself stays until
// OnPopupExit.
void ArmoryCompanionDetailsScreen::OnOutroAnimStarted()
{
    m_modelView->SetViewState(ViewState::Start);
}

void ArmoryCompanionDetailsScreen::OnPopupExit()
{
    if (ArmoryParts::IsOnTop(*this)) // opened again before it had gone
        return;
    // After OnExitClicked this writes the same level once more; it also covers an exit that did
    // not go through that handler.
    MarkUpgradeAsSeen();
    m_modelView->StopAllSounds();
    m_modelView->DestroyModel();
}

// Stores the current level, not a plain yes, so the record belongs to the upgrade from that level.
// Without enough parts there is no upgrade to have seen, and the stored value stays.
void ArmoryCompanionDetailsScreen::MarkUpgradeAsSeen() const
{
    if (!m_hasEnoughParts)
        return;
    m_playerProfile->SetValue(ProfileKeys::NotificationCompanionLastUpgradableLevelViewed(Index()), m_currentLevel);
    GameContext::Instance()->UIManager->RefreshFrame();
}

void ArmoryCompanionDetailsScreen::OnLanguageChanged()
{
    // The language can change before a companion has been set. The index text is put together from
    // an already translated word, so it has to be built again.
    if (m_companionDefinition)
        PopulateSelection();
}

// Steps through the list and wraps at both ends. With 5 companions, place 0 and step -1 give (0 +
// 5 - 1) % 5 = 4, and place 4 with step 1 gives 10 % 5 = 0. Adding the count keeps the remainder
// from going negative, as it would in C++ for -1 % 5.
void ArmoryCompanionDetailsScreen::Browse(int step)
{
    const auto companions = CompanionsToBrowse();
    const int count = static_cast<int>(companions.size());
    // Fewer than two leaves nowhere to go, and an empty list would make the remainder below divide
    // by zero.
    if (count < 2 || !ArmoryParts::IsOnTop(*this))
        return;
    StopRoutine(m_upgradeSequence); // it is about the one before, as is an adoption
    // The stopped routine can no longer clear this flag, and PopulateButtons would keep the
    // buttons of the next companion disabled.
    m_upgradeUnderway = false;
    m_modelView->StopAllSounds();
    m_animator->SetTrigger("ChangeCompanion");
    const int place = (PlaceIn(companions, *m_companionDefinition) + count + step) % count;
    Init(*companions[static_cast<size_t>(place)]);
}

void ArmoryCompanionDetailsScreen::EditNameOnClick()
{
    if (!IsOwned() || !ArmoryParts::IsOnTop(*this))
        return;
    // The helper is prepared before the popup opens, so that it already knows the companion when a
    // name is entered.
    m_nameHelper->PrepEditNamePopup(*m_companionDefinition);
    Popups::Open<CompanionNameEntryPopup>(Index());
}

void ArmoryCompanionDetailsScreen::OnShareClicked()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    // Written before the trigger, so the id is in the profile by the time the share popup starts.
    m_playerProfile->SetValue(ProfileKeys::UISharingCompanionID, Index());
    Trigger("LaunchCompanionSharePopup");
}

void ArmoryCompanionDetailsScreen::ReadProfile()
{
    m_currentLevel = m_playerProfile->GetCompanionLevel(Index());
    const int next = m_currentLevel + 1;
    // Level -1 has level 0 as its next, so adoption uses the data of level 0. At the last level
    // there is no next and the pointer is null, which the buttons take as nothing left to upgrade.
    m_nextLevelData = next >= 0 && next <= LastLevel() ? &m_companionDefinition->GetLevelData(next) : nullptr;
    m_hasEnoughParts = Utils::CanTrainCompanion(*m_companionDefinition);
}

void ArmoryCompanionDetailsScreen::RefreshInfo()
{
    // Comes first because the Populate methods below use the level, the next level data and the
    // parts flag that it sets.
    ReadProfile();
    Show(m_photo, !IsOwned());
    Show(m_changeNameButton, IsOwned());
    PopulateButtons();
    m_informationComposite->Show(*m_companionDefinition);
    PopulateTreatsStat();
    PopulateLockedState();
    PopulateSelection();
    PopulateStats();
    // Checked after PopulateButtons has decided whether the button is visible. Refreshes within
    // the same visit do not report it again.
    if (m_buyPartsButton && m_buyPartsButton->GetObject()->ActiveSelf() && !m_impressionRecorded)
    {
        m_impressionRecorded = true;
        OnBuyParts.Raise(true, Index());
    }
}

void ArmoryCompanionDetailsScreen::PopulateButtons() const
{
    // At the last level the button is hidden even if the parts would do.
    Show(m_upgradeButton, m_nextLevelData && m_hasEnoughParts);
    m_upgradeButton->SetInteractable(!m_upgradeUnderway);
    SetText(m_upgradeButtonText, IsOwned() ? "UPGRADE" : "ADOPT_COMPANION");
    // Hides the label's parent, and with it all that surrounds the cost, since no price is shown
    // for an adoption.
    m_upgradeCostText->GetObject()->Parent()->SetActive(IsOwned());
    // A negative cost is shown as 0. Without a next level the old text stays, but the upgrade
    // button is hidden then.
    if (m_nextLevelData)
        SetText(m_upgradeCostText,
                CurrencyHandler::GetCurrencyString(std::max(m_nextLevelData->m_unlockCost.Cost(), 0), true));
    // Parts are offered here solely for a companion that is not owned yet and still lacks some.
    Show(m_buyPartsButton, !IsOwned() && !m_hasEnoughParts);
    if (m_buyPartsButton)
        m_buyPartsButton->SetInteractable(!m_upgradeUnderway);
}

void ArmoryCompanionDetailsScreen::PopulateTreatsStat() const
{
    const int progress = Utils::GetCompanionLevelProgression(*m_companionDefinition, true);
    const int target = Utils::GetCompanionLevelTarget(*m_companionDefinition, true);
    Show(m_treatsAmountObject, m_currentLevel >= Constants::CompanionLevelUnlocked && m_currentLevel < LastLevel());
    if (m_hasEnoughParts && IsOwned())
        SetText(m_treatsTitleText, "COLLECTIONS_UPGRADE_READY");
    // A target of 0 would read as a count out of nothing, so the text is hidden.
    Show(m_treatsAmountText, target > 0);
    SetText(m_treatsAmountText, "XP_COUNT", {ArmoryParts::Thousands(progress), ArmoryParts::Thousands(target)});
    m_partsProgressBar->SetValue(Loadout::ShareOf(progress, target));
    Show(m_readyBar, m_hasEnoughParts);
}

void ArmoryCompanionDetailsScreen::PopulateLockedState() const
{
    const bool isLocked = m_currentLevel < Constants::CompanionLevelUnlocked;
    Show(m_lockedObjects, isLocked);
    if (!isLocked)
        return;
    using enum ContentSource;
    const ContentSource source = m_companionDefinition->m_companionSource;
    // Level 0 holds the condition for getting the companion at all. It may be missing, in which
    // case the story text is given 0.
    const ProgressionCondition* condition = m_companionDefinition->GetLevelData(0).UnlockCriteria();
    // Tested before the source, so this companion gets the stage text whatever its source is.
    if (Index() == Constants::CrossBreedCompanionIndex)
        SetText(m_unlockText, "COMPANION_STAGE_UNLOCK", {Constants::CompanionsUnlockStage});
    else if (source == Event || source == DailyCarnage || source == SideStory)
        SetText(m_unlockText, source == Event          ? "COMPANION_UNLOCK_CRITERIA_EVENTS"
                              : source == DailyCarnage ? "COMPANION_UNLOCK_CRITERIA_DAILY"
                                                       : "COMPANION_UNLOCK_CRITERIA_SIDE_STORIES");
    else
        SetText(m_unlockText, "COMPANION_UNLOCK_CRITERIA_STORY", {condition ? condition->Target : 0});
}

void ArmoryCompanionDetailsScreen::PopulateSelection() const
{
    // The same list that Browse steps through, so the number follows the browsing order. Places
    // count from 0 and the label from 1: place 2 of 12 is shown as 3/12.
    const auto companions = CompanionsToBrowse();
    // Its label writes in capitals.
    m_currentIndexText->GetComponent<LocaliseText>()->SetValue(
        StringUtils::Format("{0} {1}/{2}", Localisation::Translate("COMPANIONS_HEADER"),
                            PlaceIn(companions, *m_companionDefinition) + 1, companions.size()));
    const std::string name = Utils::GetCompanionName(Index());
    const std::string breed = Utils::GetCompanionBreedName(Index(), true);
    for (const auto& label : m_companionNameText)
        SetText(label, name);
    SetText(m_companionBreedText, breed);
    // A companion that still goes by the name of its breed would show the same word twice, so the
    // second label is hidden.
    Show(m_companionBreedText, name != breed);
}

void ArmoryCompanionDetailsScreen::PopulateStats() const
{
    SetText(m_zombiePrefText, Utils::GetCompanionZombiePrefText(m_companionDefinition->m_companionAttackPreference));
    SetText(m_description, StringUtils::Format("COMPANION_{0,2:00}_DESC", DescriptionOf(Index())));
    PopulateLevel(m_currentLevel);
    const int rating = AttackSpeedAt(m_currentLevel);
    // The bar compares the speed now with the speed at the last level, so it is full once that
    // level is reached.
    ShowAttackSpeed(rating, Loadout::ShareOf(rating, AttackSpeedAt(LastLevel())));

    const CompanionSkill* skill = Skill();
    const bool hasBonus = skill && !skill->BonusTitleStringKey.empty();
    Show(m_specialSkillObject, skill);
    // Done before the early returns, so that the bonus of the companion shown before does not
    // linger.
    for (const auto& node : m_specialBonusNodes)
        Show(node, hasBonus);
    if (!skill)
        return;
    SetText(m_specialTitleText, skill->TitleStringKey);
    SetText(m_specialDescText, skill->DescStringKey);
    ShowSkill(m_currentLevel, SkillShareAt(m_currentLevel));
    if (!hasBonus)
        return;
    SetText(m_specialBonusTitleText, skill->BonusTitleStringKey);
    SetText(m_specialBonusNameText, StringUtils::Format(Constants::CompanionSkillTitleStringFormat, Index()));
    m_specialBonusIconImage->SetSprite(skill->PerkIconImage.get());
    ShowBonus(m_currentLevel, Loadout::ShareOf(BonusAt(m_currentLevel), BonusAt(LastLevel())));
    // Has to come after the loop above, which has just shown all the nodes; this hides the first
    // one again.
    if (skill->m_type == CompanionSkill::CompanionSkillType::SAVE_PLAYER && !m_specialBonusNodes.empty())
        Show(m_specialBonusNodes.front(), false);
}

// Levels count from 0 but are shown from 1, so level 0 reads as 1. Both labels are filled in and
// at most one is shown: the plain one below the last level, the other from there on, and neither
// for a level below 0.
void ArmoryCompanionDetailsScreen::PopulateLevel(int level) const
{
    SetText(m_levelText, "COMPANION_LEVEL", {level + 1});
    SetText(m_maxLevelText, "COMPANION_LEVEL_MAX", {level + 1});
    Show(m_levelText, level >= 0 && level < LastLevel());
    Show(m_maxLevelText, level >= LastLevel());
}

// The share comes in apart from the rating, so the bar can be set independently of the number.
// What decides on the dash is ownership, not the rating.
void ArmoryCompanionDetailsScreen::ShowAttackSpeed(int rating, float share) const
{
    m_attackSpeed.Show(IsOwned() ? std::to_string(rating) : "-", std::to_string(AttackSpeedAt(LastLevel())), share);
}

// A level below 0 gives a dash without looking up skill data for it. The best value is shown
// regardless, so the player sees what the companion can reach.
void ArmoryCompanionDetailsScreen::ShowSkill(int level, float share) const
{
    const auto wordsAt = [this](int at) { return Utils::GetSkillDataForLevel(*m_companionDefinition, at).UIString; };
    m_special.Show(level < 0 ? "-" : wordsAt(level), wordsAt(LastLevel()), share);
}

void ArmoryCompanionDetailsScreen::ShowBonus(int level, float share) const
{
    m_specialBonus.Show(level < 0 ? "-" : std::to_string(BonusAt(level)), std::to_string(BonusAt(LastLevel())), share);
}

// A negative index stands for no skill, so callers have to be ready for null.
const CompanionSkill* ArmoryCompanionDetailsScreen::Skill() const
{
    const int skill = m_companionDefinition->m_skillIndex;
    return skill < 0 ? nullptr : Utils::GetCompanionSkills()->GetSkill(skill);
}

// Levels outside the range give 0, which keeps a companion that is not owned from asking for the
// data of level -1.
int ArmoryCompanionDetailsScreen::AttackSpeedAt(int level) const
{
    return level < 0 || level > LastLevel() ? 0 : Utils::GetCompanionAttackSpeed(*m_companionDefinition, level);
}

float ArmoryCompanionDetailsScreen::SkillShareAt(int level) const
{
    return level < 0 ? 0.0f : Utils::GetSkillDataForLevel(*m_companionDefinition, level).Progress;
}

// The cast drops the fraction: 12.9 becomes 12, in the text and in the bar alike.
int ArmoryCompanionDetailsScreen::BonusAt(int level) const
{
    return level < 0 ? 0 : static_cast<int>(Utils::GetSkillDataForLevel(*m_companionDefinition, level).Value);
}

// Separate from RefreshInfo and called by Init, so the badge is decided when a companion is
// brought up, from its definition and what the profile holds at that moment.
void ArmoryCompanionDetailsScreen::RefreshBadge() const
{
    Show(m_notification,
         ArmoryNotificationManager::ShouldShowCompanionNotification(*m_companionDefinition, *m_playerProfile));
}
