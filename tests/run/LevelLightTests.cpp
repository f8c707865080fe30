#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "game/world/Layers.h"
#include "graphics/camera/PostEffectsFog.h"
#include "graphics/models/ShaderReplacer.h"
#include "graphics/weather/Lightning.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/StartedRun.h"

class LevelLightTest : public StartedRunTest
{};

TEST_F(LevelLightTest, AStormLightsTheLandForAMoment)
{
    StartMenus();
    EnterRun("Level02");
    const auto storms = engine::FindComponents<Lightning>();
    ASSERT_EQ(storms.size(), 1u);
    const auto* sun = World()->m_lightsInstance->FindChild("Sun")->GetComponent<engine::Light>();
    const float usual = sun->Intensity();
    float brightest = usual;
    for (int frame = 0; frame < 1500; ++frame)
    {
        Step();
        brightest = std::max(brightest, sun->Intensity());
    }
    EXPECT_GT(brightest, 1.5f * usual);
    storms[0]->GetObject()->SetActive(false);
    EXPECT_FLOAT_EQ(sun->Intensity(), usual);
}

TEST_F(LevelLightTest, MistAndGrassDriftWhereTheDeviceCanAffordIt)
{
    const auto mist = [] { return engine::Camera::Main()->GetComponent<PostEffectsFog>(); };
    const auto wind = [] { return engine::Picture::GlobalValues().GetVector("_Wind").x; };
    StartMenus();
    EnterRun("Level08");
    ASSERT_NE(mist(), nullptr);
    EXPECT_TRUE(mist()->GenerateFogPreset().m_fogNoiseTexture);
    EXPECT_GT(wind(), 0.0f);
    LeaveRun();

    SelectQuality(QualitySetting::Low);
    EnterRun("Level08");
    EXPECT_EQ(mist(), nullptr);
    EXPECT_EQ(wind(), 0.0f);
    GameContext::Instance()->GameModeManager->RunCompleted();
    EXPECT_EQ(wind(), 0.0f) << "the shaders of what sways would stall the last picture";
}

TEST_F(LevelLightTest, StormsAreThinnerOnWeakDevices)
{
    const auto most = [&](const char* level, const char* drops) {
        EnterRun(level);
        const auto* const storm = World()->m_lightsInstance->FindChild(drops)->GetComponent<engine::ParticleSystem>();
        const int number =
            *static_cast<int*>(storm->GetType().FindField("m_most")->In(const_cast<engine::ParticleSystem*>(storm)));
        LeaveRun();
        return number;
    };
    StartMenus();
    const int rain = most("Level11", "Rain"), flakes = most("Level21", "Flakes");
    SelectQuality(QualitySetting::Low);
    EXPECT_LT(most("Level11", "Rain"), rain * 0.6f);
    EXPECT_LT(most("Level21", "Flakes"), flakes * 0.6f);
}

TEST_F(LevelLightTest, PropsOfDarkRoadsStayInTheWayOfTheDead)
{
    StartMenus();
    EnterRun("Level07");
    ASSERT_TRUE(World()->m_levelDefinitionHeader->m_isFlashlight);
    const engine::SceneObject* caravan = nullptr;
    GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetInvincible(true);
    GameContext::Instance()->PlayerMovement->SetDisableFlatWallDeath(true);
    ASSERT_TRUE(StepUntil([&] { return (caravan = engine::FindByName("Caravan(Clone)")) != nullptr; }));
    EXPECT_EQ(caravan->Layer(), Constants::LayerProp);
}

TEST_F(LevelLightTest, PropsWithCertainShadersCanBeDrawnApart)
{
    StartMenus();
    EnterRun("Level02");
    engine::SceneObject* prop = engine::SceneObject::Create("Prop");
    engine::Material paint(engine::Shader::BuiltIn("Lit")), other(engine::Shader::BuiltIn("Sky"));
    auto* renderer = prop->AddComponent<engine::MeshRenderer>();
    renderer->SetSharedMaterial(&paint);

    ShaderReplacer replacer;
    const auto field = [&](std::string_view name) {
        return ShaderReplacer::StaticType().FindField(name)->In(&replacer);
    };
    static_cast<std::vector<engine::Ref<engine::Shader>>*>(field("m_originalShaders"))
        ->emplace_back(const_cast<engine::Shader*>(&paint.GetShader()));
    replacer.Init();
    replacer.VerifyPropShader(*prop);

    const engine::Camera& eyes = *engine::Camera::Main();
    const auto* apart = eyes.GetObject()->FindChild("ReplacementCam")->GetComponent<engine::Camera>();
    const auto draws = [prop](const engine::Camera& camera) {
        return (camera.CullingMask() >> prop->Layer() & 1) != 0;
    };
    EXPECT_TRUE(draws(*apart));
    EXPECT_FALSE(draws(eyes));
    renderer->SetSharedMaterial(&other);
    replacer.VerifyPropShader(*prop);
    EXPECT_FALSE(draws(*apart));
    EXPECT_TRUE(draws(eyes));
}
