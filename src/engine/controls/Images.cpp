/*
 * Builds the triangles for images made from a sprite or a plain texture. For a sprite, Build picks
 * one of three ways: nine pieces with a fixed border, a fan that opens like a clock, or a single
 * quad that may be cut to the filled share. The setters only mark what changed, and the mesh
 * follows at the next draw.
 */
#include "engine/controls/Images.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void SpriteImage::Describe(TypeBuilder<SpriteImage>& type)
{
    type.Field("sprite", &SpriteImage::m_sprite)
        .Field("kind", &SpriteImage::m_kind)
        .Field("border", &SpriteImage::m_border)
        .Field("fillFrom", &SpriteImage::m_fillFrom)
        .Field("fillAmount", &SpriteImage::m_fillAmount)
        .Field("keepAspect", &SpriteImage::m_keepAspect)
        .Method("set_sprite", &SpriteImage::SetSprite)
        .Method("set_fillAmount", &SpriteImage::SetFillAmount);
}

void SpriteImage::SetSprite(const Sprite* sprite)
{
    if (m_sprite == sprite)
        return;
    m_sprite = sprite;
    // Several are often set before the next frame: other threads unpack them meanwhile, side by side.
    if (sprite && !sprite->HasBulk() && ActiveAndEnabled() && Picture::IsDrawing())
        BulkAsset::ReadAhead({sprite});
    // The layout is marked too, as GetLayoutSize depends on the sprite's size.
    MarkAll();
}

void SpriteImage::SetFillAmount(float amount)
{
    // Clamped before comparing, so that 1.5 on a full image counts as no change.
    amount = Clamp01(amount);
    if (amount == m_fillAmount)
        return;
    m_fillAmount = amount;
    MarkGeometry();
}

void SpriteImage::SetKind(Kind kind)
{
    m_kind = kind;
    MarkGeometry();
}

LayoutSize SpriteImage::GetLayoutSize(Axis axis) const
{
    // A sliced image asks for just its two borders, 24 for a border of 12, since its middle can
    // shrink to nothing. Other kinds ask for the sprite's size along the axis.
    if (!m_sprite || m_kind == Kind::Sliced)
        return {-1, m_kind == Kind::Sliced ? 2 * m_border : -1, -1};
    return {-1, Along(m_sprite->Size(), axis), -1};
}

Rect SpriteImage::Place() const
{
    engine::Rect place = Rect().GetRect();
    // Without a sprite, or with a height of zero, there is no aspect to keep, and the division
    // below is avoided.
    if (!m_keepAspect || !m_sprite || m_sprite->Height() == 0 || place.height <= 0.0f)
        return place;
    const Vector2 size = m_sprite->Size();
    // The smaller ratio fits both ways: a sprite of 200 by 100 in a square of 100 gets 0.5, so it
    // is 100 by 50 with 25 free above and below.
    const float scale = std::min(place.width / size.x, place.height / size.y);
    const Vector2 centre = place.Centre();
    return {centre.x - size.x * scale / 2, centre.y - size.y * scale / 2, size.x * scale, size.y * scale};
}

void SpriteImage::Build(ControlMesh& mesh)
{
    if (GetColour().a <= 0.0f) // only there to be touched, and often as large as the screen
        return;
    ControlMesh::Part& part = mesh.Add(m_sprite.get());
    // Without a sprite or border there is nothing to slice, and the single quad below serves
    // instead.
    if (m_kind == Kind::Sliced && m_sprite && m_border > 0.0f)
        return BuildSliced(part);
    if (m_kind == Kind::Filled && m_fillFrom == FillFrom::Clock)
        return BuildClock(part);
    engine::Rect place = Place();
    engine::Rect texture{0, 0, 1, 1};
    if (m_kind == Kind::Filled)
        switch (m_fillFrom)
        {
        // Moves the start, then shares the shrinking with Left. At 0.25 a width of 100 starts 75
        // further right and is 25 wide, with the texture from 0.75 to 1. Top does the same with
        // heights.
        case FillFrom::Right:
            place.x += place.width * (1 - m_fillAmount);
            texture.x = 1 - m_fillAmount;
            [[fallthrough]];
        case FillFrom::Left:
            place.width *= m_fillAmount;
            texture.width = m_fillAmount;
            break;
        case FillFrom::Top:
            place.y += place.height * (1 - m_fillAmount);
            texture.y = 1 - m_fillAmount;
            [[fallthrough]];
        // Fills from the bottom: the lower edge stays where it is.
        default:
            place.height *= m_fillAmount;
            texture.height = m_fillAmount;
            break;
        }
    if (place.width > 0.0f && place.height > 0.0f)
        part.AddQuad(place, texture, VertexColour());
}

