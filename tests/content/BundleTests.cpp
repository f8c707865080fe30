/*
 * Writes real bundle files into a temporary folder, starts an engine on them and takes the bundle
 * manager, the references to bundled assets and the two scopes through loading and release. The
 * fixture's constructor prepares files and engine; a test then calls Initialise, without which
 * there is no manager, and steps the engine until the asynchronous work is over. Requests and
 * holds are counted, so a test has to keep track of how often it asked before it can say what a
 * release does. The manager and the table of references are reached through static calls, which is
 * why the fixture cleans up after every test.
 */
#include "Make.h"
#include "base/Errors.h"
#include "content/bundles/AssetBundleLoader.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/AssetBundlePreloadScope.h"
#include "content/bundles/BundleResourceFieldScope.h"
#include "content/bundles/BundledObject.h"
#include "content/companions/CompanionSkills.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"

#include <filesystem>
#include <fstream>
#include <optional>
#include <unistd.h>

using namespace testing;
using engine::AssetBundle;

namespace
{

using SkillsResource = BundledObjectOf<CompanionSkills>;

/// A game with the bundles "menu", which needs "common", and "large", which is read into memory; "lost" is in the list
/// but nowhere else.
class BundleTest : public Test
{
protected:
    BundleTest()
    {
        // The JSON written below names these three types in its "type" entries, so they are
        // registered before the engine reads any of it.
        engine::TypeRegistry::Add<AssetBundleManager, CompanionSkills, engine::AssetBundleManifest>();
        // Bundles without an entry here, such as "menu", get the defaults.
        // IsLookedForWhereItsDistributionSays relies on the 9 and on "pack".
        Write("assetbundlemanager", "AssetBundleManager", R"({"type": "AssetBundleManager", "m_assetBundles": [
            {"AssetBundleName": "large", "LoadInMemory": true},
            {"AssetBundleName": "remote", "m_androidDistributionMethod": "Remote", "CRC": 9},
            {"AssetBundleName": "later", "m_androidDistributionMethod": "AP_OnDemand", "NativeBundleName": "pack"}]})");
        // "broken" has a file of its own but depends on "lost", which has neither an entry nor a
        // file, so it cannot become ready until a test writes "lost".
        Write("android", "AssetBundleManifest", R"({"type": "AssetBundleManifest", "bundles": {
            "menu": {"hash": "11", "dependencies": ["common"]}, "common": {"hash": "22"}, "large": {"hash": "33"},
            "broken": {"hash": "44", "dependencies": ["lost"]}}})");
        for (const char* bundle : {"menu", "common", "large", "broken"})
            Write(bundle, "Skills/All", R"({"type": "CompanionSkills", "m_skills": [{"m_id": 3}],
                "subAssets": {"Cats": {"type": "CompanionSkills"}}})");
        // An ofstream creates no folders, so this has to follow a Write, which does. The stream is
        // a temporary and closes the file at the end of the statement, before the engine starts.
        std::ofstream(m_folder / "AssetBundles/assetbundlemanager-def") << R"({"URL": "", "CRC": 0, "m_hash": "55"})";
        engine::EngineSettings settings;
        settings.contentFolder = m_folder.string();
        // The engine starts only once its files lie in place. The optional allows this late start
        // and the early end in the destructor.
        m_engine.emplace(settings);
        m_host = engine::SceneObject::Create("Host")->AddComponent<AssetBundleLoader>();
    }
    // The order matters: references are dropped while the engine still exists, and the engine goes
    // before its files. Left to itself, m_engine would be destroyed after this body, when the
    // folder is already gone.
    ~BundleTest() override
    {
        // Most tests name the same "Skills/All" in "menu"; without this, the counts of one would
        // show up in the next.
        BundledObject::ClearReferences();
        m_engine.reset();
        std::filesystem::remove_all(m_folder);
    }

    // Starts the manager and waits for it. To be called before Load or any use of the instance,
    // which stays null when starting fails.
    AssetBundleManager& Initialise()
    {
        const auto ready = AssetBundleManager::Initialise();
        // The operation is a parameter taken by value, so the coroutine frame holds its own copy
        // while it is suspended and needs no capture of the lambda.
        Finish([](auto operation) -> engine::Routine { co_await operation; }(ready));
        EXPECT_TRUE(ready->Data());
        return *AssetBundleManager::Instance();
    }
    /// Runs the game until the routine, or whatever else, is over.
    void Finish(engine::Routine routine)
    {
        const engine::RoutineHandle handle = m_host->StartRoutine(std::move(routine));
        Until([handle] { return !handle.Running(); });
    }
    // Gives up after 100000 frames of 0.02 s, about 2000 s of game time, so that a load that hangs
    // fails the test instead of blocking it. The condition is asked before each step and once more
    // at the end, so it must bear repeated calls. The ASSERT leaves only this function; the
    // calling test goes on.
    void Until(const std::function<bool()>& isOver)
    {
        for (int frame = 0; frame < 100000 && !isOver(); ++frame)
            m_engine->Step(0.02f);
        ASSERT_TRUE(isOver());
    }
    // Adds one request, to be matched by one UnloadAssetBundle, and waits until nothing the bundle
    // needs is still downloading. That says nothing of success: "broken" gets through here as
    // well.
    void Load(const std::string& bundle)
    {
        AssetBundleManager& manager = *AssetBundleManager::Instance();
        manager.LoadAssetBundle(bundle);
        Until([&] { return manager.GetDownloadingBundleDependencies(bundle).empty(); });
    }

    void Write(const std::string& bundle, const std::string& asset, std::string_view json)
    {
        engine::BundleWriter writer(bundle, {});
        writer.Add(asset + ".asset", engine::ParseJson(json, asset));
        // Only "menu" carries a scene, with a single root object, for BringsScenes.
        if (bundle == "menu")
            writer.Add("Scenes/Hills.scene", engine::ParseJson(R"({"objects": [{"name": "Tree"}]})", "Hills"));
        const std::vector<std::byte> bytes = writer.Finish();
        std::filesystem::create_directories(m_folder / "AssetBundles");
        // Binary mode keeps the bytes from being altered as line ends on platforms that do so.
        std::ofstream(m_folder / "AssetBundles" / bundle, std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    }

    // The process id keeps test runs that go on side by side apart. Tests within one process share
    // the path, so each must leave it removed.
    std::filesystem::path m_folder =
        std::filesystem::temp_directory_path() / ("cold-mile-bundles-" + std::to_string(getpid()));
    std::optional<engine::Engine> m_engine;
    engine::Component* m_host = nullptr;
};

