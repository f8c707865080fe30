#pragma once

#include "engine/assets/Assets.h"

#include <string>

/// Names an object of the built-in resources. Much content gives only such a path, and says elsewhere which bundle it
/// is in.
class ResourcesObject
{
    ENGINE_RECORD(ResourcesObject)

public:
    bool IsValid() const { return !ResourcePath.empty(); }
    template <typename T>
    T* LoadAs(bool retain)
    {
        if (T* loaded = static_cast<T*>(m_loadedObject.get()))
            return loaded;
        T* object = engine::Resources::Load<T>(ResourcePath);
        if (retain)
            m_loadedObject = object;
        return object;
    }
    void Unload();

    std::string ResourcePath;

private:
    engine::Ref<engine::Object> m_loadedObject;
};
