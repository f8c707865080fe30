/*
 * Registers the fields of the list and of its entries with the type builder, and finds an entry's
 * path by walking the list in order.
 */
#include "zombies/spawning/ZombieProxySpecificResourceList.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void ZombieProxySpecificResource::Describe(engine::TypeBuilder<ZombieProxySpecificResource>& type)
{
    type.Field("m_name", &ZombieProxySpecificResource::m_name)
        .Field("m_zombieType", &ZombieProxySpecificResource::m_zombieType)
        .Field("resourcePath", &ZombieProxySpecificResource::resourcePath);
}

void ZombieProxySpecificResourceList::Describe(engine::TypeBuilder<ZombieProxySpecificResourceList>& type)
{
    type.Field("m_resources", &ZombieProxySpecificResourceList::m_resources);
}

std::optional<std::string> ZombieProxySpecificResourceList::ResourceForZombieType(ProxyZombiesType type) const
{
    // The search stops at the first match, so a second entry for the same type is not reached. No
    // match gives nullopt.
    const auto found = std::ranges::find(m_resources, type, &ZombieProxySpecificResource::m_zombieType);
    return found != m_resources.end() ? std::optional(found->resourcePath) : std::nullopt;
}
