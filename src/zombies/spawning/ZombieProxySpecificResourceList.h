#pragma once

#include "content/spawning/ProxyZombiesType.h"
#include "engine/types/Type.h"

#include <optional>
#include <string>
#include <vector>

struct ZombieProxySpecificResource
{
    ENGINE_RECORD(ZombieProxySpecificResource)

    std::string m_name = "ZombieProxySpecificResource"; // for whoever reads the list
    ProxyZombiesType m_zombieType = ProxyZombiesType::Zombies;
    std::string resourcePath;
};

/// Something that each family of zombies has its own of.
struct ZombieProxySpecificResourceList
{
    ENGINE_RECORD(ZombieProxySpecificResourceList)

    /// The path of the family's first entry.
    std::optional<std::string> ResourceForZombieType(ProxyZombiesType type) const;

    std::vector<ZombieProxySpecificResource> m_resources;
};
