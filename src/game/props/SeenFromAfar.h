#pragma once

#include "engine/objects/Component.h"

/// A landmark that is seen from further away than anything is drawn: until then it is shown nearer, and smaller by as
/// much, which looks the same.
class SeenFromAfar final : public engine::Component
{
    ENGINE_TYPE(SeenFromAfar, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_view; // what is shown, below this object
    float m_reach = 100.0f;                  // metres from the eye; nearer than that it stands where it is.
                                             // From 0.88 of the level's far plane on it would melt into the sky
};
