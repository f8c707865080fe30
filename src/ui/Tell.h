#pragma once

#include "engine/events/Event.h"

#include <functional>
#include <utility>

/// Calls a screen or a popup. An error in it goes to the log and no further, so that the rest of the interface goes on;
/// the answer is then false.
template <typename Target, typename Method, typename... Arguments>
bool Tell(Target& target, Method method, Arguments&&... arguments)
{
    try
    {
        std::invoke(method, target, std::forward<Arguments>(arguments)...);
        return true;
    }
    catch (...)
    {
        engine::ReportHandlerError(&target);
        return false;
    }
}
