/*
 * Packs small made-up contents into bundles and then loads them with the engine, so that reader,
 * packer and loader are checked together. The fixture writes source files below a scratch folder,
 * runs the packer over them and collects the log lines as faults. A test writes its files first,
 * calls Pack, and then either compares the faults or starts an engine of its own and inspects the
 * loaded objects. Component and asset types declared here give the packer fields of many kinds to
 * fill, from numbers and lists to references and colours.
 */
#include "pack/Packer.h"

#include "content/bundles/BundledObject.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"
#include "engine/log/Log.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace
{

// Has one field for each kind of value that the tests write into components. The defaults matter
// where a file leaves a field out, so the number of bullets is 1 unless a template says otherwise.
class Barrel : public Component
{
    ENGINE_TYPE(Barrel, Component)

public:
    // Does nothing when called. It is there so that the type has a method by which a binding could
    // be checked, and the misspelt 'Brust' has to be told apart from it.
    void Burst(int) {}

    int m_bullets = 1;
    std::vector<int> m_sizes;
    // Written as "@" and a path within the same template, such as "@Muzzle" for a child or "@.."
    // for the parent.
    Ref<Barrel> m_other;
    // Written as the path of another template, with "bundle:" in front if it lies elsewhere. Such
    // a reference makes the other bundle a dependency.
    Ref<SceneObject> m_flash;
    BindingList m_onEmpty;
    std::string m_label;
    std::vector<Colour> m_paints;
};

// A plain record without identity, held by value in lists. The order of its fields matters to the
// tests, as FieldsAre matches them by position.
struct Load
{
    ENGINE_RECORD(Load)

    int m_powder = 0;
    int m_shot = 0;
    // A list of its own kind, which lets a test show that "previous" means the record before it in
    // the same list and not in the list around it.
    std::vector<Load> m_spares;
};

void Load::Describe(TypeBuilder<Load>& type)
{
    type.Field("m_powder", &Load::m_powder).Field("m_shot", &Load::m_shot).Field("m_spares", &Load::m_spares);
}

class Loads : public DataAsset
{
    ENGINE_TYPE(Loads, DataAsset)

public:
    std::vector<Load> m_loads;
    Colour m_colour;
};

void Loads::Describe(TypeBuilder<Loads>& type)
{
    type.Field("m_loads", &Loads::m_loads).Field("m_colour", &Loads::m_colour);
}

// Sets two ways of pointing at a template side by side, to show which of them makes a bundle
// depend on another.
class Armoury : public DataAsset
{
    ENGINE_TYPE(Armoury, DataAsset)

public:
    // Keeps only the names of a bundle and a path, so the target is checked while packing but is
    // not loaded along with this asset.
    PrefabResource m_show;
    // A real reference: the bundle of its target has to be loaded for it to resolve.
    Ref<SceneObject> m_rack;
};

void Armoury::Describe(TypeBuilder<Armoury>& type)
{
    type.Field("m_show", &Armoury::m_show).Field("m_rack", &Armoury::m_rack);
}

// Adds no fields, so that a test can tell a match by base type from a match by the type's own
// name.
class RustyBarrel : public Barrel
{
    ENGINE_TYPE_PLAIN(RustyBarrel, Barrel)
};

// The names given here are the ones that the JSON files use. A field missing here would be
// reported as unknown, however the class declares it.
void Barrel::Describe(TypeBuilder<Barrel>& type)
{
    type.Field("m_bullets", &Barrel::m_bullets)
        .Field("m_sizes", &Barrel::m_sizes)
        .Field("m_other", &Barrel::m_other)
        .Field("m_flash", &Barrel::m_flash)
        .Field("m_onEmpty", &Barrel::m_onEmpty)
        .Field("m_label", &Barrel::m_label)
        .Field("m_paints", &Barrel::m_paints)
        .Method("Burst", &Barrel::Burst);
}

/// Writes small contents and packs them as the build does.
class PackerTest : public testing::Test
{
protected:
    // The scratch folder is emptied first, because output and cache left by an earlier test would
    // otherwise mix with the new one. The tag, the layer and the colours written here are the ones
    // the tests may use, and every other name of that kind has to be reported.
    PackerTest()
    {
        std::filesystem::remove_all(m_folder);
        TypeRegistry::Add<Barrel, RustyBarrel>();
        TypeRegistry::Add<Loads, Armoury>();
        Write("resources/Names.asset.json",
              R"({"type": "ContentNames", "tags": ["Weapon"], "layers": {"8": "Ground"}})");
        // "Warning" is defined by way of another palette entry with an opacity, so looking it up
        // takes two steps.
        Write("resources/MasterColourList.asset.json", R"({"piece": true, "m_masterColours": [
            {"m_key": "Red", "m_colour": "#f0604d"}, {"m_key": "Warning", "m_colour": "Red 20%"}]})");
        // Takes lines of any kind from any thread, so a test that expects exact faults also shows
        // that nothing else was logged. The listener holds a pointer to this fixture and has to be
        // removed before the fixture goes.
        m_listener = Log::AddListener(Log::Thread::Any, [this](const LogLine& line) { m_faults.push_back(line.text); });
    }
    ~PackerTest() override { Log::RemoveListener(m_listener); }

    void Write(const std::string& file, std::string_view text)
    {
        const std::filesystem::path path = m_folder / "assets" / file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    // Returns whether packing succeeded. Different output folders share the sources and the cache,
    // so a second call with another name can be compared with the first. The engine lives only as
    // long as this call, and tests start their own afterwards to load the result.
    bool Pack(const std::string& output = "content")
    {
        EngineSettings settings;
        settings.contentFolder = "/dev/null";
        const Engine engine(settings);
        return pack::Packer({m_folder / "assets", m_folder / output, m_folder / "cache", SourceRoot()}).Run();
    }
    // Reads the bytes as they are, for comparing whole bundles. A file that does not exist gives
    // an empty string, so a comparison of two missing files would pass unless emptiness is checked
    // as well.
    std::string Read(const std::string& file) const
    {
        std::ifstream stream(m_folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(stream), {}};
    }

    std::filesystem::path m_folder = ScratchFolder() / "packer";
    // Grows over all calls of Pack in a test. Clear it before a further call whose faults are to
    // be matched exactly.
    std::vector<std::string> m_faults;

private:
    int m_listener = 0;
};

} // namespace

