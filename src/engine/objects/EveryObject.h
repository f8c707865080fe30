#pragma once

#include <vector>

namespace engine
{

class Object;
class Type;

/// All that are alive, of this type or derived from it. Looks at every object there is: for developers' tools.
std::vector<Object*> EveryObject(const Type& type);

} // namespace engine
