/*
 * Takes the companion on the page up one level and shows the change. A press on the button leads
 * either to adoption, which hands over to the reveal popup and redraws the page once that closes,
 * or to training, which is paid for and saved at once while a routine lets the numbers and bars
 * catch up. Both save through IncrementLevel and set m_upgradeUnderway, which turns further
 * presses away.
 */
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSkills.h"
#include "content/progression/ProgressionCondition.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "profile/PlayerProfile.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/money/PartPurchaseManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/armory/companions/CompanionPopups.h"
#include "ui/UIManager.h"
#include "utils/Constants.h"

#include <algorithm>
#include <cmath>
#include <string>

using ArmoryParts::Show;

namespace
{

constexpr float LevelPauseSeconds = 1.0f;
constexpr float StatSeconds = 0.5f;
// A skill bar that would move by no more than this counts as unchanged, so rounding alone doesn't
// animate it.
constexpr float LeastMove = 0.001f; // of a bar

} // namespace

void ArmoryCompanionDetailsScreen::OnUpgradeClicked()
{
    if (!m_nextLevelData || !m_hasEnoughParts || m_upgradeUnderway || !ArmoryParts::IsOnTop(*this))
        return;
    if (m_currentLevel == Constants::CompanionLevelUnlocked)
        return Adopt();
    // Levels are stored from 0 and shown from 1, and the purchase names the level it leads to: at
    // stored level 0 this gives "2".
    const std::string level = std::to_string(m_currentLevel + 2); // as the player counts
    if (m_nextLevelData->m_unlockCost.CompletePurchase(IncrementContext::CompanionUpgrade,
                                                       {std::to_string(Index()), level}))
        Upgrade();
}

void ArmoryCompanionDetailsScreen::Adopt()
{
    m_upgradeUnderway = true; // until the next visit
    IncrementLevel();
    // Stores the name and index that the reveal popup reads as it enters, so it has to come before
    // the trigger.
    m_nameHelper->PrepEditNamePopup(*m_companionDefinition);
    CompanionRevealPopup::CompanionRevealPopupClosed.Add(this, &ArmoryCompanionDetailsScreen::PostRevealReInit);
    Trigger("LaunchCompanionUnlock");
    m_modelView->CanPlayAudio = false;
    RefreshBadge();
    GameContext::Instance()->UIManager->RefreshFrame();
}

void ArmoryCompanionDetailsScreen::PostRevealReInit()
{
    // Unsubscribes before the test below, so that a page closed in the meantime doesn't stay on
    // the event.
    CompanionRevealPopup::CompanionRevealPopupClosed.Remove(this, &ArmoryCompanionDetailsScreen::PostRevealReInit);
    if (!GameContext::Instance()->UIManager->IsOpen(*this))
        return;
    RefreshInfo();
    RefreshModel();
    m_modelView->CanPlayAudio = true; // it speaks up once it has its name
}

// Writes the level after m_currentLevel to the profile without touching m_currentLevel itself. The
// events follow the save, so a listener that looks in the profile finds the new level.
void ArmoryCompanionDetailsScreen::IncrementLevel()
{
    const int level = m_currentLevel + 1;
    m_playerProfile->SetCompanionLevel(Index(), level, false);
    m_playerProfile->Flush(); // price and level together
    CloudSaveManager::Save();
    OnCompanionAdopted.Raise(Index());
    OnCompanionUpgraded.Raise(*m_companionDefinition, level);
}

void ArmoryCompanionDetailsScreen::Upgrade()
{
    m_upgradeUnderway = true;
    // Has to start while m_currentLevel still holds the old level, because the routine counts up
    // from it.
    m_upgradeSequence = StartRoutine(DoUpgradeAnimations()); // it shows the level before at first
    m_animator->SetTrigger("UpgradeCompanionEffects");
    IncrementLevel();
    ReadProfile();
    PopulateButtons();
    m_informationComposite->Show(*m_companionDefinition);
    PopulateTreatsStat();
    m_modelView->DoSnack();
    if (!m_hasEnoughParts)
        m_modelView->SetExcited(false);
    RefreshBadge();
    GameContext::Instance()->UIManager->RefreshFrame();
}

