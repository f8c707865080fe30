#pragma once

#include "engine/objects/Component.h"

#include <vector>

namespace engine
{
class Canvas;
class CanvasGroup;
} // namespace engine

/// On a popup that covers everything: behind it lies the world of the menus, without the screen that the player comes
/// from. The map is there without its stages, which would shine through the words.
class WorldBehindPopup : public engine::Component
{
    ENGINE_TYPE_PLAIN(WorldBehindPopup, engine::Component)

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Canvas> m_screen;
    std::vector<engine::Ref<engine::CanvasGroup>> m_stages;
};
