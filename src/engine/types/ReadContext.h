#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace engine
{

class DataNode;
class Object;
class Type;

/// What a reference in content must lead to: a type of objects, or a plain interface.
struct ReferenceTarget
{
    std::string typeName; // for messages
    const Type* type;     // none for an interface
    std::function<bool(const Object& object)> matches;
};

/// Goes along while values are read from content: hears of faults and knows what references mean.
class ReadContext
{
public:
    virtual ~ReadContext() = default;
    /// Reading goes on; the value at fault keeps what it had.
    virtual void Fault(const DataNode& at, std::string_view what) = 0;
    /// None, and a fault, when nothing fitting is found.
    virtual Object* FindReference(const DataNode& reference, const ReferenceTarget& target) = 0;
};

} // namespace engine
