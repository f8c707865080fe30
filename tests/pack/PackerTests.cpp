#include "pack/Packer.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"
#include "engine/log/Log.h"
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

class Barrel : public Component
{
    ENGINE_TYPE(Barrel, Component)

public:
    void Burst(int) {}

    int m_bullets = 1;
    std::vector<int> m_sizes;
    Ref<Barrel> m_other;
    Ref<SceneObject> m_flash;
    BindingList m_onEmpty;
};

class RustyBarrel : public Barrel
{
    ENGINE_TYPE_PLAIN(RustyBarrel, Barrel)
};

void Barrel::Describe(TypeBuilder<Barrel>& type)
{
    type.Field("m_bullets", &Barrel::m_bullets)
        .Field("m_sizes", &Barrel::m_sizes)
        .Field("m_other", &Barrel::m_other)
        .Field("m_flash", &Barrel::m_flash)
        .Field("m_onEmpty", &Barrel::m_onEmpty)
        .Method("Burst", &Barrel::Burst);
}

/// Writes small contents and packs them as the build does.
class PackerTest : public testing::Test
{
protected:
    PackerTest()
    {
        std::filesystem::remove_all(m_folder);
        TypeRegistry::Add<Barrel, RustyBarrel>();
        Write("resources/Names.asset.json",
              R"({"type": "ContentNames", "tags": ["Weapon"], "layers": {"8": "Ground"}})");
        m_listener = Log::AddListener(Log::Thread::Any, [this](const LogLine& line) { m_faults.push_back(line.text); });
    }
    ~PackerTest() override { Log::RemoveListener(m_listener); }

    void Write(const std::string& file, std::string_view text)
    {
        const std::filesystem::path path = m_folder / "assets" / file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    bool Pack(const std::string& output = "content")
    {
        EngineSettings settings;
        settings.contentFolder = "/dev/null";
        const Engine engine(settings);
        return pack::Packer({m_folder / "assets", m_folder / output, m_folder / "cache", SourceRoot()}).Run();
    }
    std::string Read(const std::string& file) const
    {
        std::ifstream stream(m_folder / file, std::ios::binary);
        return {std::istreambuf_iterator<char>(stream), {}};
    }

    std::filesystem::path m_folder = ScratchFolder() / "packer";
    std::vector<std::string> m_faults;

private:
    int m_listener = 0;
};

} // namespace

TEST_F(PackerTest, MistakesFailWithFileAndPlace)
{
    struct Case
    {
        const char* content;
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
        {R"({"children": [
             })",
         ":2: "},
    };
    for (const Case& each : cases)
    {
        m_faults.clear();
        Write("weapons/Pistol.template.json", each.content);
        EXPECT_FALSE(Pack()) << each.content;
        EXPECT_THAT(m_faults, ElementsAre(HasSubstr(std::string("weapons/Pistol.template.json") + each.fault)));
    }
    EXPECT_FALSE(std::filesystem::exists(m_folder / "content")) << "nothing is written";
}

TEST_F(PackerTest, ATemplateOverridesPartsOfAnother)
{
    Write("rigs/Rig.template.json", R"({"name": "Rig", "tag": "Weapon", "position": [1, 2, 3], "components": [
        {"type": "Barrel", "m_bullets": 6, "m_sizes": [1, 2], "m_other": "@Muzzle"},
        {"type": "Barrel", "m_bullets": 7}],
        "children": [{"name": "Muzzle", "layer": "Ground", "components": [{"type": "Barrel", "m_other": "@.."}]},
                     {"name": "Grip"}]})");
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
    EXPECT_EQ(pair->Name(), "Pair");
    EXPECT_FALSE(pair->FindChild("Right")->ActiveSelf());
    const SceneObject* left = pair->FindChild("Left");
    EXPECT_EQ(left->Tag(), "Weapon");
    EXPECT_EQ(left->Transform().LocalPosition(), Vector3(1, 2, 3));
    ASSERT_EQ(left->Components().size(), 2u);
    const Barrel* barrel = left->GetComponent<Barrel>();
    EXPECT_EQ(barrel->m_bullets, 6);
    EXPECT_THAT(barrel->m_sizes, ElementsAre(9));
    EXPECT_EQ(left->ChildCount(), 3);
    const SceneObject* muzzle = left->FindChild("Muzzle");
    EXPECT_EQ(muzzle->Layer(), 8);
    EXPECT_EQ(muzzle->Transform().LocalPosition(), Vector3(0, 0, 1));
    // Inside each copy references stay among its own.
    EXPECT_EQ(barrel->m_other, muzzle->GetComponent<Barrel>());
    EXPECT_EQ(muzzle->GetComponent<Barrel>()->m_other, barrel);
}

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
    EXPECT_EQ(&barrels[0]->GetType(), &RustyBarrel::StaticType());
}

