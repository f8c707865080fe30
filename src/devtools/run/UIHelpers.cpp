/*
 * Makes textures filled with a single colour and hands ownership to the caller. The three fixed
 * colours are one pixel each and go through CreateColourTexture, whose repeat wrapping lets such a
 * pixel cover an area of any size.
 */
#include "devtools/run/UIHelpers.h"

namespace Brenzo::TechArt
{

std::unique_ptr<engine::Texture> UIHelpers::CreateColourTexture(const engine::Colour& colour, int width, int height)
{
    auto texture = std::make_unique<engine::Texture>(engine::Image(width, height, colour));
    texture->SetWrap(engine::Texture::Wrap::Repeat);
    return texture;
}

std::unique_ptr<engine::Texture> UIHelpers::CreateGreyTexture()
{
    return CreateColourTexture({0.25f, 0.25f, 0.25f}, 1, 1);
}

std::unique_ptr<engine::Texture> UIHelpers::CreateBlueTexture()
{
    return CreateColourTexture({0.25f, 0.3f, 0.7f}, 1, 1);
}

std::unique_ptr<engine::Texture> UIHelpers::CreateLightTexture()
{
    return CreateColourTexture({0.95f, 0.95f, 0.95f}, 1, 1);
}

} // namespace Brenzo::TechArt
