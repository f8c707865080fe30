#pragma once

#include "backend/Calendar.h"
#include "backend/Database.h"
#include "backend/Live.h"
#include "backend/Settings.h"
#include "backend/Wire.h"

namespace Backend
{

/// How long what has ended, or lies unused, is kept.
constexpr int64_t KeptDays = 30;
/// Of rewards, and of blobs.
constexpr int64_t MaxRecordsPerUser = 100;

/// One request whose signature is good, inside its transaction.
struct Call
{
    int64_t Today() const { return now / DaySeconds; }

    const Settings& settings;
    const Live& live;
    Database& database;
    int64_t now;
    const std::map<std::string_view, std::string_view>& members; // of the message, as they came
    const Json& arguments;                                       // the same, without a save
    std::string_view language;                                   // that the player reads: "de", "zh-CN"; empty: any
    std::string address;                                         // where the player finds this backend
    int64_t user = 0;                                            // whose session it is; 0 on paths that need none
};

/// JSON text. An object that is sent as it was stored is not parsed on its way.
struct Reply
{
    /// A name that the disk has damaged must not cost the whole answer.
    Reply(const Json& object) : text(object.dump(-1, ' ', false, Json::error_handler_t::replace)) {}
    explicit Reply(std::string json) : text(std::move(json)) {}

    std::string text;
};

enum class Access
{
    Anyone,
    SignedIn,
};

struct Route
{
    Access access;
    Reply (*serve)(const Call&);
};

using Routes = std::map<std::string, Route, std::less<>>;

// One for each file of services.
Routes AccountRoutes();
Routes ConfigRoutes();
Routes EventRoutes();
Routes InboxRoutes();
Routes PollRoutes();
Routes RecordRoutes();
Routes SaveRoutes();

/// Refuses a session that is missing, unknown or expired.
int64_t UserOfSession(const Call& call);
std::string AliasOf(const Call& call, int64_t user);
/// What others read, of the name that the player has stored: earlier versions took some that may not be shown.
std::string ShownAlias(const std::string& alias, int64_t user);
/// Refuses the caller if they are banned.
void RequireGoodStanding(const Call& call);
/// Ties the slots that are announced now to their files, for good.
void ScheduleEvents(Database& database, const Live& live, int64_t now);
/// Of the message whose reading is the claim of an event's prize.
std::string PrizeGuid(int64_t event);

} // namespace Backend
