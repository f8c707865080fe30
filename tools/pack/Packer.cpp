/*
 * Turns a tree of source files into asset bundles, in memory first and on disk only at the end.
 * Rules make meshes, clips and the like on several threads, into one slot for each file; one
 * thread then adds the results and the other files to the bundles. Texts are gathered before the
 * fonts that hold their letters, and pictures are drawn after what they show has been added. The
 * engine then loads the bundles while another thread packs them. Errors in the log are counted
 * throughout, and a single one keeps the output from being written.
 */
#include "pack/Packer.h"

#include "base/Errors.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/AssetLoader.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/ContentNames.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"
#include "engine/data/Json.h"
#include "engine/log/Log.h"
#include "pack/Lists.h"
#include "pack/fonts/Fonts.h"
#include "pack/pictures/PictureSetup.h"
#include "pack/pictures/Pictures.h"

#include <algorithm>
#include <atomic>
#include <iterator>
#include <optional>
#include <sstream>
#include <utility>

using engine::DataNode;
using engine::Log;

namespace pack
{

namespace
{

constexpr const char* BundleFolder = "AssetBundles";
constexpr const char* ManifestName = "android"; // bundles are listed by platform, and the desktop plays the phones'
constexpr const char* ManagerName = "assetbundlemanager"; // found by a definition beside it, before any other
constexpr const char* DefinitionName = "assetbundlemanager-def";

// Bulk assets are added as plain bytes, so the checks and the search for dependencies must not
// read them as data.
bool IsBulk(std::string_view ending)
{
    const engine::Type* type = engine::AssetKinds::Find(ending);
    return type && type->IsOrDerivesFrom(engine::BulkAsset::StaticType());
}

// This holds for bulk endings too, since they have a kind as well. Who wants to read the data has
// to ask IsBulk besides.
bool IsDescribed(std::string_view ending)
{
    return ending == engine::AssetKinds::Data || ending == engine::AssetKinds::Template ||
           ending == engine::AssetKinds::Scene || engine::AssetKinds::Find(ending);
}

void WriteChanged(const std::filesystem::path& path, std::span<const std::byte> bytes)
{
    // When the old bytes are the same, the file is left alone and keeps its time of change.
    const std::optional<std::string> old = engine::ReadWholeFile(path);
    if (old && std::ranges::equal(std::as_bytes(std::span(*old)), bytes))
        return;
    // In a fresh output folder there is no folder for the bundles yet.
    std::filesystem::create_directories(path.parent_path());
    if (!engine::WriteWholeFile(path, bytes))
        throw base::InvalidOperationError(path.string() + " cannot be written");
}

} // namespace

// The members are built in the order of their declaration: the settings are moved first, so the
// others read m_settings and not the emptied parameter, and the tree stands before the templates
// and the cache that are given it.
Packer::Packer(PackSettings settings)
    : m_settings(std::move(settings)), m_tree(m_settings.assets), m_templates(m_tree),
      m_cache(m_settings.cache, m_settings.code, m_tree)
{
    // Slot i belongs to file i of the tree. The size stays fixed from here on, so threads can fill
    // different slots without a lock.
    m_made.resize(m_tree.Files().size());
    RegisterPictureTypes();
    // What the game would complain about when it loads its content counts as much as what is found here.
    m_listener = engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
        // Adds one for a line of type Error or above. Lines may come from any thread, which is why
        // the count is atomic.
        m_faults += line.type >= engine::LogType::Error;
    });
}

Packer::~Packer()
{
    // The listener holds a pointer to this packer and must be gone before the members are.
    engine::Log::RemoveListener(m_listener);
}

