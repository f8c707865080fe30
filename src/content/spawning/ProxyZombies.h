#pragma once

#include "content/bundles/BundledObject.h"
#include "content/bundles/ResourcesObject.h"
#include "content/spawning/ZombieProxy.h"
#include "content/zombies/ZombieDefinition.h"
#include "utils/random/WeightedOption.h"

#include <vector>

using ZombieDefinitionResource = BundledObjectOf<ZombieDefinition>;

/// A zombie that may come where its class is asked for.
struct ProxyZombieOption : WeightedOption
{
    ENGINE_RECORD(ProxyZombieOption, WeightedOption)

    ResourcesObject m_zombieDefinitionContainer;
    ZombieDefinitionResource m_zombieDefinition;
};

/// All that may come for one class.
struct ProxyZombies
{
    ENGINE_RECORD(ProxyZombies)

    ZombieProxy m_proxy = ZombieProxy::Easy;
    std::vector<ProxyZombieOption> m_zombieOptions;
};

/// Who comes in one section of the run.
struct SectionProxyZombies
{
    ENGINE_RECORD(SectionProxyZombies)

    /// None when nobody comes for this class.
    const std::vector<ProxyZombieOption>* GetProxyZombies(ZombieProxy proxy) const;

    std::vector<ProxyZombies> m_proxyZombies;
};

/// The cast of a level: who comes for each class that its spawn data asks for.
class ProxyZombiesResource : public engine::DataAsset
{
    ENGINE_TYPE(ProxyZombiesResource, engine::DataAsset)

public:
    std::vector<SectionProxyZombies> m_proxyZombies; // for each spawn section
};
