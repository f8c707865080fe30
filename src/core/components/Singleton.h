#pragma once

#include "core/components/SingleInstance.h"
#include "engine/objects/Component.h"

namespace Brenzo::Core
{

/// Base of a component of which there is one: a scene brings it, or it is made at its first use and then stays.
///
///     class Screenshot : public Singleton<Screenshot>
template <typename T>
class Singleton : public engine::Component
{
public:
    /// None as long as the scenes hold several.
    static T* Instance()
    {
        if (!s_instance)
            s_instance = static_cast<T*>(FindOrMakeInstance(T::StaticType()));
        return s_instance.get();
    }
    /// Neither searches nor makes one.
    static bool Exists() { return static_cast<bool>(s_instance); }

protected:
    static inline engine::Ref<T> s_instance;
};

} // namespace Brenzo::Core
