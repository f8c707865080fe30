#pragma once

#include "engine/data/DataNode.h"
#include "pack/Palette.h"
#include "pack/Source.h"

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace pack
{

class Records;

/// Resolves "from": an object, scene or data asset that starts from another and overrides parts of it becomes a whole
/// one, so the game never has to look for what it began with. Colours called by name become numbers.
class Templates
{
public:
    explicit Templates(const SourceTree& tree);

    /// Faults are a FormatError with file and place.
    engine::DataNode Resolve(const Source& source);
    /// Whether a file is only there for others to start from.
    bool IsPiece(const Source& source);

    /// What rules made: other templates may start from the objects, and refer to all.
    void AddMade(const Source& source, const std::string& suffix);
    void AddMade(const Source& source, engine::DataNode object);

private:
    const engine::DataNode& Original(const std::string& file);
    engine::DataNode ResolveFile(const Source& source);
    void ResolveAsset(engine::DataNode& asset, const Source& source, const engine::DataNode& ownRecords);
    void ResolveObject(engine::DataNode& object, const Source& source, const Records& records);
    std::optional<engine::DataNode> TakeStart(engine::DataNode& data, const Source& source);
    /// The whole of a file that others start from, which many do.
    const engine::DataNode& StartOf(const Source& original);
    engine::DataNode ResolveFrom(const engine::DataNode& from, const Source& source);
    void Qualify(engine::DataNode& data, const std::string& bundle) const;

    const SourceTree& m_tree;
    std::set<std::string> m_names;                       // "bundle:path" and "bundle:name" of all assets
    std::map<std::string, engine::DataNode> m_originals; // by file, as written
    std::map<std::string, engine::DataNode> m_made;      // by file without ending
    std::map<std::string, engine::DataNode> m_starts;    // by file, resolved
    std::vector<std::string> m_open;                     // files that are being resolved, against circles
    std::optional<Palette> m_palette;                    // read when first needed
};

} // namespace pack
