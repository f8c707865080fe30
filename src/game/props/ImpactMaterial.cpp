/*
 * Describes the material's fields and decides whether touching a given object counts as an impact.
 */
#include "game/props/ImpactMaterial.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void ImpactMaterial::Describe(engine::TypeBuilder<ImpactMaterial>& type)
{
    type.Field("m_weightType", &ImpactMaterial::m_weightType)
        .Field("m_materialType", &ImpactMaterial::m_materialType)
        .Field("m_excludeCollsionsOn", &ImpactMaterial::m_excludeCollsionsOn);
}

bool ImpactMaterial::ShouldTriggerImpact(const engine::SceneObject& touched) const
{
    // Compares identity, so a child of an excluded object still triggers. With an empty list
    // everything does.
    return std::ranges::none_of(m_excludeCollsionsOn, [&](const auto& excluded) { return excluded == &touched; });
}
