/*
 * Keeps one table from file ending to type, made on first use so that types can register whatever
 * the start-up order; an unregistered ending reads as null.
 */
#include "engine/assets/AssetKinds.h"

#include "base/OrderedMap.h"
#include "engine/objects/SceneObject.h"

namespace engine
{

namespace
{

base::OrderedMap<std::string, const Type*>& Kinds()
{
    static base::OrderedMap<std::string, const Type*> kinds;
    return kinds;
}

} // namespace

void AssetKinds::Add(std::string ending, const Type& type)
{
    Kinds().Set(ending, &type);
}

const Type* AssetKinds::Find(std::string_view ending)
{
    const Type* const* found = Kinds().Find(ending);
    return found ? *found : nullptr;
}

} // namespace engine
