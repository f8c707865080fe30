#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Canvas;
}

/// On a popup that covers everything: behind it lies the world of the menus, without the screen that the player comes
/// from.
class WorldBehindPopup : public engine::Component
{
    ENGINE_TYPE_PLAIN(WorldBehindPopup, engine::Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Canvas> m_screen;
};
