#include "engine/assets/Asset.h"

namespace engine
{

const Type& Asset::StaticType()
{
    static const Type type(
        {.name = "Asset", .fullName = "engine::Asset", .base = &Object::StaticType(), .size = sizeof(Asset)});
    return type;
}

} // namespace engine
