#pragma once

#include "online/orbalt/Request.h"

#include <functional>
#include <memory>

namespace Brenzo::Orbalt
{

/// Hears of a request that has ended. Two are equal when they are the same one.
using HandleRequestError = std::shared_ptr<const std::function<void(const Request&)>>;

inline HandleRequestError MakeErrorHandler(std::function<void(const Request&)> handler)
{
    return std::make_shared<const std::function<void(const Request&)>>(std::move(handler));
}

/// Tells those who asked for an error code or a HTTP status of every request that ends so, in the order in which they
/// asked.
class IRequestErrorHandler
{
public:
    virtual ~IRequestErrorHandler() = default;

    virtual void HandleErrors(const Request& request) = 0;
    virtual void AddErrorHandler(Error error, HandleRequestError handler) = 0;
    virtual void AddErrorHandler(int httpStatusCode, HandleRequestError handler) = 0;
    virtual void RemoveErrorHandler(Error error, const HandleRequestError& handler) = 0;
    virtual void RemoveErrorHandler(int httpStatusCode, const HandleRequestError& handler) = 0;
};

} // namespace Brenzo::Orbalt
