/*
 * Builds the outcome of a request from a code, from a bare text, or from the "error" object of a
 * reply. Where no code is given or recognised, OrbaltError keeps its default, Unknown, so the
 * outcome still counts as a failure.
 */
#include "online/orbalt/RequestStatus.h"

#include "base/Format.h"
#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt
{

RequestStatus::RequestStatus(Error error, std::string description, int64_t httpStatusCode)
    : HttpStatusCode(httpStatusCode), OrbaltError(error), Description(std::move(description))
{
    // Success gives way to an HTTP status of 400 or more: None with 404 becomes HTTPUnhandled,
    // None with 399 stays None. A specific error code is kept whatever the status.
    if (error == Error::None && httpStatusCode > 399)
        OrbaltError = Error::HTTPUnhandled;
}

RequestStatus::RequestStatus(std::string description, int64_t httpStatusCode)
    : HttpStatusCode(httpStatusCode), Description(std::move(description))
{}

RequestStatus::RequestStatus(const Core::JsonValue& error, int64_t httpStatusCode) : HttpStatusCode(httpStatusCode)
{
    const auto* members = error.As<Core::JsonMap>();
    if (!members)
        return;
    // A number without a name in Error is dropped here, so OrbaltError stays Unknown.
    if (const auto code = Helpers::TryGetTypedValue<int32_t>(*members, "code"))
        if (base::EnumNameOf(static_cast<Error>(*code)))
            OrbaltError = static_cast<Error>(*code);
    if (const std::string* message = Helpers::TryGetTypedValue<std::string>(*members, "message"))
        Description = *message;
}

std::string RequestStatus::ToString() const
{
    return base::Format("[RequestStatus: HttpStatusCode={0}, OrbaltError={1}, Description={2}]", HttpStatusCode,
                        OrbaltError, Description);
}

} // namespace Brenzo::Orbalt
