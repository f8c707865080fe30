#include "content/bundles/ResourcesObject.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ResourcesObject::Describe(TypeBuilder<ResourcesObject>& type)
{
    type.Field("ResourcePath", &ResourcesObject::ResourcePath);
}

void ResourcesObject::Unload()
{
    engine::Object* object = m_loadedObject.get();
    if (object && object->GetType().IsOrDerivesFrom(engine::Asset::StaticType()))
        engine::Assets::Unload(static_cast<engine::Asset*>(object));
    m_loadedObject = nullptr;
}