bool Packer::Run()
{
    RunRules(Sense::Sight);
    // The built-in bundle has to exist even if no file lies in it, because Check looks it up and
    // uses it without asking.
    BundleOf(std::string(engine::AssetBundle::BuiltIn));
    for (const std::string& bundle : m_tree.Bundles())
        BundleOf(bundle);
    AddAllMade(); // templates may start from it
    for (const Source& source : m_tree.Files())
        try
        {
            // Files with a rule came in through AddAllMade already; here only the others are
            // taken.
            if (!FindRule(source.ending))
                AddWritten(source);
        }
        catch (const base::Error& error)
        {
            // Logging also counts the fault. The loop goes on, so one run reports the faults of
            // many files.
            Log::Error(error.what());
        }
    AddStringTables();
    AddFonts();
    {
        // Few threads draw, and no picture needs a sound.
        const std::jthread sounds([this] { RunRules(Sense::Hearing); });
        // The thread for the sounds fills only its slots in m_made, which the pictures do not
        // touch. It is joined at the closing brace, before the slots are emptied below.
        AddPictures();
    }
    // The first call left the slots empty, so this one brings just the sounds.
    AddAllMade();
    {
        // Only one thread can make the game's objects, and packing takes the others about as long.
        const std::jthread packing([this] {
            // With a fault known by now nothing will be written, so packing would be wasted. A
            // fault that Check finds later still stops Write.
            if (m_faults == 0)
                PackBundles();
        });
        // The packing is joined at the closing brace, so m_packed is complete when Write reads it.
        Check();
    }
    if (m_faults == 0)
        Write();
    return m_faults == 0;
}

SourceBundle& Packer::BundleOf(const std::string& name)
{
    // For a new name this makes an empty pointer, which is filled at once. The bundle itself stays
    // where it is when others are added.
    std::shared_ptr<SourceBundle>& bundle = m_bundles[name];
    if (!bundle)
        bundle = std::make_shared<SourceBundle>(name);
    return *bundle;
}

/// Meshes, pictures and sounds take time, and each stands alone.
void Packer::RunRules(Sense sense)
{
    SideBySide(m_made.size(), [this, sense](size_t i) {
        const Rule* rule = FindRule(m_tree.Files()[i].ending);
        // Both sides are compared as truths: "sound.json" is taken when hearing is asked for, and
        // the ending of any other rule when sight is.
        if (rule && (rule->ending == "sound.json") == (sense == Sense::Hearing))
            try
            {
                m_made[i].files = m_cache.Pack(*rule, m_tree.Files()[i]);
            }
            catch (const std::exception& error)
            {
                // The fault is kept and not logged here, so that AddMade reports faults in the
                // order of the files, whichever thread was first.
                m_made[i].fault = error.what();
            }
    });
}

// Returns when all work is done, as the threads are joined at the end. Work must catch what it
// throws: an exception that leaves a thread ends the program.
void Packer::SideBySide(size_t count, const std::function<void(size_t)>& work) const
{
    // Declared before the threads, so it outlives them.
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < m_settings.threads; ++thread)
        threads.emplace_back([&] {
            // Taking a number and raising the counter is one step, so no number is done twice.
            // With a count of 3 and two threads the counter ends at 5: three numbers were used,
            // and each thread took one more to see that it was finished.
            for (size_t i = next++; i < count; i = next++)
                work(i);
        });
}

template <typename Content>
void Packer::Add(const Source& source, const std::string& file, Content content)
{
    // An existing entry is not replaced, so the first file keeps its place and the message can
    // name both.
    const auto [origin, isNew] = m_origins.emplace(source.bundle + '/' + file, source.File());
    if (isNew)
        BundleOf(source.bundle).Add(file, std::move(content));
    else
        Log::Error(source.File() + ": " + origin->second + " makes a '" + file + "' too");
}

void Packer::AddMade(const Source& source, Made made)
{
    if (!made.fault.empty())
        Log::Error(made.fault);
    for (Packed& packed : made.files)
    {
        // The path "Walker01" with the suffix "_LOD1" and the ending "mesh" gives
        // "Walker01_LOD1.mesh".
        const std::string file = source.path + packed.suffix + '.' + packed.ending;
        m_templates.AddMade(source, packed.suffix);
        if (packed.ending != engine::AssetKinds::Template)
        {
            Add(source, file, std::move(packed.bytes));
            continue;
        }
        // Made templates come as bytes but are needed as data, both by the templates that start
        // from them and by the bundle.
        DataNode object = engine::ParseBinary(std::as_bytes(std::span(packed.bytes)));
        // This has to come before the next line, which moves the object away.
        m_templates.AddMade(source, object);
        Add(source, file, std::move(object));
    }
}

