/*
 * Turns a line of points into ribbon pieces and finds the box around a set of sprites. AddTo
 * appends pieces to whatever the set already holds, each beginning with the end that the one
 * before it had. It leaves the bounds alone, so Enclose has to run after the last change.
 */
#include "engine/picture/drawing/Sprites.h"

#include "engine/maths/Numbers.h"

#include <algorithm>

namespace engine
{

void RenderSprites::Enclose()
{
    bool isFirst = true;
    const auto add = [&](const Vector3& place, float size) {
        const Bounds reach{place, Vector3(size, size, size)};
        // The first one replaces the old bounds; encapsulating at once would keep the old box
        // inside the new one.
        if (isFirst)
            bounds = reach;
        bounds.Encapsulate(reach);
        isFirst = false;
    };
    for (const Billboard& sprite : sprites)
        add(sprite.position, std::max({sprite.width, sprite.height, sprite.along.Length()}));
    for (const RibbonPiece& piece : ribbons)
        for (const RibbonPiece::End* end : {&piece.first, &piece.last})
            add(end->position, end->width);
}

void Ribbon::AddTo(RenderSprites& sprites, std::span<const Vector3> points) const
{
    if (points.size() < 2)
        return;
    const auto endAt = [&](size_t i) {
        RibbonPiece::End end;
        end.position = points[i];
        // The heading runs from the point before to the point after, so neighbouring pieces bend
        // together; at either end the point itself stands in for the missing neighbour.
        end.heading = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
        end.along = static_cast<float>(i) / static_cast<float>(points.size() - 1);
        end.width = Lerp(firstWidth, lastWidth, end.along);
        end.colour = Lerp(firstColour, lastColour, end.along).Packed();
        return end;
    };
    RibbonPiece piece;
    piece.strength = strength;
    piece.last = endAt(0);
    const bool isSoft = sprites.fadePower > 0.0f;
    if (isSoft)
    {
        // An extra piece half a width long leads up to the first point and forms the round end.
        piece.first = piece.last;
        piece.first.position -= piece.last.heading.Normalised() * (firstWidth / 2);
        piece.first.outside = 1.0f;
        sprites.ribbons.push_back(piece);
    }
    for (size_t i = 1; i < points.size(); ++i)
    {
        piece.first = piece.last;
        piece.last = endAt(i);
        if (!isSoft) // lightning has corners
            piece.first.heading = piece.last.heading = points[i] - points[i - 1];
        // Repeated points give no piece, but `last` has moved on, so `along` still counts them.
        if (points[i] != points[i - 1])
            sprites.ribbons.push_back(piece);
    }
}

} // namespace engine