TEST_F(BundleTest, StaysLoadedAsLongAsSomebodyAskedForIt)
{
    AssetBundleManager& manager = Initialise();
    manager.LoadAssetBundle("menu");
    EXPECT_TRUE(manager.IsAssetBundleLoadingOrLoaded("common")) << "what it depends on comes along";
    // No frame has run since the request, so the bundle cannot be there yet.
    EXPECT_EQ(manager.GetLoadedAssetBundle("menu"), nullptr);
    // This is the second request for "menu", so two releases are needed below.
    Load("menu"); // while it is on its way
    EXPECT_NE(manager.GetLoadedAssetBundle("menu"), nullptr);

    // A Ref does not keep the asset alive: it turns empty when the bundle goes.
    const engine::Ref<CompanionSkills> skills = manager.LoadAsset<CompanionSkills>("menu", "Skills/All");
    ASSERT_TRUE(skills);
    EXPECT_EQ(manager.LoadAsset<CompanionSkills>("menu", "Skills/All", "Cats")->Name(), "Cats");
    // An unknown sub-asset gives null, not the main asset in its place.
    EXPECT_EQ(manager.LoadAsset<CompanionSkills>("menu", "Skills/All", "Dogs"), nullptr);

    // Two requests less one leaves one, so the asset stays. The second release brings the count to
    // zero and takes "common" along, which was there only for "menu".
    manager.UnloadAssetBundle("menu");
    EXPECT_TRUE(skills);
    manager.UnloadAssetBundle("menu");
    EXPECT_FALSE(skills);
    EXPECT_FALSE(manager.IsAssetBundleDownloadedAndLoaded("common"));
    manager.UnloadAssetBundle("menu"); // once too often is harmless
    EXPECT_EQ(manager.LoadAsset<CompanionSkills>("menu", "Skills/All"), nullptr);
}