void SpriteImage::BuildSliced(ControlMesh::Part& part) const
{
    const engine::Rect place = Rect().GetRect();
    const Vector2 size = m_sprite->Size();
    // Borders give way when the rectangle is too small for both: at 30 wide, a border of 20
    // becomes 15 and the middle column vanishes.
    const Vector2 border(std::min(m_border, place.width / 2), std::min(m_border, place.height / 2));
    const float x[] = {place.x, place.x + border.x, place.MaxX() - border.x, place.MaxX()};
    const float y[] = {place.y, place.y + border.y, place.MaxY() - border.y, place.MaxY()};
    // The texture keeps the full border even when the place has shrunk, so corners are squeezed
    // and not cut. A border of 10 in a sprite 40 wide ends at 0.25.
    const float u[] = {0, m_border / size.x, 1 - m_border / size.x, 1};
    const float v[] = {0, m_border / size.y, 1 - m_border / size.y, 1};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            if (x[column + 1] > x[column] && y[row + 1] > y[row])
                part.AddQuad({x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                             {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, VertexColour());
}

void SpriteImage::BuildClock(ControlMesh::Part& part) const
{
    const engine::Rect place = Place();
    const uint32_t colour = VertexColour();
    // Where a ray from the middle meets the rectangle's edge.
    const auto corner = [&](float share) {
        // With sine for x and cosine for y, share 0 points up and 0.25 to the right, so the fill
        // runs clockwise.
        const float angle = share * 2 * Pi;
        const Vector2 direction(base::Sin(angle), base::Cos(angle));
        // Stretches the ray until its longer side is half the texture: at share 0.125 it ends at
        // (1, 1), the top right corner.
        const float reach = 0.5f / std::max(std::fabs(direction.x), std::fabs(direction.y));
        const Vector2 texture = Vector2(0.5f, 0.5f) + direction * reach;
        return CanvasVertex{
            {place.x + texture.x * place.width, place.y + texture.y * place.height, 0}, colour, texture, {}};
    };
    part.corners.push_back({Vector3(place.Centre()), colour, {0.5f, 0.5f}, {}});
    part.corners.push_back(corner(0.0f));
    // The four corners of the rectangle, then back to the top. The fan must stop at each corner it
    // passes, or a triangle would cut it off: a fill of 0.5 takes 0.125, 0.375 and 0.5, three
    // triangles.
    for (const float stop : {0.125f, 0.375f, 0.625f, 0.875f, 1.0f})
    {
        if (m_fillAmount <= 0.0f)
            return;
        const auto last = static_cast<uint16_t>(part.corners.size());
        part.corners.push_back(corner(std::min(stop, m_fillAmount)));
        // Each triangle joins the middle, the previous point and the new one. Index 0 is the
        // middle only because the part was empty at the start.
        for (const int index : {0, last - 1, int(last)})
            part.indices.push_back(static_cast<uint16_t>(index));
        if (stop >= m_fillAmount)
            return;
    }
}

void TextureImage::Describe(TypeBuilder<TextureImage>& type)
{
    type.Field("texture", &TextureImage::m_texture).Field("textureArea", &TextureImage::m_textureArea);
}

void TextureImage::SetTexture(const Texture* texture)
{
    m_texture = texture;
    MarkGeometry();
}

void TextureImage::Build(ControlMesh& mesh)
{
    // Always the whole rectangle, with textureArea choosing the piece of the texture stretched
    // over it.
    mesh.Add(m_texture.get()).AddQuad(Rect().GetRect(), m_textureArea, VertexColour());
}

} // namespace engine
