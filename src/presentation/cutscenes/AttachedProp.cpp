#include "presentation/cutscenes/AttachedProp.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void AttachedProp::Describe(engine::TypeBuilder<AttachedProp>& type)
{
    type.Field("m_locatorTag", &AttachedProp::m_locatorTag).Field("m_playerPos", &AttachedProp::m_playerPos);
}

void AttachedProp::OnLateUpdate()
{
    if (!m_playerPos)
        m_playerPos = engine::FindByTag(m_locatorTag);
    if (m_playerPos)
        Transform().SetPosition(m_playerPos->Transform().Position());
}
