#include "engine/picture/ContactShade.h"

#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

namespace
{

constexpr float ShadeLift = 0.035f;     // metres: over the paint and puddles of a road
constexpr float ShadeFadesFrom = 14.0f; // metres from the eye
constexpr float ShadeFadesTo = 22.0f;
constexpr float ShadeFadePower = 1.1f;
constexpr float FigureReach = 2.0f; // metres from its object

} // namespace

void ContactShade::Spot::Describe(TypeBuilder<Spot>& type)
{
    type.Field("m_joint", &Spot::m_joint).Field("m_size", &Spot::m_size);
}

void ContactShade::Describe(TypeBuilder<ContactShade>& type)
{
    type.Field("m_spots", &ContactShade::m_spots).Field("m_opacity", &ContactShade::m_opacity);
}

void ContactShade::OnCreate()
{
    m_figure = GetObject()->GetComponentInChildren<SkinnedMeshRenderer>(Inactive::Include);
}

Bounds ContactShade::WorldBounds()
{
    return {Transform().Position(), Vector3::One() * FigureReach};
}

void ContactShade::UpdateSprites(RenderSprites& sprites)
{
    sprites.sprites.clear();
    const Camera* camera = Camera::Main();
    if (!camera || (m_figure && !m_figure->Enabled()))
        return;
    const Vector3 eye = camera->Transform().Position();
    const Vector3 ground = Transform().Position() + m_groundLift * Vector3::Up();
    if (s_waterline && ground.y < *s_waterline)
        return;
    if (eye.y < ground.y) // as under whoever stands on a wagon: where the roof ends, the sky would darken
        return;
    const float opacity = m_opacity * InverseLerp(ShadeFadesTo, ShadeFadesFrom, Distance(eye, ground));
    if (opacity <= 0.0f)
        return;

    for (const Spot& spot : m_spots)
    {
        if (!spot.m_joint)
            continue;
        const Vector3 joint = spot.m_joint->Transform().Position();
        const float size = spot.m_size * spot.m_joint->Transform().WorldScale().x; // a lost limb has none
        const float nearness = InverseLerp(size, size / 4, joint.y - ground.y);
        if (nearness <= 0.0f)
            continue;
        Billboard shade;
        shade.position = {joint.x, ground.y + ShadeLift, joint.z};
        // What points straight away from the eye and shows it its broad side lies flat.
        shade.along = Vector3(joint.x - eye.x, 0.0f, joint.z - eye.z).Normalised() * size;
        shade.width = shade.height = size;
        shade.colour = Colour(0.0f, 0.0f, 0.0f, opacity * nearness).Packed();
        sprites.sprites.push_back(shade);
    }
    sprites.fadePower = ShadeFadePower;
    sprites.liesFlat = true;
    sprites.Enclose();
}

} // namespace engine
