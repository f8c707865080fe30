/*
 * Registers the tag and layer fields, and passes the layer names on to Layers after loading.
 */
#include "engine/assets/ContentNames.h"

#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

void ContentNames::Describe(TypeBuilder<ContentNames>& type)
{
    type.Field("tags", &ContentNames::m_tags).Field("layers", &ContentNames::m_layers);
}

void ContentNames::OnAfterLoad()
{
    for (const auto& [layer, name] : m_layers)
        if (layer >= 0 && layer < 32)
            Layers::SetName(layer, name);
}

} // namespace engine