TEST_F(PackerTest, ModelsAreTemplatesThatShowThem)
{
    Write("models/Props/Crate.mesh.json", R"({"parts": [{"box": [1, 1, 1], "colour": "#888888"}]})");
    Write("models/Props/Crate.material.json", "{}");
    Write("level/Crate.template.json", R"({"from": "models:Props/Crate", "tag": "Weapon",
        "components": [{"type": "MeshRenderer", "m_castsShadow": false}]})");
    ASSERT_TRUE(Pack()) << testing::PrintToString(m_faults);

    const Engine engine{EngineSettings{}};
    AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/models");
    AssetBundle* level = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/level");
    EXPECT_THAT(level->Dependencies(), ElementsAre("models"));
    const MeshRenderer* crate = level->Load<MeshRenderer>("Crate");
    ASSERT_TRUE(crate);
    EXPECT_FALSE(crate->CastsShadow());
    ASSERT_TRUE(crate->SharedMesh()) << "found in the model's own bundle";
    EXPECT_EQ(crate->SharedMesh()->Data()->bounds.Size(), Vector3(1, 1, 1));
}

TEST_F(PackerTest, BundlesRepeatAndKnowWhatTheyNeed)
{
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
        EXPECT_FALSE(Read("content/" + file).empty()) << file;
        EXPECT_EQ(Read("content/" + file), Read("again/" + file)) << file;
    }

    std::string oldHash;
    {
        const Engine engine{EngineSettings{}};
        AssetBundle* manifest = AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/android");
        const auto* bundles = manifest->Load<AssetBundleManifest>("AssetBundleManifest");
        EXPECT_THAT(bundles->Names(), UnorderedElementsAre("assetbundlemanager", "effects", "lights", "weapons"));
        EXPECT_THAT(bundles->Find("weapons")->dependencies, ElementsAre("effects", "lights"));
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
    Write("effects/Flash.template.json", R"({"components": [{"type": "Barrel", "m_flash": "lights:Lamp"}]})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults, ElementsAre(HasSubstr("there is no SceneObject 'lights:Lamp'")));
    EXPECT_EQ(std::filesystem::last_write_time(m_folder / "content/AssetBundles/effects"), written);
    std::filesystem::remove_all(m_folder / "assets/effects");
    ASSERT_TRUE(Pack());
    EXPECT_FALSE(std::filesystem::exists(m_folder / "content/AssetBundles/effects"));
    const Engine engine{EngineSettings{}};
    EXPECT_NE(AssetBundle::LoadFromFile(m_folder / "content/AssetBundles/weapons")->ContentHash(), oldHash);
}

TEST_F(PackerTest, RecordsThatNameAnAssetAreChecked)
{
    Write("texts/List.asset.json", R"({"type": "ContentNames"})");
    Write("texts/Rows.asset.json", R"({"type": "ContentNames", "tags": [],
        "rows": [{"m_bundle": "texts", "m_assetPath": "Assets/NotResources/List.asset"},
                 {"m_bundle": "texts", "m_assetPath": "Assets/NotResources/Lost.asset"}]})");
    EXPECT_FALSE(Pack());
    EXPECT_THAT(m_faults,
                ElementsAre("texts/Rows.asset.json:2: ContentNames has no field 'rows'",
                            "texts/Rows.asset.json:3: the bundle texts has no 'Assets/NotResources/Lost.asset'"));
}