void Packer::AddWritten(const Source& source)
{
    const std::string_view ending = source.ending;
    // Five is the length of ".json": "asset.json" is of the kind "asset". Without that end the
    // kind equals the ending, which the test for described files below relies on.
    const std::string_view kind = ending.ends_with(".json") ? ending.substr(0, ending.size() - 5) : ending;
    const std::string file = source.path + '.' + std::string(kind);
    if (ending == EntryEnding)
        return;
    if (ending == TextsEnding)
        m_texts.Add(source.File(), m_tree.Read(source.File()));
    else if (ending == "font.json")
        m_fonts.push_back(source);
    else if (kind != ending && IsDescribed(kind))
    {
        // Pieces are resolved like the rest, but they do not go into a bundle.
        DataNode resolved = m_templates.Resolve(source);
        if (!m_templates.IsPiece(source))
            Add(source, file, std::move(resolved));
    }
    else if (ending == "picture.json")
    {
        if (!m_templates.IsPiece(source))
            m_pictures.push_back({source, m_templates.Resolve(source)});
    }
    else if (IsBulk(ending))
        Add(source, file, m_tree.Read(source.File()));
    else
        Log::Error(source.File() + ": nothing is known about files that end in ." + source.ending);
}

void Packer::AddAllMade()
{
    // Taking a slot's content leaves it empty, and an empty slot adds nothing. So this may run
    // twice, and files without a rule do no harm.
    for (size_t i = 0; i < m_made.size(); ++i)
        AddMade(m_tree.Files()[i], std::exchange(m_made[i], {}));
}

void Packer::AddStringTables()
{
    for (auto& [language, table] : m_texts.Tables())
    {
        // A table comes from many files, so this source with a star stands for them all when a
        // clash is reported.
        const Source all{std::string(engine::AssetBundle::BuiltIn), "Localisation/*", std::string(TextsEnding)};
        Add(all, "Localisation/strings_" + language + ".asset", std::move(table));
    }
}

/// They hold the letters of the texts.
void Packer::AddFonts()
{
    // Threads fill only their own slot; the bundles are changed after they have been joined.
    std::vector<Made> made(m_fonts.size());
    SideBySide(m_fonts.size(), [&](size_t i) {
        try
        {
            made[i].files = {{"font", PackFont(m_fonts[i], m_tree.Read(m_fonts[i].File()), m_texts, m_cache)}};
        }
        catch (const std::exception& error)
        {
            made[i].fault = error.what();
        }
    });
    for (size_t i = 0; i < made.size(); ++i)
        AddMade(m_fonts[i], made[i]);
}

/// They show what all other files became.
void Packer::AddPictures()
{
    // The results stand in the order of m_pictures, and an empty one means that there is no file
    // to add.
    std::vector<std::string> files = PackPictures(m_pictures, m_bundles, m_cache);
    for (size_t i = 0; i < files.size(); ++i)
        if (!files[i].empty())
            Add(m_pictures[i].source, m_pictures[i].source.path + ".png", std::move(files[i]));
}

// Lets the engine load everything, so that its own complaints reach the listener, and then looks
// for faults in names, tags and references.
void Packer::Check()
{
    std::vector<engine::AssetBundle*> loaded;
    // All bundles are loaded before the content of any, since assets may refer to another bundle.
    for (const auto& [name, bundle] : m_bundles)
        loaded.push_back(engine::AssetBundle::Load(bundle));
    // Names come first: they say what layers and tags there are.
    engine::AssetBundle* resources = engine::AssetBundle::Find(engine::AssetBundle::BuiltIn);
    // These two tags are valid even when the content names none.
    m_tags = {"Untagged", "MainCamera"};
    if (resources->Contains(engine::ContentNames::File))
        for (const std::string& tag : resources->Load<engine::ContentNames>(engine::ContentNames::File)->Tags())
            m_tags.insert(tag);

    for (engine::AssetBundle* bundle : loaded)
    {
        bundle->LoadAll<engine::Object>();
        const SourceBundle& source = *m_bundles[bundle->Name()];
        for (size_t entry = 0; entry < source.Entries().size(); ++entry)
        {
            const std::string& ending = source.Entries()[entry].ending;
            if (ending == engine::AssetKinds::Scene)
                bundle->LoadScene(source.Entries()[entry].path);
            // Bulk assets hold no data to walk through; CheckBulk reads them below.
            if (!IsDescribed(ending) || IsBulk(ending))
                continue;
            const DataNode data = source.ReadData(entry);
            // A template is itself an object, while a scene keeps its objects in a list.
            if (ending == engine::AssetKinds::Template)
                CheckNames(data);
            for (const DataNode& root : data["objects"].Items())
                CheckNames(root);
            CheckBundledReferences(data);
        }
    }
    // This asks the loaded bundles for their assets, so it has to come before they are unloaded.
    CheckBulk();
    for (engine::AssetBundle* bundle : loaded)
        bundle->Unload(true);
}

