#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Camera;
}

/// Beside the canvas with the picture behind the menus. It is not drawn under screens that cover it with a world of
/// their own: a layer as large as the screen is the dearest thing in a menu.
class MenuBackdrop : public engine::Component
{
    ENGINE_TYPE(MenuBackdrop, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    /// A place with models, and the screen or popup behind which it lies.
    struct World
    {
        ENGINE_RECORD(World)

        std::string m_screen; // its object
        engine::Ref<engine::SceneObject> m_place;
    };

    std::vector<std::string> m_coveredBy; // names of the screens' objects
    std::vector<World> m_worlds;
    engine::Ref<engine::Camera> m_worldCamera; // optional; on only while there is something to see
};
