#pragma once

#include "engine/data/DataNode.h"
#include "pack/Source.h"

#include <string>
#include <string_view>
#include <vector>

namespace pack
{

/// Files that hold a part of some list, one item or several. They are no assets themselves.
inline constexpr std::string_view EntryEnding = "entry.json";

/// Lists that many people add to are folders. This puts in the place of each item `{ "allIn": "Folder" }` what lies in
/// and below that folder, by path: of an entry file its items, of any other file a reference. With `"by": "m_index"`
/// they are in the order of that number. Faults are a FormatError with file and place.
engine::DataNode GatherLists(engine::DataNode data, const std::string& bundle, const SourceTree& tree);

/// Likewise for a list of names: `{ "allIn": "Folder" }` stands for those of the files, `{ "allIn": "Folder", "as":
/// "m_icon" }` for what they hold there. Who holds none is passed over.
std::vector<std::string> GatherNames(const engine::DataNode& names, const std::string& bundle, const SourceTree& tree);

} // namespace pack
