#include "engine/Probe.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Texture.h"
#include "graphics/Wind.h"

class WindTest : public engine::test::EngineTest
{
protected:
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
    EXPECT_FLOAT_EQ(Wind().x, breeze.x);
    EXPECT_FLOAT_EQ(Wind().z, breeze.z * 3.0f);

    engine::DestroyNow(zone);
    EXPECT_EQ(Wind().x, 0.0f) << "menus have none";
}
