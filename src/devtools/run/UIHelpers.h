#pragma once

#include "engine/picture/Texture.h"

#include <memory>

/// Textures of one colour, for the makers' tools.
namespace Brenzo::TechArt::UIHelpers
{

std::unique_ptr<engine::Texture> CreateColourTexture(const engine::Colour& colour, int width, int height);
std::unique_ptr<engine::Texture> CreateGreyTexture();
std::unique_ptr<engine::Texture> CreateBlueTexture();
std::unique_ptr<engine::Texture> CreateLightTexture();

} // namespace Brenzo::TechArt::UIHelpers
