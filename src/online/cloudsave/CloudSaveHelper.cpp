/*
 * Builds the private and the public save from the running game, puts them into the local state
 * services, and decides whether one save may take the place of another. That decision rests first
 * on the list of game starts that each private save carries, which shows what it grew out of. Only
 * when the list cannot tell do the save time, the number of runs and the lost progress count.
 * UpdateLocalPrivateUserStateData keeps both usable: it moves the time past earlier saves and then
 * writes the list with that time. Functions that build a save need a GameContext with its profile
 * and currencies in place.
 */
#include "online/cloudsave/CloudSaveHelper.h"

#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/device/Parameters.h"
#include "core/json/JSON.h"
#include "core/log/Log2.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveFacts.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "online/cloudsave/CloudSaveMerge.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/PublicUserStateService.h"
#include "profile/PlayerProfile.h"
#include "profile/money/CurrencyHandler.h"
#include "telemetry/Tracking.h"
#include "telemetry/TrackingStorage.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <span>
#include <sstream>

using Brenzo::Core::JSON;
using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using Brenzo::Orbalt::Helpers::TextOf;
using Brenzo::Orbalt::Helpers::TryGetNumericValue;
using Brenzo::Orbalt::Services::PrivateUserStateService;
using Brenzo::Orbalt::Services::PublicUserStateService;

