/*
 * Registers one shared report with the backend's request manager, for two HTTP codes and for the
 * named errors that are not on an exclusion list. A reported request then takes two paths: a
 * crash-tracking entry, which two remote switches can hold back, and an event for listeners, which
 * ignores those switches. The switches are read again for each report, so a changed configuration
 * works without a new registration.
 */
#include "online/WWWRequestErrorHandler.h"

#include "base/Parse.h"
#include "game/GameContext.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/orbalt/OrbaltManager.h"
#include "telemetry/CrashTracking.h"

#include <algorithm>
#include <array>
#include <ranges>

using Brenzo::Orbalt::Error;
using Brenzo::Orbalt::Request;

namespace
{

constexpr int HttpRequestTimedOut = 408;
constexpr int HttpConnectTimedOut = 599;
/// Somebody else deals with them, or nothing went wrong.
constexpr std::array NotReported = {Error::None, Error::OldAppVersion, Error::UserBanned, Error::UserStateConflicted,
                                    Error::EventScoreSubmissionInavlid};

/// Empty as long as there is no configuration.
std::string ReadSwitch(std::string_view key)
{
    const auto game = GameContext::Instance();
    return game && game->RemoteKeyValueConfig ? game->RemoteKeyValueConfig->GetValue(key).value_or("") : "";
}

} // namespace

void WWWRequestErrorHandler::OnStart()
{
    auto* server = GetComponent<Brenzo::Orbalt::OrbaltManager>();
    if (!server)
        return;
    const auto report = Brenzo::Orbalt::MakeErrorHandler([](const Request& request) {
        LogExceptionToCrashlytics(request);
        SendCTAEvent(request);
    });
    server->AddErrorHandler(HttpRequestTimedOut, report);
    server->AddErrorHandler(HttpConnectTimedOut, report);
    for (const base::EnumName& entry : base::EnumNames<Error>)
        if (const auto error = static_cast<Error>(entry.value); !std::ranges::count(NotReported, error))
            server->AddErrorHandler(error, report);
}

bool WWWRequestErrorHandler::LoggingEnabled()
{
    const std::string value = ReadSwitch("OrbaltCrashlyticsLoggingEnabled");
    // No configuration means that logging is on. Text other than "1" or "true", such as "0", turns
    // it off.
    return value.empty() || value == "1" || base::EqualsIgnoreCase(value, "true");
}

bool WWWRequestErrorHandler::ErrorEnabled(Error error)
{
    for (const auto part : std::views::split(ReadSwitch("OrbaltCrashlyticsDisabledErrors"), ','))
    {
        int32_t code = 0;
        // Parts that are no number are passed over: "12,x,40" disables 12 and 40.
        if (base::TryParse(std::string_view(part.begin(), part.end()), code) && code == static_cast<int32_t>(error))
            return false;
    }
    return true;
}

void WWWRequestErrorHandler::LogExceptionToCrashlytics(const Request& request)
{
    if (!LoggingEnabled() || !request.Status)
        return;
    const Error error = request.Status->OrbaltError;
    // A status without a backend error, as a plain timeout may have, has no code to look up in the
    // disabled list, so it is logged regardless.
    if (error == Error::None || ErrorEnabled(error))
        CrashTracking::LogCustomException(CrashTracking::WWWRequestError(request.Status->ToString()));
}

void WWWRequestErrorHandler::SendCTAEvent(const Request& request)
{
    if (request.Status && request.Status->OrbaltError != Error::None)
        OnWWWRequestError.Raise(request.URL, request.Status->OrbaltError);
}
