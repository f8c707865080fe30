#pragma once

#include <cstdint>

namespace Brenzo::Core
{

/// The core library's log categories, registered together when the first is asked for.
class LogID
{
public:
    static int32_t CORE() { return All().core; }
    static int32_t GAME_OBJECT_POOL() { return All().gameObjectPool; }
    static int32_t PLATFORM() { return All().platform; }
    static int32_t ANALYTICS() { return All().analytics; }
    static int32_t PURCHASE_FLOW() { return All().purchaseFlow; }
    static int32_t STORE() { return All().store; }
    static int32_t IAP_MANAGER() { return All().iapManager; }

private:
    struct Ids
    {
        int32_t core, gameObjectPool, platform, analytics, purchaseFlow, store, iapManager;
    };
    static const Ids& All();
};

} // namespace Brenzo::Core

namespace Brenzo::UI
{

class LogID
{
public:
    static int32_t UI();
};

} // namespace Brenzo::UI
