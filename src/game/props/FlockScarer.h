#pragma once

#include "engine/objects/Component.h"

class Flock;

/// Scares birds away before the player gets to it.
class FlockScarer : public engine::Component
{
    ENGINE_TYPE(FlockScarer, engine::Component)

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Ref<Flock> landingSpotController;
    engine::Ref<engine::SceneObject> player; // none: the one who runs
    float scareDistance = 0.0f;              // along the road
};
