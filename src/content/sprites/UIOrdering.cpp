/*
 * Registers the two menu order lists as fields of the asset.
 */
#include "content/sprites/UIOrdering.h"

#include "engine/types/TypeBuilder.h"

void UIOrdering::Describe(engine::TypeBuilder<UIOrdering>& type)
{
    type.Field("m_weaponClassOrder", &UIOrdering::m_weaponClassOrder).Field("m_ammoOrder", &UIOrdering::m_ammoOrder);
}
