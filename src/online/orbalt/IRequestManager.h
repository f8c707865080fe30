#pragma once

#include "online/orbalt/Request.h"

#include <string_view>

namespace Brenzo::Orbalt
{

/// Sends requests. Each one's callback runs exactly once, perhaps before SendRequest returns.
class IRequestManager
{
public:
    virtual ~IRequestManager() = default;

    virtual bool IsReady() const = 0;
    virtual float RequestTimeout() const = 0; // seconds
    virtual void SetRequestTimeout(float seconds) = 0;
    virtual void SendRequest(const RequestPtr& request) = 0;
    virtual void UpdateRequests() = 0;
    /// For all requests from now on; an empty text takes the header away.
    virtual void SetLanguageAcceptHeader(std::string_view header) = 0;
};

} // namespace Brenzo::Orbalt
