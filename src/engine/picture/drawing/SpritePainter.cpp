/*
 * Paints all sprites and ribbon pieces of a view in one sorted sweep. Draw gathers what can be
 * seen into `m_seen`, sorts it from far to near, makes four corners of each entry in `m_corners`,
 * and uploads them together. DrawRun then draws each stretch of neighbours with the same paint in
 * one call. Entry i owns corners 4i to 4i + 3 and six indices from 6i on, so the order of `m_seen`
 * must not change once corners are made.
 */
#include "engine/picture/drawing/SpritePainter.h"

#include "base/Math.h"
#include "engine/picture/Material.h"
#include "engine/picture/Shader.h"
#include "engine/picture/drawing/ShaderProgram.h"
#include "engine/picture/drawing/VertexAttribute.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstddef>

namespace engine
{

namespace
{

/// What the eye comes into gives way, or a single puff of smoke would hide all there is, and a single flame would paint
/// it yellow. A glow does so only when it is nearly there, and keeps a little.
uint32_t ColourNear(float distance, float size, uint32_t colour, bool isSmoke, float thinWithin)
{
    // Distance counted in sprite sizes; the lower limit keeps a size of 0 from dividing.
    const float sizesAway = distance / std::max(size, 0.01f);
    // Smoke is gone at 0.6 sizes and whole from 2.4: a puff of 2 m seen from 3 m is 1.5 sizes away
    // and keeps half. The rest is whole from 1.5 sizes and never falls below a tenth here.
    float left = isSmoke ? std::clamp((sizesAway - 0.6f) / 1.8f, 0.0f, 1.0f) //
                         : std::clamp((sizesAway - 0.1f) / 1.4f, 0.1f, 1.0f);
    constexpr float Blurred = 0.3f; // metres
    // A second fade on top, down to nothing at 0.3 m. With `thinWithin` at 1.3, a sprite 0.8 m
    // away keeps half of what was left.
    if (distance < thinWithin)
        left *= std::max(distance - Blurred, 0.0f) / (thinWithin - Blurred);
    const auto opacity = static_cast<uint32_t>(static_cast<float>(colour >> 24) * left);
    return (colour & 0xffffff) | opacity << 24;
}

/// What is small is sorted only roughly. Snow falls among the puffs and sparks of a blast, and were each flake painted
/// at its exact place, all of them would have to be painted one by one.
float DistanceInOrder(float distance, const Billboard& sprite)
{
    constexpr float Speck = 0.05f; // of its distance
    // At 10 m, whatever is wider than half a metre keeps its exact place.
    if (sprite.width > distance * Speck)
        return distance;
    // Keeps sign, exponent and the top two bits of the fraction, so between 8 and 16 only 8, 10,
    // 12 and 14 remain, and 11 becomes 10. Specks on one step tie, and the sort can then put those
    // of the same paint together.
    constexpr uint32_t RoughBits = 0xffe00000; // four steps from a distance to its double
    return std::bit_cast<float>(std::bit_cast<uint32_t>(distance) & RoughBits);
}

/// However it is turned.
Bounds BoundsOf(const Billboard& sprite)
{
    const float length = sprite.along.LengthSquared() > 0.0f ? sprite.along.Length() : sprite.height;
    // Half of width plus length is at least half the diagonal, so no turn leaves the box: 3 by 4
    // gives 3.5, where 2.5 would do.
    return {sprite.position, Vector3::One() * ((sprite.width + length) / 2)};
}

} // namespace

void SpritePainter::AddCorners(const Seen& seen, const RenderView& view, std::vector<Corner>& corners)
{
    const Billboard& sprite = *seen.sprite;
    const RenderSprites& kind = *seen.kind;
    Vector3 across = view.rotation * Vector3::Right();
    Vector3 up = view.rotation * Vector3::Up();
    if (sprite.along.LengthSquared() > 0.0f)
    {
        // A stretched sprite keeps its own axis and turns about it until its width faces the eye.
        // Its length comes from `along`; `height` is not used.
        across = Cross(sprite.along, view.position - sprite.position).Normalised() * (sprite.width / 2);
        up = sprite.along / 2;
    }
    else
    {
        const float sine = base::Sin(sprite.turn);
        const float cosine = base::Cos(sprite.turn);
        // `across` is overwritten on the next line, but `up` still needs the old one.
        const Vector3 right = across;
        across = (right * cosine + up * sine) * (sprite.width / 2);
        up = (up * cosine - right * sine) * (sprite.height / 2);
    }
    // In order around the edge, as the two triangles 0 1 2 and 0 2 3 in Upload expect.
    constexpr std::array<Vector2, 4> places = {Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1)};
    for (const Vector2& place : places)
    {
        const Vector2 share = (place + Vector2(1, 1)) / 2;
        const Vector2 texture(sprite.picture.x + share.x * sprite.picture.width,
                              sprite.picture.y + share.y * sprite.picture.height);
        corners.push_back({sprite.position + across * place.x + up * place.y, seen.colour, texture, place,
                           sprite.strength, kind.fadePower, sprite.noise, kind.fogged});
    }
}

