// What the daily screen shows: what the day lends, its goals, and how these are awarded.

#include "companions/CompanionQueries.h"
#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/colours/MasterColourItem.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "liveops/daily/DailyModeManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/daily/DailyKillCounter.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/daily/DailyTexts.h"
#include "screens/rewards/PrizeIconUI.h"
#include "screens/rewards/RewardParts.h"
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"
#include "screens/story/unlocks/LadderRewards.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"
#include "ui/UtilCoroutines.h"
#include "ui/shield/RaisedShield.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>
#include <cmath>

using ArmoryParts::Show;
using engine::Routine;
using engine::Seconds;

namespace
{

constexpr std::string_view SkullAchieved = "SkullAchieved"; // in a goal's animator
constexpr float PauseBeforeUnlock = 0.5f;                   // seconds

std::string LevelText(int level)
{
    return Localisation::GetCurrentCulture().ToUpper(Localisation::TranslateWithParameter("WEAPON_LEVEL_NUM", level));
}

/// "With piercing rounds", by the sentence under that key.
std::string Perk(std::string_view key, AmmoType ammo)
{
    std::string text = Localisation::Translate(key);
    constexpr std::string_view Place = "[perk_name]";
    // Only the first placeholder is filled in, and a sentence without one stays as it is.
    if (const size_t at = text.find(Place); at != std::string::npos)
        text.replace(at, Place.size(), Localisation::Translate(SpecialAmmoHelpers::GetAmmoTypeStringTableKey(ammo)));
    // Capitals come last: done earlier, they would turn the placeholder into "[PERK_NAME]", which
    // the search would miss. This way the perk's name is in capitals as well.
    return Localisation::GetCurrentCulture().ToUpper(text);
}

template <typename T>
T* LoadBackground(const std::string& name)
{
    // Null is an answer the callers expect: InitBackground then logs it or leaves the picture
    // alone.
    return AssetBundleManager::Instance()->LoadAsset<T>(std::string(Constants::DailyModeBackgroundsFilePath) + name);
}

} // namespace

// What the day lends

void DailyModeScreen::InitUI()
{
    // Everything inside needs the weapon. ShowAmmo reads its class even on a dog's day, so a day
    // with a companion but no weapon shows neither.
    if (m_day && m_weapon)
    {
        // A dog's day whose companion was not found falls back to the weapon.
        if (m_day->m_rewardType == DailyModeDefinition::RewardType::Dog && m_companion)
            ShowCompanion();
        else
            ShowWeapon();
        ShowAmmo();
    }
    if (m_day)
        ShowPrizes();
    Show(m_weekButton, !m_playerProfile->GetValue(ProfileKeys::DailyModeFirstDayActive).ToBoolean());
    RefreshTimer();
    RefreshLeaderboardButton();
}

// Uses the same texts and image as ShowWeapon, so only one of the two may fill them for a day.
void DailyModeScreen::ShowCompanion() const
{
    const int index = m_companion->m_companionIndex;
    m_weaponText->SetText(DailyTexts::InCapitals(Utils::GetCompanionBreedName(index, false)));
    m_weaponLevelText->SetText(LevelText(m_levelToSetCompanion));
    if (m_weaponImage)
        m_weaponImage->SetSprite(Utils::GetCompanionSprites(index).UpsellPrimarySprite());
}

void DailyModeScreen::ShowWeapon() const
{
    m_weaponText->SetText(DailyTexts::InCapitals(ArmoryParts::TitleKey(*m_weapon)));
    // The offset is for display only: level 3 with an offset of 10 reads as 13, while
    // m_levelToSetWeapon stays 3.
    m_weaponLevelText->SetText(LevelText(m_levelToSetWeapon + m_weapon->m_weaponPowerLevelOffset));
    if (m_weaponImage)
        m_weaponImage->SetSprite(Utils::GetWeaponDetailsSprite(
            *m_weapon, GameContext::Instance()->SpritesDefinitionManager->WeaponSpriteDefinitions(),
            Utils::WithoutSkin));
}

