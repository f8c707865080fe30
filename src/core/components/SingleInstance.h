#pragma once

namespace engine
{
class Component;
class Type;
} // namespace engine

namespace Brenzo::Core
{

/// A new component on an object of its own, named after the type, that outlives every scene.
engine::Component* MakeLastingInstance(const engine::Type& type);

/// The one active component of this type in the loaded scenes; without one a new, lasting one. None, and a log line,
/// when there are several.
engine::Component* FindOrMakeInstance(const engine::Type& type);

} // namespace Brenzo::Core
