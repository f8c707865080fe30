/*
 * Declares a data asset that is nothing but a public list of references to scene objects.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class SceneObject;
}

/// Components that every weapon gets.
class GlobalWeaponComponentList : public engine::DataAsset
{
    ENGINE_TYPE(GlobalWeaponComponentList, engine::DataAsset)

public:
    std::vector<engine::Ref<engine::SceneObject>> GlobalComponentList;
};
