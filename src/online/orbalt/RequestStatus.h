#pragma once

#include "core/json/JsonValue.h"
#include "online/orbalt/Error.h"

#include <string>

namespace Brenzo::Orbalt
{

/// How a request ended.
struct RequestStatus
{
    /// Where the client gives up by itself, there is no HTTP status.
    static constexpr int64_t NoHttpStatus = -1;

    RequestStatus(Error error, std::string description, int64_t httpStatusCode);
    /// Of something that has no code.
    RequestStatus(std::string description, int64_t httpStatusCode);
    /// From the "error" member of a reply. What is no object counts as an empty one.
    RequestStatus(const Core::JsonValue& error, int64_t httpStatusCode);

    std::string ToString() const;

    int64_t HttpStatusCode;
    Error OrbaltError = Error::Unknown; // None: success
    std::string Description;            // for logs
};

} // namespace Brenzo::Orbalt