// Two boxes, one for the ammo the day adds and one for what the weapon has built in. STANDARD
// means none, and hides its box. On a dog's day, or for a weapon of class SPECIAL, both are hidden
// and nothing is filled in.
void DailyModeScreen::ShowAmmo() const
{
    const bool isDog = m_day->m_rewardType == DailyModeDefinition::RewardType::Dog;
    const bool takesAmmo = !isDog && m_weapon->m_class != WeaponClass::SPECIAL;
    const AmmoType perk = m_day->m_specialAmmo;
    const AmmoType permanent = m_weapon->m_permanentSpecialAmmo;
    Show(m_weaponPerkInfo.Container, takesAmmo && perk != AmmoType::STANDARD);
    Show(m_permanentAmmoInfo.Container, takesAmmo && permanent != AmmoType::STANDARD);
    if (!takesAmmo)
        return;
    // The caller passes ammo other than STANDARD only, so the sentence has a perk to name.
    const auto fill = [this](const AmmoInfoContainer& info, std::string_view key, AmmoType ammo) {
        info.NameText->SetText(Perk(key, ammo));
        info.IconImage->SetSprite(SpecialAmmoHelpers::GetSpecialAmmoSprite(m_weapon->m_class, ammo, true, true));
    };
    if (perk != AmmoType::STANDARD)
        fill(m_weaponPerkInfo, "DAILY_PERK", perk);
    if (permanent != AmmoType::STANDARD)
    {
        fill(m_permanentAmmoInfo, "WEAPON_BUILTIN_BOOST", permanent);
        Show(m_permanentAmmoInfo.LinkingWordText, false);
    }
    // The linking word is shown for the day's perk alone. It reads GENERAL_AND when there is
    // built-in ammo too, and GENERAL_WITH when the perk stands by itself.
    Show(m_weaponPerkInfo.LinkingWordText, true);
    LocaliseTextExtensions::SetText(m_weaponPerkInfo.LinkingWordText,
                                    permanent != AmmoType::STANDARD ? "GENERAL_AND" : "GENERAL_WITH");
}

// Runs over the places on the screen, not over the goals, so goals beyond the last place are not
// shown. m_day must be set.
void DailyModeScreen::ShowPrizes() const
{
    for (size_t i = 0; i < m_prizes.size(); ++i)
    {
        const PrizeInfoContainer& place = m_prizes[i];
        const std::shared_ptr<const Prize> prize = m_day->GetPrize(static_cast<int>(i));
        // A place needs both a goal and a prize. With three places and two goals, the third is
        // hidden.
        const bool hasGoal = i < m_day->m_goalData.size() && prize;
        Show(place.Animator, hasGoal);
        if (!hasGoal)
            continue;
        place.ChallengeDescription->SetText(DailyTexts::TargetText(m_day->m_goalData[i]));
        place.Icon->SetPrize(*prize);
        place.Quantity->SetText(StringUtils::Format("{0}", prize->m_quantity));
        RewardParts::Paint(place.Quantity->GetComponent<MasterColourItem>(),
                           prize->m_type == PrizeType::PremiumCurrency ? "PremiumCurrencyText" : "BodyText");
        if (place.Description)
            place.Description->SetText(DailyTexts::PrizeName(*prize));
    }
    RefreshPrizeCompleteStates();
}

// Goals that were earned but not yet awarded stay dark until CountGoals lights them. With 2
// reached today, 7 earned and 5 awarded, 2 + 5 - 7 gives 0 lit places. Once 7 are awarded, it
// gives 2.
void DailyModeScreen::RefreshPrizeCompleteStates() const
{
    const auto number = [this](std::string_view key) { return m_playerProfile->GetValue(key).ToInt32(); };
    RefreshPrizeCompleteStates(number(ProfileKeys::DailyModeProgress) + number(ProfileKeys::DailyModeGoalsAwarded) -
                               number(ProfileKeys::DailyModeGoalsEarned));
}

// Lights the first places up to that number and darkens the others, so it can also take back what
// was lit. Zero or less darkens all of them.
void DailyModeScreen::RefreshPrizeCompleteStates(int reached) const
{
    for (int i = 0; const PrizeInfoContainer& place : m_prizes)
        place.Animator->SetBool(SkullAchieved, i++ < reached);
}

