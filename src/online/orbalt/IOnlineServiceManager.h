#pragma once

#include "online/orbalt/OnlineService.h"

#include <concepts>
#include <memory>
#include <vector>

namespace Brenzo::Orbalt
{

/// Knows the services.
class IOnlineServiceManager
{
public:
    virtual ~IOnlineServiceManager() = default;

    /// The first of this type, or one that derives from it; none when there is none.
    template <std::derived_from<OnlineService> T>
    T* GetService() const
    {
        for (const std::shared_ptr<OnlineService>& service : Services())
            if (T* found = dynamic_cast<T*>(service.get()))
                return found;
        return nullptr;
    }
    /// One that the game makes itself.
    virtual void AddService(std::shared_ptr<OnlineService> service) = 0;

protected:
    virtual const std::vector<std::shared_ptr<OnlineService>>& Services() const = 0;
};

} // namespace Brenzo::Orbalt
