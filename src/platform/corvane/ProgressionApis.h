/*
 * Declares three player services, for stats, leaderboards and achievements, each as an abstract
 * interface with an Android implementation and a no-op one. Code that holds an interface pointer
 * need not know which of the two it has. Questions come back as a PendingPtr, while
 * SubmitStatRecord and ShowAchievementsPanel return nothing, so their caller learns no outcome.
 * Each Android class keeps the library object it was built with; the no-op classes hold no state.
 * Leaderboards are read in pages, and the cursors of one page are what the caller hands back to
 * reach its neighbours.
 */
#pragma once

#include "platform/corvane/ProfilesApi.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// What the platform's servers keep of a player's progress.

namespace Corvane::Games
{

// One value for one named stat, as handed in by the game. The value is a signed 32-bit number, so
// a larger total must be brought into range before it is stored here.
struct StatRecord
{
    std::string Name;
    int32_t Value = 0;
};

/// What the platform makes of all that was submitted.
struct AggregatedStat
{
    std::string Name;
    int32_t Value = 0;
};

// The two halves are filled independently of each other, so check each one before reading it.
struct SubmitStatRecordResult
{
    std::optional<StatRecord> SubmittedStat;
    // The type is qualified because the member has the same name. Unqualified, the name would mean
    // the type before this declaration and the member after it, which compilers may reject.
    std::optional<Games::AggregatedStat> AggregatedStat;
};

class IStatsApi
{
public:
    virtual ~IStatsApi() = default;
    virtual PendingPtr<SubmitStatRecordResult> SubmitStatRecordNow(const StatRecord& record) = 0;
    /// Some time, without an answer.
    virtual void SubmitStatRecord(const StatRecord& record) = 0;
    // The optional sits inside the pending answer, so an answer can arrive and still hold no stat.
    // Test it before use.
    virtual PendingPtr<std::optional<AggregatedStat>> GetAggregatedStat(const std::string& statName) = 0;
};

class AndroidStatsApi final : public IStatsApi
{
public:
    // The handle is taken by value and moved into the member, so a caller that passes a temporary
    // pays for no extra copy.
    explicit AndroidStatsApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    PendingPtr<SubmitStatRecordResult> SubmitStatRecordNow(const StatRecord& record) override;
    void SubmitStatRecord(const StatRecord& record) override;
    PendingPtr<std::optional<AggregatedStat>> GetAggregatedStat(const std::string& statName) override;

private:
    Android::ObjectPtr cvgSdk;
};

// Needs no library object, so it can be built where the platform's library is absent, and callers
// keep the same code path.
class NoOpStatsApi final : public IStatsApi
{
public:
    PendingPtr<SubmitStatRecordResult> SubmitStatRecordNow(const StatRecord& record) override;
    void SubmitStatRecord(const StatRecord& record) override;
    PendingPtr<std::optional<AggregatedStat>> GetAggregatedStat(const std::string& statName) override;
};

/// Of a board that begins anew from time to time.
enum class LeaderboardOption : int32_t
{
    // The values follow from the order: Current is 0 and Previous is 1. Putting a new one in front
    // would renumber both.
    Current,
    Previous,
};

/// Of a cursor.
enum class FetchDirection : int32_t
{
    // Before goes with a page's StartCursor and After with its EndCursor. To read on from the end
    // of a page, pass EndCursor and After while HasMoreAfterEnd is true.
    Before,
    After,
};

// Score has 64 bits, while the stats above have 32, so copying a score into a stat can lose its
// upper part. Position and Rank are separate numbers and should not be swapped for one another.
struct LeaderboardEntry
{
    int32_t Position = 0;
    int32_t Rank = 0;
    int64_t Score = 0;
    // Qualified for the same reason as AggregatedStat above: member and type share a name.
    Games::Profile Profile;
};

struct LeaderboardEntryPage
{
    std::string StartCursor; // for asking for the pages beside it
    std::string EndCursor;
    // Both flags start as false, so a page that was never filled claims no neighbours and a loop
    // over pages ends there.
    bool HasMoreBeforeStart = false;
    bool HasMoreAfterEnd = false;
    std::vector<LeaderboardEntry> LeaderboardEntries;
};

struct LeaderboardInfo
{
    int32_t Count = 0; // of entries
    std::string Name;
};

class ILeaderboardsApi
{
public:
    virtual ~ILeaderboardsApi() = default;
    virtual PendingPtr<LeaderboardEntryPage> GetTopLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                                      LeaderboardOption option) = 0;
    // The interface keeps no memory of earlier pages. Name, option and cursor must therefore be
    // passed again on each call, and should be those of the page the cursor came from.
    virtual PendingPtr<LeaderboardEntryPage> GetMoreLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                                       const std::string& cursor,
                                                                       FetchDirection direction,
                                                                       LeaderboardOption option) = 0;
    virtual PendingPtr<LeaderboardEntryPage> GetPlayerCentricLeaderboardEntries(const std::string& name,
                                                                                int32_t maxEntries,
                                                                                LeaderboardOption option) = 0;
    // Unlike GetAggregatedStat, the answer has no optional around it. A default entry shows as
    // position 0, rank 0 and score 0.
    virtual PendingPtr<LeaderboardEntry> GetPlayerLeaderboardEntry(const std::string& name,
                                                                   LeaderboardOption option) = 0;
    virtual PendingPtr<LeaderboardInfo> GetLeaderboardInfo(const std::string& name, LeaderboardOption option) = 0;
};

