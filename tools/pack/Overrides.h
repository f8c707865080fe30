#pragma once

#include "engine/data/DataNode.h"

#include <string>

namespace pack
{

/// `original` with what `change` says anew. Fields are replaced, records field by field, lists whole. Components are
/// matched by type and children by name, each the first that is left; what matches nothing is added. A child named by a
/// path has to be there.
engine::DataNode Merge(engine::DataNode original, const engine::DataNode& change);

/// The items of a list, to be changed where they lie: a list that is made anew no longer knows its place in the file.
engine::DataNode::List& ItemsToChange(engine::DataNode& list);

/// Throws a FormatError with the file and line of a value.
[[noreturn]] void FailAt(const engine::DataNode& at, const std::string& why);

} // namespace pack