/// Pixels, vertices and samples take long to read, and each stands alone: what was sound once is not read again.
void Packer::CheckBulk()
{
    std::vector<engine::BulkAsset*> assets;
    for (engine::AssetBundle* bundle : engine::AssetBundle::All())
        for (engine::BulkAsset* asset : bundle->LoadAll<engine::BulkAsset>())
            assets.push_back(asset);

    // Keep below must be given the same readers and name, or the next run would not find the
    // marks.
    constexpr std::string_view readers[] = {"src/engine"};
    std::istringstream earlier(m_cache.Recall(readers, "sound assets"));
    // The text is split at white space, one mark to a word. An empty text gives an empty set, and
    // then every asset is read.
    const std::set<std::string> known{std::istream_iterator<std::string>(earlier), {}};
    std::vector<std::string> marks(assets.size());
    SideBySide(assets.size(), [&](size_t i) {
        // The type is part of the mark, so the same bytes under another type count as new.
        marks[i] = assets[i]->GetType().Name() + engine::ContentHashOf(assets[i]->ReadFile());
        if (!known.contains(marks[i]))
            assets[i]->Need();
    });
    // Built from the present assets alone, so marks of assets that are gone are dropped.
    const std::set<std::string> sound(marks.begin(), marks.end());
    // The count does not tell which asset a fault belongs to, so after any fault no mark is kept.
    // Equal sets need no writing.
    if (m_faults > 0 || sound == known)
        return;
    std::ostringstream now;
    std::ranges::copy(sound, std::ostream_iterator<std::string>(now, "\n"));
    m_cache.Keep(readers, "sound assets", now.str());
}

void Packer::CheckNames(const DataNode& object)
{
    if (object["name"].Text().empty())
        Log::Error(object.Place() + ": an object needs a name");
    // MergeAtPath removes the name of a change once it has found the child. A name like
    // "Panel/Title" that is still here was therefore never merged into anything.
    if (const DataNode& name = object["name"]; name.Text().find('/') != std::string::npos)
        Log::Error(name.Place() + ": '" + name.Text() + "' is a path, but no \"from\" brings children to change here");
    const DataNode& tag = object["tag"];
    // An object without a tag passes.
    if (tag.IsText() && !m_tags.contains(tag.Text()))
        Log::Error(tag.Place() + ": unknown tag '" + tag.Text() + "'");
    for (const DataNode& child : object["children"].Items())
        CheckNames(child);
}

/// Much content names assets that are loaded later, by bundle and path.
void Packer::CheckBundledReferences(const DataNode& data)
{
    const std::string& name = data["m_bundle"].Text();
    const DataNode& path = data["m_assetPath"];
    // Only a record with both fields filled is a reference; one that is half filled passes.
    if (!name.empty() && !path.Text().empty())
    {
        const auto bundle = m_bundles.find(name);
        if (bundle == m_bundles.end() || bundle->second->Find(path.Text()).empty())
            Log::Error(path.Place() + ": the bundle " + name + " has no '" + path.Text() + "'");
    }
    for (const DataNode& item : data.Items())
        CheckBundledReferences(item);
    for (const DataNode::Entry& entry : data.Entries())
        CheckBundledReferences(entry.value);
}

void Packer::PackBundles()
{
    std::vector<std::pair<const SourceBundle*, PackedBundle*>> bundles;
    // The entries of m_packed are made here, on one thread, because a map must not grow while
    // others use it. Pointers to them stay valid, as a map does not move its entries.
    for (const auto& [name, bundle] : m_bundles)
        bundles.emplace_back(bundle.get(), &m_packed[name]);
    SideBySide(bundles.size(), [&](size_t i) {
        const auto& [source, packed] = bundles[i];
        for (size_t entry = 0; entry < source->Entries().size(); ++entry)
            if (const std::string& ending = source->Entries()[entry].ending; IsDescribed(ending) && !IsBulk(ending))
                CollectDependencies(source->ReadData(entry), packed->direct);
    });
    // A second round, because AllDependencies follows the direct dependencies of other bundles
    // too, and those are complete only when the first round has ended.
    SideBySide(bundles.size(), [&](size_t i) {
        const auto& [source, packed] = bundles[i];
        packed->dependencies = AllDependencies(source->Name());
        packed->file = source->Write(packed->dependencies, FileOf(source->Name()));
    });
}