class AndroidLeaderboardsApi final : public ILeaderboardsApi
{
public:
    explicit AndroidLeaderboardsApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    PendingPtr<LeaderboardEntryPage> GetTopLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                              LeaderboardOption option) override;
    PendingPtr<LeaderboardEntryPage> GetMoreLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                               const std::string& cursor, FetchDirection direction,
                                                               LeaderboardOption option) override;
    PendingPtr<LeaderboardEntryPage> GetPlayerCentricLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                                        LeaderboardOption option) override;
    PendingPtr<LeaderboardEntry> GetPlayerLeaderboardEntry(const std::string& name, LeaderboardOption option) override;
    PendingPtr<LeaderboardInfo> GetLeaderboardInfo(const std::string& name, LeaderboardOption option) override;

private:
    Android::ObjectPtr cvgSdk;
};

// Overrides the whole interface without a library object, so leaderboard screens can call it
// unchanged.
class NoOpLeaderboardsApi final : public ILeaderboardsApi
{
public:
    PendingPtr<LeaderboardEntryPage> GetTopLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                              LeaderboardOption option) override;
    PendingPtr<LeaderboardEntryPage> GetMoreLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                               const std::string& cursor, FetchDirection direction,
                                                               LeaderboardOption option) override;
    PendingPtr<LeaderboardEntryPage> GetPlayerCentricLeaderboardEntries(const std::string& name, int32_t maxEntries,
                                                                        LeaderboardOption option) override;
    PendingPtr<LeaderboardEntry> GetPlayerLeaderboardEntry(const std::string& name, LeaderboardOption option) override;
    PendingPtr<LeaderboardInfo> GetLeaderboardInfo(const std::string& name, LeaderboardOption option) override;
};

struct Achievement
{
    std::string Name;
    // Starts as locked, so an entry that was never filled in does not pass for an unlocked one.
    bool IsLocked = true;
};

class IAchievementsApi
{
public:
    virtual ~IAchievementsApi() = default;
    // The answer may hold no achievement even when it has arrived, so check the optional before
    // reading IsLocked.
    virtual PendingPtr<std::optional<Achievement>> UnlockAchievement(const std::string& achievementName) = 0;
    virtual PendingPtr<std::vector<Achievement>> GetAchievements() = 0;
    virtual void ShowAchievementsPanel() = 0;
};

class AndroidAchievements final : public IAchievementsApi
{
public:
    explicit AndroidAchievements(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    PendingPtr<std::optional<Achievement>> UnlockAchievement(const std::string& achievementName) override;
    PendingPtr<std::vector<Achievement>> GetAchievements() override;
    void ShowAchievementsPanel() override;

private:
    Android::ObjectPtr cvgSdk;
};

class NoOpAchievementsApi final : public IAchievementsApi
{
public:
    PendingPtr<std::optional<Achievement>> UnlockAchievement(const std::string& achievementName) override;
    PendingPtr<std::vector<Achievement>> GetAchievements() override;
    // There is no panel to open here, and the call does not even leave a log line.
    void ShowAchievementsPanel() override {}
};

} // namespace Corvane::Games