TEST_F(BundleTest, IsNotReadyWithoutWhatItDependsOnAndRecovers)
{
    AssetBundleManager& manager = Initialise();
    Load("broken");
    std::string error;
    // The file of "broken" itself is fine; it is withheld because its dependency failed, and the
    // message names that dependency.
    EXPECT_EQ(manager.GetLoadedAssetBundle("broken", &error), nullptr);
    EXPECT_THAT(error, HasSubstr("Failed downloading bundle lost from"));
    // Loading from a bundle that failed must still come to an end, with null as its result, or
    // whoever waits for it would wait forever.
    const auto operation = manager.LoadAssetAsync("broken", "Skills/All", "", CompanionSkills::StaticType());
    Until([&] { return operation->Done(); });
    EXPECT_EQ(operation->GetAsset<CompanionSkills>(), nullptr);

    Write("lost", "Skills/All", R"({"type": "CompanionSkills"})");
    // "broken" is not asked for again. Its first request still stands, and it becomes available as
    // soon as "lost" has arrived.
    Load("lost");
    // Emptied first, since the text of the earlier failure would otherwise still be in it and
    // spoil the check.
    error.clear();
    EXPECT_NE(manager.GetLoadedAssetBundle("broken", &error), nullptr);
    EXPECT_EQ(error, "");
}

TEST_F(BundleTest, MayBeReleasedOnItsWay)
{
    AssetBundleManager& manager = Initialise();
    manager.LoadAssetBundle("menu");
    // The release comes before any frame has run, while the download is still under way.
    manager.UnloadAssetBundle("menu");
    manager.PrefetchAssetBundle("large");
    // A request for "common" in its own right, independent of the one that came with "menu".
    Load("common");
    Until([&] { return !manager.IsAssetBundleLoadingOrLoaded("menu"); });
    Until([&] { return !manager.IsAssetBundleLoadingOrLoaded("large"); });
    EXPECT_EQ(AssetBundle::Find("menu"), nullptr);
    EXPECT_EQ(AssetBundle::Find("large"), nullptr) << "a prefetch stays nowhere but in the cache";

    // "menu" has no request left, so this release must not be passed on to "common", which would
    // lose the one it got from Load.
    manager.UnloadAssetBundle("menu"); // once too often takes nothing from those who need the same
    EXPECT_TRUE(manager.IsAssetBundleDownloadedAndLoaded("common"));
}

TEST_F(BundleTest, BringsScenes)
{
    AssetBundleManager& manager = Initialise();
    // Nobody has asked for the bundle yet, so there is no operation at all, rather than one that
    // fails later.
    EXPECT_EQ(manager.LoadLevelAsync("menu", "Hills", engine::LoadMode::Additive), nullptr);
    manager.LoadAssetBundle("menu");
    // Called before the bundle has arrived: a request under way is enough, and the operation waits
    // for it.
    const auto operation = manager.LoadLevelAsync("menu", "Hills", engine::LoadMode::Additive);
    ASSERT_NE(operation, nullptr);
    Until([&] { return operation->Done(); });
    ASSERT_NE(engine::Scenes::Find("Hills"), nullptr);
    EXPECT_EQ(engine::Scenes::Find("Hills")->Roots()[0]->Name(), "Tree");
}

TEST_F(BundleTest, AnAssetIsKnownByTheNamesOfContentOldSavesAndTheBackend)
{
    Initialise();
    Load("menu");
    const auto* skills = AssetBundleManager::Instance()->LoadAsset<CompanionSkills>("menu:Skills/All");
    ASSERT_NE(skills, nullptr);
    // The short name, a full path with folder and extension, and an object with two fields all
    // have to lead to the very same asset, not to a copy.
    for (const char* json : {R"("menu:Skills/All")", R"("menu:Assets/NotResources/Skills/All.asset")",
                             R"({"m_bundle": "menu", "m_assetPath": "Assets/NotResources/Skills/All.asset"})"})
    {
        auto resource = engine::FromJson<SkillsResource>(json);
        EXPECT_EQ(resource.Load(false), skills) << json;
    }
    // A missing asset in a loaded bundle and a bundle that is not loaded both give null.
    EXPECT_EQ(engine::Assets::Find<CompanionSkills>("menu:Skills/None"), nullptr);
    EXPECT_EQ(engine::Assets::Find<CompanionSkills>("lost:Skills/All"), nullptr);
}

TEST_F(BundleTest, GivesNothingBeforeItIsOpen)
{
    auto skills = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    EXPECT_EQ(skills.Load(true), nullptr);
    // Initialise was not called, so there is no manager to load from. The routine must end all the
    // same and leave no loading mark behind.
    Finish(skills.LoadAsync());
    EXPECT_FALSE(skills.GetRefCount().IsLoading);
    // Unlike the references, which quietly give null, a direct request throws.
    EXPECT_THROW(AssetBundleManager::Instance()->LoadAssetBundle("menu"), base::Error);
}