namespace
{

// A moment is counted in UTC; the highest bit says that it was local.
constexpr int64_t LocalTimeBit = INT64_MIN;
// Keeps the lower 62 bits, so it removes the local mark together with the bit below it. Times have
// to be masked before they are compared, as a marked number is negative.
constexpr int64_t TicksMask = 0x3fff'ffff'ffff'ffff;

/// How the names of all entries begin that only the player changes.
constexpr std::string_view Progress[] = {
    CloudSaveKeys::PremiumCurrency, CloudSaveKeys::StatTotalRuns, "sc_", "snc_", "sec_", "wl_", "wso_", "cl_", "cn_"};

// HasLost compares these as numbers, where a smaller one means a loss.
constexpr std::string_view Levels[] = {"sc_", "wl_", "cl_"}; // of chapters, weapons and companions
// HasLost compares these bit by bit, as a larger number can still lack a star that the smaller one
// has.
constexpr std::string_view Stars[] = {"snc_", "sec_"};       // of stages, as bits

bool BeginsWithAny(std::string_view key, std::span<const std::string_view> starts)
{
    return std::ranges::any_of(starts, [key](std::string_view start) { return key.starts_with(start); });
}

/// Below zero stands what the player does not own yet, as does what a save leaves out. The game itself finds out which
/// of it can be had.
bool IsSameProgress(const JsonValue& value, const JsonValue* other)
{
    // A missing entry is written as "-", so it equals any negative number. For example, -1 against
    // nothing is the same progress, but 0 against nothing is not.
    const std::string first = JSON::Serialise(value), second = other ? JSON::Serialise(*other) : "-";
    return first == second || (first.starts_with('-') && second.starts_with('-'));
}

// Looks only at the entries of the first save. What only the other one has goes unnoticed, so a
// full comparison needs a second call with the two swapped.
bool HasOtherProgress(const JsonMap& save, const JsonMap& other)
{
    return std::ranges::any_of(save, [&](const auto& entry) {
        return BeginsWithAny(entry.first, Progress) && !IsSameProgress(entry.second, other.Find(entry.first));
    });
}

/// Their numbers, with commas between, in the order in which the player took them.
bool HasAllSkins(const std::string& owned, const std::string& wanted)
{
    // The commas around both sides keep numbers whole: with "1,12" owned, a search for "2" looks
    // for ",2," in ",1,12," and fails. Order plays no part, and an empty wanted list is met by
    // anything.
    return std::ranges::all_of(wanted | std::views::split(','), [all = ',' + owned + ','](const auto& skin) {
        return all.find(',' + std::string(skin.begin(), skin.end()) + ',') != std::string::npos;
    });
}

/// Whether the save lacks some of what only ever grows. Kills by single weapons do not: they begin anew once it is
/// built.
bool HasLost(const JsonMap& save, const JsonMap& before)
{
    // Missing entries and all negative numbers become -1, so different ways of not owning
    // something do not look like a loss.
    const auto numberIn = [](const JsonMap& map, std::string_view key) {
        return std::max(TryGetNumericValue<int32_t>(map, key).value_or(-1), -1);
    };
    return std::ranges::any_of(before, [&](const auto& entry) {
        const std::string& key = entry.first;
        const int32_t had = numberIn(before, key), has = numberIn(save, key);
        // Any bit that was set and no longer is counts as lost: 5 before and 3 now leaves 4, a
        // loss, while 7 now leaves 0. The lower limit of 0 matters because -1 has all bits set and
        // would hide every loss.
        if (BeginsWithAny(key, Stars))
            return (had & ~std::max(has, 0)) != 0;
        if (key.starts_with("wso_"))
            return !HasAllSkins(TextOf(save, key), TextOf(before, key));
        // Entries outside the levels and the statistics never count as lost. The premium currency
        // is one of them, since it can be spent.
        return has < had && (BeginsWithAny(key, Levels) ||
                             std::ranges::count(CloudSaveFacts::Statistics, key, &CloudSaveFacts::Fact::cloudKey) > 0);
    });
}

int64_t TicksOfSave(const JsonMap& save)
{
    // A save without a time counts as 0, earlier than any real one.
    return TryGetNumericValue<int64_t>(save, CloudSaveKeys::SaveTime).value_or(0) & TicksMask;
}

int32_t RunsOf(const JsonMap& save)
{
    return TryGetNumericValue<int32_t>(save, CloudSaveKeys::StatTotalRuns).value_or(0);
}

/// What follows a save is later than it, though the clock of this device, or of the one before, is wrong.
void MakeLaterThan(const JsonMap& before, JsonMap& save)
{
    // A time that is already later stays as it is. Otherwise it becomes one tick more than the
    // earlier save: with 1000 before and 990 now, it is set to 1001, marked as local like the
    // result of SaveTimeToNumber.
    if (TicksOfSave(save) <= TicksOfSave(before))
        save.Set(std::string(CloudSaveKeys::SaveTime), (TicksOfSave(before) + 1) | LocalTimeBit);
}

/// The starts of the game whose saves a save follows, its own among them, and the time of the last save from each.
using Starts = std::map<uint64_t, int64_t>;
// Limits how long the list in a save can grow. Follows has to allow for starts that were dropped
// because of it.
constexpr size_t MostStarts = 50;

/// A save without a list is of an earlier version, and counts as a start of its own. So does the one that is not there
/// yet, before all others.
Starts StartsOf(const JsonMap& save)
{
    Starts starts;
    std::istringstream list(TextOf(save, CloudSaveKeys::Starts));
    uint64_t start = 0;
    // Reads pairs of hexadecimal numbers as ListStarts writes them: "a1 3e8 " is start 161 with
    // time 1000. Reading ends at the first pair that is incomplete or not a number.
    for (int64_t time = 0; list >> std::hex >> start >> time;)
        starts[start] = time;
    if (starts.empty())
        starts[static_cast<uint64_t>(TicksOfSave(save))] = TicksOfSave(save);
    return starts;
}

/// The list of a save that is made now, and perhaps in place of one that the player has given up.
std::string ListStarts(const PrivateUserStateService& state, int64_t now, const std::optional<JsonMap>& givenUp)
{
    Starts starts = StartsOf(state.LocalData());
    // Taking over the starts of the given-up save makes the new one follow it as well, so that it
    // may replace it. A start in both lists keeps the later time.
    if (givenUp && !givenUp->empty())
        for (const auto& [start, time] : StartsOf(*givenUp))
            starts[start] = std::max(starts[start], time);
    // Comes after the merge, so that the running start has the time of this very save and not an
    // older one.
    starts[state.StartId()] = now;
    // The start with the earliest time goes first. Follows draws conclusions from this order, so
    // the two have to change together.
    while (starts.size() > MostStarts)
        starts.erase(std::ranges::min_element(starts, {}, &Starts::value_type::second));

    std::string text;
    for (const auto& [start, time] : starts)
        text += base::Format("{0:x} {1:x} ", start, time);
    return text;
}

// None without an online manager, in which case the update and clear functions below do nothing.
template <typename Service>
Service* FindStateService()
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    return online ? online->GetService<Service>() : nullptr;
}

