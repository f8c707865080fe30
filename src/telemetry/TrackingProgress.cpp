/*
 * Turns signals of player progress into analytics events. ListenToProgress hooks the handlers to
 * the game's managers and to static signals, and nothing is reported before it has run. Handlers
 * for currency, upgrades, skins, challenges and event results build an event, add the common
 * segmentation parameters and send it, while a companion unlock just updates storage. Currency
 * totals live in TrackingStorage and outlast the session; the lists of weapons and companions
 * built this session are members of Tracking and tell new items from older ones.
 */
#include "telemetry/Tracking.h"

#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/IncrementContexts.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/menu/results/StageChallengeResultsScreen.h"
#include "telemetry/Analytics.h"
#include "telemetry/TrackingHelper.h"
#include "telemetry/TrackingStorage.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <algorithm>
#include <cstdlib>

namespace
{

// Filters currency changes before anything is counted, so an untracked change touches neither the
// totals nor the events.
bool IsTracked(int increment, IncrementContext context)
{
    // A loss is tracked for the two kinds of upgrade alone; a gain is tracked unless it merely
    // came with time.
    if (increment < 0)
        return context == IncrementContext::WeaponUpgrade || context == IncrementContext::CompanionUpgrade;
    return context != IncrementContext::TimePassing;
}

// Names the daily mode by its index and progress: index 3 with progress 7 gives
// "DailyCarnage_3_7".
std::string TodaysDaily()
{
    // The fixed part takes 13 characters, so two long numbers could pass 30; the rest is then cut
    // off.
    constexpr size_t longest = 30;
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    return base::Format("DailyCarnage_{0}_{1}", profile.GetValue(ProfileKeys::RunDailyModeIndex).ToInt32(),
                        profile.GetValue(ProfileKeys::DailyModeProgress).ToInt32())
        .substr(0, longest);
}

/// "StoryStage_1_3"
std::string ReasonOf(IncrementContext context, const std::vector<std::string>& contextParameters)
{
    // The context supplies a pattern whose places the parameters fill. Without parameters the
    // pattern itself is the reason.
    std::string reason = ExtensionMethods::GetContextFormat(context);
    // The pattern is passed as a copy because the result is written into the same string.
    if (!contextParameters.empty())
        base::TryFormatList(reason, std::string(reason),
                            std::vector<base::FormatArgument>(contextParameters.begin(), contextParameters.end()));
    return reason;
}

/// Whether the item was built since the game started. A new one counts from now on.
bool WasBuiltNow(std::vector<int>& built, int index, int level)
{
    // Level 0 marks the building itself. Item 4 at level 0 enters the list and yields true, and
    // still does at level 1 later; item 5, first seen at level 2, yields false.
    if (level == 0)
        built.push_back(index);
    return std::ranges::find(built, index) != built.end();
}

// Yields false when the equip screen can't be had, since the cast then gives null, and when no
// slot holds the weapon, which SlotHolding tells by a negative number.
bool IsInOpenLoadout(const WeaponDefinition& weapon)
{
    const auto* screen = dynamic_cast<const PreRunEquipScreen*>(
        GameContext::Instance()->UIManager->GetUIScreen(Constants::PreRunEquipScreenName));
    return screen && screen->SlotHolding(weapon) >= 0;
}

// Shared by weapons and companions, so both report the same fields. Level and subject go out as
// text, not as numbers.
void SendLevelUp(int level, int subject, std::string_view kind, bool acquiredThisSession, bool inUse)
{
    AnalyticEvent event = Analytics::Event("Level Up");
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.AddString("Level", std::to_string(level))
        .AddString("SubjectID", std::to_string(subject))
        .AddString("SubjectType", kind)
        .Add("SubjectAcquiredThisSession", acquiredThisSession)
        .Add("InUse", inUse)
        .Send();
}

} // namespace

// Needs a GameContext whose event manager, currency handler and skins manager already exist, since
// their signals are reached directly.
void Tracking::ListenToProgress()
{
    const GameContext& game = *GameContext::Instance();
    game.SurvivalEventManager->OnEventResultHandled.Add(this, &Tracking::OnEventResultHandled);
    game.CurrencyHandler->OnCurrencyIncremented.Add(this, &Tracking::OnCurrencyIncremented);
    game.WeaponSkinsManager->OnSkinEquipped.Add(this, &Tracking::OnSkinEquipped);
    Utils::OnCompanionUnlocked.Add(this, &Tracking::OnCompanionUnlocked);
    StageChallengeResultsScreen::OnChallengesUpdated.Add(this, &Tracking::OnStageChallengesUpdated);
    ArmoryEvents::OnWeaponUpgraded.Add(this, &Tracking::OnWeaponUpgraded);
    ArmoryEvents::OnCompanionUpgraded.Add(this, &Tracking::OnCompanionUpgraded);
}

