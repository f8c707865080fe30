#pragma once

#include "core/components/SingleInstance.h"
#include "engine/objects/Component.h"

namespace Brenzo::Core
{

/// Base of a component that makes itself at its first use and lives as long as the game. Scenes have no say in it.
template <typename T>
class SingletonBehaviour : public engine::Component
{
public:
    static T& Instance()
    {
        if (!s_instance)
            s_instance = static_cast<T*>(MakeLastingInstance(T::StaticType()));
        return *s_instance;
    }

protected:
    static inline engine::Ref<T> s_instance;
};

} // namespace Brenzo::Core
