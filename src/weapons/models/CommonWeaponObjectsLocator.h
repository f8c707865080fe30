#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Renderer;
}

/// On a weapon's model: the parts of it that components need which are added from elsewhere.
class CommonWeaponObjectsLocator : public engine::Component
{
    ENGINE_TYPE(CommonWeaponObjectsLocator, engine::Component)

public:
    engine::Ref<engine::SceneObject> Root;
    engine::Ref<engine::SceneObject> MuzzleFlashLocator;
    std::vector<engine::Ref<engine::Renderer>> BulletRenderers;
};