void AddCompanions(JsonMap& data, const PlayerProfile& profile)
{
    CloudSaveFacts::AddIfNotDefault(data, profile, CloudSaveKeys::CompanionsUnlockedKey,
                                    ProfileKeys::CompanionsUnlocked);
    for (const auto& companion : Utils::GetCompanionList())
    {
        if (!companion->m_equippable) // the profile knows nothing of it
            continue;
        const int index = companion->m_companionIndex;
        const int level = profile.GetValue(ProfileKeys::CompanionLevel(index));
        // Compared with the default level of this companion and not with the default in the
        // profile, which is why AddIfNotDefault is not used here.
        if (level != CloudSaveMerge::DefaultLevelOf(*companion))
            data.Set(CloudSaveKeys::CompanionlevelFormat(index), level);
        CloudSaveFacts::AddIfNotDefault(data, profile, CloudSaveKeys::CompanionNameFormat(index),
                                        ProfileKeys::CompanionName(index));
        CloudSaveFacts::AddIfNotDefault(data, profile, CloudSaveKeys::StatKillsByCompanionFormat(index),
                                        ProfileKeys::StatZombiesKilledByCompanion(index));
    }
}

void AddCounter(JsonMap& data, std::string_view cloudKey, std::string_view counter)
{
    // A count of zero is left out of the save.
    if (const int32_t count = TrackingStorage::GetValue<int32_t>(counter, 0))
        data.Set(std::string(cloudKey), count);
}

void AddTracking(JsonMap& data)
{
    AddCounter(data, CloudSaveKeys::TrackingPurchaseCount, TrackingStorage::PurchaseCountKey);
    AddCounter(data, CloudSaveKeys::TrackingLevelEnds, TrackingStorage::LevelEndsKey);
    AddCounter(data, CloudSaveKeys::TrackingSessions, TrackingStorage::SessionsKey);
    data.Set(std::string(CloudSaveKeys::TrackingCohort), Tracking::GetCohortDate());
    AddCounter(data, CloudSaveKeys::TrackingActiveDays, TrackingStorage::ActiveDaysKey);
}

} // namespace

