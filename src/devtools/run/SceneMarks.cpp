/*
 * Keeps the object of GlobalDebugKeys across scene loads and registers the one field of
 * CustomGizmo.
 */
#include "devtools/run/SceneMarks.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void GlobalDebugKeys::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
}

void CustomGizmo::Describe(engine::TypeBuilder<CustomGizmo>& type)
{
    type.Field("m_gizmoName", &CustomGizmo::m_gizmoName);
}
