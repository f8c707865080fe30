/*
 * Turns an optional platform error into a readable name. The lookup goes through a constant table
 * by the number alone, and a number without a row still shows up in the text. The table never
 * changes at run time, so the lookup needs no lock.
 */
#include "platform/corvane/ErrorCodes.h"

#include <algorithm>

namespace Corvane::Games
{

namespace
{

// Each name is "Error", then the group, then the constant: Common::Timeout reads
// "ErrorCommonTimeout". The names are plain literals that the compiler does not tie to the
// constants, so adding or renaming a code means editing its row by hand. The search stops at the
// first match, so the order of rows matters only between equal codes.
constexpr std::pair<int32_t, const char*> Names[] = {
    {ErrorCodes::Common::Internal, "ErrorCommonInternal"},
    {ErrorCodes::Common::PlatformNotInitialized, "ErrorCommonPlatformNotInitialized"},
    {ErrorCodes::Common::PlayerNotSelected, "ErrorCommonPlayerNotSelected"},
    {ErrorCodes::Common::InterruptedByPlayerSwitch, "ErrorCommonInterruptedByPlayerSwitch"},
    {ErrorCodes::Common::DiskAccess, "ErrorCommonDiskAccess"},
    {ErrorCodes::Common::Timeout, "ErrorCommonTimeout"},
    {ErrorCodes::Common::Network, "ErrorCommonNetwork"},
    {ErrorCodes::Common::ServiceUnavailable, "ErrorCommonServiceUnavailable"},
    {ErrorCodes::BlobStore::BlobNameNotFound, "ErrorBlobStoreBlobNameNotFound"},
    {ErrorCodes::BlobStore::BlobLimitExceeded, "ErrorBlobStoreBlobLimitExceeded"},
    {ErrorCodes::BlobStore::BlobSizeLimitExceeded, "ErrorBlobStoreBlobSizeLimitExceeded"},
    {ErrorCodes::BlobStore::BlobNameInvalid, "ErrorBlobStoreBlobNameInvalid"},
    {ErrorCodes::BlobStore::BlobEmpty, "ErrorBlobStoreBlobEmpty"},
    {ErrorCodes::Profiles::ProfileRequestLimitExceeded, "ErrorProfilesProfileRequestLimitExceeded"},
    {ErrorCodes::Profiles::ProfileNotFound, "ErrorProfilesProfileNotFound"},
    {ErrorCodes::Profiles::ProfileUnavailable, "ErrorProfilesProfileUnavailable"},
    {ErrorCodes::Profiles::PreferredLanguageInvalid, "ErrorProfilesPreferredLanguageInvalid"},
    {ErrorCodes::Stats::StatNameNotFound, "ErrorStatsStatNameNotFound"},
    {ErrorCodes::Stats::StatValueNotFound, "ErrorStatsStatValueNotFound"},
    {ErrorCodes::Stats::StatArchived, "ErrorStatsStatArchived"},
    {ErrorCodes::Leaderboards::LeaderboardNotFound, "ErrorLeaderboardsLeaderboardNotFound"},
    {ErrorCodes::Leaderboards::LeaderboardNameInvalid, "ErrorLeaderboardsLeaderboardNameInvalid"},
    {ErrorCodes::Leaderboards::LeaderboardPlayerEntryNotFound, "ErrorLeaderboardsLeaderboardPlayerEntryNotFound"},
    {ErrorCodes::Leaderboards::LeaderboardNonRecurring, "ErrorLeaderboardsLeaderboardNonRecurring"},
    {ErrorCodes::Leaderboards::LeaderboardVersionNotFound, "ErrorLeaderboardsLeaderboardVersionNotFound"},
    {ErrorCodes::Achievements::AchievementNotFound, "ErrorAchievementsAchievementNotFound"},
    {ErrorCodes::Achievements::AchievementArchived, "ErrorAchievementsAchievementArchived"},
    {ErrorCodes::Controller::MessageFailed, "ErrorControllerMessageFailed"},
    {ErrorCodes::Controller::MessageFailedUnknownClientId, "ErrorControllerMessageFailedUnknownClientId"},
    {ErrorCodes::Controller::MessageFailedNotConnected, "ErrorControllerMessageFailedNotConnected"},
    {ErrorCodes::Controller::MessageFailedSend, "ErrorControllerMessageFailedSend"},
    {ErrorCodes::Controller::MessageFailedTimeOut, "ErrorControllerMessageFailedTimeOut"},
    {ErrorCodes::CustomConnectFlow::QrCodeInvalidSize, "ErrorCustomConnectFlowQrCodeInvalidSize"},
};

} // namespace

// A code with a row gives its name and any other keeps its number: -1001 gives
// "ErrorBlobStoreBlobNameNotFound", -1234 gives "UnknownErrorCode (-1234)". A message carried by
// the error besides its code is left out.
std::string ErrorCodeStrings::GetErrorString(const std::optional<CorvaneError>& error)
{
    if (!error)
        return "Ok";
    // The projection compares only the number of each row. Without a match this is the end of the
    // array, which must not be dereferenced.
    const auto* name = std::ranges::find(Names, error->code, &std::pair<int32_t, const char*>::first);
    return name != std::end(Names) ? name->second : "UnknownErrorCode (" + std::to_string(error->code) + ")";
}

} // namespace Corvane::Games
