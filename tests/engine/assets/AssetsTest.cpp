/*
 * Exercises asset bundles from packing to unloading. Most tests build a small bundle in memory
 * through the fixture, load assets from it by name and type, and compare the fields, the logged
 * hook calls and the collected error texts. Loaded bundles are found by name across the whole
 * engine, so a test that loads the same name twice must unload the first bundle before the second.
 * Bulk data has a life apart from the asset that owns it, and the tests for it put a hook into the
 * reading thread. The last test builds engines of its own, because stored preferences must survive
 * the end of one.
 */
#include "engine/assets/BundleCache.h"
#include "engine/assets/Content.h"
#include "engine/assets/Folders.h"
#include "engine/assets/Preferences.h"
#include "engine/scenes/Scene.h"
#include "support/Folders.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

using namespace engine;
using namespace engine::test;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{

// Changes the data folder alone and leaves the other settings at their defaults. Two engines given
// the same folder therefore share what is stored there.
EngineSettings StoringIn(std::string folder)
{
    EngineSettings settings;
    settings.dataFolder = std::move(folder);
    return settings;
}

class AssetsTest : public EngineTest
{
protected:
    // Packs the files, loads the result and hands out a reference. The bundle stays loaded after
    // the call, so a second call with the same name succeeds only once the first bundle has been
    // unloaded.
    AssetBundle& Bundle(const Files& files, std::string name = "animals")
    {
        AssetBundle* bundle = AssetBundle::LoadFromMemory(Pack(std::move(name), files));
        // An ASSERT macro returns without a value and cannot be used in a function that returns a
        // reference. The exception ends the test and carries the collected errors as its text.
        if (!bundle)
            throw std::runtime_error(testing::PrintToString(m_errors));
        return *bundle;
    }
};

} // namespace

TEST_F(AssetsTest, DataAssetsTakeTheirFieldsAndSeeEachOther)
{
    // Wolf and Alpha name each other as leader, so loading either one runs into a circle of
    // references.
    AssetBundle& bundle = Bundle({{"Pack/Wolf.asset", R"({"type": "Creature", "speed": 7.5, "leader": "Pack/Alpha",
                                       "sightings": [{"place": "Mill", "count": 3}, {"place": "Ford"}],
                                       "rewards": [{"type": "CoinReward", "amount": 5}, {"amount": 2}, null]})"},
                                  {"Pack/Alpha.asset", R"({"type": "Creature", "leader": "Pack/Wolf"})"}});
    const Creature* wolf = bundle.Load<Creature>("Pack/Wolf");
    ASSERT_TRUE(wolf);
    EXPECT_EQ(wolf->m_speed, 7.5f);
    ASSERT_EQ(wolf->m_sightings.size(), 2u);
    EXPECT_EQ(wolf->m_sightings[0].m_count, 3);
    // The second sighting gives no count, so the initial value 1 of the member stays.
    EXPECT_EQ(wolf->m_sightings[1].m_count, 1);
    // The hook of a record runs once per load, for records inside a list too.
    EXPECT_EQ(wolf->m_sightings[1].m_loads, 1);
    ASSERT_EQ(wolf->m_rewards.size(), 3u);
    EXPECT_EQ(wolf->m_rewards[0]->GetType(), CoinReward::StaticType());
    EXPECT_EQ(wolf->m_rewards[0]->m_amount, 5);
    // Without a "type" the element becomes the declared type of the list, here the base Reward.
    EXPECT_EQ(wolf->m_rewards[1]->GetType(), Reward::StaticType());
    // A null keeps its place in the list as an empty pointer, which is why the size above is 3 and
    // not 2.
    EXPECT_FALSE(wolf->m_rewards[2]);

    EXPECT_EQ(wolf->m_leader->m_leader, wolf);
    // The 2 is the number of sightings at the time of the load hook. It shows that the fields are
    // filled before OnAfterLoad runs, and that OnCreate comes after it.
    EXPECT_EQ(wolf->m_story, "load 2 create");
    EXPECT_EQ(wolf->m_leader->m_story, "load 0 create");
    EXPECT_EQ(wolf->Path(), "animals:Pack/Wolf");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(AssetsTest, AnAssetIsFoundByManyNames)
{
    AssetBundle& bundle = Bundle({{"Pack/Wolf.asset", R"({"type": "Creature"})"},
                                  {"Pack/Wolf.template", R"({"name": "Wolf", "components": [{"type": "Probe"}]})"},
                                  {"Pack/Howl.noise", "auuu"}});
    const Creature* wolf = bundle.Load<Creature>("Pack/Wolf");
    ASSERT_TRUE(wolf);
    // The short name, backslashes, a longer path in front and an extension in other letter case
    // all lead to the same object, not to a second copy.
    for (const char* name : {"Wolf", "Pack\\Wolf", "Assets/NotResources/Pack/Wolf.asset", "Pack/Wolf.Asset"})
        EXPECT_EQ(bundle.Load<Creature>(name), wolf) << name;
    // The type asked for tells apart assets of one name.
    const SceneObject* object = bundle.Load<SceneObject>("Pack/Wolf.prefab");
    ASSERT_TRUE(object);
    // Asking for a component type gives the component that sits on the template of that name.
    EXPECT_EQ(bundle.Load<Probe>("Wolf"), object->GetComponent<Probe>());
    // The bundle holds three files, yet two of them count as Asset.
    EXPECT_EQ(bundle.LoadAll<Asset>().size(), 2u);
    EXPECT_EQ(bundle.LoadAll<Probe>().size(), 1u);
    EXPECT_EQ(bundle.LoadAll(Asset::StaticType(), "Pack/").size(), 2u);
    // The filter goes by whole folders. "Pa" begins the text "Pack/" but names no folder, so
    // nothing matches.
    EXPECT_THAT(bundle.LoadAll(Asset::StaticType(), "Pa"), IsEmpty());
    EXPECT_THAT(m_errors, IsEmpty());

    // The name exists, but not with this type. That counts as missing, and the message names the
    // type asked for.
    EXPECT_FALSE(bundle.Load<Noise>("Wolf"));
    EXPECT_FALSE(Assets::Load<Noise>("plants", "Fern"));
    EXPECT_THAT(m_errors, ElementsAre("The bundle animals has no Noise \"Wolf\".",
                                      "\"Fern\" cannot be loaded: the bundle plants is not."));
}