JsonMap CloudSaveHelper::GeneratePrivateCloudSave()
{
    using namespace CloudSaveFacts;
    const GameContext& game = *GameContext::Instance();
    const PlayerProfile& profile = *game.PlayerProfile;
    JsonMap data;
    // Two ways to write a fact: this one also writes defaults, while the next leaves them out to
    // be filled in on reading.
    const auto always = [&](std::string_view cloudKey, std::string_view profileKey) {
        Add(data, profile, cloudKey, profileKey);
    };
    const auto ifNotDefault = [&](std::string_view cloudKey, std::string_view profileKey) {
        AddIfNotDefault(data, profile, cloudKey, profileKey);
    };
    const auto equippable = Utils::GetWeaponList({.equippableOnly = true});

    data.Set("pc", game.CurrencyHandler->Get(CurrencyType::Premium));
    data.Set("pcm", game.CurrencyHandler->GetMax(CurrencyType::Premium));
    for (const auto& weapon : equippable)
    {
        always(CloudSaveKeys::WeaponLevelFormat(weapon->m_weaponIndex),
               ProfileKeys::WeaponLevel(weapon->m_weaponIndex));
        always(CloudSaveKeys::StatKillsByWeaponFormat(weapon->m_weaponIndex),
               ProfileKeys::StatZombiesKilledBy(weapon->m_weaponIndex));
    }
    // Only ammunition that has been seen gets an entry; a missing one means not seen.
    for (size_t i = 0; i < game.BalancingManager->GachaDefinitions()->m_AmmoDefinitions.size(); ++i)
        if (profile.GetValue(ProfileKeys::AmmoUnlockSeen(i)))
            data.Set(CloudSaveKeys::AmmoUnlockSeenKey(i), 1);
    AddCompanions(data, profile);
    ForEachOfStory(profile, ifNotDefault);
    for (const Fact& fact : DailyMode)
        ifNotDefault(fact.cloudKey, fact.profileKey);
    for (const EventTrackType track : EventTracks)
        ForEachOfTrack(track, Direction::ToCloud, always);
    for (const Fact& fact : Events)
        always(fact.cloudKey, fact.profileKey);
    ForEachClaimedReward(always);
    AddTracking(data);
    for (const Fact& fact : Statistics)
        ifNotDefault(fact.cloudKey, fact.profileKey);
    for (const auto& weapon : equippable)
        ForEachOfSkins(*weapon, ifNotDefault);
    ForEachTutorialHint(always);

    always(CloudSaveKeys::StatTotalRuns, ProfileKeys::StatTotalRuns);
    ifNotDefault(CloudSaveKeys::NUFStep, ProfileKeys::NUFStep);
    always(CloudSaveKeys::InboxMessageData, ProfileKeys::InboxMessageData);
    always(CloudSaveKeys::DisableCheatDetection, ProfileKeys::DisableCheatDetection);
    // This is the plain clock. UpdateLocalPrivateUserStateData may still move it forward, and also
    // adds the list of starts, which is not part of the result here.
    data.Set(std::string(CloudSaveKeys::SaveTime), SaveTimeToNumber(engine::Time::Now()));
    data.Set(std::string(CloudSaveKeys::VersionNumber), Brenzo::Core::Parameters::AppVersion());
    data.Set(std::string(CloudSaveKeys::DeviceID), Brenzo::Core::Parameters::UDID());
    data.Set(std::string(CloudSaveKeys::ShowConflictPopupForSameDevice), false);
    Log2::Log(LogLevel::Info, CloudSaveLogConfig, "CloudSaveHelper: GeneratePrivateCloudSave: {0} entries",
              static_cast<int64_t>(data.size()));
    return data;
}

// Uses the same names as the private save, so RunsOf and TicksOfSave can read both. Its time is
// not moved past earlier saves.
JsonMap CloudSaveHelper::GeneratePublicCloudSave()
{
    const GameContext& game = *GameContext::Instance();
    return {{CloudSaveKeys::StatTotalRuns, game.PlayerProfile->GetValue(ProfileKeys::StatTotalRuns).ToInt32()},
            {CloudSaveKeys::PremiumCurrency, game.CurrencyHandler->Get(CurrencyType::Premium)},
            {CloudSaveKeys::SaveTime, SaveTimeToNumber(engine::Time::Now())}};
}

void CloudSaveHelper::UpdateLocalPrivateUserStateData(const std::optional<JsonMap>& givenUp)
{
    auto* state = FindStateService<PrivateUserStateService>();
    if (!state)
        return;
    JsonMap save = GeneratePrivateCloudSave();
    // The new save has to be later than both the local and the server data, whichever of them is
    // ahead.
    MakeLaterThan(state->LocalData(), save);
    if (state->ServerData())
        MakeLaterThan(*state->ServerData(), save);
    // Needs the final time, so it comes after both adjustments. The entry for this start and the
    // time of the save then agree.
    save.Set(std::string(CloudSaveKeys::Starts), ListStarts(*state, TicksOfSave(save), givenUp));
    // Clearing has to wait until here: the time and the list of starts are both worked out from
    // the old local data. It also removes entries that the new save leaves out as defaults.
    ClearPrivateUserStateData();
    for (auto& [key, value] : save)
        state->SetUserStateData(key, std::move(value));
}

void CloudSaveHelper::ClearPrivateUserStateData()
{
    if (auto* state = FindStateService<PrivateUserStateService>())
        state->ClearUserStateData();
}

void CloudSaveHelper::UpdateLocalPublicUserStateData()
{
    if (auto* state = FindStateService<PublicUserStateService>())
        state->SetCurrentUserState(Brenzo::Core::Json::Serialize(GeneratePublicCloudSave()));
}

void CloudSaveHelper::DebugClearLocalPublicUserStateData()
{
    if (auto* state = FindStateService<PublicUserStateService>())
        state->SetCurrentUserState("{}");
}

