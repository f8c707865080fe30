/*
 * Describes the cast records, nested from a level's sections through zombie classes to weighted
 * options, and finds the options for one class within a section.
 */
#include "content/spawning/ProxyZombies.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void ProxyZombieOption::Describe(TypeBuilder<ProxyZombieOption>& type)
{
    type.Field("m_zombieDefinitionContainer", &ProxyZombieOption::m_zombieDefinitionContainer)
        .Field("m_zombieDefinition", &ProxyZombieOption::m_zombieDefinition);
}

void ProxyZombies::Describe(TypeBuilder<ProxyZombies>& type)
{
    type.Field("m_proxy", &ProxyZombies::m_proxy).Field("m_zombieOptions", &ProxyZombies::m_zombieOptions);
}

void SectionProxyZombies::Describe(TypeBuilder<SectionProxyZombies>& type)
{
    type.Field("m_proxyZombies", &SectionProxyZombies::m_proxyZombies);
}

void ProxyZombiesResource::Describe(TypeBuilder<ProxyZombiesResource>& type)
{
    type.Field("m_proxyZombies", &ProxyZombiesResource::m_proxyZombies);
}

const std::vector<ProxyZombieOption>* SectionProxyZombies::GetProxyZombies(ZombieProxy proxy) const
{
    // Where a class is listed twice the first entry wins. A class listed without options gives an
    // empty vector, not null, so callers have both cases to handle. The pointer leads into
    // m_proxyZombies and must not be kept across a change to it.
    const auto found = std::ranges::find(m_proxyZombies, proxy, &ProxyZombies::m_proxy);
    return found != m_proxyZombies.end() ? &found->m_zombieOptions : nullptr;
}