// Every case replaces the same template and must give exactly one fault, with the path and the
// line at which the wrong value stands.
TEST_F(PackerTest, MistakesFailWithFileAndPlace)
{
    struct Case
    {
        const char* content;
        // Follows directly after the path of the file in the message, so it starts with the colon
        // and the line number.
        const char* fault;
    };
    const Case cases[] = {
        {R"({"components": [
             {"type": "Barel"}]})",
         ":2: unknown type 'Barel'"},
        {R"({"components": [{"type": "Barrel",
             "m_bulets": 3}]})",
         ":2: Barrel has no field 'm_bulets'"},
        {R"({"components": [{"type": "Barrel", "m_onEmpty": [
             {"target": "@", "method": "Brust"}]}]})",
         ":2: there is no object with a method 'Brust' '@'"},
        {R"({
             "tag": "Waepon"})",
         ":2: unknown tag 'Waepon'"},
        {R"({"layer": "Grund"})", ":1: unknown layer 'Grund'"},
        {R"({"components": [{"type": "Barrel", "m_flash":

             "Effects/Flash"}]})",
         ":3: there is no SceneObject 'Effects/Flash'"},
        {R"({"components": [{"type": "Barrel", "m_bullets":
             "many"}]})",
         ":2: a whole number within its range is needed here, not a text"},
        {R"({"from":
             "Rig"})",
         ":2: there is no 'weapons/Rig.template.json'"},
        {R"({"from": "Pistol"})", ":1: this starts from itself"},
        {R"({"children": [
             {"active": false}]})",
         ":2: an object needs a name"},
        {R"({"components": [
             {"from": "previous"}]})",
         ":2: no record stands before this one in a list"},
        {R"({"records": {"Long": {"type": "Barrel"}}, "components": [
             {"from": "Lnog"}]})",
         ":2: there is no record 'Lnog' to start from, only: previous, Long"},
        {R"({"records": {
             "Long": {"from": "Long"}}})",
         ":2: there is no record 'Long'"},
        {R"({"records": {"Long": {"type": "Barrel"}}, "components": [{"from": "Long",
             "m_bulets": 3}]})",
         ":2: Barrel has no field 'm_bulets'"},
        {R"({"from": "Stock", "children": [
             {"name": "Grip/Scerw"}]})",
         ":2: there is no 'Scerw' on the way to 'Grip/Scerw', only: Screw"},
        {R"({"children": [
             {"name": "Grip/Screw"}]})",
         ":2: 'Grip/Screw' is a path, but no \"from\""},
        {R"({"components": [{"type": "Barrel", "m_paints": [
             "Wraning"]}]})",
         ":2: a colour like \"#ff8800\", [r, g, b, a] or a name from the palette is needed"},
        {R"({"components": [{"type": "Barrel", "m_paints": [
             "Red 0.5"]}]})",
         ":2: 'Red 0.5' needs an opacity from 0% to 100%"},
        {R"({"components": [{"type": "Barrel", "m_paints": ["Red 101%"]}]})", ":1: 'Red 101%' needs an opacity"},
        {R"({"children": [
             })",
         ":2: "},
    };
    // Gives the cases something to start from. It stays in place for all of them and is correct
    // itself, so it adds no faults.
    Write("weapons/Stock.template.json", R"({"children": [{"name": "Grip", "children": [{"name": "Screw"}]}]})");
    for (const Case& each : cases)
    {
        m_faults.clear();
        Write("weapons/Pistol.template.json", each.content);
        EXPECT_FALSE(Pack()) << each.content;
        // ElementsAre also fails if a mistake is reported twice or brings a second fault after it.
        EXPECT_THAT(m_faults, ElementsAre(HasSubstr(std::string("weapons/Pistol.template.json") + each.fault)));
    }
    // Checked once after the loop, as one case that wrote output would leave the folder behind.
    EXPECT_FALSE(std::filesystem::exists(m_folder / "content")) << "nothing is written";
}