void DailyModeScreen::InitBackground() const
{
    // The former background goes first, even if there is no day to bring a new one. Otherwise each
    // refresh would add another on top.
    if (m_customBackgroundHolder && m_customBackgroundHolder->ChildCount() > 0)
        engine::Destroy(m_customBackgroundHolder->Child(0));
    if (!m_day)
        return;
    const std::string& ownPlace = m_day->m_backgroundPrefabOverride;
    // Null both without an override and when its prefab cannot be loaded. The second case is
    // logged, and in both the ordinary picture is used.
    const auto* place = ownPlace.empty() ? nullptr : LoadBackground<engine::SceneObject>(ownPlace);
    if (!ownPlace.empty() && !place)
        engine::Log::Error(StringUtils::Format("Background Override Prefab resource with path {0}{1} not found",
                                               Constants::DailyModeBackgroundsFilePath, ownPlace));
    Show(m_backgroundImage, !place);
    if (place)
        engine::Instantiate(*place, m_customBackgroundHolder.get());
    else if (auto* picture = LoadBackground<engine::Sprite>(m_day->m_backgroundSpriteName))
        m_backgroundImage->SetSprite(picture);
    if (m_windowImage)
        m_windowImage->SetColour(m_day->m_backgroundTint);
}

// The crate of the ZQ1 mode goes before whatever the day lends. The companion is shown under the
// same conditions as in InitUI, so model and texts agree. With no weapon and no such mode, the
// scene is left as it is.
void DailyModeScreen::RefreshModel()
{
    if (m_isZQ1Mode)
        m_dailyModeModelScene.RefreshModelWithCrate();
    else if (m_weapon && m_companion && m_day->m_rewardType == DailyModeDefinition::RewardType::Dog)
        m_dailyModeModelScene.RefreshModel(*m_companion);
    else if (m_weapon)
        m_dailyModeModelScene.RefreshModel(*m_weapon);
}

/// The endgame has looks of its own, and words depend on what is counted.
void DailyModeScreen::ApplyDayRules() const
{
    if (!m_zq1ModeState || m_prizeStateRules.empty() || !m_day)
        return;
    // One tag for the mode and one for the action of the first goal, whose kind thus decides the
    // wording for the whole day. The mode's rules and those of the prizes get the same tags.
    std::vector<std::string> tags{m_isZQ1Mode ? "ZQ1Daily" : "NormalDaily"};
    if (!m_day->m_goalData.empty())
        tags.emplace_back(base::EnumToText(m_day->m_goalData.front().m_action));
    m_zq1ModeState->ApplyRulesWithTag(tags);
    for (const auto& rules : m_prizeStateRules)
        rules->ApplyRulesWithTag(tags);
}

// The leaderboard

void DailyModeScreen::RefreshLeaderboardButton()
{
    m_leaderboardButton->SetInteractable(!Utils::IsOffline());
    const DailyModeManager& competition = *DailyModeManager::Instance();
    // The player's score is asked for only when it is not known yet, there is a leaderboard, the
    // game is online and the screen is active. Otherwise the counter shows what is at hand.
    if (competition.PlayerScore() || !competition.Leaderboard() || Utils::IsOffline() ||
        !GetObject()->ActiveInHierarchy())
        m_dailyKillCounter->UpdateText();
    else
        StartRoutine(RefreshKillCounter());
}

Routine DailyModeScreen::RefreshKillCounter()
{
    DailyModeManager& competition = *DailyModeManager::Instance();
    const auto board = competition.Leaderboard();
    board->InvalidateScoreCache();
    m_dailyKillCounter->UpdateText(); // meanwhile
    // The request runs as a routine of the manager, not of this screen. This one merely watches
    // its handle until it has stopped, then writes the text a second time.
    const engine::RoutineHandle reading = competition.StartRoutine(board->RefreshPlayerScore());
    co_await engine::Until([reading] { return !reading.Running(); });
    m_dailyKillCounter->UpdateText();
}

// Goals that were reached

Routine DailyModeScreen::AwardGoals()
{
    m_rewardBarUI->Init(-1);
    const int awarded = m_playerProfile->GetValue(ProfileKeys::DailyModeGoalsAwarded);
    const int earned = m_playerProfile->GetValue(ProfileKeys::DailyModeGoalsEarned);
    // With nothing left to count, the two numbers are still made equal, which also pulls an
    // awarded count that is too high back to the earned one.
    if (awarded < earned)
        co_await CountGoals(awarded, earned);
    else
        m_playerProfile->SetValue(ProfileKeys::DailyModeGoalsAwarded, earned);
    co_await UnlockRewards(); // also of goals that were counted before, if the player left too soon
    m_rewardBarUI->Init(-1);
    // Awarded now equals earned, so the lit places follow today's progress alone.
    RefreshPrizeCompleteStates();
}

