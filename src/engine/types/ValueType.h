#pragma once

#include "engine/data/DataNode.h"
#include "engine/types/ReadContext.h"

#include <cstddef>

namespace engine
{

class Object;
class Type;

/// Finds what a copied reference points to: the copy, where its target was copied too.
class CopyContext
{
public:
    /// `type` tells what the reference can hold.
    static Object* Remap(Object* target, const Type& type);
    static Object* Remap(Object* target, bool (*fits)(const Object&));
    static void SetCopy(Object& original, Object* copy);
};

/// How values of one C++ type are read from content, written, and copied. One instance for each type, from ValueTypeOf.
class ValueType
{
public:
    virtual ~ValueType() = default;
    /// Changes only what `data` holds. A value that does not fit is a fault, told to the context.
    virtual void Read(void* value, const DataNode& data, ReadContext& context) const = 0;
    virtual DataNode Write(const void* value) const = 0;
    virtual void Copy(void* to, const void* from) const = 0;
    /// Bytes of a value that a plain memory copy carries over; 0 when it needs Copy.
    virtual size_t PlainSize() const { return 0; }

    /// Records may want to hear before they are saved or copied.
    virtual bool HoldsRecords() const { return false; }
    virtual void BeforeSave([[maybe_unused]] void* value) const {}
};

template <typename T>
const ValueType& ValueTypeOf();

} // namespace engine