// Two levels of reuse: Pistol changes Rig, and Pair holds two copies of Pistol. Parts that an
// override does not mention have to come through both levels unchanged.
TEST_F(PackerTest, ATemplateOverridesPartsOfAnother)
{
    Write("rigs/Rig.template.json", R"({"name": "Rig", "tag": "Weapon", "position": [1, 2, 3], "components": [
        {"type": "Barrel", "m_bullets": 6, "m_sizes": [1, 2], "m_other": "@Muzzle"},
        {"type": "Barrel", "m_bullets": 7}],
        "children": [{"name": "Muzzle", "layer": "Ground", "components": [{"type": "Barrel", "m_other": "@.."}]},
                     {"name": "Grip"}]})");
    // The component is matched by its type and therefore changes the first Barrel instead of
    // adding a third. Children are matched by name: Muzzle is changed, and Lamp is new because Rig
    // has none.
    Write("weapons/Pistol.template.json", R"({"from": "rigs:Rig", "components": [
        {"type": "Barrel", "m_sizes": [9]}],
        "children": [{"name": "Muzzle", "position": [0, 0, 1]}, {"name": "Lamp"}]})");
    Write("weapons/Pair.template.json", R"({"children": [{"name": "Left", "from": "Pistol"},
                                                         {"name": "Right", "from": "Pistol", "active": false}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    AssetBundle* bundle = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons");
    ASSERT_TRUE(bundle);
    const SceneObject* pair = bundle->Load<SceneObject>("Pair");
    ASSERT_TRUE(pair);
    // The root takes its name from the file, since Pair gives none.
    EXPECT_EQ(pair->Name(), "Pair");
    EXPECT_FALSE(pair->FindChild("Right")->ActiveSelf());
    const SceneObject* left = pair->FindChild("Left");
    EXPECT_EQ(left->Tag(), "Weapon");
    EXPECT_EQ(left->Transform().LocalPosition(), Vector3(1, 2, 3));
    // Still two, because the override was merged into an existing component.
    ASSERT_EQ(left->Components().size(), 2u);
    const Barrel* barrel = left->GetComponent<Barrel>();
    EXPECT_EQ(barrel->m_bullets, 6);
    // A list is replaced as a whole, so [1, 2] becomes [9] and not [9, 2], while the 6 bullets
    // next to it remain.
    EXPECT_THAT(barrel->m_sizes, ElementsAre(9));
    // Muzzle and Grip come from Rig, Lamp from Pistol.
    EXPECT_EQ(left->ChildCount(), 3);
    const SceneObject* muzzle = left->FindChild("Muzzle");
    // The number that the names file gives to "Ground". It comes from Rig, although Pistol gave
    // Muzzle a new position.
    EXPECT_EQ(muzzle->Layer(), 8);
    EXPECT_EQ(muzzle->Transform().LocalPosition(), Vector3(0, 0, 1));
    // Inside each copy references stay among its own.
    EXPECT_EQ(barrel->m_other, muzzle->GetComponent<Barrel>());
    EXPECT_EQ(muzzle->GetComponent<Barrel>()->m_other, barrel);
}