TEST_F(AssetsTest, TemplatesReferToWhatIsNear)
{
    // Loaded before the Wolf template, which points into this bundle with "sounds:Howl".
    Bundle({{"Howl.template", R"({"name": "Howl", "components": [{"type": "Probe", "m_text": "far"}]})"}}, "sounds");
    // A leading "@" searches from the object that holds the component, while "sounds:" names
    // another bundle. Body/Tail and Tail share a name on purpose, so that a search that starts in
    // the wrong place finds the wrong one.
    AssetBundle& bundle = Bundle({{"Wolf.template", R"({
        "name": "Wolf", "tag": "Animal", "active": false, "position": [1, 2, 3], "rotation": [0, 90, 0], "scale": 2,
        "components": [{"type": "Probe", "enabled": false, "m_other": "@Body/Head", "m_target": "@"}],
        "children": [
            {"name": "Body", "children": [{"name": "Head", "components": [
                {"type": "Probe", "m_number": 1, "m_other": "@Wolf", "m_target": "@../Tail"},
                {"type": "Probe", "m_number": 2, "m_other": "@:Probe#1", "m_target": "sounds:Howl"}]},
                {"name": "Tail"}]},
            {"name": "Tail", "components": [{"type": "Probe", "m_other": "sounds:Howl", "m_target": "@Tail"}]}]})"}});
    const SceneObject* original = bundle.Load<SceneObject>("Wolf");
    ASSERT_TRUE(original);
    EXPECT_THAT(m_errors, IsEmpty());
    EXPECT_TRUE(original->IsTemplate());

    const SceneObject* wolf = Instantiate(*original);
    EXPECT_THAT(TakeStory(), IsEmpty()) << "an inactive copy stays silent";
    EXPECT_EQ(wolf->Tag(), "Animal");
    EXPECT_EQ(wolf->Transform().LocalPosition(), Vector3(1, 2, 3));
    // A turn of 90 degrees about the upward axis brings the forward direction round to the right.
    EXPECT_EQ(wolf->Transform().Forward(), Vector3::Right());
    EXPECT_EQ(wolf->Transform().LocalScale(), Vector3(2, 2, 2));

    SceneObject* head = wolf->FindChild("Body/Head");
    SceneObject* tail = wolf->FindChild("Tail");
    const std::vector<Probe*> inHead = head->GetComponents<Probe>();
    const Probe* onWolf = wolf->GetComponent<Probe>();
    EXPECT_FALSE(onWolf->Enabled());
    // The path names an object but the field wants a Probe, so the first Probe on that object is
    // taken.
    EXPECT_EQ(onWolf->m_other, inHead[0]);
    // References inside the template point into the copy. Had they been carried over unchanged,
    // this would be the original.
    EXPECT_EQ(onWolf->m_target, wolf);
    EXPECT_EQ(inHead[0]->m_other, onWolf);
    EXPECT_EQ(inHead[0]->m_target, wolf->FindChild("Body/Tail")) << "the sibling, not the one further up";
    // "#1" means the first Probe of the same object: the count starts at one, otherwise this Probe
    // would find itself.
    EXPECT_EQ(inHead[1]->m_other, inHead[0]);
    // What lies in another bundle is shared and not copied along with the template.
    EXPECT_EQ(inHead[1]->m_target, Assets::Load<SceneObject>("sounds", "Howl"));
    EXPECT_EQ(tail->GetComponent<Probe>()->m_other->m_text, "far");
    EXPECT_EQ(tail->GetComponent<Probe>()->m_target, tail);
}

TEST_F(AssetsTest, FaultsAreToldAndTheRestLoads)
{
    AssetBundle& bundle =
        Bundle({{"Wolf.template", R"({"name": "Wolf", "colour": "grey", "layer": "Sky", "components": [
        {"type": "Prob"}, {"type": "Creature"},
        {"type": "Probe", "m_speed": 1, "m_number": "fast", "m_other": "@Nose", "m_target": "Ghost", "m_text": "ok"}]})"},
                {"Bad.asset", R"({"type": "Lion"})"}});
    // Prob and Creature are skipped, and the valid Probe after them is still made. Within that
    // Probe, m_text is read although the four fields before it are faulty.
    const Probe* wolf = bundle.Load<Probe>("Wolf");
    ASSERT_TRUE(wolf);
    EXPECT_EQ(wolf->m_text, "ok");
    // The type Lion does not exist. The load gives null and reports a missing asset, with no line
    // of its own for the type.
    EXPECT_FALSE(bundle.Load<DataAsset>("Bad"));
    // The order matters here. Faults of the object and its component types come first, then its
    // unknown key, then the fields of the Probe, and last the references that lead nowhere.
    EXPECT_THAT(m_errors,
                ElementsAre("animals:Wolf: unknown layer 'Sky'", "animals:Wolf: unknown type 'Prob'",
                            "animals:Wolf: Creature is no Component", "animals:Wolf: 'colour' is unknown here",
                            "animals:Wolf: Probe has no field 'm_speed'",
                            "animals:Wolf: a whole number within its range is needed here, not a text",
                            "animals:Wolf: there is no Probe '@Nose'", "animals:Wolf: there is no SceneObject 'Ghost'",
                            "The bundle animals has no DataAsset \"Bad\"."));
}

