/*
 * Draws the floor plan of a weapon's trapezoids as closed lines, with one scene object for each
 * shape. Show runs at the start and again when a weapon is set, and rebuilds everything from the
 * definition, so a change of the level or the flag alone redraws nothing.
 */
#include "weapons/targeting/DebugTrapezoidDisplay.h"

#include "engine/objects/Objects.h"
#include "engine/picture/LineRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponLevelDefinition.h"

using engine::Vector3;

namespace
{

/// Back along the left side, and out along the right.
std::vector<Vector3> OutlineOf(const MultiTrapezoidAimingData::ShapeDefinition& shape)
{
    std::vector<Vector3> points;
    float depth = 0.0f;
    for (const engine::Vector2& edge : shape.Data)
    {
        depth += edge.y;
        // Left points go in at the front and right ones at the back, so the line runs round
        // without crossing itself: edges (2, 0) and (4, 5) give x −2, −1, 1, 2 at depths 5, 0, 0,
        // 5.
        points.insert(points.begin(), {-edge.x / 2.0f, 0.0f, depth});
        points.emplace_back(edge.x / 2.0f, 0.0f, depth);
    }
    if (!points.empty())
        points.push_back(points.front());
    return points;
}

} // namespace

void DebugTrapezoidDisplay::Describe(engine::TypeBuilder<DebugTrapezoidDisplay>& type)
{
    type.Field("m_weaponDefinition", &DebugTrapezoidDisplay::m_weaponDefinition)
        .Field("m_level", &DebugTrapezoidDisplay::m_level)
        .Field("m_showInGame", &DebugTrapezoidDisplay::m_showInGame);
}

void DebugTrapezoidDisplay::SetWeaponDefiniton(WeaponDefinition* weapon)
{
    m_weaponDefinition = weapon;
    Show();
}

void DebugTrapezoidDisplay::Show()
{
    // The old outlines go first, even when nothing is drawn afterwards, so repeated calls do not
    // pile up.
    for (const auto& outline : m_outlines)
        engine::Destroy(outline.get());
    m_outlines.clear();
    if (!m_showInGame || !m_weaponDefinition)
        return;
    const TargeterData& targeting = m_weaponDefinition->GetWeaponLevel(m_level).m_componentLoader.m_targetingData;
    for (const auto& shape : targeting.m_multiTrapezoidData.Shapes)
    {
        engine::SceneObject* outline = engine::SceneObject::Create("Outline", GetObject());
        auto* line = outline->AddComponent<engine::LineRenderer>();
        line->SetInWorld(false);
        line->SetPoints(OutlineOf(shape));
        m_outlines.emplace_back(outline);
    }
}