TEST_F(BundleTest, MayBeReadIntoMemoryAsAWhole)
{
    AssetBundleManager& manager = Initialise();
    EXPECT_TRUE(manager.GetAssetBundleURL("large", "33").isInMemory);
    Load("large");
    // The last part of the name is enough to find "Skills/All".
    EXPECT_NE(manager.LoadAsset<CompanionSkills>("large", "All"), nullptr);
}

TEST_F(BundleTest, IsLookedForWhereItsDistributionSays)
{
    const AssetBundleManager& manager = Initialise();
    const std::string local = (m_folder / "AssetBundles/").string();
    // "unlisted" falls back to the local folder and checksum 0, "remote" brings the 9 of its
    // entry, and "later" gets its NativeBundleName behind "AAB:" and does not count as local.
    struct Case
    {
        std::string bundle, url;
        uint32_t checksum;
        bool isLocal;
    };
    // Without an address in the web, what is remote lies among the files of the game.
    for (const Case& test : {Case{"unlisted", local + "unlisted", 0, true}, Case{"large", local + "large", 0, true},
                             Case{"remote", local + "remote", 9, true}, Case{"later", "AAB:pack", 0, false}})
    {
        const BundleLocation location = manager.GetAssetBundleURL(test.bundle, "");
        EXPECT_EQ(location.URL, test.url);
        EXPECT_EQ(location.CRC, test.checksum) << test.bundle;
        EXPECT_EQ(location.isLocal, test.isLocal) << test.bundle;
    }
    // The name of the pack has both '-' and '.' replaced by '_', while the address of the bundle
    // keeps the '-' and changes only the '.'.
    EXPECT_EQ(AssetBundleManager::GetAssetPackForBundle("level-audio.v2"), "level_audio_v2");
    EXPECT_EQ(AssetBundleManager::GetAssetPackAssetBundleURL("level-audio.v2"), "level-audio_v2");
}

TEST_F(BundleTest, FailsToStartWithoutItsManagerAndTriesAgain)
{
    // What is moved away is the manifest; the file with the manager's own data stays where it is.
    std::filesystem::rename(m_folder / "AssetBundles/android", m_folder / "android");
    const auto failing = AssetBundleManager::Initialise();
    Finish([](auto operation) -> engine::Routine { co_await operation; }(failing));
    EXPECT_FALSE(failing->Data());
    EXPECT_EQ(AssetBundleManager::Instance(), nullptr);

    // The failed attempt left no instance behind, so a second call starts afresh. Initialise
    // itself checks that this one succeeds.
    std::filesystem::rename(m_folder / "android", m_folder / "AssetBundles/android");
    Initialise();
}

TEST_F(BundleTest, ScopesLoadAndReleaseTogether)
{
    AssetBundlePreloadScope scope("Menu");
    scope.AddAssetBundle("menu");
    scope.AddAssetBundle("lost");
    // Added twice, yet the single UnloadAssetBundles at the end is enough to let "menu" go.
    scope.AddAssetBundle("menu");
    EXPECT_EQ(scope.Progress(), 0.0f);
    // Started before there is a manager; the routine waits for the one that Initialise brings
    // below.
    const engine::RoutineHandle loading = m_host->StartRoutine(scope.LoadAssetBundles());
    scope.AddAssetBundle("large"); // too late
    Initialise();
    Until([&] { return !loading.Running(); });
    EXPECT_EQ(scope.ScopeState(), AssetBundlePreloadScope::State::Loaded) << "though one of them is missing";
    EXPECT_EQ(scope.Progress(), 1.0f);
    const AssetBundleManager& manager = *AssetBundleManager::Instance();
    EXPECT_TRUE(manager.IsAssetBundleDownloadedAndLoaded("common"));
    EXPECT_FALSE(manager.IsAssetBundleLoadingOrLoaded("large"));

    scope.UnloadAssetBundles();
    EXPECT_FALSE(manager.IsAssetBundleDownloadedAndLoaded("menu"));
    EXPECT_FALSE(manager.IsAssetBundleDownloadedAndLoaded("common"));
}

