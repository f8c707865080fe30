/*
 * Draws the sprite as one quad whose corners are shifted against each other while the texture
 * coordinates stay put, so the picture leans with it.
 */
#include "ui/effects/SkewSprite.h"

#include "engine/types/TypeBuilder.h"

void SkewSprite::Describe(engine::TypeBuilder<SkewSprite>& type)
{
    type.Field("skewX", &SkewSprite::skewX).Field("skewY", &SkewSprite::skewY);
}

void SkewSprite::Build(engine::ControlMesh& mesh)
{
    const engine::Rect rect = Rect().GetRect();
    // The skew factors run from -1 to 1 about the middle: with a skewX of 10 the top moves 10
    // right and the bottom 10 left, 20 in all.
    const auto corner = [&](float right, float up) {
        return engine::CanvasVertex{{rect.x + rect.width * right + skewX * (2 * up - 1),
                                     rect.y + rect.height * up + skewY * (2 * right - 1), 0.0f},
                                    VertexColour(),
                                    {right, up},
                                    {}};
    };
    mesh.Add(GetSprite()).AddQuad({corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)});
}
