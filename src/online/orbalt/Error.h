/*
 * Gives each failure of a request a fixed number, shared with the backend, so that code can
 * compare errors by name. The numbers must stay as they are: a changed one would no longer match
 * what the backend sends. They are grouped by subject, such as sessions, logins, user state and
 * leaderboards. The list after the enum names the same values and has to be kept in step.
 */
#pragma once

#include "base/Enum.h"

#include <cstdint>

namespace Brenzo::Orbalt
{

/// What can go wrong with a request. The client itself makes None, ServiceUnavailable, Unknown, HTTPUnhandled and
/// OrbaltTimeOut; all others come from the backend.
enum class Error : int32_t
{
    None = 0,
    // The same number as the HTTP status for an unavailable service.
    ServiceUnavailable = 503,
    Unknown = 1000,
    InternalError = 1001,
    DataCorrupt = 1002,
    BadRequest = 1003,
    InvalidArgsTypes = 1004,

    InvalidSession = 1100,
    ExpiredSession = 1101,
    OldAppVersion = 1150,

    InvalidFacebookToken = 1201,
    InvalidGoogleToken = 1210,
    InvalidApplePayload = 1211,

    ChallengeNotFound = 1301,
    ChallengeUpdateError = 1302,

    UserBanned = 5005,
    EmailAlreadyExists = 20001,
    // Also set on the client by ResolveConflictedDataTask, when the service manager is not ready.
    LoginIncorrect = 20002,
    EmailNotRegistered = 20003,
    AuthTokenExpired = 20004,

    // Also what ResolveConflictedDataTask reports when the service could not resolve a conflict.
    UserStateConflicted = 30001,
    UserStateTooBig = 30002,
    UserStateNoData = 30003,
    RewardNotValid = 30010,
    RewardAlreadyClaimed = 30011,

    GameCenterAlreadyExists = 40001,
    DeviceNotFound = 40002,

    LoginFailed = 50001,
    BindFailed = 50002,
    CreateAccountFailed = 50003,
    UpgradeAccountFailed = 50004,

    CodeNotFound = 60001,
    CodeUsed = 60002,
    CodeExpired = 60003,
    CodeBadJSON = 70001,

    MatchInvalidMatch = 80001,
    MatchInvalidLeaderboard = 80002,
    MatchInvalidOpponent = 80003,
    MatchInvalidResult = 80004,
    MatchIncorrectHost = 80005,

    LeaderboardScoreNotANumber = 100001,
    LeaderboardInvalid = 100002,

    MessagingRecipientNotExist = 110001,
    MessagingInvalidMarkRead = 110002,
    MessagingRecipientInvalid = 110003,

    AWSError = 120001,
    EventNotFound = 130001,
    EventScoreSubmissionInavlid = 150000,

    // This and the next are made on the client and lie above the backend's numbers listed here, so
    // they collide with none of them.
    HTTPUnhandled = 1000001,
    OrbaltTimeOut = 1000002,
};
// A new enumerator needs its entry here too, spelled as in the enum.
ENUM_NAMES(Error, None, ServiceUnavailable, Unknown, InternalError, DataCorrupt, BadRequest, InvalidArgsTypes,
           InvalidSession, ExpiredSession, OldAppVersion, InvalidFacebookToken, InvalidGoogleToken, InvalidApplePayload,
           ChallengeNotFound, ChallengeUpdateError, UserBanned, EmailAlreadyExists, LoginIncorrect, EmailNotRegistered,
           AuthTokenExpired, UserStateConflicted, UserStateTooBig, UserStateNoData, RewardNotValid,
           RewardAlreadyClaimed, GameCenterAlreadyExists, DeviceNotFound, LoginFailed, BindFailed, CreateAccountFailed,
           UpgradeAccountFailed, CodeNotFound, CodeUsed, CodeExpired, CodeBadJSON, MatchInvalidMatch,
           MatchInvalidLeaderboard, MatchInvalidOpponent, MatchInvalidResult, MatchIncorrectHost,
           LeaderboardScoreNotANumber, LeaderboardInvalid, MessagingRecipientNotExist, MessagingInvalidMarkRead,
           MessagingRecipientInvalid, AWSError, EventNotFound, EventScoreSubmissionInavlid, HTTPUnhandled,
           OrbaltTimeOut)

} // namespace Brenzo::Orbalt
