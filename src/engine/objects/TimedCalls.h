#pragma once

#include "engine/objects/Component.h"

namespace engine
{

/// The calls that components asked for later: once, or again and again. In scaled time.
class TimedCalls
{
public:
    static void Add(Component& component, void (Component::*method)(), float seconds, float interval);
    static void Cancel(Component& component);
    static void Cancel(Component& component, void (Component::*method)());
    static void Run();
    static void Clear();
};

} // namespace engine