void SpritePainter::AddRibbon(const Seen& seen, const RenderView& view, std::vector<Corner>& corners)
{
    const RenderSprites& kind = *seen.kind;
    const bool isSmoke = kind.fadePower > 0.0f && !kind.glows;
    const auto add = [&](const RibbonPiece::End& end, float side) {
        const Vector3 fromEye = end.position - view.position;
        const Vector3 across = Cross(fromEye, end.heading).Normalised() * (end.width / 2);
        // Faded at each end by itself, so a ribbon that passes close to the eye thins out along
        // its length. A sprite gets one colour for all corners, worked out in Draw.
        const uint32_t colour = isSmoke || kind.glows
                                    ? ColourNear(fromEye.Length(), end.width, end.colour, isSmoke, kind.thinWithin)
                                    : end.colour;
        corners.push_back({end.position + across * side, colour, Vector2((side + 1) / 2, end.along),
                           Vector2(side, end.outside), seen.ribbon->strength, kind.fadePower, 0.0f, kind.fogged});
    };
    // Round the edge again, to suit the same indices as sprites.
    add(seen.ribbon->first, -1);
    add(seen.ribbon->last, -1);
    add(seen.ribbon->last, 1);
    add(seen.ribbon->first, 1);
}

void SpritePainter::Upload()
{
    if (!m_vertexArray.Exists())
    {
        m_vertexArray.Create();
        m_vertices.Create();
        m_indices.Create();
        // The new index buffer is empty, so the count has to start over and force it to be filled
        // below.
        m_indexedSprites = 0;
        glBindVertexArray(m_vertexArray.Name());
        glBindBuffer(GL_ARRAY_BUFFER, m_vertices.Name());
        DescribeAttribute<Corner>(0, 3, GL_FLOAT, offsetof(Corner, position));
        DescribeAttribute<Corner>(1, 4, GL_UNSIGNED_BYTE, offsetof(Corner, colour));
        // Four floats at once: `texture` and the place after it. The next attribute likewise takes
        // four from `strength` on, so the order of fields in Corner matters to the shaders.
        DescribeAttribute<Corner>(2, 4, GL_FLOAT, offsetof(Corner, texture));
        DescribeAttribute<Corner>(3, 4, GL_FLOAT, offsetof(Corner, strength));
    }
    // The vertex array remembers the index buffer, so it has to be bound before that buffer is.
    glBindVertexArray(m_vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices.Name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_corners.size() * sizeof(Corner)), m_corners.data(),
                 GL_STREAM_DRAW);
    // The indices are the same pattern for any sprites, so they are rewritten only when more are
    // needed than ever before. At least doubling keeps that rare: from 100, a need for 101 makes
    // 200.
    if (m_indexedSprites >= m_seen.size())
        return;
    m_indexedSprites = std::max(m_seen.size(), m_indexedSprites * 2);
    std::vector<uint32_t> indices;
    for (uint32_t sprite = 0; sprite < m_indexedSprites; ++sprite)
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u})
            indices.push_back(sprite * 4 + corner);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices.Name());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

