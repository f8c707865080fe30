/*
 * Copies its fields into the shared picture settings, where they stay after it is switched off,
 * until something overwrites them.
 */
#include "engine/picture/WorldLook.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

void WorldLook::Describe(TypeBuilder<WorldLook>& type)
{
    type.Field("m_look", &WorldLook::m_look)
        .Field("m_grade", &WorldLook::m_grade)
        .Field("m_glare", &WorldLook::m_glare);
}

void WorldLook::Apply() const
{
    Picture::Look() = m_look;
    Picture::Grade() = m_grade;
    Picture::Glare() = m_glare;
}

} // namespace engine
