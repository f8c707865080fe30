#pragma once

#include "engine/data/DataNode.h"

namespace pack
{

/// Resolves "from" inside a file: a record starts from the one before it in its list, "previous", or from one of those
/// that the file names under "records". Faults are a FormatError with file and place.
class Records
{
public:
    /// The "records" of the file that this one starts from, and its own, which may change and build on them.
    Records(engine::DataNode inherited, const engine::DataNode& own);

    const engine::DataNode& Named() const { return m_named; }
    /// Makes all records in a value whole, however deep they lie.
    void Complete(engine::DataNode& value) const { Complete(value, nullptr); }

private:
    void Complete(engine::DataNode& value, const engine::DataNode* previous) const;
    const engine::DataNode& Start(const engine::DataNode& from, const engine::DataNode* previous) const;

    engine::DataNode m_named;
};

} // namespace pack
