/*
 * Tries out small experimental components one by one: skinning through a material, spawning
 * zombies in bulk, raising terrain and reading shader presets. Components with serialized fields
 * are built by Make, which fills the fields while the object is inactive, and the tests then call
 * them directly. The skinning test instead steps the engine, since its result appears during a
 * frame.
 */
#include "content/zombies/ZombieDefinition.h"
#include "devtools/trials/Preset.h"
#include "devtools/trials/Skin.h"
#include "devtools/trials/TerrainRaiseLowerHeightmap.h"
#include "devtools/trials/TestPool.h"
#include "devtools/trials/ZombieMemTest.h"
#include "engine/Probe.h"
#include "engine/physics/Terrain.h"
#include "engine/physics/TerrainData.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "support/Fields.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using engine::Ref;
using engine::SceneObject;

class TrialTest : public engine::test::EngineTest
{
protected:
    // The fixture created the template and destroys it itself, while the base class is still
    // whole.
    ~TrialTest() override { engine::DestroyNow(m_template); }

    /// A component as a scene brings it.
    template <typename T, typename... Fields>
    T* Make(const std::pair<const char*, Fields>&... fields)
    {
        SceneObject* object = SceneObject::Create("Trial");
        // Activation must wait until the fields are set, or the component would wake up with empty
        // ones.
        object->SetActive(false);
        T* made = object->AddComponent<T>();
        (SetField(*made, fields.first, fields.second), ...);
        object->SetActive(true);
        return made;
    }
    // Despawned zombies may stay active and are parked far below the world, so the height tells
    // them apart.
    static bool IsWaiting(const SceneObject& object) { return object.Transform().Position().y < -1000; }

    SceneObject* m_template = SceneObject::CreateTemplate("Figure");
};

TEST_F(TrialTest, AMaterialGetsTheBonesOfAFigureThatIsDrawnStiff)
{
    engine::MeshData data;
    data.boneNames = {"Hip"};
    data.bindPoses = {engine::Matrix4::Translation({0, -1, 0})};
    engine::Mesh mesh;
    mesh.SetData(data);
    engine::Material material;
    SceneObject* hip = SceneObject::Create("Hip");
    SceneObject* figure = SceneObject::Create("Figure");
    auto* skinned = figure->AddComponent<engine::SkinnedMeshRenderer>();
    skinned->SetSharedMesh(&mesh);
    skinned->SetBones({hip});
    skinned->SetSharedMaterial(&material);
    figure->AddComponent<Skin>();
    // Moved only after Skin was added, so the matrix must come from the pose at the time of the
    // frame.
    hip->Transform().SetPosition({3, 1, 0});
    Step();
    EXPECT_FALSE(skinned->Enabled());
    EXPECT_EQ(figure->GetComponent<engine::MeshRenderer>()->SharedMesh(), &mesh);
    // The hip's position times its bind pose: (3, 1, 0) + (0, -1, 0) = (3, 0, 0). Column 3 holds
    // the translation, with x in row 0 and y in row 1.
    EXPECT_EQ(material.Values().GetMatrix("_SkinningMatrices0").At(0, 3), 3.0f);
    EXPECT_EQ(material.Values().GetMatrix("_SkinningMatrices0").At(1, 3), 0.0f) << "the bind pose takes the hip down";

    // An object without a skinned renderer must be passed over without an error.
    SceneObject::Create("Empty")->AddComponent<Skin>();
    Step();
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(TrialTest, ZombiesStandInTheirBoxAndWaitBelowTheWorld)
{
    ZombieDefinition walker;
    walker.m_zombiePrefab = m_template;
    const std::vector<Ref<ZombieDefinition>> definitions(3, &walker);
    // The box has no height, so a standing zombie must be at y = 0 exactly.
    const engine::Bounds box{{10, 0, 10}, {2, 0, 2}};
    auto* test = Make<ZombieMemTest>(std::pair("m_zombieDefinitions", definitions), std::pair("m_spawnBounds", box));
    const auto countStanding = [&] {
        int standing = 0;
        // Spawned zombies are children of the tester's object; inactive and parked ones are not
        // counted.
        for (const SceneObject* zombie : test->GetObject()->Children())
            if (zombie->ActiveSelf() && !IsWaiting(*zombie))
            {
                EXPECT_TRUE(box.Contains(zombie->Transform().Position()));
                ++standing;
            }
        return standing;
    };
    test->SpawnZombie();
    EXPECT_EQ(countStanding(), 1);
    test->DespawnZombie();
    EXPECT_EQ(countStanding(), 0);
    test->SpawnAllZombies();
    // The total is 60, not 61, so the zombie despawned before adds nothing to it.
    EXPECT_EQ(countStanding(), 60);
    test->ClearAllZombies();
    // Despawning with none left must do no harm.
    test->DespawnZombie();
    EXPECT_EQ(countStanding(), 0);
}

TEST_F(TrialTest, GroundRisesByMetres)
{
    engine::TerrainData ground;
    auto* terrain = SceneObject::Create("Ground")->AddComponent<engine::Terrain>();
    terrain->SetData(&ground);
    auto* raiser = Make<TerrainRaiseLowerHeightmap>(std::pair("myTerrain", Ref<engine::Terrain>(terrain)),
                                                    std::pair("raiseHeightInUnits", 2.0f));
    raiser->RaiseHeights();
    // Read through the terrain at a point in the world, so the raise of 2 has to arrive as a
    // height of 2.
    EXPECT_EQ(terrain->HeightAt({1, 0, 1}), 2.0f);
}

TEST_F(TrialTest, PresetsNameShadersAndElseTheDefaults)
{
    const std::filesystem::path file = std::filesystem::temp_directory_path() / ("preset" + std::to_string(getpid()));
    // The temporary stream closes at the end of this statement, so the text is on disk before Load
    // reads it.
    std::ofstream(file) << R"({"ShaderMap": {"Lit": {"shaders": {"vertexShader": "a", "fragmentShader": "b"}}}})";
    Preset preset;
    preset.Load(file);
    EXPECT_EQ(preset.GetVertexShader("Lit") + preset.GetFragmentShader("Lit"), "ab");
    // Sky is not in the map, so the name of the default shader comes back instead of an empty one.
    EXPECT_EQ(preset.GetVertexShader("Sky"), "DefaultVS.glsl");
    std::filesystem::remove(file);
}
