#include "engine/picture/ShaderSet.h"

#include "engine/picture/Picture.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void ShaderSet::Variant::Describe(TypeBuilder<Variant>& type)
{
    type.Field("m_shader", &Variant::m_shader).Field("m_keywords", &Variant::m_keywords);
}

void ShaderSet::Describe(TypeBuilder<ShaderSet>& type)
{
    type.Field("m_variants", &ShaderSet::m_variants);
}

void ShaderSet::WarmUp()
{
    for (const Variant& variant : m_variants)
        if (variant.m_shader)
            Picture::WarmUp(*variant.m_shader, variant.m_keywords);
    m_warm = true;
}

} // namespace engine