TEST_F(AssetsTest, ScenesComeFromBundles)
{
    Bundle({{"Scenes/Forest.scene", R"({"objects": [
        {"name": "Den", "components": [{"type": "Probe", "m_other": "@"}]},
        {"name": "Cave", "active": false}]})"}});
    EXPECT_FALSE(Scenes::CanLoad("Desert"));
    ASSERT_TRUE(Scenes::CanLoad("Forest"));
    // Loading a scene does not finish within the call. The result is read after the next step.
    const auto loading = Scenes::Load("Scenes/Forest");
    Step();
    ASSERT_TRUE(loading->LoadedScene());
    // The inactive Cave counts as a root as well.
    ASSERT_EQ(loading->LoadedScene()->Roots().size(), 2u);
    const Probe* den = loading->LoadedScene()->Roots()[0]->GetComponent<Probe>();
    // "@" in a Probe field means the Probe on the same object, which here is the component itself.
    EXPECT_EQ(den->m_other, den);
    // The whole start of the object, from create to its first late update, falls into a single
    // step.
    EXPECT_THAT(TakeStory(), ElementsAre("Den.create", "Den.enable", "Den.start", "Den.update", "Den.late"));
}

TEST_F(AssetsTest, UnloadingABundleEndsItsAssetsOrLeavesThem)
{
    const Files files = {{"Wolf.asset", R"({"type": "Creature", "template": "Wolf"})"},
                         {"Wolf.template", R"({"name": "Wolf"})"},
                         {"Howl.noise", "auuu"}};
    AssetBundle* bundle = &Bundle(files);
    // A name can be loaded once at a time. The second attempt gives null and leaves the first
    // bundle as it was.
    EXPECT_FALSE(AssetBundle::LoadFromMemory(Pack("animals", files))) << "loaded already";
    const Ref<Creature> kept = bundle->Load<Creature>("Wolf");
    const Ref<Noise> howl = bundle->Load<Noise>("Howl");
    // With false the bundle goes but its loaded assets stay usable.
    bundle->Unload(false);
    Step();
    ASSERT_TRUE(kept);
    EXPECT_TRUE(kept->m_template);
    // Loading did not read the sound, so the bytes are asked for here for the first time, after
    // the bundle has gone.
    EXPECT_EQ(howl->Sound(), "auuu");
    EXPECT_FALSE(AssetBundle::Find("animals"));

    // The name is free again, so the same files can be loaded a second time.
    bundle = &Bundle(files);
    const Ref<Creature> ended = bundle->Load<Creature>("Wolf");
    // The survivor of the first bundle is not taken over by the second: the same file now has two
    // live objects.
    EXPECT_NE(ended, kept);
    // Taken out beforehand, because after the unloading there is no asset left through which to
    // reach its template.
    const Ref<SceneObject> endedTemplate = ended->m_template;
    // With true the assets end together with the bundle, even though references to them are still
    // held.
    bundle->Unload(true);
    EXPECT_FALSE(ended);
    EXPECT_FALSE(endedTemplate);
    EXPECT_TRUE(kept);
    // One line only, since the Creature kept from the first bundle has not ended.
    EXPECT_THAT(TakeStory(), ElementsAre("Wolf ended"));
}

