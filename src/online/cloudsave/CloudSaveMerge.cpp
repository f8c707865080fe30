/*
 * Writes a cloud save into the local profile. UpdateProfileFromCloudSave brackets the work: it
 * deals with paused writes, lets TakeAll copy the entries, then refreshes the managers that depend
 * on them and flushes. Plain entries are copied one by one, while weapons and companions are first
 * described as a Fighter, so that one Merge can weigh level and kills for both. The
 * resolvingConflict flag travels down to Merge, where it decides whether a level may fall. The
 * profile, currency handler and balancing manager must exist; the managers refreshed at the end
 * may be null.
 */
#include "online/cloudsave/CloudSaveMerge.h"

#include "companions/CompanionLevelData.h"
#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveFacts.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "online/orbalt/Helpers.h"
#include "platform/GameReloadHelper.h"
#include "profile/PlayerProfile.h"
#include "profile/money/CurrencyHandler.h"
#include "telemetry/CrashTracking.h"
#include "telemetry/TrackingStorage.h"
#include "tutorial/NUFManager.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using Brenzo::Core::JsonMap;
using ProgressType = ProgressionConditionData::ProgressType;

namespace
{

// An entry from which no number can be had gives defaultValue, so callers choose what a gap means:
// the current amount for currency, the initial state for levels, 0 for kills and tracking.
int ReadCloudNumber(const JsonMap& data, std::string_view key, int defaultValue)
{
    return Brenzo::Orbalt::Helpers::TryGetNumericValue<int32_t>(data, key).value_or(defaultValue);
}

void LogValueChange(std::string_view name, int before, int after)
{
    Log2::Log(LogLevel::Info, CloudSaveHelper::CloudSaveLogConfig, "CloudSaveHelper: {0}: {1:N0} -> {2:N0}", name,
              before, after);
}

/// A weapon or a companion: both have a level and kills, and kills lead to levels.
struct Fighter
{
    std::string levelKey; // in the profile
    std::string killsKey;
    std::string cloudLevelKey;
    std::string cloudKillsKey;
    int defaultLevel;
    // Sampled when the Fighter is made, before Merge changes its kills; it lifts the floor for a
    // falling level to 0.
    bool firstLevelIsUnlocked;
    std::function<int(int level)> killTarget; // what the level asks for; 0 when it does not count kills
    std::function<void()> reportLoss;
};

template <typename Level>
bool IsUnlocked(const Level& level)
{
    return level.UnlockCriteria() && level.UnlockCriteria()->IsComplete();
}

// A result of 0 drops out in Merge, which takes the larger of this and the cloud's kills.
template <typename Level>
int KillTargetOf(const Level& level, ProgressType kills)
{
    return level.ProgressType() == kills && level.UnlockCriteria() ? level.UnlockCriteria()->Target : 0;
}

// The lambda keeps a reference to the definition, so a Fighter must not outlive it; here it lives
// only for the call to Merge.
Fighter Describe(const WeaponDefinition& weapon)
{
    const int index = weapon.m_weaponIndex;
    return {ProfileKeys::WeaponLevel(index),
            ProfileKeys::StatZombiesKilledBy(index),
            CloudSaveKeys::WeaponLevelFormat(index),
            CloudSaveKeys::StatKillsByWeaponFormat(index),
            CloudSaveMerge::DefaultLevelOf(weapon),
            IsUnlocked(weapon.GetWeaponLevel(0)),
            [&weapon](int level) { return KillTargetOf(weapon.GetWeaponLevel(level), ProgressType::KillWeapon); },
            [] {
                CrashTracking::LogCustomException(
                    CrashTracking::PreventedWeaponLoss("Prevented setting weapon level backwards"));
            }};
}

Fighter Describe(const CompanionDefinition& companion)
{
    const int index = companion.m_companionIndex;
    return {
        ProfileKeys::CompanionLevel(index),
        ProfileKeys::StatZombiesKilledByCompanion(index),
        CloudSaveKeys::CompanionlevelFormat(index),
        CloudSaveKeys::StatKillsByCompanionFormat(index),
        CloudSaveMerge::DefaultLevelOf(companion),
        IsUnlocked(companion.GetLevelData(0)),
        [&companion](int level) { return KillTargetOf(companion.GetLevelData(level), ProgressType::KillCompanion); },
        [] {
            CrashTracking::LogCustomException(
                CrashTracking::PreventedCompanionLoss("Prevented setting companion level backwards"));
        }};
}

// Level and kills each rise to the cloud's where that is higher. Kills are then fitted to the
// level if it rose, or if the player chose this save and it has less. Say the profile has level 2
// and 40 kills, the save level 5 and 120, and level 5 asks for 150: the level becomes 5, kills go
// to 120 and then to 150. Without a conflict a lower cloud level is not taken, only reported;
// higher cloud kills still count.
void Merge(const Fighter& fighter, const JsonMap& data, PlayerProfile& profile, bool resolvingConflict)
{
    const int level = profile.GetValue(fighter.levelKey);
    const int kills = profile.GetValue(fighter.killsKey);
    const int cloudLevel = ReadCloudNumber(data, fighter.cloudLevelKey, fighter.defaultLevel);
    const int cloudKills = ReadCloudNumber(data, fighter.cloudKillsKey, 0);
    const auto setLevel = [&](int newLevel) {
        LogValueChange(fighter.cloudLevelKey, level, newLevel);
        profile.SetValue(fighter.levelKey, newLevel);
    };
    const auto setKills = [&](int newKills) {
        LogValueChange(fighter.cloudKillsKey, kills, newKills);
        profile.SetValue(fighter.killsKey, newKills);
    };
    const auto setKillsForLevel = [&](int newLevel) { setKills(std::max(cloudKills, fighter.killTarget(newLevel))); };

    const bool raised = cloudLevel > level;
    if (raised)
        setLevel(cloudLevel);
    if (cloudKills > kills)
        setKills(cloudKills);

    if (resolvingConflict && cloudLevel < level)
    {
        // The floor is 0 once the first level's criteria are met, else the default. With a default
        // of -2, a save at -2 gives 0 or -2 accordingly.
        const int newLevel = std::max(cloudLevel, fighter.firstLevelIsUnlocked ? 0 : fighter.defaultLevel);
        setLevel(newLevel);
        setKillsForLevel(newLevel);
    }
    else if (raised || (resolvingConflict && cloudKills < kills))
        setKillsForLevel(std::max(level, cloudLevel));
    else if (!resolvingConflict && cloudLevel < level)
        fighter.reportLoss();
}

void MergeCompanions(const JsonMap& data, PlayerProfile& profile, bool resolvingConflict)
{
    CloudSaveFacts::SetValueFromCloud(data, profile, CloudSaveKeys::CompanionsUnlockedKey,
                                      ProfileKeys::CompanionsUnlocked);
    for (const auto& companion : Utils::GetCompanionList())
    {
        if (!companion->m_equippable) // the profile knows nothing of it
            continue;
        const int index = companion->m_companionIndex;
        const std::string name = Brenzo::Orbalt::Helpers::TextOf(data, CloudSaveKeys::CompanionNameFormat(index));
        // An empty text leaves the name the profile has.
        if (!name.empty())
            profile.SetValue(ProfileKeys::CompanionName(index), name);
        Merge(Describe(*companion), data, profile, resolvingConflict);
    }
}

void TakeTracking(const JsonMap& data)
{
    // These are replaced outright, even by smaller numbers, and go to 0 where the save has no
    // entry.
    for (const auto& [counter, cloudKey] :
         {std::pair(TrackingStorage::PurchaseCountKey, CloudSaveKeys::TrackingPurchaseCount),
          {TrackingStorage::LevelEndsKey, CloudSaveKeys::TrackingLevelEnds},
          {TrackingStorage::SessionsKey, CloudSaveKeys::TrackingSessions},
          {TrackingStorage::ActiveDaysKey, CloudSaveKeys::TrackingActiveDays}})
        TrackingStorage::SetValue(counter, ReadCloudNumber(data, cloudKey, 0));
    const auto* cohort = data.Find(CloudSaveKeys::TrackingCohort);
    // Three cases: no entry clears the cohort, a text replaces it, and an entry of another type
    // leaves it alone.
    if (!cohort || cohort->As<std::string>())
        TrackingStorage::SetValue(TrackingStorage::CohortKey, cohort ? *cohort->As<std::string>() : std::string());
}

// A crate seen on this device stays seen, whatever the save says; others take the save's word.
// Crates are told apart by their position in m_AmmoDefinitions, so reordering that list would give
// the flags to other crates.
void TakeAmmunition(const JsonMap& data, PlayerProfile& profile)
{
    const auto& crates = *GameContext::Instance()->BalancingManager->GachaDefinitions();
    for (size_t i = 0; i < crates.m_AmmoDefinitions.size(); ++i)
        if (!profile.GetValue(ProfileKeys::AmmoUnlockSeen(i)))
            profile.SetValue(ProfileKeys::AmmoUnlockSeen(i), data.Contains(CloudSaveKeys::AmmoUnlockSeenKey(i)));
}

void TakeAll(const JsonMap& data, PlayerProfile& profile, bool resolvingConflict)
{
    using namespace CloudSaveFacts;
    const GameContext& game = *GameContext::Instance();
    const auto take = [&](std::string_view cloudKey, std::string_view profileKey) {
        SetValueFromCloud(data, profile, cloudKey, profileKey);
    };
    CurrencyHandler& money = *game.CurrencyHandler;
    // Passing the current amount as the default leaves it standing when the save has none; an
    // entry of 0 does set 0.
    money.Set(CurrencyType::Premium,
              ReadCloudNumber(data, CloudSaveKeys::PremiumCurrency, money.Get(CurrencyType::Premium)), false);
    money.SetMax(CurrencyType::Premium,
                 ReadCloudNumber(data, CloudSaveKeys::PremiumCurrencyMax, money.GetMax(CurrencyType::Premium)));
    ForEachOfStory(profile, take);
    profile.LoadChapterProgress(); // or the next flush would write the old one back
    for (const Fact& fact : DailyMode)
        take(fact.cloudKey, fact.profileKey);
    for (const EventTrackType track : EventTracks)
        ForEachOfTrack(track, Direction::FromCloud, take);
    for (const Fact& fact : Events)
        take(fact.cloudKey, fact.profileKey);
    ForEachClaimedReward(take);

    const auto equippable = Utils::GetWeaponList({.equippableOnly = true});
    for (const auto& weapon : equippable)
        Merge(Describe(*weapon), data, profile, resolvingConflict);
    profile.UpdateUnlockedWeapons();
    profile.SetMaxWeaponLevels();
    MergeCompanions(data, profile, resolvingConflict);
    TakeAmmunition(data, profile);
    TakeTracking(data);
    for (const Fact& fact : Statistics)
        take(fact.cloudKey, fact.profileKey);
    for (const auto& weapon : equippable)
        ForEachOfSkins(*weapon, take);
    ForEachTutorialHint(take);

    take(CloudSaveKeys::StatTotalRuns, ProfileKeys::StatTotalRuns);
    take(CloudSaveKeys::NUFStep, ProfileKeys::NUFStep);
    profile.SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion); // or a device that is new to it would begin anew
    take(CloudSaveKeys::InboxMessageData, ProfileKeys::InboxMessageData);
    take(CloudSaveKeys::DisableCheatDetection, ProfileKeys::DisableCheatDetection);
}

} // namespace