// Counts up from the old number to the new one within a second. Expects earned to be greater than
// awarded.
Routine DailyModeScreen::CountGoals(int awarded, int earned)
{
    m_playerProfile->Flush();
    const Utils::RaisedShield shield(true); // no longer than this: popups may follow
    for (float time = 0.0f; time < 1.0f; time = std::clamp(time + engine::Time::Delta(), 0.0f, 1.0f))
    {
        // Rounded down, and time stays below 1 in here, so the last goal is not reached within the
        // loop. From 5 to 7 it shows 5 for the first half second and 6 for the second. The last
        // place is lit by RefreshPrizeCompleteStates at the end of AwardGoals.
        const auto shown = static_cast<int>(std::floor(time * static_cast<float>(earned - awarded))) + awarded;
        // More goals may have been earned than there are places, hence the limit.
        for (int i = 0; i < std::min(shown - awarded, static_cast<int>(m_prizes.size())); ++i)
            m_prizes[static_cast<size_t>(i)].Animator->SetBool(SkullAchieved, true);
        m_rewardBarUI->Init(shown);
        co_await engine::NextFrame();
    }
    // Written only after the loop. If the routine ends sooner, awarded stays behind earned, and
    // the next AwardGoals counts them again.
    m_playerProfile->SetValue(ProfileKeys::DailyModeGoalsAwarded, earned);
    m_playerProfile->Flush();
}

// Hands out the rewards one at a time, in order, until the next one is missing, already unlocked
// or not yet paid for by the goals.
Routine DailyModeScreen::UnlockRewards()
{
    while (true)
    {
        // Looked up anew in each round, since the reward just given changes the answer. A reward
        // that was not recorded as unlocked would come up again.
        const Utils::Unlock* next = Utils::NextUnlock(Utils::GetUnlocksOrdered(Utils::RewardType::Daily), -1);
        if (!next || next->IsUnlocked() || !next->HasEnough(-1))
            co_return;
        // Copied, so that nothing depends on the pointer while the routine is suspended below.
        const Utils::Unlock reward = *next;
        co_await PauseBeforeReward();
        co_await UnlockReward(reward);
    }
}

/// Until nothing else is open: the player may be asked for a name, or it is midnight, and the screen enters the next
/// day under a popup.
Routine DailyModeScreen::PauseBeforeReward()
{
    const auto isUncovered = [] { return !Game::UI().GetTopMostPopup(); };
    // A popup may open during the half second under the shield. Then the wait starts over, so that
    // the reward comes only after a full pause with nothing on top.
    do
    {
        co_await engine::Until(isUncovered);
        co_await UtilCoroutines::ActivateInputShield(PauseBeforeUnlock, true);
    } while (!isUncovered());
}

// The reward is taken by value, so the routine holds its own copy across all its waits.
Routine DailyModeScreen::UnlockReward(Utils::Unlock reward)
{
    m_popupLaunching = true;
    switch (reward.UnlockType)
    {
    case Utils::Unlock::Type::Weapon:
        // Kills counted for this weapon before start from zero again when it is built.
        m_playerProfile->SetValue(ProfileKeys::StatZombiesKilledBy(reward.Index), 0);
        LadderRewards::BuildWeapon(reward.Index);
        Trigger("WeaponBuild");
        break;
    case Utils::Unlock::Type::Companion:
        LadderRewards::AdoptCompanion(reward.Index, *m_companionNameHelper);
        Trigger("LaunchCompanionUnlock");
        break;
    case Utils::Unlock::Type::Boost:
        // Marked as seen and saved before the popup opens, so leaving during the popup does not
        // undo it.
        m_playerProfile->SetValue(ProfileKeys::AmmoUnlockSeen(reward.Index), true);
        m_playerProfile->Flush();
        LadderRewards::ShowAmmo(reward.Index);
        break;
    }
    co_await WaitUntilPopupFinished();
    // The player may still be naming the companion after the popup has finished. The trail must
    // not start before that is done.
    co_await engine::Until([this] { return m_companionNameHelper->IsComplete(); });
    // Raised only now, because the popups above need the player's input. It stays up until the
    // routine ends.
    const Utils::RaisedShield shield(true);
    co_await Seconds(m_delayBeforeFrameTrail);
    m_animator->SetTrigger("WeaponToFrameDaily");
    co_await Seconds(m_delayAfterFrameTrail);
    // Refreshed after the trail and its delay, so the frame does not change before the animation
    // has got there.
    GameContext::Instance()->UIManager->RefreshFrame();
}