TEST_F(BundleTest, ReferencesShareWhatTheyName)
{
    Initialise();
    Load("menu");
    auto first = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    auto second = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    EXPECT_EQ(first, second);
    EXPECT_FALSE(first.IsLoaded());
    CompanionSkills* skills = first.Load(true);
    Finish(second.LoadAsync());
    EXPECT_EQ(second.LoadedAsset(), skills);
    // Both references share one record, so the load through the second counts for the first as
    // well: 1 + 1 = 2.
    EXPECT_EQ(first.GetRefCount().Count, 2);

    first.Unload();
    EXPECT_TRUE(second.IsLoaded());
    BundledObject::ClearReferences();
    // The table was emptied, so this reference gets a new record with count 0, while "second"
    // holds on to the old one, whose count is 1.
    auto later = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    EXPECT_EQ(later.GetRefCount().Count, 0);
    EXPECT_TRUE(second.IsLoaded()) << "those in use keep what they have";
    second.Unload();
    EXPECT_FALSE(second.IsLoaded());

    // Its bundle takes an asset away; the next load brings it back.
    EXPECT_NE(second.Load(true), nullptr);
    // Load was called once, so this release takes the bundle and its assets away. The count of
    // "second" stays at 1, and the load after the bundle's return makes it 2.
    AssetBundleManager::Instance()->UnloadAssetBundle("menu");
    EXPECT_FALSE(second.IsLoaded());
    Load("menu");
    EXPECT_NE(second.Load(true), nullptr);
    EXPECT_EQ(second.GetRefCount().Count, 2);
    // With true, all holds go at once, 2 to 0; a plain Unload gives back one.
    second.Unload(true);
    EXPECT_EQ(second.GetRefCount().Count, 0);

    EXPECT_EQ(SkillsResource().Load(true), nullptr);
}

TEST_F(BundleTest, TwoWhoWantTheSameAtOnceLoadItOnce)
{
    Initialise();
    AssetBundleManager::Instance()->LoadAssetBundle("menu");
    auto first = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    auto second = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/All");
    auto missing = BundledObject::CreateFromPath<SkillsResource>("menu", "Skills/None");
    m_host->StartRoutine(first.LoadAsync());
    m_host->StartRoutine(missing.LoadAsync());
    // No frame has passed: StartRoutine has already run the routine up to its first wait.
    EXPECT_TRUE(first.GetRefCount().IsLoading);
    // Joins the load that "first" began. The asset shows in both, and each of the two holds it
    // once.
    Finish(second.LoadAsync());
    EXPECT_NE(first.LoadedAsset(), nullptr);
    EXPECT_EQ(first.GetRefCount().Count, 2);
    Finish(missing.LoadAsync()); // ends although there is nothing
    EXPECT_EQ(missing.LoadedAsset(), nullptr);
}

TEST_F(BundleTest, FieldsOfAScopeComeOneByOneAndGoTogether)
{
    Initialise();
    Load("menu");
    // The two differ only in the sub-asset, which is therefore part of the comparison.
    BundleResourceFieldOf<CompanionSkills> all, cats;
    all.m_assetBundle = cats.m_assetBundle = "menu";
    all.m_assetName = cats.m_assetName = "Skills/All";
    cats.m_subAssetName = "Cats";
    EXPECT_FALSE(all == cats);
    // The callbacks refer to this list and to the fields, so all of them are declared outside the
    // block and outlive the scope.
    std::vector<std::string> loaded;
    {
        BundleResourceFieldScope scope;
        // The callback runs once the resource is there, as it reads its name, and in the order in
        // which the fields were added.
        scope.AddBundleResourceField(all, [&] { loaded.push_back(all.Resource()->Name()); });
        scope.AddBundleResourceField(cats, [&] { loaded.push_back(cats.Resource()->Name()); });
        Finish(scope.LoadPendingBundleResourceFields());
        EXPECT_THAT(loaded, ElementsAre("All", "Cats"));
        // A hold of the test's own besides that of the scope, hence 2.
        all.Load();
        EXPECT_EQ(all.ReferenceCount(), 2);
    }
    // The end of the block destroyed the scope, which gave back its holds: "all" goes from 2 to 1,
    // "cats" from 1 to 0.
    EXPECT_EQ(all.ReferenceCount(), 1);
    EXPECT_EQ(cats.Resource(), nullptr);
    all.Unload();
    // The count is already 0 and stays there instead of going below.
    all.Unload(); // once too often is only reported
    EXPECT_EQ(all.ReferenceCount(), 0);
    EXPECT_EQ(BundleResourceFieldOf<CompanionSkills>().ToString(), "Invalid Resource Target");
}

} // namespace
