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
    type.Field("m_variants", &ShaderSet::m_variants)
        .Field("m_rareVariants", &ShaderSet::m_rareVariants)
        .Field("m_variantsOverPicture", &ShaderSet::m_variantsOverPicture);
}

void ShaderSet::WarmUp()
{
    const auto warmUp = [](const std::vector<Variant>& variants, ShaderUse use) {
        for (const Variant& variant : variants)
            if (variant.m_shader)
                Picture::WarmUp(*variant.m_shader, variant.m_keywords, use);
    };
    // Those that do not stay come first, and the others may take their place.
    warmUp(m_variantsOverPicture, ShaderUse::OverPicture);
    warmUp(m_rareVariants, ShaderUse::Rare);
    warmUp(m_variants, ShaderUse::Common);
    m_warm = true;
}

} // namespace engine
