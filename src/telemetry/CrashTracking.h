#pragma once

#include "base/Errors.h"
#include "telemetry/LoadStep.h"

#include <cstdint>
#include <string_view>

/// Breadcrumbs for whoever looks into a crash: what the game was doing last. Those of the start go to the log.
class CrashTracking
{
public:
    using LoadStep = ::LoadStep;
    static constexpr std::string_view CrashTrackingLogConfig = "ScreenHistory"; // the category of the breadcrumbs

    /// Things that should never happen to a save or a request, and that players survive.
    enum class CustomException : int32_t
    {
        SuspectedWeaponLoss,
        SuspectedWeaponLossMinor,
        SuspectedWeaponLossReset,
        LTEDataReset,
        PreventedWeaponLoss,
        PreventedCompanionLoss,
        WentPastJournalFailurePoint,
        CompactionFailed,
        CompactionMovedBackupFailed,
        LoadCompactedFailed,
        ReadCommandsFinishedEarly,
        DeleteFileFailed,
        MoveFileFailed,
        ReadCommandsEndStateFailure,
        RestoredFromPrevious,
        CompactionLastAttemptSuccess,
        CompactionLastAttemptFailed,
        WWWRequestWithNullData,
        WritePrivateUserStateFailed,
        CloudSaveSwitchUserLoginFailed,
        CloudSaveSwitchUserSyncFailed,
        WWWRequestError,
    };
    template <CustomException Kind>
    class Incident : public base::Error
    {
    public:
        using Error::Error;
    };
    using SuspectedWeaponLoss = Incident<CustomException::SuspectedWeaponLoss>;
    using PreventedWeaponLoss = Incident<CustomException::PreventedWeaponLoss>;
    using PreventedCompanionLoss = Incident<CustomException::PreventedCompanionLoss>;
    using WWWRequestWithNullData = Incident<CustomException::WWWRequestWithNullData>;
    using WritePrivateUserStateFailed = Incident<CustomException::WritePrivateUserStateFailed>;
    using CloudSaveSwitchUserLoginFailed = Incident<CustomException::CloudSaveSwitchUserLoginFailed>;
    using CloudSaveSwitchUserSyncFailed = Incident<CustomException::CloudSaveSwitchUserSyncFailed>;
    using WWWRequestError = Incident<CustomException::WWWRequestError>;

    static void LogStep(LoadStep step);
    static LoadStep LastStep() { return s_loadStep; }
    static void LogSceneLoad(std::string_view sceneName);

    // No crash service is connected that would take these.
    static void LogNUFStep(std::string_view) {}
    static void LogMessage(std::string_view) {}
    static void LogCustomException(const base::Error&) {}

private:
    static inline LoadStep s_loadStep = LoadStep::CreateBalancingManager;
};