// Shows the changes one after another: level, attack speed, bonus, skill. A stat that stays the
// same is skipped along with its wait, so this takes about 1 second for the level alone and about
// 2.5 with the three stats, or longer if the snack is still heard.
engine::Routine ArmoryCompanionDetailsScreen::DoUpgradeAnimations()
{
    const int before = m_currentLevel;
    const int after = before + 1;
    const float fastest = static_cast<float>(AttackSpeedAt(LastLevel()));
    const auto attackShare = [&](int level) { return static_cast<float>(AttackSpeedAt(level)) / fastest; };
    PopulateLevel(after);
    m_animator->SetTrigger("UpgradeCompanionLevel");
    co_await engine::Seconds(LevelPauseSeconds);

    if (AttackSpeedAt(before) != AttackSpeedAt(after))
    {
        m_animator->SetTrigger("UpgradeCompanionAttackSpeed");
        co_await Animate(&ArmoryCompanionDetailsScreen::ShowAttackSpeed,
                         {AttackSpeedAt(before), AttackSpeedAt(after), attackShare(before), attackShare(after)});
    }
    const CompanionSkill* skill = Skill();
    if (skill && !skill->BonusTitleStringKey.empty() && BonusAt(before) != BonusAt(after))
    {
        // At least 1, as a bonus of 0 at the last level would mean dividing by zero. With 4 there,
        // a step from 2 to 3 moves the bar from 0.5 to 0.75.
        const float most = static_cast<float>(std::max(BonusAt(LastLevel()), 1));
        m_animator->SetTrigger("UpgradeCompanionPackSize");
        co_await Animate(
            &ArmoryCompanionDetailsScreen::ShowBonus,
            {before, after, static_cast<float>(BonusAt(before)) / most, static_cast<float>(BonusAt(after)) / most});
    }
    const auto wordsAt = [this](int level) {
        return Utils::GetSkillDataForLevel(*m_companionDefinition, level).UIString;
    };
    if (skill &&
        (wordsAt(before) != wordsAt(after) || std::abs(SkillShareAt(before) - SkillShareAt(after)) > LeastMove))
    {
        m_animator->SetTrigger("UpgradeCompanionSpecialSkill");
        co_await Animate(&ArmoryCompanionDetailsScreen::ShowSkill,
                         {before, after, SkillShareAt(before), SkillShareAt(after)});
    }
    RefreshInfo();
    // m_upgradeUnderway stays set through this wait, so a press can't start the next upgrade over
    // the sound.
    while (m_modelView->IsSnackAudioPlaying())
        co_await engine::NextFrame();
    m_upgradeUnderway = false;
    PopulateButtons();
    m_modelView->SetExcited(m_hasEnoughParts);
}

// Runs on unscaled time, so a slowed or paused game doesn't hold it up. The cap at 1 makes the
// last step land exactly on the values after the change.
engine::Routine ArmoryCompanionDetailsScreen::Animate(ShowStat show, Change change)
{
    for (float progress = 0.0f; progress < 1.0f;)
    {
        progress = std::min(progress + engine::Time::UnscaledDelta() / StatSeconds, 1.0f);
        // The cast below drops the fraction: 40 to 50 shows 45 at a progress of 0.55, and a level
        // going from 3 to 4 reads 3 until the last step.
        const float number =
            std::lerp(static_cast<float>(change.numberBefore), static_cast<float>(change.numberAfter), progress);
        (this->*show)(static_cast<int>(number), std::lerp(change.barBefore, change.barAfter, progress));
        co_await engine::NextFrame();
    }
}

void ArmoryCompanionDetailsScreen::OnBuyPartsClicked()
{
    PartPurchaseManager::BuyCompanionParts(*m_companionDefinition);
    RefreshInfo();
}

void ArmoryCompanionDetailsScreen::DebugToggleButtons()
{
    Show(m_debug, m_debug && !m_debug->ActiveSelf());
}

void ArmoryCompanionDetailsScreen::DebugIncrementCompanionLevel(int increment)
{
    if (!Utils::DebugIncrementCompanionLevel(*m_companionDefinition, increment, *m_playerProfile))
        return;
    m_playerProfile->Flush();
    Init(*m_companionDefinition);
}

void ArmoryCompanionDetailsScreen::DebugMakeReadyToAdopt()
{
    // The increment is a difference, negative when the companion is past this level. It comes
    // first because the criteria and price met next belong to the level reached.
    DebugIncrementCompanionLevel(Constants::CompanionLevelUnlocked - m_currentLevel);
    DebugMakeReadyToUpgrade();
}

void ArmoryCompanionDetailsScreen::DebugMakeReadyToUpgrade()
{
    if (!m_nextLevelData)
        return;
    if (ProgressionCondition* condition = m_nextLevelData->UnlockCriteria())
        condition->ForceCompletion();
    m_currencyHandler->Increment(CurrencyType::Premium, std::max(m_nextLevelData->m_unlockCost.Cost(), 0),
                                 IncrementContext::Debug, true);
    Init(*m_companionDefinition);
}

void ArmoryCompanionDetailsScreen::DebugIncrementPartsOwned(int increment)
{
    if (m_nextLevelData && m_nextLevelData->UnlockCriteria())
        m_nextLevelData->UnlockCriteria()->IncrementGoal(increment);
    Init(*m_companionDefinition);
}
