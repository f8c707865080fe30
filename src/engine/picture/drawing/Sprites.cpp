#include "engine/picture/drawing/Sprites.h"

#include "engine/maths/Numbers.h"

#include <algorithm>

namespace engine
{

void RenderSprites::Enclose()
{
    if (sprites.empty())
        return;
    const auto reach = [](const Billboard& sprite) {
        const Vector3& a = sprite.along;
        const float size = std::max({sprite.width, sprite.height, a.Length()});
        return Bounds{sprite.position, Vector3(size, size, size)};
    };
    bounds = reach(sprites[0]);
    for (const Billboard& sprite : sprites)
        bounds.Encapsulate(reach(sprite));
}

void Ribbon::AddTo(RenderSprites& sprites, std::span<const Vector3> points) const
{
    const size_t pieces = points.empty() ? 0 : points.size() - 1;
    for (size_t i = 0; i < pieces; ++i)
    {
        const float share = (static_cast<float>(i) + 0.5f) / static_cast<float>(pieces);
        Billboard piece;
        piece.position = (points[i] + points[i + 1]) / 2;
        piece.along = points[i + 1] - points[i];
        piece.width = Lerp(firstWidth, lastWidth, share);
        piece.colour = Lerp(firstColour, lastColour, share).Packed();
        piece.strength = strength;
        piece.picture = {0, static_cast<float>(i) / static_cast<float>(pieces), 1, 1.0f / static_cast<float>(pieces)};
        if (piece.along.LengthSquared() > 0.0f)
            sprites.sprites.push_back(piece);
    }
}

} // namespace engine