// Old has a RustyBarrel at index 0 and a Barrel at index 1. The first override asks for a Barrel
// and gets the one that is exactly that, at index 1. The second finds no further exact match and
// takes the derived one at index 0, so 1 and 2 end up in reverse order.
TEST_F(PackerTest, AComponentMayBeCalledByTheTypeThatItDerivesFrom)
{
    Write("weapons/Old.template.json", R"({"components": [{"type": "RustyBarrel"}, {"type": "Barrel"}]})");
    Write("weapons/Older.template.json", R"({"from": "Old", "components": [
        {"type": "Barrel", "m_bullets": 1}, {"type": "Barrel", "m_bullets": 2}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    const auto* older =
        AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons")->Load<SceneObject>("Older");
    const auto barrels = older->GetComponents<Barrel>();
    ASSERT_EQ(barrels.size(), 2u);
    EXPECT_EQ(barrels[1]->m_bullets, 1) << "its own name counts first";
    EXPECT_EQ(barrels[0]->m_bullets, 2);
    // The override names the base type, but the component keeps the type it was made with.
    EXPECT_EQ(&barrels[0]->GetType(), &RustyBarrel::StaticType());
}

// A path reaches a nested child without repeating the levels between, and adds nothing when the
// child exists.
TEST_F(PackerTest, AChildIsChangedByItsPath)
{
    Write("weapons/Rig.template.json", R"({"children": [{"name": "Arm", "children": [{"name": "Hand", "children": [
        {"name": "Gun", "components": [{"type": "Barrel", "m_bullets": 6, "m_label": "old"}]}]}]}]})");
    // The entries are applied one after the other. Ring is added by the second, and the third can
    // switch it off by the path "Hand/Ring" only because it is there by then.
    Write("weapons/Pistol.template.json", R"({"from": "Rig", "children": [
        {"name": "Arm/Hand/Gun", "components": [{"type": "Barrel", "m_label": "new"}]},
        {"name": "Arm/Hand", "children": [{"name": "Ring"}]},
        {"name": "Arm", "tag": "Weapon", "children": [{"name": "Hand/Ring", "active": false}]}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    const auto* pistol =
        AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons")->Load<SceneObject>("Pistol");
    // Three entries begin with Arm, yet there is one Arm.
    ASSERT_EQ(pistol->ChildCount(), 1);
    EXPECT_EQ(pistol->FindChild("Arm")->Tag(), "Weapon");
    // Gun from Rig and the added Ring.
    ASSERT_EQ(pistol->FindChild("Arm/Hand")->ChildCount(), 2);
    EXPECT_FALSE(pistol->FindChild("Arm/Hand/Ring")->ActiveSelf());
    const Barrel* barrel = pistol->FindChild("Arm/Hand/Gun")->GetComponent<Barrel>();
    EXPECT_EQ(barrel->m_bullets, 6);
    EXPECT_EQ(barrel->m_label, "new");
}

