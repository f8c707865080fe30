#pragma once

#include <cstdint>
#include <limits>
#include <map>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Reading what comes from outside. Whatever is not as asked for is thrown as a Refusal.
namespace Backend
{

using Json = nlohmann::json;

constexpr size_t MaxTextBytes = 4096;
constexpr size_t MaxPublicTextBytes = 1024;
constexpr size_t MaxSaveBytes = 64 * 1024;
constexpr int64_t MaxListLength = 200;
constexpr int64_t MaxInt32 = std::numeric_limits<int32_t>::max();
constexpr int64_t MaxInt64 = std::numeric_limits<int64_t>::max();

enum class Error
{
    InternalError = 1001,
    BadRequest = 1003,
    InvalidArgsTypes = 1004,
    InvalidSession = 1100,
    OldAppVersion = 1150,
    UserBanned = 5005,
    UserStateTooBig = 30002,
    UserStateNoData = 30003,
    RewardNotValid = 30010,
    RewardAlreadyClaimed = 30011,
    LoginFailed = 50001,
    BindFailed = 50002,
    CreateAccountFailed = 50003,
    UpgradeAccountFailed = 50004,
    LeaderboardScoreNotANumber = 100001,
    LeaderboardInvalid = 100002,
    MessagingRecipientNotExist = 110001,
    MessagingInvalidMarkRead = 110002,
    MessagingRecipientInvalid = 110003,
    AWSError = 120001,
    EventNotFound = 130001,
    EventScoreSubmissionInvalid = 150000,
};

/// Ends a request: the caller is told, and nothing is stored.
struct Refusal : std::runtime_error
{
    Refusal(Error error, const std::string& reason) : std::runtime_error(reason), code(error) {}

    Error code;
};

/// The members of an object in valid JSON, each with the very bytes of its value. Refuses a repeated name and deep
/// nesting.
std::map<std::string_view, std::string_view> RawMembers(std::string_view object);

const Json& ObjectAt(const Json& parent, const std::string& name);
const Json& ListAt(const Json& parent, const std::string& name);
std::string TextAt(const Json& parent, const std::string& name);
std::string TextOrEmptyAt(const Json& parent, const std::string& name);
bool FlagAt(const Json& parent, const std::string& name);
int64_t WholeAt(const Json& parent, const std::string& name, int64_t least = 0, int64_t most = MaxInt64,
                Error error = Error::InvalidArgsTypes);
/// Each once.
std::vector<int64_t> WholesAt(const Json& parent, const std::string& name);

/// Whether it may be read by all, or kept in numbers: an answer or an account can hold hundreds of such texts, with six
/// bytes for a control character.
bool IsPublicText(std::string_view text);
/// The text. Refuses any other.
std::string PublicText(std::string text);

/// In characters, of valid UTF-8.
int64_t LengthOf(std::string_view text);
/// The number that is all of the text, or 0.
int64_t ParseId(std::string_view text);

} // namespace Backend
