#pragma once

#include "engine/assets/Asset.h"

#include <concepts>
#include <vector>

namespace Brenzo::Core
{

using ConfigList = std::vector<engine::Ref<engine::DataAsset>>;

/// The first that is a T or derives from it; none when there is none.
template <std::derived_from<engine::DataAsset> T>
T* FirstOfType(const ConfigList& configs)
{
    for (const engine::Ref<engine::DataAsset>& config : configs)
        if (config && config->GetType().IsOrDerivesFrom(T::StaticType()))
            return static_cast<T*>(config.get());
    return nullptr;
}

} // namespace Brenzo::Core
