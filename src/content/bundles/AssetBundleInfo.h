#pragma once

#include "base/Enum.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>

/// How a bundle reaches the player.
enum class BundleDistributionMethod : int32_t
{
    None,
    Embedded, // with the game
    Remote,
    EmbeddedAndRemote, // with the game, until the web has a newer one
    AP_InstallTime,    // in an asset pack of the store
    AP_FastFollow,
    AP_OnDemand,
};
ENUM_NAMES(BundleDistributionMethod, None, Embedded, Remote, EmbeddedAndRemote, AP_InstallTime, AP_FastFollow,
           AP_OnDemand)

struct AssetBundleInfo
{
    ENGINE_RECORD(AssetBundleInfo)

    bool LoadInMemory = false; // as a whole, before anything is taken from it
    std::string AssetBundleName;
    uint32_t CRC = 0;             // of the one on the web
    std::string NativeBundleName; // of the asset pack
    BundleDistributionMethod m_androidDistributionMethod = BundleDistributionMethod::Embedded;
};