// Tells whether the first save grew out of the last one: true, false, or none when the lists
// cannot say. If the newest start in the last save is B at 200, a save that lists B at 200 or
// later follows it, while one that lists B at 150 branched off before and does not.
std::optional<bool> CloudSaveHelper::Follows(const JsonMap& save, const JsonMap& last)
{
    const Starts followed = StartsOf(save), starts = StartsOf(last);
    const auto [start, time] = *std::ranges::max_element(starts, {}, &Starts::value_type::second);
    if (const auto known = followed.find(start); known != followed.end())
        return known->second >= time;
    // Whatever the clocks say, a save is later than all that it follows, and its list drops the earliest first.
    if (std::ranges::min(followed | std::views::values) < time)
        return false;
    // All starts that the save still lists are from that time or later, so the one sought may have
    // been dropped at the limit.
    return std::nullopt;
}

bool CloudSaveHelper::MayReplace(const JsonMap& save, const JsonMap& last)
{
    // The list of starts has the last word when it gives an answer; IsLater only fills in for
    // none.
    return Follows(save, last).value_or(IsLater(save, last));
}

bool CloudSaveHelper::IsLater(const JsonMap& save, const JsonMap& other)
{
    // All three have to hold. Equal times are not later, so a save is never later than itself.
    return TicksOfSave(save) > TicksOfSave(other) && RunsOf(save) >= RunsOf(other) && !HasLost(save, other);
}

bool CloudSaveHelper::HasProfileGoneOnSince(const JsonMap& save)
{
    const JsonMap now = GeneratePrivateCloudSave();
    // Asked both ways because defaults are left out of a save: an entry may stand on one side
    // only. Only entries that the player changes count, so a new save time alone makes no
    // difference.
    return HasOtherProgress(save, now) || HasOtherProgress(now, save);
}

// The mark makes the number negative, so it must not be compared without the mask.
int64_t CloudSaveHelper::SaveTimeToNumber(base::DateTime localTime)
{
    return (localTime.ToUniversalTime().Ticks() & TicksMask) | LocalTimeBit;
}

base::DateTime CloudSaveHelper::SaveTimeFromNumber(int64_t number)
{
    const int64_t ticks = number & TicksMask;
    // The mask still lets through more than a moment can hold, so the limit is checked before a
    // DateTime is made from it.
    if (ticks > base::DateTime::MaxTicks) // before the first moment, in UTC; or made up
        return base::DateTime::MinValue();
    const bool wasLocal = (number & LocalTimeBit) != 0;
    return wasLocal ? base::DateTime(ticks, base::DateTimeKind::Utc).ToLocalTime() : base::DateTime(ticks);
}

std::optional<ConflictedCloudSave> CloudSaveHelper::GenerateConflictInfo(CloudSaveDataSource location, int64_t orbaltId,
                                                                         const std::optional<JsonMap>& cloudSave)
{
    // A save that is absent or empty has nothing to offer the player as a choice.
    if (!cloudSave || cloudSave->empty())
        return std::nullopt;
    return ConflictedCloudSave{
        location, RunsOf(*cloudSave),
        TryGetNumericValue<int32_t>(*cloudSave, CloudSaveKeys::PremiumCurrency).value_or(0),
        SaveTimeFromNumber(TryGetNumericValue<int64_t>(*cloudSave, CloudSaveKeys::SaveTime).value_or(0)), orbaltId};
}

ConflictedCloudSave CloudSaveHelper::GenerateClientConflictInfo()
{
    const GameContext& game = *GameContext::Instance();
    const auto online = game.OnlineServiceManager;
    // The order matters: the user is only asked for once the manager is there and ready. Otherwise
    // -1 stands for an unknown player.
    const bool isKnown = online && online->Ready() && online->User();
    return {CloudSaveDataSource::Client, game.PlayerProfile->GetValue(ProfileKeys::StatTotalRuns),
            game.CurrencyHandler->Get(CurrencyType::Premium), engine::Time::Now(),
            isKnown ? online->User()->OrbaltID : -1};
}
