/*
 * Sizes and places models for the interface: one component follows a screen area whenever
 * OnLateUpdate runs, the other fits a mesh into a box once, on creation.
 */
#include "screens/armory/models/ModelStage.h"

#include "engine/controls/ScreenBox.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

using engine::Vector3;

void ModelAnchor::Describe(engine::TypeBuilder<ModelAnchor>& type)
{
    type.Field("m_camera", &ModelAnchor::m_camera)
        .Field("m_area", &ModelAnchor::m_area)
        .Field("m_distance", &ModelAnchor::m_distance);
}

void ModelAnchor::OnLateUpdate()
{
    const engine::ScreenBox box(*m_area);
    const Vector3 middle = m_camera->ScreenToWorld({box.Middle().x, box.Middle().y, m_distance});
    const Vector3 edge = m_camera->ScreenToWorld({box.opposite.x, box.Middle().y, m_distance});
    const float width = 2 * std::abs(edge.x - middle.x);
    // The parent's scale is divided out again: a width of 0.8 below a parent scaled by 2 needs a
    // local scale of 0.4. If either is zero, the last placement stays.
    const float parentScale = GetObject()->Parent()->Transform().WorldScale().x;
    if (width <= 0.0f || parentScale <= 0.0f)
        return;
    Transform().SetPositionAndRotation(middle,
                                       engine::Quaternion::LookRotation(middle - m_camera->Transform().Position()));
    Transform().SetLocalScale(Vector3::One() * (width / parentScale));
}

void CentredModel::Describe(engine::TypeBuilder<CentredModel>& type)
{
    type.Field("m_box", &CentredModel::m_box);
}

void CentredModel::OnCreate()
{
    engine::SceneObject& model = *GetObject()->Child(0);
    const auto* renderer = model.GetComponentInChildren<engine::Renderer>(engine::Inactive::Include);
    if (!renderer || !renderer->SharedMesh())
        return;
    const engine::Bounds bounds = renderer->SharedMesh()->Data()->bounds;
    const Vector3 size = bounds.Size();
    // The tightest axis decides: a mesh of 2 x 0.5 x 0.25 in the unit box gives 0.5, 2 and 4, so
    // 0.5 is used. A centre at x = 0.2 then puts the child at -0.1.
    const float scale = std::min({m_box.x / size.x, m_box.y / size.y, m_box.z / size.z});
    model.Transform().SetLocal(bounds.centre * -scale, {}, Vector3::One() * scale);
    model.SetLayerOfAll(GetObject()->Layer());
}
