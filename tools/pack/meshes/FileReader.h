#pragma once

#include "pack/meshes/Entry.h"
#include "pack/meshes/MeshBuilder.h"

#include <map>
#include <string>
#include <vector>

namespace pack
{

/// The JSON files that one model or clip is made of, each read once.
class FileReader
{
public:
    explicit FileReader(const ReadText& read) : m_read(read) {}

    /// `place` is told when there is no such file.
    const Json& Load(const std::string& path, const std::string& place);
    const std::vector<std::string>& Paths() const { return m_paths; }
    const ReadText& Source() const { return m_read; }

private:
    const ReadText& m_read;
    std::map<std::string, Json> m_files;
    std::vector<std::string> m_paths;
};

/// What `name` means in a file: a path from that file's folder.
std::string RelativePath(const std::string& file, const std::string& name);

/// Gives the scope a file's "values", replaced by those that the including place passes in `with`.
void ReadValues(const Json* values, const std::string& place, Scope& scope, const Scope& caller, const Json* with,
                const std::string& withPlace);
/// "formulas": { "height(x, z)": "…" }
void ReadFormulas(const Json* formulas, const std::string& place, Scope& scope);

} // namespace pack
