#pragma once

#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// The kinds of zombies whose kills are counted.
class ZombieNames : public engine::DataAsset
{
    ENGINE_TYPE(ZombieNames, engine::DataAsset)

public:
    std::vector<std::string> ZombieNameList;
};
