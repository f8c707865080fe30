/*
 * Holds the numbers by which platform failures are told apart, and the calls that turn them into
 * names. All codes are negative: Common counts down from -1, and the later groups start one below
 * a multiple of a thousand, so -4003 falls to Leaderboards. They are bare int32_t values that
 * compare directly with the code in a CorvaneError.
 */
#pragma once

#include "platform/corvane/CorvaneResult.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Corvane::Games
{

/// What the platform says went wrong.
struct ErrorCodes
{
    // Failures that belong to no single part of the platform. The program makes some of them
    // itself: the no-op profiles answer with Internal, and CurrentProfile answers with
    // NotSupported.
    struct Common
    {
        static constexpr int32_t Internal = -1;
        static constexpr int32_t PlatformNotInitialized = -2;
        static constexpr int32_t PlayerNotSelected = -3;
        static constexpr int32_t InterruptedByPlayerSwitch = -4;
        static constexpr int32_t DiskAccess = -5;
        static constexpr int32_t Timeout = -6;
        static constexpr int32_t Network = -7;
        static constexpr int32_t ServiceUnavailable = -8;
        static constexpr int32_t NotSupported = -9;
    };
    // A new code in a group takes a number of its own, since the name lookup sees only the number
    // and cannot tell equal ones apart.
    struct BlobStore
    {
        static constexpr int32_t BlobNameNotFound = -1001;
        static constexpr int32_t BlobLimitExceeded = -1002;
        static constexpr int32_t BlobSizeLimitExceeded = -1003;
        static constexpr int32_t BlobNameInvalid = -1004;
        static constexpr int32_t BlobEmpty = -1005;
    };
    struct Profiles
    {
        static constexpr int32_t ProfileRequestLimitExceeded = -2001;
        static constexpr int32_t ProfileNotFound = -2002;
        static constexpr int32_t ProfileUnavailable = -2003;
        static constexpr int32_t PreferredLanguageInvalid = -2004;
    };
    struct Stats
    {
        static constexpr int32_t StatNameNotFound = -3001;
        static constexpr int32_t StatValueNotFound = -3002;
        static constexpr int32_t StatArchived = -3003;
    };
    struct Leaderboards
    {
        static constexpr int32_t LeaderboardNotFound = -4001;
        static constexpr int32_t LeaderboardNameInvalid = -4002;
        static constexpr int32_t LeaderboardPlayerEntryNotFound = -4003;
        static constexpr int32_t LeaderboardNonRecurring = -4004;
        static constexpr int32_t LeaderboardVersionNotFound = -4005;
    };
    struct Achievements
    {
        static constexpr int32_t AchievementNotFound = -5001;
        static constexpr int32_t AchievementArchived = -5002;
    };
    struct Controller
    {
        static constexpr int32_t MessageFailed = -6001;
        static constexpr int32_t MessageFailedUnknownClientId = -6002;
        static constexpr int32_t MessageFailedNotConnected = -6003;
        static constexpr int32_t MessageFailedSend = -6004;
        static constexpr int32_t MessageFailedTimeOut = -6005;
    };
    // These two share a value.
    struct Social
    {
        static constexpr int32_t presenceInfoNotFound = -7001;
        static constexpr int32_t presenceInfoLookupFailed = -7002;
    };
    struct CustomConnectFlow
    {
        static constexpr int32_t QrCodeInvalidSize = -7001;
    };
};

// Both overloads end in the same lookup, so a bare error and a whole result give the same text.
struct ErrorCodeStrings
{
    /// "Ok" without an error.
    static std::string GetErrorString(const std::optional<CorvaneError>& error);
    // Looks only at the error and ignores Data, so it works for any T.
    template <typename T>
    static std::string GetErrorString(const CorvaneResult<T>& result)
    {
        return GetErrorString(result.Error);
    }
};

} // namespace Corvane::Games
