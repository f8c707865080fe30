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
    std::vector<std::string> m_coveredBy; // names of the screens' objects
    // Optional. A camera on the world has all its picture finished, which only those screens pay for that show models.
    engine::Ref<engine::Camera> m_stillCamera;
    engine::Ref<engine::Camera> m_worldCamera;
    std::vector<std::string> m_showWorld;
};
