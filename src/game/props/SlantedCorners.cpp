/*
 * Adds colliders to both Z ends of an object's box, so that each end tapers from the full width to
 * a narrow flat front. OnCreate works out the shape from the box beside it, AddPart makes each
 * piece as a child, and Has recognises such a child later. The shared PartName ties the three
 * together.
 */
#include "game/props/SlantedCorners.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/BoxCollider.h"

#include <cmath>
#include <string>
#include <string_view>

using engine::Vector3;

namespace
{
constexpr std::string_view PartName = "Corner";
}

void SlantedCorners::OnCreate()
{
    // A copy brings its corners along; building them again would double them.
    if (GetObject()->FindChild(PartName)) // copied with the object
        return;
    constexpr float Front = 0.35f;    // of the width stays flat
    constexpr float Thickness = 0.3f; // metres
    const auto& box = *GetComponent<engine::BoxCollider>();
    const Vector3 centre = box.Centre(), half = box.Size() / 2.0f;
    const float front = half.x * Front;
    // For a box 2 metres wide, front is 0.35 and reach 0.65, so each end grows by 0.65 metres.
    const float reach = half.x - front; // as long as it is wide: half a right angle
    for (const float end : {-1.0f, 1.0f})
    {
        const float middle = end * (half.z + reach / 2.0f);
        AddPart(centre + Vector3(0.0f, 0.0f, middle), {2.0f * front, box.Size().y, reach}, 0.0f);
        for (const float side : {-1.0f, 1.0f})
        {
            // Moves the slab in by half its thickness, so that its outer face, not its middle,
            // lies on the slanted line.
            const Vector3 inwards = Vector3(-side, 0.0f, -end).Normalised() * (Thickness / 2.0f);
            // The slab is the diagonal of a square, 0.65 · √2 ≈ 0.92 long. The yaw turns its Z
            // axis outwards: 45 degrees at the far end and 135 at the near one, mirrored for the
            // other side.
            AddPart(centre + Vector3(side * (front + reach / 2.0f), 0.0f, middle) + inwards,
                    {reach * std::sqrt(2.0f), box.Size().y, Thickness}, side * (90.0f - 45.0f * end));
        }
    }
}

bool SlantedCorners::Has(const engine::SceneObject& object)
{
    // The name alone could belong to something else, so the parent is checked too.
    return object.Name() == PartName && object.Parent() && object.Parent()->GetComponent<SlantedCorners>();
}

void SlantedCorners::AddPart(const Vector3& centre, const Vector3& size, float yaw) const
{
    engine::SceneObject* part = engine::SceneObject::Create(std::string(PartName), GetObject());
    // Layer and tag are taken over so that queries by either treat the corner like the object
    // itself.
    part->SetLayer(GetObject()->Layer());
    part->SetTag(GetObject()->Tag());
    part->Transform().SetLocalPosition(centre);
    part->Transform().SetLocalRotation(engine::Quaternion::Euler(0.0f, yaw, 0.0f));
    part->AddComponent<engine::BoxCollider>()->SetBox(Vector3::Zero(), size);
}