void Tracking::OnCurrencyIncremented(CurrencyType type, int increment, IncrementContext context,
                                     const std::vector<std::string>& contextParameters)
{
    if (!IsTracked(increment, context))
        return;
    // The sign chooses the total and the event name; from here on the amount is without a sign, so
    // a loss adds to the spent total instead of lowering the earned one.
    const int amount = std::abs(increment);
    // Must come before the event is built, because "ov:Gained" and "ov:Spent" are read back from
    // storage and are meant to include this change. With 100 earned so far, a gain of 25 reports
    // an Amount of 25 and "ov:Gained" as 125.
    TrackingStorage::IncrementInt(increment > 0 ? TrackingStorage::PremiumCurrencyEarnedTotal
                                                : TrackingStorage::PremiumCurrencySpentTotal,
                                  amount);

    AnalyticEvent event = Analytics::Event(increment > 0 ? "Currency Gained" : "Currency Spent");
    TrackingHelper::AppendCommonSegmentationParameters(event);
    // A daily prize is named after the daily mode in the profile, and its context parameters are
    // ignored; other contexts are named by ReasonOf.
    event.AddString("CurrencyType", base::EnumToText(type))
        .AddInt("Amount", amount)
        .AddString("ExchangedFor",
                   context == IncrementContext::DailyPrize ? TodaysDaily() : ReasonOf(context, contextParameters))
        .AddInt("Balance", GameContext::Instance()->CurrencyHandler->Get(type))
        .AddInt("PlayTime", static_cast<int32_t>(m_sessionParameters.PlayTime))
        .AddInt("ov:Gained", TrackingStorage::GetValue(TrackingStorage::PremiumCurrencyEarnedTotal, 0))
        .AddInt("ov:Spent", TrackingStorage::GetValue(TrackingStorage::PremiumCurrencySpentTotal, 0));
    TrackingHelper::AppendEventRank(event);
    event.Send();
}

void Tracking::OnWeaponUpgraded(const WeaponDefinition& weapon, const WeaponLevelDefinition*, int level)
{
    // The offset shifts just the reported level. WasBuiltNow needs the plain one, or a new weapon
    // with an offset of 5 would arrive as level 5 and not be recognised as built.
    SendLevelUp(level + weapon.m_weaponPowerLevelOffset, weapon.m_weaponIndex, "Weapon",
                WasBuiltNow(m_weaponsBuiltThisSession, weapon.m_weaponIndex, level), IsInOpenLoadout(weapon));
}

void Tracking::OnCompanionUpgraded(const CompanionDefinition& companion, int level)
{
    // A companion is in use when it is the one chosen for the run in the profile; no screen has to
    // be open, unlike for weapons.
    const int chosen = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunCompanion);
    SendLevelUp(level, companion.m_companionIndex, "Companion",
                WasBuiltNow(m_companionsBuiltThisSession, companion.m_companionIndex, level),
                chosen == companion.m_companionIndex);
}

// Common end of the skin and challenge handlers, which differ in type, subtype and the number
// achieved.
void Tracking::OnProgress(std::string_view type, std::string_view subType, int32_t progressAchieved)
{
    AnalyticEvent event = Analytics::Event("Progress");
    event.AddString("ProgressionType", type)
        .AddString("ProgressionSubType", subType)
        .AddInt("ProgressAchieved", progressAchieved);
    TrackingHelper::AppendCommonSegmentationParameters(event);
    event.Send();
}

void Tracking::OnSkinEquipped(const WeaponDefinition& weapon, const WeaponSkinData* skin)
{
    // Null means no skin and is reported as -1: weapon 7 without one gives "7_-1".
    OnProgress("Skin", base::Format("{0}_{1}", weapon.m_weaponIndex, skin ? skin->m_id : -1), 1);
}

// Reports the challenges that are complete now but were not before, one event for each. With none
// new, nothing is sent.
void Tracking::OnStageChallengesUpdated(int stage, int challenges)
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const auto isSet = [&profile](const ProfileKeys::IndexedKey& key, int challenge) {
        return profile.GetValue(key(challenge)).ToBoolean();
    };
    // Read once before the loop, so that all events of this update carry the same attempts and
    // mode.
    const auto attempts = TrackingHelper::GetStoryAttempts();
    const bool elite = profile.GetValue(ProfileKeys::RunPlayingEliteMode);
    // Stage and challenge count from 0 here and from 1 in the event. Stage 2 in normal mode with 4
    // attempts begun and 1 won gives "3_Normal_4_1", and challenge 0 is reported as 1.
    for (int challenge = 0; challenge < challenges; ++challenge)
        if (isSet(ProfileKeys::RunChallengeComplete, challenge) &&
            !isSet(ProfileKeys::RunChallengePrevComplete, challenge))
            OnProgress(
                "Stage Challenges",
                base::Format("{0}_{1}_{2}_{3}", stage + 1, elite ? "Elite" : "Normal", attempts.begun, attempts.won),
                challenge + 1);
}

void Tracking::OnCompanionUnlocked(int)
{
    // Stores the full count instead of adding one, so a repeated signal can't count a companion
    // twice. The argument isn't needed for that.
    TrackingStorage::SetValue(TrackingStorage::DogsPreviouslyUnlocked, Utils::GetNumAdoptedCompanions());
    TrackingStorage::Flush();
}

void Tracking::OnEventResultHandled(const EventDefinition& event,
                                    const Brenzo::Orbalt::Services::RankedRewardResult& result)
{
    // The final rank is turned into a reward tier, whose index is sent as text. Progress is the
    // number of milestone crates opened, kept under a key that depends on the event's track type.
    AnalyticEvent end = Analytics::Event("LTE End");
    TrackingHelper::AppendCommonSegmentationParameters(end);
    end.AddString("LTEID", event.m_eventName)
        .AddString("PrizeTier", std::to_string(event.GetRewardTier(static_cast<int>(result.Rank)).index))
        .AddInt("ProgressMade", GameContext::Instance()->PlayerProfile->GetValue(
                                    ExtensionMethods::EventMilestoneCratesOpenedKey(event.TrackType)))
        .Send();
}
