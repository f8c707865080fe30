/*
 * Checks the global "_Wind" vector that a WindZone feeds, and the "_WindQuality" that
 * WindByQuality writes into the materials of trees. Both are shared state: the vector is global
 * and a material serves several trees, so each test also checks that destroying the source puts
 * the old value back.
 */
#include "engine/Probe.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "graphics/weather/Tree.h"
#include "graphics/weather/Wind.h"
#include "graphics/weather/WindByQuality.h"
#include "support/Fields.h"

class WindTest : public engine::test::EngineTest
{
protected:
    // The waves are static and would otherwise carry over into the next test.
    ~WindTest() override { WindZone::SetWaves({}); }
    static engine::Vector4 Wind() { return engine::Picture::GlobalValues().GetVector("_Wind"); }
};

TEST_F(WindTest, BlowsWhileItsZoneIsThereAndAsLightAndEffectsWant)
{
    EXPECT_EQ(Wind().x, 0.0f);
    engine::SceneObject* zone = engine::SceneObject::Create("Wind");
    zone->AddComponent<WindZone>();
    const engine::Vector4 breeze = Wind();
    EXPECT_GT(breeze.x, 0.0f);

    engine::SceneObject::Create("Effector")->AddComponent<WindEffector>()->SetWindMain(2.0f);
    WindZone::SetWaves({3.0f, 1.0f, 0.5f});
    // No frame is stepped in between. With effector and waves both set, x stays as it was and z is
    // three times its first value.
    EXPECT_FLOAT_EQ(Wind().x, breeze.x);
    EXPECT_FLOAT_EQ(Wind().z, breeze.z * 3.0f);

    // The effector and the waves are still there, but without a zone they make no wind.
    engine::DestroyNow(zone);
    EXPECT_EQ(Wind().x, 0.0f) << "menus have none";
}

TEST_F(WindTest, TreesMoveAsFinelyAsTheQualityWants)
{
    engine::Material needles;
    needles.SetName("Leaves_Fir");
    needles.Values().Set("_WindQuality", 4.0f);
    // Two trees share one material. Were its value remembered once for each tree, the second would
    // remember the lowered 2 and the 4 expected at the end would be lost.
    for (int i = 0; i < 2; ++i)
    {
        engine::SceneObject* tree = engine::SceneObject::Create("Fir");
        // Inactive until m_material is set, so that Tree does not wake without it.
        tree->SetActive(false);
        tree->AddComponent<engine::MeshRenderer>();
        SetField(*tree->AddComponent<Tree>(), "m_material", engine::Ref<engine::Material>(&needles));
        tree->SetActive(true);
    }
    engine::Material rods;
    rods.SetName("Fronds_Willow");
    rods.Values().Set("_WindQuality", 4.0f);
    engine::SceneObject* pooled = engine::SceneObject::Create("Willow");
    pooled->SetActive(false);
    SetField(*pooled->AddComponent<Tree>(), "m_material", engine::Ref<engine::Material>(&rods));

    engine::SceneObject* quality = engine::SceneObject::Create("Medium");
    auto* wind = quality->AddComponent<WindByQuality>();
    SetField(*wind, "m_leavesQualityLevel", WindByQuality::WindQuality::Fast);
    Step();
    EXPECT_EQ(needles.Values().GetFloat("_WindQuality"), 2.0f);
    EXPECT_EQ(rods.Values().GetFloat("_WindQuality"), 0.0f) << "those that still wait in their pools too";
    engine::DestroyNow(quality);
    EXPECT_EQ(needles.Values().GetFloat("_WindQuality"), 4.0f) << "the material belongs to all levels";
}