// Named records pass from one file to the next, where they can be changed before the list uses
// them.
TEST_F(PackerTest, ARecordStartsFromTheOneBeforeOrFromANamedOne)
{
    // Light is (1, 2), and Heavy takes the shot from it and becomes (9, 2).
    Write("weapons/Base.asset.json", R"({"piece": true, "type": "Loads", "records": {
        "Light": {"m_powder": 1, "m_shot": 2}, "Heavy": {"from": "Light", "m_powder": 9}}})");
    // Light changes to (1, 3), but Heavy was settled in Base and stays (9, 2). The inner
    // "previous" follows Light in its own list and gives (4, 3). The outer ones build on each
    // other: (9, 5) keeps the spares, and (6, 5) drops them with an empty list. The last one names
    // no start and falls back to the defaults, which gives (0, 7).
    Write("weapons/Hunting.asset.json", R"({"from": "Base", "records": {"Light": {"m_shot": 3}}, "m_loads": [
        {"from": "Heavy", "m_spares": [{"from": "Light"}, {"from": "previous", "m_powder": 4}]},
        {"from": "previous", "m_shot": 5},
        {"from": "previous", "m_powder": 6, "m_spares": []},
        {"m_shot": 7}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    const auto all = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons")->LoadAll<Loads>();
    ASSERT_EQ(all.size(), 1u) << "a piece is not packed, what starts from it is";
    using testing::FieldsAre;
    const auto spares = ElementsAre(FieldsAre(1, 3, IsEmpty()), FieldsAre(4, 3, IsEmpty()));
    EXPECT_THAT(all[0]->m_loads, ElementsAre(FieldsAre(9, 2, spares), FieldsAre(9, 5, spares),
                                             FieldsAre(6, 5, IsEmpty()), FieldsAre(0, 7, IsEmpty())));
}

// The word "Red" appears as an object's name, as a label and as a colour. Only the field with the
// type of a colour may replace it.
TEST_F(PackerTest, ColoursAndOnlyColoursAreLookedUpInThePalette)
{
    Write("weapons/Flare.asset.json",
          R"({"type": "Loads", "subAssets": {"Inner": {"type": "Loads", "m_colour": "Red"}}})");
    Write("weapons/Pistol.template.json", R"({"children": [{"name": "Red", "components": [
        {"type": "Barrel", "m_label": "Red", "m_paints": ["Red", "Red 70%", "Warning", "Warning 100%", "red"]}]}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    AssetBundle* bundle = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons");
    const auto red = [](uint8_t opacity) { return Colour::FromBytes(0xf0, 0x60, 0x4d, opacity); };
    const Barrel* barrel = bundle->Load<SceneObject>("Pistol")->FindChild("Red")->GetComponent<Barrel>();
    EXPECT_EQ(barrel->m_label, "Red");
    // An opacity becomes a byte: 70% of 255 is 178.5 and rounds to 179, and the 20% within Warning
    // is 51. "Warning 100%" sets the opacity anew and does not multiply it by those 20%, which
    // gives 255. The palette heeds case, so "red" is not its Red but the plain colour (1, 0, 0).
    EXPECT_THAT(barrel->m_paints, ElementsAre(red(255), red(179), red(51), red(255), Colour(1, 0, 0)));
    // The asset at index 1 is the inner one, so colours within subAssets are looked up as well.
    EXPECT_EQ(bundle->LoadAll<Loads>().at(1)->m_colour, red(255));
}

