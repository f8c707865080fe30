#include "pack/Source.h"

#include "base/Errors.h"
#include "engine/assets/Folders.h"

#include <algorithm>

namespace pack
{

SourceTree::SourceTree(std::filesystem::path assets) : m_assets(std::move(assets))
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(m_assets))
    {
        const std::string file = entry.path().lexically_relative(m_assets).generic_string();
        const std::string name = entry.path().filename().string();
        const size_t slash = file.find('/');
        if (entry.is_directory() && slash == std::string::npos)
            m_bundles.insert(file);
        if (!entry.is_regular_file() || name.front() == '.' || slash == std::string::npos)
            continue;
        // "Walker.01.template.json" ends at its second last dot, "Skull.svg" at its last.
        size_t dot = file.rfind('.');
        if (file.ends_with(".json") && file.rfind('.', dot - 1) > file.rfind('/') &&
            file.rfind('.', dot - 1) != std::string::npos)
            dot = file.rfind('.', dot - 1);
        if (dot != std::string::npos && dot > file.rfind('/'))
            m_files.push_back({file.substr(0, slash), file.substr(slash + 1, dot - slash - 1), file.substr(dot + 1)});
    }
    for (const Source& source : m_files)
        m_names.insert(source.File());
    std::sort(m_files.begin(), m_files.end(), [](const Source& a, const Source& b) { return a.File() < b.File(); });
}

std::string SourceTree::Read(const std::string& file) const
{
    std::optional<std::string> text = engine::ReadWholeFile(m_assets / file);
    if (!text)
        throw base::FormatError(file + ": there is no such file");
    return *std::move(text);
}

} // namespace pack
