#pragma once

#include <string>

namespace platform
{

/// Where files that outlive the program may lie on this device. An empty path: the device has no such folder.
struct StorageFolders
{
    std::string persistentData; // always there
    std::string internal;       // phones only: private to the game
    std::string external;       // phones only: on a card, where older versions of the game kept their saves

    /// Those of this device, unless others were given.
    static StorageFolders Current();
    /// For tests.
    static void SetCurrent(StorageFolders folders);
};

} // namespace platform
