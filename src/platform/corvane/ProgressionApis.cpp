/*
 * Carries stats, leaderboards and achievements between the game and the platform. The Android
 * classes log a request and mostly hand it to the library through Ask, naming a callback type that
 * is bound to one of the converters at the top; the converter turns the library's object into the
 * program's struct. Fields and methods of the library are named as text, so the compiler does not
 * check them. The no-op classes keep nothing, and complete their pending answers on a background
 * thread.
 */
#include "platform/corvane/ProgressionApis.h"

#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/Deferred.h"

namespace Corvane::Games
{

namespace
{

// Serves both StatRecord and AggregatedStat, which start with the same name and 32-bit value. A
// missing object gives none, which keeps a missing stat apart from one whose value is 0.
template <typename Stat>
std::optional<Stat> ToStat(const Android::Value& value)
{
    const auto stat = value.As<Android::ObjectPtr>();
    return stat ? std::optional(Stat{stat->Get("name").As<std::string>(), stat->Get("value").As<int32_t>()})
                : std::nullopt;
}

// The two halves are independent: either may be none while the other is filled.
SubmitStatRecordResult ToSubmission(const Android::Value& data)
{
    const Android::ObjectPtr submission = data.ToObject();
    return {ToStat<StatRecord>(submission->Get("submittedStat")),
            ToStat<AggregatedStat>(submission->Get("aggregatedStat"))};
}

/// One without a profile keeps its place, without a name.
LeaderboardEntry ToLeaderboardEntry(const Android::Value& data)
{
    const Android::ObjectPtr entry = data.ToObject();
    // The order follows the members of LeaderboardEntry. Position and rank have the same type, so
    // swapping them would still compile; the score is the one 64-bit number.
    LeaderboardEntry read{
        entry->Get("position").As<int32_t>(), entry->Get("rank").As<int32_t>(), entry->Get("score").As<int64_t>(), {}};
    if (const auto profile = entry->Get("profile").As<Android::ObjectPtr>())
        read.Profile = {profile->Get("playerId").As<std::string>(), profile->Get("handle").As<std::string>()};
    // Writes the rank first and the position in brackets, the other way round from the struct:
    // rank 3 at position 5 reads "rank= 3,(5)".
    CvLog::LogF("rank= {0},({1}), score:{2}, playerID={3}, handle={4}", read.Rank, read.Position, read.Score,
                read.Profile.PlayerID, read.Profile.Handle);
    return read;
}

LeaderboardEntryPage ToLeaderboardEntriesResult(const Android::Value& data)
{
    const Android::ObjectPtr page = data.ToObject();
    LeaderboardEntryPage read;
    // A page without a list of entries stays empty, but its cursors and flags are still read.
    if (const auto entries = page->Get("leaderboardEntries").As<Android::ObjectPtr>())
        for (const Android::ObjectPtr& entry : Android::Elements(*entries))
            read.LeaderboardEntries.push_back(ToLeaderboardEntry(entry));
    read.StartCursor = page->Get("startCursor").As<std::string>();
    read.EndCursor = page->Get("endCursor").As<std::string>();
    // These two are methods of the library's page and not fields like the cursors, hence Call
    // instead of Get.
    read.HasMoreBeforeStart = page->Call("getHasPreviousPage").As<bool>();
    read.HasMoreAfterEnd = page->Call("getHasNextPage").As<bool>();
    return read;
}

LeaderboardInfo ToLeaderboardInfo(const Android::Value& data)
{
    const Android::ObjectPtr info = data.ToObject();
    return {info->Get("entryCount").As<int32_t>(), info->Get("name").As<std::string>()};
}

// None for a missing object. The unlock callback uses this converter directly, which is why its
// result is optional.
std::optional<Achievement> ToAchievementEntry(const Android::Value& data)
{
    const auto achievement = data.As<Android::ObjectPtr>();
    if (!achievement)
        return std::nullopt;
    Achievement read{achievement->Get("name").As<std::string>(), achievement->Get("isLocked").As<bool>()};
    CvLog::LogF("ToAchievementEntry name: {0}, isLocked: {1}", read.Name, read.IsLocked);
    return read;
}

// Keeps the library's order. Each achievement is also logged, as it goes through
// ToAchievementEntry.
std::vector<Achievement> ToAchievements(const Android::Value& data)
{
    std::vector<Achievement> achievements;
    for (const Android::ObjectPtr& entry : Android::Elements(*data.ToObject()))
        achievements.push_back(*ToAchievementEntry(entry));
    return achievements;
}

using AndroidSubmitStatCallback = AndroidResultCallback<SubmitStatRecordResult, &ToSubmission>;
using AndroidGetAggregatedStatCallback = AndroidResultCallback<std::optional<AggregatedStat>, &ToStat<AggregatedStat>>;
using AndroidLeaderboardEntriesCallback = AndroidResultCallback<LeaderboardEntryPage, &ToLeaderboardEntriesResult>;
using AndroidLeaderboardEntryCallback = AndroidResultCallback<LeaderboardEntry, &ToLeaderboardEntry>;
using AndroidLeaderboardInfoCallback = AndroidResultCallback<LeaderboardInfo, &ToLeaderboardInfo>;
using AndroidGetAchievementsCallback = AndroidResultCallback<std::vector<Achievement>, &ToAchievements>;
using AndroidUnlockAchievementCallback = AndroidResultCallback<std::optional<Achievement>, &ToAchievementEntry>;

// For the log only; the library gets the option as a number.
const char* NameOf(LeaderboardOption option)
{
    return option == LeaderboardOption::Current ? "Current" : "Previous";
}

// Puts no space before the details, so they must bring their own. The board "weekly" with "
// maxEntries 10" and Current gives "GetTopLeaderboardEntries leaderboardName weekly maxEntries 10
// leaderboardOption Current".
void LogBoard(const char* operation, const std::string& name, const std::string& details, LeaderboardOption option)
{
    CvLog::Log(std::string(operation) + " leaderboardName " + name + details + " leaderboardOption " + NameOf(option));
}

} // namespace

PendingPtr<SubmitStatRecordResult> AndroidStatsApi::SubmitStatRecordNow(const StatRecord& record)
{
    CvLog::LogF("CorvaneAndroidStats SubmitStatNow: {0}, value: {1}", record.Name, record.Value);
    return Ask<AndroidSubmitStatCallback>(*cvgSdk, "submitStatNow", record.Name, record.Value);
}

// Whatever the library returns is dropped, so a caller who needs the outcome has to use
// SubmitStatRecordNow.
void AndroidStatsApi::SubmitStatRecord(const StatRecord& record)
{
    CvLog::Log("CorvaneAndroidStats SubmitStat: ");
    cvgSdk->Call("submitStat", record.Name, record.Value);
}

PendingPtr<std::optional<AggregatedStat>> AndroidStatsApi::GetAggregatedStat(const std::string& statName)
{
    CvLog::Log("CorvaneAndroidStats GetAggregatedStat  statName: " + statName);
    return Ask<AndroidGetAggregatedStatCallback>(*cvgSdk, "getAggregatedStat", statName);
}

PendingPtr<SubmitStatRecordResult> NoOpStatsApi::SubmitStatRecordNow(const StatRecord& record)
{
    CvLog::Log("SubmitStatNow");
    // Echoes the record as both halves: a value of 7 comes back as submitted 7 and aggregated 7.
    // It is not kept, so GetAggregatedStat still says 0 afterwards.
    return DeferredData(SubmitStatRecordResult{record, AggregatedStat{record.Name, record.Value}});
}

void NoOpStatsApi::SubmitStatRecord(const StatRecord&)
{
    CvLog::Log("SubmitStatNow");
}

// Never none: each name gets a stat with the value 0.
PendingPtr<std::optional<AggregatedStat>> NoOpStatsApi::GetAggregatedStat(const std::string& statName)
{
    CvLog::Log("GetAggregatedStat");
    return DeferredData(std::optional(AggregatedStat{statName, 0}));
}

PendingPtr<LeaderboardEntryPage> AndroidLeaderboardsApi::GetTopLeaderboardEntries(const std::string& name,
                                                                                  int32_t maxEntries,
                                                                                  LeaderboardOption option)
{
    LogBoard("GetTopLeaderboardEntries", name, " maxEntries " + std::to_string(maxEntries), option);
    // The option goes over as its number, so the values of LeaderboardOption have to agree with
    // those the library expects. Reordering the enum would change what is asked for.
    return Ask<AndroidLeaderboardEntriesCallback>(*cvgSdk, "getTopEntries", name, maxEntries,
                                                  static_cast<int32_t>(option));
}

PendingPtr<LeaderboardEntryPage> AndroidLeaderboardsApi::GetMoreLeaderboardEntries(const std::string& name,
                                                                                   int32_t maxEntries,
                                                                                   const std::string& cursor,
                                                                                   FetchDirection direction,
                                                                                   LeaderboardOption option)
{
    LogBoard("GetMoreLeaderboardEntries", name,
             " maxEntries " + std::to_string(maxEntries) + " cursor " + cursor + " fetchDirection " +
                 (direction == FetchDirection::Before ? "Before" : "After"),
             option);
    // The library takes the cursor before maxEntries, the reverse of this method's own parameters.
    // Direction and option are both plain numbers by now, so the compiler would not notice if they
    // changed places.
    return Ask<AndroidLeaderboardEntriesCallback>(*cvgSdk, "getMoreEntries", name, cursor, maxEntries,
                                                  static_cast<int32_t>(direction), static_cast<int32_t>(option));
}

PendingPtr<LeaderboardEntryPage> AndroidLeaderboardsApi::GetPlayerCentricLeaderboardEntries(const std::string& name,
                                                                                            int32_t maxEntries,
                                                                                            LeaderboardOption option)
{
    LogBoard("GetPlayerCentricLeaderboardEntries", name, " maxEntries " + std::to_string(maxEntries), option);
    return Ask<AndroidLeaderboardEntriesCallback>(*cvgSdk, "getEntriesAroundCurrentPlayer", name, maxEntries,
                                                  static_cast<int32_t>(option));
}

// No player is passed on, as the library works with its own current one. The answer is a single
// entry and not a page.
PendingPtr<LeaderboardEntry> AndroidLeaderboardsApi::GetPlayerLeaderboardEntry(const std::string& name,
                                                                               LeaderboardOption option)
{
    LogBoard("GetPlayerLeaderboardEntry", name, "", option);
    return Ask<AndroidLeaderboardEntryCallback>(*cvgSdk, "getCurrentPlayerEntry", name, static_cast<int32_t>(option));
}

PendingPtr<LeaderboardInfo> AndroidLeaderboardsApi::GetLeaderboardInfo(const std::string& name,
                                                                       LeaderboardOption option)
{
    LogBoard("GetLeaderboardInfo", name, "", option);
    return Ask<AndroidLeaderboardInfoCallback>(*cvgSdk, "getLeaderboardInfo", name, static_cast<int32_t>(option));
}

PendingPtr<LeaderboardEntryPage> NoOpLeaderboardsApi::GetTopLeaderboardEntries(const std::string&, int32_t,
                                                                               LeaderboardOption)
{
    // A page without entries and without an error, so to callers it looks like an empty board.
    return DeferredData(LeaderboardEntryPage());
}

PendingPtr<LeaderboardEntryPage> NoOpLeaderboardsApi::GetMoreLeaderboardEntries(const std::string&, int32_t,
                                                                                const std::string&, FetchDirection,
                                                                                LeaderboardOption)
{
    return DeferredData(LeaderboardEntryPage());
}

PendingPtr<LeaderboardEntryPage> NoOpLeaderboardsApi::GetPlayerCentricLeaderboardEntries(const std::string&, int32_t,
                                                                                         LeaderboardOption)
{
    return DeferredData(LeaderboardEntryPage());
}

PendingPtr<LeaderboardEntry> NoOpLeaderboardsApi::GetPlayerLeaderboardEntry(const std::string&, LeaderboardOption)
{
    // The player id "0" is also that of the made-up player in NoOpProfilesApi. The other members
    // keep their defaults.
    return DeferredData(LeaderboardEntry{.Profile = {"0", "0"}});
}

PendingPtr<LeaderboardInfo> NoOpLeaderboardsApi::GetLeaderboardInfo(const std::string& name, LeaderboardOption)
{
    // Gives back the name it was asked for with a count of 0, so any name gets an answer without
    // an error.
    return DeferredData(LeaderboardInfo{0, name});
}

PendingPtr<std::optional<Achievement>> AndroidAchievements::UnlockAchievement(const std::string& achievementName)
{
    CvLog::Log(" CorvaneAndroidAchievements UnlockAchievement: " + achievementName);
    return Ask<AndroidUnlockAchievementCallback>(*cvgSdk, "unlockAchievement", achievementName);
}

PendingPtr<std::vector<Achievement>> AndroidAchievements::GetAchievements()
{
    CvLog::Log(" CorvaneAndroidAchievements GetAchievements ");
    return Ask<AndroidGetAchievementsCallback>(*cvgSdk, "getAchievements");
}

// Gives the caller no pending answer, so nothing here tells when the panel is closed.
void AndroidAchievements::ShowAchievementsPanel()
{
    CvLog::Log(" CorvaneAndroidAchievements ShowAchievementsPanel: ");
    cvgSdk->Call("showAchievementsPanel");
}

PendingPtr<std::optional<Achievement>> NoOpAchievementsApi::UnlockAchievement(const std::string& achievementName)
{
    // The second value is IsLocked, so false stands for unlocked. The unlock is not kept:
    // GetAchievements goes on giving an empty list.
    return DeferredData(std::optional(Achievement{achievementName, false}));
}

PendingPtr<std::vector<Achievement>> NoOpAchievementsApi::GetAchievements()
{
    return DeferredData(std::vector<Achievement>());
}

} // namespace Corvane::Games
