#pragma once

#include "engine/objects/Component.h"

#include <vector>

/// What the animation of a stage's stars calls.
class StageNodeAnimationEvents : public engine::Component
{
    ENGINE_TYPE(StageNodeAnimationEvents, engine::Component)

public:
    /// Stars count from 1.
    void LaunchStar(int number);
    void TriggerStarBumpAudio();

private:
    std::vector<engine::Ref<engine::SceneObject>> m_starStartPoint; // of each star
};
