/*
 * Keeps results in files named by a hash of the code and inputs they came from, so that a change
 * leads to another name. Pack also stores the hashes of the files that a rule asked for, as these
 * are known only once it has run, and Load compares them before reuse. Make, Recall and Keep
 * handle plain bytes instead. Reading code can set m_isOutdated, which is not cleared again; from
 * then on results are still read and returned, but not written.
 */
#include "pack/Cache.h"

#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"

#include <algorithm>
#include <chrono>
#include <set>

using engine::DataNode;

namespace pack
{

namespace
{

std::string ReadFile(const std::filesystem::path& path)
{
    return engine::ReadWholeFile(path).value_or(std::string());
}

long long CodeFilesBelow(const std::filesystem::path& folder)
{
    // With the error code, a missing folder gives an empty range and counts as 0 instead of
    // throwing.
    std::error_code missing;
    const std::filesystem::recursive_directory_iterator all(folder, missing);
    return std::count_if(begin(all), end(all), [](const std::filesystem::directory_entry& entry) {
        return entry.path().extension() == ".cpp" || entry.path().extension() == ".h";
    });
}

std::string HashText(const std::string& text)
{
    return engine::ContentHashOf(std::as_bytes(std::span(text)));
}

} // namespace

// The tree is held by reference and must outlive the cache.
Cache::Cache(std::filesystem::path folder, std::filesystem::path code, const SourceTree& tree, const CodeRead& built)
    : m_folder(std::move(folder)), m_code(std::move(code)), m_built(built), m_tree(tree)
{
    std::filesystem::create_directories(m_folder);
    // Files that are gone have no time that would tell.
    m_isOutdated = CodeFilesBelow(m_code / "src/engine") + CodeFilesBelow(m_code / "tools/pack") != m_built.files;
}

std::vector<Packed> Cache::Pack(const Rule& rule, const Source& source)
{
    // Code is read before anything else here, because ReadCode may set m_isOutdated, which is
    // tested further down.
    const std::string code = HashText(ReadCode(m_code / "tools/pack/Rules.cpp") + CodeHash(rule.code));
    const std::filesystem::path kept = m_folder / HashText(code + source.File() + HashOf(source.File()));
    std::vector<Packed> packed;
    if (Load(kept, packed))
        return packed;

    std::set<std::string> inputs;
    // The rule reads through this function, which notes the name of every file asked for. A file
    // read in another way would not make the kept result stale when it changes.
    packed = rule.pack(source, [&](const std::string& file) {
        inputs.insert(file);
        return m_tree.Read(file);
    });
    if (m_isOutdated)
        return packed;

    DataNode data;
    DataNode& read = data.Set("inputs", DataNode::Map());
    for (const std::string& file : inputs)
        read.Append(file, HashOf(file));
    DataNode& made = data.Set("made", DataNode::List());
    // Load takes these three by position, so both must change together.
    for (const Packed& file : packed)
        made.Append(DataNode::List{file.ending, file.bytes, file.suffix});
    engine::WriteWholeFile(kept, engine::ToBinary(data));
    return packed;
}

// No lock is held while make runs, so two threads that ask for the same thing at once may both
// make it.
std::string Cache::Make(std::span<const std::string_view> code, const std::string& inputs,
                        const std::function<std::string()>& make)
{
    std::string bytes = Recall(code, inputs);
    if (!bytes.empty())
        return bytes;
    bytes = make();
    if (!bytes.empty())
        Keep(code, inputs, bytes);
    return bytes;
}

std::string Cache::Recall(std::span<const std::string_view> code, const std::string& inputs)
{
    return ReadFile(m_folder / HashText(CodeHash(code) + inputs));
}

void Cache::Keep(std::span<const std::string_view> code, const std::string& inputs, const std::string& bytes)
{
    // The name is worked out before the test, since CodeHash may be what finds the code to be
    // newer.
    const std::filesystem::path kept = m_folder / HashText(CodeHash(code) + inputs);
    if (!m_isOutdated)
        engine::WriteWholeFile(kept, std::as_bytes(std::span(bytes)));
}

// Adds to packed only when every input still has the hash it was stored with. A missing or empty
// file counts as nothing kept.
bool Cache::Load(const std::filesystem::path& kept, std::vector<Packed>& packed) const
{
    const std::string bytes = ReadFile(kept);
    if (bytes.empty())
        return false;
    DataNode data;
    try
    {
        data = engine::ParseBinary(std::as_bytes(std::span(bytes)));
    }
    catch (const std::exception&)
    {
        return false; // cut short by a full disk, perhaps
    }
    const DataNode::Map& inputs = data["inputs"].Entries();
    const bool isFresh = std::all_of(inputs.begin(), inputs.end(), [this](const DataNode::Entry& input) {
        return HashOf(input.key) == input.value.Text();
    });
    if (isFresh)
        for (const DataNode& file : data["made"].Items())
            packed.push_back({file.Items()[0].Text(), file.Items()[1].Text(), file.Items()[2].Text()});
    return isFresh;
}

std::string Cache::HashOf(const std::string& file) const
{
    return m_tree.Has(file) ? HashText(m_tree.Read(file)) : std::string();
}

std::string Cache::ReadCode(const std::filesystem::path& file)
{
    // The file clock may count from another epoch than the system clock, so its time is converted
    // before the comparison.
    const auto changed = std::chrono::file_clock::to_sys(std::filesystem::last_write_time(file)).time_since_epoch();
    if (changed > std::chrono::nanoseconds(m_built.time))
        m_isOutdated = true;
    return ReadFile(file);
}

// The lock is held during reading, so that one thread hashes a folder while others wait for the
// result.
std::string Cache::CodeHash(std::span<const std::string_view> folders)
{
    const std::scoped_lock lock(m_mutex);
    std::string all;
    for (const std::string_view folder : folders)
    {
        // Each folder is hashed once per cache, so later edits go unseen. The key is a view: the
        // text of the folder's name must outlive the cache.
        std::string& hash = m_codeHashes[folder];
        if (hash.empty())
        {
            // Directories are listed in no fixed order. The set sorts the paths, so that the same
            // code gives the same hash.
            std::set<std::filesystem::path> files;
            for (const auto& entry : std::filesystem::recursive_directory_iterator(m_code / folder))
                if (entry.is_regular_file())
                    files.insert(entry.path());
            std::string text;
            for (const std::filesystem::path& file : files)
                text += ReadCode(file);
            hash = HashText(text);
        }
        all += hash;
    }
    return all;
}

} // namespace pack
