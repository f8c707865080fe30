#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// What the animations of a stage on the map call.
class StageNodeAnimationEvents : public engine::Component
{
    ENGINE_TYPE(StageNodeAnimationEvents, engine::Component)

public:
    /// Stars count from 1.
    void LaunchStar(int number);
    void TriggerStarBumpAudio();
    /// Of the flow graph.
    void Trigger(const std::string& name);

private:
    std::vector<engine::Ref<engine::SceneObject>> m_starStartPoint; // of each star
};