void SpritePainter::Draw(std::span<const RenderSprites* const> kinds, uint32_t frame, const RenderView& view,
                         std::span<const std::string_view> keywords, const ShaderValues& globals)
{
    m_seen.clear();
    const Frustum frustum(view.WorldToClip());
    const Vector3 forward = view.rotation * Vector3::Forward();
    for (const RenderSprites* kind : kinds)
    {
        if (!(view.layers >> kind->layer & 1) || kind->Empty() || !frustum.Sees(kind->bounds))
            continue;
        kind->seenInFrame = frame;
        for (const Billboard& sprite : kind->sprites)
        {
            if (!frustum.Sees(BoundsOf(sprite)))
                continue;
            // Depth along the view decides the order, while the fade below uses the true distance
            // to the eye.
            const float distance = Dot(sprite.position - view.position, forward);
            // What lies flat counts as being at the far plane, so it is painted before nearer
            // things.
            Seen seen{kind->liesFlat ? view.farPlane : DistanceInOrder(distance, sprite), kind, &sprite};
            if (seen.IsSmoke() || kind->glows || kind->thinWithin > 0.0f)
                seen.colour =
                    ColourNear(Distance(sprite.position, view.position), std::min(sprite.width, sprite.height),
                               sprite.colour, seen.IsSmoke(), kind->thinWithin);
            if (seen.colour >> 24 != 0) // or it would cost as much as any, where it fills the picture
                m_seen.push_back(seen);
        }
        for (const RibbonPiece& piece : kind->ribbons)
        {
            const Vector3 middle = (piece.first.position + piece.last.position) / 2;
            // Pieces are not tested against the frustum one by one; the bounds of their kind have
            // passed already.
            m_seen.push_back({Dot(middle - view.position, forward), kind, nullptr, &piece});
        }
    }
    if (m_seen.empty())
        return;
    std::sort(m_seen.begin(), m_seen.end(), [](const Seen& a, const Seen& b) {
        // Farther ones first, since nearer ones blend over them. Equal distances are ordered by
        // paint, which makes runs longer.
        return a.distance != b.distance ? a.distance > b.distance : a.Paint() < b.Paint();
    });

    m_corners.clear();
    for (const Seen& seen : m_seen)
        (seen.ribbon ? AddRibbon : AddCorners)(seen, view, m_corners);
    Upload();
    for (size_t first = 0; first < m_seen.size();)
    {
        size_t end = first + 1;
        // Only neighbours are joined, or the order would break: paints A A B A make three runs.
        while (end < m_seen.size() && m_seen[end].Paint() == m_seen[first].Paint())
            ++end;
        DrawRun(first, end - first, keywords, globals);
        first = end;
    }
}

void SpritePainter::DrawNothing()
{
    // Upload sizes the index buffer by `m_seen`, so one entry goes with the four corners. These
    // are all alike, so the triangles have no area. The program in use is the caller's choice.
    m_seen.assign(1, {});
    m_corners.assign(4, {});
    Upload();
    glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_INT, nullptr);
}

void SpritePainter::DrawRun(size_t first, size_t count, std::span<const std::string_view> keywords,
                            const ShaderValues& globals)
{
    // The first entry speaks for the whole run, so Paint has to differ wherever anything read from
    // it here differs.
    const Material* material = m_seen[first].kind->material;
    const Shader& shader = material ? material->GetShader() : Shader::BuiltIn("Sprites");
    uint32_t own = m_seen[first].kind->glows ? shader.KeywordBit("GLOWS") : 0;
    if (material)
        own |= material->KeywordBits() | shader.KeywordBit("TEXTURED");
    else if (m_seen[first].IsRagged())
        own |= shader.KeywordBit("RAGGED");
    const ShaderProgram* program = shader.Program(0, own | shader.KeywordBits(keywords));
    program->Use();
    m_state.Apply(shader.State(0));
    // The material's own values win over the globals, and the shader's defaults come last.
    const ShaderValues* sources[] = {material ? &material->Values() : nullptr, &globals, &shader.Defaults()};
    program->Apply(sources);
    // The offset is in bytes: a run that starts at entry 5 begins at 5 * 6 * 4 = 120.
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(first * 6 * sizeof(uint32_t)));
    ++m_counters.draws;
    ++m_counters.stateChanges;
    m_counters.triangles += count * 2;
}

} // namespace engine
