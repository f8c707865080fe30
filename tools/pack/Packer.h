#pragma once

#include "engine/data/DataNode.h"
#include "pack/Cache.h"
#include "pack/SourceBundle.h"
#include "pack/Templates.h"
#include "pack/Texts.h"
#include "pack/pictures/StudioContent.h"

#include <atomic>
#include <filesystem>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <thread>
#include <vector>

namespace pack
{

struct PackSettings
{
    std::filesystem::path assets; // the authors' files
    std::filesystem::path output; // gets "resources" and "AssetBundles/<name>"
    std::filesystem::path cache;
    std::filesystem::path code; // the repository
    int threads = static_cast<int>(std::thread::hardware_concurrency());
};

/// Packs all content. What the game could not read is refused: every fault goes to the log with its file and place.
class Packer
{
public:
    explicit Packer(PackSettings settings);
    ~Packer();

    /// False when there were faults; then nothing is written.
    bool Run();

private:
    struct Made
    {
        std::vector<Packed> files;
        std::string fault;
    };
    struct PackedBundle
    {
        std::set<std::string> direct; // bundles that its own files name
        std::set<std::string> dependencies;
        SourceBundle::Written file;
    };

    /// Does the work for each number below the count, in any order.
    void SideBySide(size_t count, const std::function<void(size_t)>& work) const;
    enum class Sense
    {
        Sight,
        Hearing,
    };
    /// Makes what players see, or hear.
    void RunRules(Sense sense);
    void AddAllMade();
    SourceBundle& BundleOf(const std::string& name);
    void AddMade(const Source& source, Made made);
    void AddWritten(const Source& source);
    void AddStringTables();
    void AddFonts();
    void AddPictures();
    template <typename Content>
    void Add(const Source& source, const std::string& file, Content content);
    void Check();
    void CheckBulk();
    void CheckNames(const engine::DataNode& object);
    void CheckBundledReferences(const engine::DataNode& data);
    /// So far only in memory.
    void PackBundles();
    void CollectDependencies(const engine::DataNode& data, std::set<std::string>& found) const;
    std::set<std::string> AllDependencies(const std::string& bundle) const;
    void Write() const;
    engine::DataNode WriteBundle(const std::string& name, const PackedBundle& packed) const;
    std::filesystem::path FileOf(const std::string& bundle) const;

    PackSettings m_settings;
    SourceTree m_tree;
    Templates m_templates;
    StringTables m_texts;
    Cache m_cache;
    std::vector<Made> m_made; // by file of the tree
    std::vector<PictureRecipe> m_pictures;
    std::vector<Source> m_fonts;
    SourceBundles m_bundles;
    std::map<std::string, PackedBundle> m_packed;
    std::map<std::string, std::string> m_origins; // packed files and what they came from
    std::set<std::string> m_tags;
    std::atomic<int> m_faults = 0;
    int m_listener = 0;
};

} // namespace pack
