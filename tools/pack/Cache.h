#pragma once

#include "pack/CodeRead.h"
#include "pack/Rules.h"

#include <atomic>
#include <filesystem>
#include <map>
#include <mutex>
#include <span>

namespace pack
{

/// Keeps what rules made, so that a build makes anew only what changed. Checkouts share the folder. A packer that is
/// older than the code beside it reads there, but keeps nothing: it would pass its work off as that of the new code.
class Cache
{
public:
    /// `code` is the root of the repository, where the rules' own sources lie.
    Cache(std::filesystem::path folder, std::filesystem::path code, const SourceTree& tree,
          const CodeRead& built = CodeOfThisBuild);

    /// From any thread.
    std::vector<Packed> Pack(const Rule& rule, const Source& source);
    /// For what is made of more than files: `inputs` says of what, `code` by which folders of the repository. An empty
    /// result is a failure, and not kept.
    std::string Make(std::span<const std::string_view> code, const std::string& inputs,
                     const std::function<std::string()>& make);
    /// Its two halves: what was kept last, empty if nothing was.
    std::string Recall(std::span<const std::string_view> code, const std::string& inputs);
    void Keep(std::span<const std::string_view> code, const std::string& inputs, const std::string& bytes);

private:
    std::string ReadCode(const std::filesystem::path& file);
    std::string CodeHash(std::span<const std::string_view> folders);
    std::string HashOf(const std::string& file) const; // of a source file; empty when it is gone
    bool Load(const std::filesystem::path& kept, std::vector<Packed>& packed) const;

    std::filesystem::path m_folder;
    std::filesystem::path m_code;
    CodeRead m_built;
    const SourceTree& m_tree;
    std::atomic<bool> m_isOutdated = false; // code has changed since this program was built
    std::mutex m_mutex;
    std::map<std::string_view, std::string> m_codeHashes; // by folder
};

} // namespace pack
