/*
 * Tells the type system which fields of ShaderReplacer content can fill: the replacement's path,
 * the original shaders and the layer.
 */
#include "graphics/ShaderReplacer.h"

#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"

void ShaderReplacer::Describe(engine::TypeBuilder<ShaderReplacer>& type)
{
    type.Field("m_replacementShaderPath", &ShaderReplacer::m_replacementShaderPath)
        .Field("m_originalShaders", &ShaderReplacer::m_originalShaders)
        .Field("m_gameobjectLayer", &ShaderReplacer::m_gameobjectLayer);
}
