/*
 * Finds the place from which a camera with a given rotation and field of view just sees all of a
 * subject. The corners of the enabled meshes are gathered in world space and turned into the
 * camera's axes, where one Wedge closes in on them sideways and another upwards. Each gives the
 * nearest point that still has every corner between its two sides, and the one farther back
 * decides the distance. The meshes are read as they stand, so poses must be set before.
 */
#include "pack/pictures/Framing.h"

#include "base/Errors.h"
#include "base/Math.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "pack/pictures/PictureSetup.h"

#include <algorithm>
#include <limits>

using engine::SceneObject;
using engine::Vector3;

namespace pack
{

namespace
{

/// Two opposite sides of what a camera sees, pushed together until they touch.
class Wedge
{
public:
    /// `slope`: metres to the side for each metre ahead.
    explicit Wedge(float slope) : m_slope(slope) {}

    void Enclose(float aside, float ahead)
    {
        // A camera at (c, z) sees a corner if aside lies within slope * (ahead - z) of c, so c + z
        // * slope may not exceed any aside + ahead * slope, and c - z * slope may not fall below
        // any aside - ahead * slope. With slope 0.5 and corners at -1 and 1, both 10 ahead, low is
        // 4 and high is -4: the sides meet at aside 0, ahead 8.
        m_low = std::min(m_low, aside + ahead * m_slope);
        m_high = std::max(m_high, aside - ahead * m_slope);
    }
    // Where they meet.
    float Aside() const { return (m_low + m_high) / 2; }
    float Ahead() const { return (m_low - m_high) / (2 * m_slope); }

private:
    float m_slope;
    float m_low = std::numeric_limits<float>::max();
    float m_high = std::numeric_limits<float>::lowest();
};

/// In the world; only those that the subject or something below it carries.
void AppendCorners(engine::Renderer& renderer, const SceneObject& subject, std::vector<Vector3>& corners)
{
    const engine::RenderItem* item = renderer.Enabled() ? renderer.CurrentItem() : nullptr;
    if (!item || !item->mesh)
        return;
    const std::shared_ptr<const engine::MeshData> mesh = item->mesh->Data();
    auto* skinned = mesh->boneWeights.empty() ? nullptr : dynamic_cast<engine::SkinnedMeshRenderer*>(&renderer);
    for (size_t i = 0; i < mesh->positions.size(); ++i)
    {
        // A skinned corner counts wholly for its first bone, both for whether it belongs to the
        // subject and for where it is. A mesh without weights goes by its renderer's object.
        const size_t bone = skinned ? mesh->boneWeights[i].bones[0] : 0;
        const SceneObject* carrier = skinned ? skinned->Bones()[bone].get() : renderer.GetObject();
        if (carrier && carrier->IsBelow(&subject))
            corners.push_back((skinned ? item->bones[bone] : item->localToWorld).TransformPoint(mesh->positions[i]));
    }
}

} // namespace

Vector3 FramingPosition(SceneObject& root, const PictureCamera& camera, float aspect)
{
    std::vector<Vector3> corners;
    if (const SceneObject* subject = camera.on.empty() ? &root : root.FindBelowByName(camera.on))
        for (engine::Renderer* renderer : root.GetComponentsInChildren<engine::Renderer>())
            AppendCorners(*renderer, *subject, corners);
    // Also reached when no object has the wanted name, as nothing was gathered then.
    if (corners.empty())
        throw base::FormatError("the camera finds nothing to frame" +
                                (camera.on.empty() ? "" : " at '" + camera.on + "'"));

    const float halfAngle = camera.fieldOfView / 2 * engine::DegreesToRadians;
    // The margin narrows the view on both sides: 40 degrees give a slope of 0.364, and a margin of
    // 0.04 leaves 92 % of it, 0.335.
    const float slope = base::Sin(halfAngle) / base::Cos(halfAngle) * (1.0f - 2.0f * camera.margin);
    Wedge across(slope * aspect);
    Wedge upwards(slope);
    for (const Vector3& corner : corners)
    {
        const Vector3 seen = camera.rotation.Conjugate() * corner;
        across.Enclose(seen.x, seen.z);
        upwards.Enclose(seen.y, seen.z);
    }
    // The smaller distance ahead is farther back, where the other direction merely gets more room.
    // Corners were turned but not shifted, so turning the result back gives a place in the world.
    return camera.rotation * Vector3(across.Aside(), upwards.Aside(), std::min(across.Ahead(), upwards.Ahead()));
}

} // namespace pack
