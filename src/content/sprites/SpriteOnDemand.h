#pragma once

#include "engine/objects/Ref.h"

#include <string_view>

namespace engine
{
class Sprite;
}

/// A picture of a bundle that is loaded when it is first shown.
class SpriteOnDemand
{
public:
    /// "menu_ui:UI/Textures/Weapons/" is a folder. What is missing is looked for again the next time.
    engine::Sprite* Load(std::string_view folder, std::string_view name);
    void Unload();

private:
    engine::Ref<engine::Sprite> m_sprite;
};
