#pragma once

#include "engine/maths/Vector.h"
#include "engine/picture/Texture.h"

namespace engine
{

/// A picture made for controls.
class Sprite : public Texture
{
    ENGINE_TYPE_PLAIN(Sprite, Texture)

public:
    using Texture::Texture;

    /// Content draws pictures twice as large as they say.
    static constexpr float PixelsPerUnit = 2.0f;
    Vector2 Size() const { return Vector2(static_cast<float>(Width()), static_cast<float>(Height())) / PixelsPerUnit; }
};

} // namespace engine
