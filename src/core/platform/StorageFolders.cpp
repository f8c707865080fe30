/*
 * Hands out folder paths: those given to SetCurrent, or else the engine's data folder with both
 * phone folders left empty.
 */
#include "core/platform/StorageFolders.h"

#include "engine/assets/Folders.h"

#include <optional>
#include <utility>

namespace platform
{

namespace
{

std::optional<StorageFolders> s_given;

} // namespace

StorageFolders StorageFolders::Current()
{
    if (s_given)
        return *s_given;
    return {.persistentData = engine::DataFolder(), .internal = {}, .external = {}};
}

void StorageFolders::SetCurrent(StorageFolders folders)
{
    s_given = std::move(folders);
}

} // namespace platform