TEST_F(AssetsTest, AnUnloadedDataAssetComesBackAsItsAuthorWroteIt)
{
    AssetBundle& bundle = Bundle({{"Wolf.asset", R"({"type": "Creature", "speed": 3})"}});
    const Ref<Creature> changed = bundle.Load<Creature>("Wolf");
    changed->m_speed = 9;
    EXPECT_EQ(bundle.Load<Creature>("Wolf")->m_speed, 9);
    // A changed asset that is still referenced survives the sweep, and its change with it.
    Assets::UnloadUnused();
    EXPECT_EQ(bundle.Load<Creature>("Wolf")->m_speed, 9);
    // This drops the asset from the bundle although it is in use. The next load reads the file
    // again and gives a new object with speed 3, while the old one lives on through its reference.
    Assets::Unload(changed.get());
    EXPECT_EQ(bundle.Load<Creature>("Wolf")->m_speed, 3);
    EXPECT_EQ(changed->m_speed, 9) << "who holds it keeps it";
}

TEST_F(AssetsTest, ClonesCarryDescribedFieldsOnly)
{
    AssetBundle& bundle = Bundle({{"Wolf.asset", R"({"type": "Creature", "speed": 3, "leader": "Wolf",
                                      "sightings": [{"place": "Mill"}], "rewards": [{"type": "CoinReward"}]})"}});
    Creature* wolf = bundle.Load<Creature>("Wolf");
    // Forgets the entries from loading, so that what follows shows the cloning alone.
    wolf->m_story.clear();
    wolf->m_speed = 4;
    Creature* clone = Assets::Clone(*wolf);
    EXPECT_EQ(clone->Name(), "Wolf(Clone)");
    // The value comes from the live object, 4, and not from the file, which says 3.
    EXPECT_EQ(clone->m_speed, 4);
    // The original leads itself. The clone keeps pointing at the original and does not lead
    // itself.
    EXPECT_EQ(clone->m_leader, wolf);
    // The original's counter stands at 1. Copying it and then running the hook would give 2, so 1
    // proves that the counter started from zero.
    EXPECT_EQ(clone->m_sightings[0].m_loads, 1) << "an undescribed field begins anew";
    EXPECT_EQ(clone->m_rewards[0]->GetType(), CoinReward::StaticType());
    // Rewards are owned, so the clone gets its own objects. A shared one would be deleted twice.
    EXPECT_NE(clone->m_rewards[0], wolf->m_rewards[0]);
    // Cloning goes by way of saving and loading: the original is asked to save, and the clone then
    // passes through its load and create hooks.
    EXPECT_EQ(wolf->m_story, "save ");
    EXPECT_EQ(clone->m_story, "load 1 create");
    const Ref<Creature> held = clone;
    Assets::Destroy(clone);
    // Destroying is final. A held reference does not keep the object and turns empty.
    EXPECT_FALSE(held);
}

TEST_F(AssetsTest, BulkComesBackByItself)
{
    AssetBundle& bundle = Bundle({{"Howl.noise", "auuu"}, {"Hiss.noise", "broken"}});
    Noise* howl = bundle.Load<Noise>("Howl");
    // Loading an asset leaves its bulk unread until something needs it.
    EXPECT_FALSE(howl->HasBulk());
    EXPECT_EQ(howl->Sound(), "auuu");
    // The first sweep spares bulk that was needed since the one before. The second finds it unused
    // in between and drops it.
    Assets::UnloadUnused();
    EXPECT_TRUE(howl->HasBulk()) << "needed since the last sweep";
    Assets::UnloadUnused();
    EXPECT_FALSE(howl->HasBulk());
    EXPECT_EQ(howl->Sound(), "auuu");
    // Unloading drops the bulk at once, though it was needed just before. The asset itself stays
    // valid and reads the sound again on demand.
    Assets::Unload(howl);
    EXPECT_FALSE(howl->HasBulk());
    EXPECT_EQ(howl->Sound(), "auuu");

    // Reading this content throws. The exception does not leave Sound, and the second call adds no
    // second error.
    const Noise* hiss = bundle.Load<Noise>("Hiss");
    hiss->Sound();
    hiss->Sound();
    EXPECT_EQ(m_errors.size(), 1u);
}

TEST_F(AssetsTest, AFewThreadsReadAheadHoweverOftenTheyAreAsked)
{
    Files files;
    // A to P makes 16 files, the number of reads expected below.
    for (char name = 'A'; name <= 'P'; ++name)
        files.emplace_back(std::string(1, name) + ".noise", "auuu");
    AssetBundle& bundle = Bundle(files);
    // Atomic because the hook counts from several threads at the same time.
    std::atomic<int> reading = 0, tooMany = 0, reads = 0;
    Noise::s_onRead = [&] {
        // Counts itself in first and then compares, so a fifth reader at the same moment adds 1 to
        // tooMany.
        tooMany += ++reading > 4;
        // Keeps the reads long enough for them to overlap. Reads that end at once would hide a
        // missing limit.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        --reading;
        ++reads;
    };
    const std::vector<Noise*> noises = bundle.LoadAll<Noise>();
    // Asks 32 times for 16 sounds. A request for something already on its way must not start
    // another read.
    for (int times = 0; times < 2; ++times)
        for (const Noise* noise : noises)
            BulkAsset::ReadAhead({noise});
    while (!std::ranges::all_of(noises, &Noise::HasBulk))
        Step();
    // The hook refers to local variables of this test, so it has to go before they do. By now
    // every read has passed it, as the hook runs before the sound is stored.
    Noise::s_onRead = nullptr;
    EXPECT_EQ(reads, 16);
    EXPECT_EQ(tooMany, 0);
}

TEST_F(AssetsTest, ASweepNeitherWaitsForWhatIsBeingReadNorDropsIt)
{
    const Noise* howl = Bundle({{"Howl.noise", "auuu"}}).Load<Noise>("Howl");
    // Needing the sound and sweeping twice brings it to the state of bulk that was read once and
    // then dropped.
    howl->Need();
    Assets::UnloadUnused();
    Assets::UnloadUnused();
    ASSERT_FALSE(howl->HasBulk());
    std::atomic<bool> isReading = false, isSwept = false;
    // Holds the read open until the sweep below has returned. If the sweep waited for the read,
    // isSwept would still be false when the loop gives up, and the test would fail instead of
    // hanging.
    Noise::s_onRead = [&] {
        isReading = true;
        for (int wait = 0; wait < 500 && !isSwept; ++wait)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_TRUE(isSwept);
    };
    BulkAsset::ReadAhead({howl});
    // The sweep must fall into the middle of the read, so the test waits until the reader is
    // inside the hook.
    while (!isReading)
        std::this_thread::yield();
    Assets::UnloadUnused();
    isSwept = true;
    Step(3);
    Noise::s_onRead = nullptr;
    EXPECT_TRUE(howl->HasBulk());
}

TEST_F(AssetsTest, RoutinesAwaitAssetsWithAllTheyReferTo)
{
    AssetBundle& bundle = Bundle({{"Wolf.asset", R"({"type": "Creature", "leader": "Alpha", "template": "Den"})"},
                                  {"Alpha.asset", R"({"type": "Creature", "speed": 8})"},
                                  {"Den.template", R"({"name": "Den"})"},
                                  {"Howl.noise", "auuu"}});
    const auto wolf = bundle.LoadAsync("Wolf", Creature::StaticType());
    const auto howl = bundle.LoadAsync("Howl", Noise::StaticType());
    const auto missing = bundle.LoadAsync("Lion", Creature::StaticType());
    // Alpha is also the leader of Wolf, so the same asset is wanted by two loads at once.
    const auto unloaded = bundle.LoadAsync("Alpha", Creature::StaticType());
    while (!wolf->Done() || !howl->Done() || !missing->Done() || !unloaded->Done())
        Step();
    // Once a load is done, what the asset refers to is there as well, from the leader to the
    // template.
    EXPECT_EQ(wolf->Result<Creature>()->m_leader->m_speed, 8);
    EXPECT_TRUE(wolf->Result<Creature>()->m_template);
    // Unlike the plain Load, the asynchronous one finishes with the bulk already read.
    EXPECT_TRUE(howl->Result<Noise>()->HasBulk());
    // A missing asset still ends its load: Done becomes true, the result is null and one error is
    // told.
    EXPECT_FALSE(missing->Result<Creature>());
    EXPECT_THAT(m_errors, ElementsAre("The bundle animals has no Creature \"Lion\"."));

    // A bundle that goes while it is read from takes the load with it.
    const auto late = bundle.LoadAsync("Howl", Noise::StaticType());
    // No step lies between the request and the unloading, so the load is still open at this point.
    // It must still reach Done, or the loop below would never end.
    bundle.Unload(true);
    while (!late->Done())
        Step();
    EXPECT_FALSE(late->Result<Noise>());
}

TEST_F(AssetsTest, ABundleIsFetchedOnceAndThenKept)
{
    // Copies kept by an earlier run would otherwise answer the first fetch.
    BundleCache::Clear();
    const std::string file = (ScratchFolder() / "fetched").string();
    const std::vector<std::byte> bytes = Pack("animals", {{"Wolf.asset", R"({"type": "Creature"})"}});
    // Steps the engine until the fetch is done. Address, name and version stay the same in each
    // call, so the calls differ only in the checksum and in what lies on the disk.
    const auto fetch = [&](uint32_t checksum) {
        // The cache files the bundle under "../animals", while the bundle itself is called
        // "animals" from its packing. That is why Has and Find below take different names.
        const auto operation = AssetBundle::Fetch("file://" + file, "../animals", "v1", checksum);
        while (!operation->Done())
            Step();
        return operation;
    };
    WriteWholeFile(file, bytes);
    // A download with a wrong checksum fails and must not be kept, as the next line checks.
    EXPECT_THAT(fetch(Checksum(bytes) + 1)->Error(), HasSubstr("checksum"));
    EXPECT_FALSE(BundleCache::Has("../animals", "v1"));
    ASSERT_TRUE(fetch(Checksum(bytes))->Bundle());
    // Each successful fetch leaves the bundle loaded. It has to go before the next fetch can load
    // the same name.
    AssetBundle::Find("animals")->Unload(true);

    // The disk may damage what it keeps.
    WriteWholeFile(BundleCache::File("../animals", "v1"), std::span(bytes).first(bytes.size() / 2));
    // Half a file fails its checksum, so the bundle is fetched from its source again.
    ASSERT_TRUE(fetch(Checksum(bytes))->Bundle());
    AssetBundle::Find("animals")->Unload(true);

    // With the source gone only the kept copy can answer. Success also shows that the damaged copy
    // was replaced by a whole one.
    std::filesystem::remove(file);
    ASSERT_TRUE(fetch(Checksum(bytes))->Bundle());
    EXPECT_TRUE(AssetBundle::Find("animals")->Load<Creature>("Wolf"));
    AssetBundle::Find("animals")->Unload(true);

    // Keeps v2 and removes the rest, v1 among them, even though no v2 was ever fetched.
    BundleCache::RemoveOtherVersions("../animals", "v2");
    EXPECT_FALSE(BundleCache::Has("../animals", "v1"));
    // Neither the source nor a kept copy is left, so the fetch ends with an error text.
    EXPECT_FALSE(fetch(0)->Error().empty());
}

TEST_F(AssetsTest, AFolderIsNoFileToRead)
{
    // A folder gives no value at all, which differs from the empty content of an empty file.
    EXPECT_EQ(ReadWholeFile(ScratchFolder()), std::nullopt);
}

TEST_F(AssetsTest, ADamagedBundleGivesALogLineAndNoAsset)
{
    const std::vector<std::byte> whole =
        Pack("animals", {{"Wolf.asset", R"({"type": "Creature", "speed": 7})"}, {"Howl.noise", "auuuuuuuuuu"}});
    EXPECT_FALSE(AssetBundle::LoadFromMemory(whole, Checksum(whole) + 1));
    EXPECT_FALSE(AssetBundle::LoadFromMemory({}));
    EXPECT_FALSE(AssetBundle::LoadFromFile("/nowhere/animals"));
    EXPECT_THAT(m_errors, ElementsAre(HasSubstr("its checksum is wrong"), HasSubstr("in memory cannot be loaded"),
                                      HasSubstr("/nowhere/animals cannot be loaded")));

    // Damages one byte per round and loads without a checksum, so the loader has to notice the
    // damage by itself or survive it.
    for (size_t i = 0; i < whole.size(); ++i)
    {
        std::vector<std::byte> damaged = whole;
        // Flips two bits. As the mask is not zero, the byte surely differs from before: 0x57
        // becomes 0x16.
        damaged[i] ^= std::byte(0x41);
        AssetBundle* bundle = AssetBundle::LoadFromMemory(damaged);
        if (!bundle)
            continue;
        const Creature* wolf = bundle->Load<Creature>("Wolf");
        // The asset may be missing, but one that loads must carry the packed value. A wrong speed
        // must not slip through.
        EXPECT_TRUE(!wolf || wolf->m_speed == 7) << i;
        // The sound is read later than the asset, so damage may show only here. It is then empty,
        // never partly right.
        if (const Noise* howl = bundle->Load<Noise>("Howl"))
            EXPECT_TRUE(howl->Sound() == "auuuuuuuuuu" || howl->Sound().empty()) << i;
        // Frees the name, otherwise the next round would be refused for that reason and test
        // nothing.
        bundle->Unload(true);
        Step();
    }
}

// Each engine stands for one run of the program. The inner blocks end one engine before the next
// begins, so the last can know the values only from the folder.
TEST(PreferencesTest, OutliveTheRun)
{
    const std::string folder = (ScratchFolder() / "preferences").string();
    // Removes what an earlier run of the test may have stored.
    std::filesystem::remove_all(folder);
    {
        const Engine engine(StoringIn(folder));
        // Nothing is stored yet, so the given default comes back.
        EXPECT_EQ(Preferences::GetInt("volume", 5), 5);
        Preferences::SetInt("volume", 7);
        Preferences::SetText("name", "Zoë");
        Preferences::SetFloat("tilt", 0.1f);
        Preferences::SetInt("gone", 1);
        Preferences::Delete("gone");
    }
    {
        const Engine elsewhere(StoringIn(folder + "/other"));
        // Preferences belong to their data folder. An engine with another folder sees none of
        // them, even when it lies inside the first.
        EXPECT_FALSE(Preferences::Has("volume"));
    }
    const Engine again(StoringIn(folder));
    EXPECT_EQ(Preferences::GetInt("volume"), 7);
    EXPECT_EQ(Preferences::GetText("name"), "Zoë");
    // Compared exactly, so the way to the disk and back must not lose a single bit of the number.
    EXPECT_EQ(Preferences::GetFloat("tilt"), 0.1f);
    EXPECT_FALSE(Preferences::Has("gone"));
    Preferences::DeleteAll();
    EXPECT_FALSE(Preferences::Has("volume"));
}
