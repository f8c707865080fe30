#pragma once

#include "content/bundles/BundledObject.h"

namespace engine
{
class RectTransform;
class Sprite;
class SpriteImage;
} // namespace engine

using SpriteResource = BundledObjectOf<engine::Sprite>;

namespace Utils
{

// Whether the control's pivot is seen, and at least `space` from the edge: a share of the picture.

bool IsUIOnScreenX(const engine::RectTransform& control, float space);
bool IsUIOnScreenY(const engine::RectTransform& control, float space);

/// Whether the glass has notches or round corners that controls must keep clear of. Our canvases fit all screens.
constexpr bool HasSafeArea()
{
    return false;
}

/// Whether the screen or popup that the player has in front is an object of that name.
bool IsOnTop(std::string_view name);
/// Whether the player waits for a screen.
bool IsLoadingCheck();

/// Shows the sprite in the image, or hides the image when there is none, and tells which. A loaded sprite has to be
/// unloaded again.
bool LoadImageIfValid(SpriteResource* sprite, engine::SpriteImage& image);

} // namespace Utils
