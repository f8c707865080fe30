/*
 * Gives assets their type record and lets data assets run their callbacks.
 */
#include "engine/assets/Asset.h"

#include "engine/log/Log.h"

namespace engine
{

const Type& Asset::StaticType()
{
    static const Type type(
        {.name = "Asset", .fullName = "engine::Asset", .base = &Object::StaticType(), .size = sizeof(Asset)});
    return type;
}

void DataAsset::Tell(void (DataAsset::*callback)())
{
    try
    {
        (this->*callback)();
    }
    catch (...)
    {
        // Whatever the callback throws ends here, logged under the asset's path.
        Log::CurrentException(Path());
    }
}

} // namespace engine