void Packer::CollectDependencies(const DataNode& data, std::set<std::string>& found) const
{
    const std::string& text = data.Text();
    const size_t colon = text.find(':');
    // Only what stands before the first colon counts, and only if a bundle bears that name.
    // "@:MeshRenderer#1" gives "@" and is passed over, as is ordinary text with a colon.
    if (colon != std::string::npos && m_bundles.contains(text.substr(0, colon)))
        found.insert(text.substr(0, colon));
    for (const DataNode& item : data.Items())
        CollectDependencies(item, found);
    for (const DataNode::Entry& entry : data.Entries())
        CollectDependencies(entry.value, found);
}

std::set<std::string> Packer::AllDependencies(const std::string& bundle) const
{
    std::set<std::string> all;
    // Follows names until no new one turns up. If a needs b, b needs c and c needs a, then b, c
    // and a are found in turn; a leads only to b, which is known, and the search ends with b and c
    // once a is erased.
    std::vector<std::string> open = {bundle};
    while (!open.empty())
    {
        const auto next = m_packed.find(open.back());
        open.pop_back();
        if (next != m_packed.end())
            for (const std::string& dependency : next->second.direct)
                // The built-in resources are always there; what their scenes need is no concern of others.
                if (dependency != engine::AssetBundle::BuiltIn && all.insert(dependency).second)
                    open.push_back(dependency);
    }
    // A ring of bundles leads back to its start, and a bundle must not depend on itself.
    all.erase(bundle);
    return all;
}

void Packer::Write() const
{
    DataNode manifest;
    manifest.Set("type", "AssetBundleManifest");
    DataNode& list = manifest.Set("bundles", DataNode::Map());
    // Names that may stay in the bundle folder; whatever else lies there is removed at the end.
    std::set<std::string> current = {ManifestName, DefinitionName};
    for (const auto& [name, packed] : m_packed)
    {
        DataNode description = WriteBundle(name, packed);
        // The built-in bundle is written, but it lies outside the bundle folder and is not listed.
        if (name == engine::AssetBundle::BuiltIn)
            continue;
        list.Append(name, std::move(description));
        current.insert(name);
    }
    // The manifest is packed as a bundle of its own, with a single asset and no dependencies.
    SourceBundle all(ManifestName);
    all.Add("AssetBundleManifest.asset", std::move(manifest));
    // This also makes sure that the folder exists, which the loop below needs.
    WriteChanged(FileOf(ManifestName), all.Write({}, FileOf(ManifestName)).bytes);

    for (const auto& file : std::filesystem::directory_iterator(m_settings.output / BundleFolder))
        if (!current.contains(file.path().filename()))
            std::filesystem::remove(file.path());
}

/// Gives what the manifest says of it.
DataNode Packer::WriteBundle(const std::string& name, const PackedBundle& packed) const
{
    WriteChanged(FileOf(name), packed.file.bytes);
    const auto checksum = int64_t(engine::Checksum(packed.file.bytes));
    // The hash and checksum of this bundle stand in a file beside it as well as in the manifest.
    if (name == ManagerName)
    {
        DataNode definition;
        definition.Set("URL", "");
        definition.Set("CRC", checksum);
        definition.Set("m_hash", packed.file.contentHash);
        const std::string text = engine::ToJson(definition);
        WriteChanged(FileOf(DefinitionName), std::as_bytes(std::span(text)));
    }
    DataNode description;
    description.Set("hash", packed.file.contentHash);
    description.Set("checksum", checksum);
    // A set is sorted, so equal dependencies are listed in equal order and an unchanged manifest
    // is not written anew.
    description.Set("dependencies", DataNode::List(packed.dependencies.begin(), packed.dependencies.end()));
    return description;
}

std::filesystem::path Packer::FileOf(const std::string& bundle) const
{
    // An empty folder name adds no level, so the built-in bundle lies directly in the output.
    return m_settings.output / (bundle == engine::AssetBundle::BuiltIn ? "" : BundleFolder) / bundle;
}

} // namespace pack