// Rig is read for its own sake and again as the start of Pistol. When it fails on the way, the
// second reading must not take it for a template that starts from itself.
TEST_F(PackerTest, AFaultInWhatOthersStartFromIsNotTakenForACircle)
{
    Write("weapons/Pistol.template.json", R"({"from": "Rig"})");
    Write("weapons/Rig.template.json", R"({"from": "Lost"})");
    EXPECT_FALSE(Pack());
    // Leaves open how often the fault is told, but no line may blame Pistol or speak of anything
    // else.
    EXPECT_THAT(m_faults, testing::Each(HasSubstr("Rig.template.json:1: there is no 'weapons/Lost.template.json'")));
}

// A mesh file can be started from like a template, and the MeshRenderer that comes with it can be
// changed by type like any other component.
TEST_F(PackerTest, ModelsAreTemplatesThatShowThem)
{
    Write("models/Props/Crate.mesh.json", R"({"parts": [{"box": [1, 1, 1], "colour": "#888888"}]})");
    Write("models/Props/Crate.material.json", "{}");
    Write("level/Crate.template.json", R"({"from": "models:Props/Crate", "tag": "Weapon",
        "components": [{"type": "MeshRenderer", "m_castsShadow": false}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    // Loaded before the level, because the mesh stays in this bundle and the level only refers to
    // it.
    AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/models");
    AssetBundle* level = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/level");
    EXPECT_THAT(level->Dependencies(), ElementsAre("models"));
    const MeshRenderer* crate = level->Load<MeshRenderer>("Crate");
    ASSERT_TRUE(crate);
    EXPECT_FALSE(crate->CastsShadow());
    ASSERT_TRUE(crate->SharedMesh()) << "found in the model's own bundle";
    EXPECT_EQ(crate->SharedMesh()->Data()->bounds.Size(), Vector3(1, 1, 1));
}

// Covers the whole life of an output folder: equal bytes from equal sources, the manifest, a
// failed run, a bundle that disappears, and a rebuild after a change.
TEST_F(PackerTest, BundlesRepeatAndKnowWhatTheyNeed)
{
    // Flash needs Lamp and Pistol needs Flash, a chain across three bundles.
    Write("effects/Flash.template.json", R"({"components": [{"type": "Barrel", "m_flash": "lights:Lamp"}]})");
    Write("lights/Lamp.template.json", "{}");
    Write("weapons/Pistol.template.json", R"({"components": [{"type": "Barrel", "m_flash": "effects:Flash"}]})");
    Write("weapons/Icon.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="4"><rect width="8" height="4"/></svg>)");
    Write("assetbundlemanager/List.txt", "all");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);
    ASSERT_TRUE(Pack("again"));
    for (const char* name : {"resources", "AssetBundles/weapons", "AssetBundles/effects", "AssetBundles/android"})
    {
        const std::string file = name;
        // Guards the comparison below, which two missing files would also pass.
        EXPECT_FALSE(Read("content/" + file).empty()) << file;
        EXPECT_EQ(Read("content/" + file), Read("again/" + file)) << file;
    }

    std::string oldHash;
    {
        // Confined to this block, so the engine and its loaded bundles are gone before Pack starts
        // another one. The hash is copied out for the comparison at the end.
        const Engine engine{EngineSettings{}};
        AssetBundle* manifest = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/android");
        const auto* bundles = manifest->Load<AssetBundleManifest>("AssetBundleManifest");
        EXPECT_THAT(bundles->Names(), UnorderedElementsAre("assetbundlemanager", "effects", "lights", "weapons"));
        // Pistol names only effects. That lights is listed too shows that the manifest follows
        // dependencies through to the end.
        EXPECT_THAT(bundles->Find("weapons")->dependencies, ElementsAre("effects", "lights"));
        // Loading with the checksum from the manifest ties the two together, as the bundle must
        // match what the manifest recorded.
        AssetBundle* weapons =
            AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons", bundles->Find("weapons")->checksum);
        ASSERT_TRUE(weapons);
        oldHash = weapons->ContentHash();
        EXPECT_EQ(oldHash, bundles->Find("weapons")->hash);
        EXPECT_THAT(Read("content/AssetBundles/assetbundlemanager-def"),
                    HasSubstr("\"m_hash\":\"" + bundles->Find("assetbundlemanager")->hash));
    }

    // A change reaches its own bundle and no other; a bundle without files goes.
    const auto written = std::filesystem::last_write_time(m_folder / "content/AssetBundles/effects");
    Write("weapons/Pistol.template.json", R"({"components": [{"type": "Barrel", "m_bullets": 2}]})");
    std::filesystem::remove_all(m_folder / "assets/lights");
    // The text is the same as before, but Lamp is gone by now. The fault has to be found although
    // this file's contents did not change.
    Write("effects/Flash.template.json", R"({"components": [{"type": "Barrel", "m_flash": "lights:Lamp"}]})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults, ElementsAre(HasSubstr("there is no SceneObject 'lights:Lamp'")));
    // A failed run leaves the earlier output untouched.
    EXPECT_EQ(std::filesystem::last_write_time(m_folder / "content/AssetBundles/effects"), written);
    // Pistol no longer refers to Flash, so effects can go without breaking anything.
    std::filesystem::remove_all(m_folder / "assets/effects");
    ASSERT_TRUE(Pack());
    EXPECT_FALSE(std::filesystem::exists(m_folder / "content/AssetBundles/effects"));
    // What did not change was copied from the earlier bundle, with the same outcome.
    ASSERT_TRUE(Pack("anew"));
    EXPECT_EQ(Read("content/AssetBundles/weapons"), Read("anew/AssetBundles/weapons"));
    const Engine engine{EngineSettings{}};
    EXPECT_NE(AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons")->ContentHash(), oldHash);
}

// Large points at shows by name and at weapons by reference. Only the second makes a dependency,
// though both targets are checked while packing.
TEST_F(PackerTest, WhatIsLoadedOnDemandBringsNoBundleAlong)
{
    Write("weapons/Rack.template.json", "{}");
    Write("shows/Pistol.template.json", "{}");
    Write("halls/Large.asset.json", R"({"type": "Armoury", "m_show": "shows:Pistol", "m_rack": "weapons:Rack"})");
    // Starts from Large, so the fault in m_show is reported for Small, where the wrong value was
    // written.
    Write("halls/Small.asset.json", R"({"from": "Large", "m_show": "shows:Lost"})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults, ElementsAre("halls/Small.asset.json:1: the bundle shows has no 'Lost'"));
    m_faults.clear();
    // Other references may leave out the bundle if they mean their own. This kind has to name it,
    // even for a path that exists in shows.
    Write("halls/Small.asset.json", R"({"from": "Large", "m_show": "Pistol"})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults, ElementsAre("halls/Small.asset.json:1: \"bundle:path\" is needed here"));
    Write("halls/Small.asset.json", R"({"from": "Large"})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons");
    AssetBundle* halls = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/halls");
    // Without shows, although m_show points there.
    EXPECT_THAT(halls->Dependencies(), ElementsAre("weapons"));
    const auto* hall = halls->Load<Armoury>("Small");
    EXPECT_EQ(hall->m_show.m_bundle, "shows");
    EXPECT_EQ(hall->m_show.m_assetPath, "Pistol");
}

// A record with m_bundle and m_assetPath is checked wherever it stands, even below a field that
// the type does not know.
TEST_F(PackerTest, RecordsThatNameAnAssetAreChecked)
{
    Write("texts/List.asset.json", R"({"type": "ContentNames"})");
    // The first row names an asset that exists and the second one that does not. Both faults in
    // this file must be told in a single run.
    Write("texts/Rows.asset.json", R"({"type": "ContentNames", "tags": [],
        "rows": [{"m_bundle": "texts", "m_assetPath": "List"},
                 {"m_bundle": "texts", "m_assetPath": "Lost"}]})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults, ElementsAre("texts/Rows.asset.json:2: ContentNames has no field 'rows'",
                                      "texts/Rows.asset.json:3: the bundle texts has no 'Lost'"));
}
