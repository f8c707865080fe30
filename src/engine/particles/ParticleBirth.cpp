/*
 * Picks a random start and flight direction for one new particle, either within a simple shape or
 * on the surface of a mesh. BirthIn answers in the system's own space and BirthOnSurface in the
 * world, so the caller converts each with a different matrix. The randomness comes from the dice
 * passed in, so every draw here moves on the caller's sequence.
 */
#include "engine/particles/ParticleBirth.h"

#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine
{

namespace
{

constexpr int Tries = 8;

/// Where a vertex is now, bones included.
Vector3 Place(const RenderItem& item, const MeshData& mesh, uint32_t vertex)
{
    const Vector3& position = mesh.positions[vertex];
    if (item.bones.empty() || mesh.boneWeights.empty())
        return item.localToWorld.TransformPoint(position);
    const MeshData::BoneWeight& weight = mesh.boneWeights[vertex];
    Vector3 place;
    // A weight of 255 counts in full, 51 as a fifth; bones that the item does not have are
    // skipped.
    for (size_t i = 0; i < weight.bones.size(); ++i)
        if (weight.weights[i] > 0 && weight.bones[i] < item.bones.size())
            place +=
                item.bones[weight.bones[i]].TransformPoint(position) * (static_cast<float>(weight.weights[i]) / 255);
    return place;
}

} // namespace

ParticleBirth BirthIn(ParticleShape shape, const Vector3& size, float coneAngle, ParticleDice& dice)
{
    switch (shape)
    {
    case ParticleShape::Sphere:
    {
        const Vector3 direction = dice.Direction();
        // The distance is drawn evenly, so births crowd towards the centre.
        return {direction * (size.x * dice.Value()), direction};
    }
    case ParticleShape::Box:
        return {Vector3(dice.Value() - 0.5f, dice.Value() - 0.5f, dice.Value() - 0.5f) * size, Vector3::Forward()};
    case ParticleShape::Cone:
    // A Surface shape that has no renderer also ends up here and is born like a cone.
    case ParticleShape::Surface:
        break;
    }
    const float around = dice.Value() * 2.0f * Pi;
    // The root spreads births evenly over the disc: a quarter of them fall within half the radius.
    const float out = std::sqrt(dice.Value());
    // Flight leans outwards with distance from the middle. At 25 degrees the rim leans by 25 and
    // halfway out by about 13. The limit of 89 keeps the tangent finite.
    const float slope = out * base::Tan(std::min(coneAngle, 89.0f) * DegreesToRadians);
    const Vector3 aside(base::Cos(around), base::Sin(around), 0);
    return {aside * (out * size.x), (aside * slope + Vector3::Forward()).Normalised()};
}

ParticleBirth BirthOnSurface(Renderer& renderer, ParticleDice& dice)
{
    const RenderItem* item = renderer.CurrentItem();
    const std::shared_ptr<const MeshData> mesh = item ? item->mesh->Data() : nullptr;
    if (!mesh || mesh->indices.size() < 3)
        return {renderer.Transform().Position(), Vector3::Up()};

    // Of a few triangles the larger ones win more often: near enough to even without adding up all areas.
    const size_t triangles = mesh->indices.size() / 3;
    // Below zero, so that the first try is taken even if its triangle has no area.
    float largest = -1.0f;
    std::array<Vector3, 3> chosen;
    for (int i = 0; i < Tries; ++i)
    {
        // Value() can be exactly 1, which would point past the last triangle.
        const size_t first =
            std::min(static_cast<size_t>(dice.Value() * static_cast<float>(triangles)), triangles - 1) * 3;
        std::array<Vector3, 3> corners;
        for (size_t corner = 0; corner < 3; ++corner)
            corners[corner] = Place(*item, *mesh, mesh->indices[first + corner]);
        const float weight = Cross(corners[1] - corners[0], corners[2] - corners[0]).Length() * dice.Value();
        if (weight > largest)
        {
            largest = weight;
            chosen = corners;
        }
    }
    float a = dice.Value();
    float b = dice.Value();
    // Points beyond the triangle's far edge are folded back into it: 0.8 and 0.6 become 0.2 and
    // 0.4.
    if (a + b > 1.0f)
    {
        a = 1.0f - a;
        b = 1.0f - b;
    }
    const Vector3 along = chosen[1] - chosen[0];
    const Vector3 across = chosen[2] - chosen[0];
    return {chosen[0] + along * a + across * b, Cross(along, across).Normalised()};
}

} // namespace engine