// States before level 0 are negative and in order, so Merge can compare them with levels as plain
// numbers: a weapon at -2 in the profile rises to a save's -1. A save that lacks an UNLOCKED
// weapon speaks for -1; against a profile at level 4 that is a loss, taken only in a conflict.
int CloudSaveMerge::DefaultLevelOf(const WeaponDefinition& weapon)
{
    switch (weapon.m_initialOwnState)
    {
    case WeaponInitialOwnState::UNDISCOVERED:
        return -3;
    case WeaponInitialOwnState::LOCKED:
        return -2;
    case WeaponInitialOwnState::UNLOCKED:
        return -1;
    default:
        return 0;
    }
}

// Any state but LOCKED gives -1, never 0, so a companion the save lacks is not taken to have its
// first level.
int CloudSaveMerge::DefaultLevelOf(const CompanionDefinition& companion)
{
    return companion.m_initialState == CompanionDefinition::InitialOwnState::LOCKED ? -2 : -1;
}

void CloudSaveHelper::UpdateProfileFromCloudSave(const JsonMap& data, bool resolvingConflict)
{
    const GameContext& game = *GameContext::Instance();
    PlayerProfile& profile = *game.PlayerProfile;
    // While another player's save is being opened writes wait, to be dropped at the end; these must not be.
    const bool isPaused = profile.ProfileWritesPaused();
    // Done before the merge writes anything, so that what waited until now is not stored along
    // with it.
    if (isPaused)
        profile.DropPendingWrites();
    TakeAll(data, profile, resolvingConflict);
    profile.UpdateUnlockedWeapons();
    profile.OnCloudProfileLoaded();
    if (game.NUFManager && !GameReloadHelper::IsBetweenPlayers())
        game.NUFManager->Restart();
    if (game.SurvivalEventManager)
        game.SurvivalEventManager->ForgetPlayer();
    if (game.OnlineServiceManager)
        game.OnlineServiceManager->PlayerInbox().TriggerReload(true);
    profile.SetValue(ProfileKeys::RestoredFromCloud, true);
    profile.SetValue(ProfileKeys::CloudNotificationsAsk, false);
    if (resolvingConflict)
        FrameScreenNotifications::DisableNotificationsAfterProfileRestore(profile);
    // Comes after the flags set above, so that they are written too; the check for loss then sees
    // the finished profile.
    profile.Flush();
    if (isPaused)
        profile.StorePendingWrites();
    profile.CheckForProfileLoss();
}
