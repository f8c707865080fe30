#pragma once

#include "engine/data/DataNode.h"
#include "pack/Source.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace pack
{

/// Resolves "from": an object, scene or data asset that starts from another and overrides parts of it becomes a whole
/// one, so the game never has to look for what it began with.
///
/// Fields given anew replace those of the original, records field by field. Components are matched by type and children
/// by name, each the first that is left; what matches nothing is added.
class Templates
{
public:
    explicit Templates(const SourceTree& tree);

    /// Faults are a FormatError with file and place.
    engine::DataNode Resolve(const Source& source);

    /// What rules made: other templates may start from the objects, and refer to all.
    void AddMade(const Source& source, const std::string& suffix);
    void AddMade(const Source& source, engine::DataNode object);

private:
    const engine::DataNode& Original(const std::string& file);
    engine::DataNode ResolveAsset(const engine::DataNode& asset, const Source& source);
    engine::DataNode ResolveObject(const engine::DataNode& object, const Source& source);
    engine::DataNode ResolveFrom(const engine::DataNode& from, const Source& source);
    void Qualify(const engine::DataNode& data, const std::string& bundle) const;

    const SourceTree& m_tree;
    std::set<std::string> m_names;                       // "bundle:path" and "bundle:name" of all assets
    std::map<std::string, engine::DataNode> m_originals; // by file, as written
    std::map<std::string, engine::DataNode> m_made;      // by file without ending
    std::vector<std::string> m_open;                     // files that are being resolved, against circles
};

} // namespace pack
