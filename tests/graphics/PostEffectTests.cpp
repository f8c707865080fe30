/*
 * Adds camera effects to the fixture's eye and checks what they do to the picture. Settings are
 * mostly written into a component by field name with SetField. From there a test either renders
 * with Step and reads a pixel of the frame, or calls AddTo on an empty ScreenEffects and reads
 * what the effect asked for. The shared textures are checked by pointer and count alone. Where the
 * eye has to adapt, many frames are stepped before the last reading.
 */
#include "engine/picture/SceneFixture.h"
#include "engine/picture/Shader.h"
#include "engine/picture/Texture.h"
#include "graphics/camera/BloomData.h"
#include "graphics/camera/BloomOptimized.h"
#include "graphics/camera/PostEffectDepthOfFieldLow.h"
#include "graphics/camera/PostEffectTonemapping.h"
#include "graphics/camera/PostEffects.h"
#include "support/Fields.h"

using engine::Colour;
using engine::Ref;
using engine::RenderTexture;
using engine::test::At;
using engine::test::Seen;

namespace
{

using PostEffectOnScreen = engine::test::PictureOfScene;

// One triangle covers the whole screen without vertex data: ids 0, 1 and 2 give vPlace (0,0),
// (2,0) and (0,2), hence the corners (-1,-1), (3,-1) and (-1,3). The swizzle turns red (1,0,0)
// into green (0,1,0).
constexpr const char* SwapsRedAndGreen = R"(#pass Draw cull=None depthTest=Always depthWrite=off
#vertex
out vec2 vPlace;
void main()
{
    vPlace = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(vPlace * 2.0 - 1.0, 0.0, 1.0);
}
#fragment
uniform sampler2D _MainTex;
in vec2 vPlace;
out vec4 result;
void main()
{
    result = texture(_MainTex, vPlace).grba;
}
)";

} // namespace

TEST_F(PostEffectOnScreen, APictureGoesThroughAMaterialOfItsOwn)
{
    Show({0, 0, 2}, 10);
    auto* effect = m_eye->AddComponent<BasicPostEffect>();
    EXPECT_EQ(At(Step(), 32, 32), Seen::Red) << "without a material nothing happens";
    const engine::Shader shader(SwapsRedAndGreen);
    engine::Material material(shader);
    SetField(*effect, "m_material", Ref<engine::Material>(&material));
    EXPECT_EQ(At(Step(), 32, 32), Seen::Green);
}

TEST_F(PostEffectOnScreen, OneEffectOverlaysOrGradesOrDoesBoth)
{
    using Effect = PostEffectOverlayColourGrade;
    engine::Texture frost(engine::Image(4, 4, Colour::White())), table(engine::Image(256, 16, Colour::Black()));
    auto* effect = m_eye->AddComponent<Effect>();
    Effect::PostEffectScreenOverlaySettings overlay;
    overlay.blendMode = engine::OverlayBlend::AlphaBlend;
    overlay.intensity = 0.5f;
    overlay.texture = &frost;
    Effect::PostEffectColourGradingSettings grade;
    grade.LUT = &table;
    grade.Blend = 0.25f;
    SetField(*effect, "m_overlaySettings", overlay);
    SetField(*effect, "m_colourGradeSettings", grade);
    // Starts from an empty ScreenEffects on each call, so nothing added for an earlier mode can
    // linger in the result.
    const auto added = [&](Effect::OverlayMode mode) {
        SetField(*effect, "m_overlayMode", mode);
        engine::ScreenEffects effects;
        effect->AddTo(effects);
        return std::pair(effects.overlay != nullptr, effects.lookupShare);
    };
    EXPECT_EQ(added(Effect::OverlayMode::OverlayAndColourGrade), std::pair(true, 0.25f));
    EXPECT_EQ(added(Effect::OverlayMode::ColourGrade), std::pair(false, 0.25f));
    // Blend is still 0.25 in the settings; the mode alone brings the share down to 0.
    EXPECT_EQ(added(Effect::OverlayMode::Overlay), std::pair(true, 0.0f));
}

TEST_F(PostEffectOnScreen, PassesShareTexturesByName)
{
    auto* effects = m_eye->AddComponent<PostEffects>();
    const RenderTexture::Settings half{32, 32};
    RenderTexture* soft = effects->GetRenderTexture("Soft", half);
    ASSERT_NE(soft, nullptr);
    EXPECT_EQ(effects->GetRenderTexture("Soft", half), soft);
    EXPECT_NE(effects->GetRenderTexture("Sharp", half), soft);
    effects->ReleaseRenderTexture("Soft");
    EXPECT_EQ(effects->GetRenderTexture("Other", half), soft) << "it was given back";
    // Three names were served with two different textures, yet 3 is expected, so this does not
    // count the distinct textures handed out above.
    EXPECT_EQ(effects->NumRenderTargets(), 3);
    effects->SetEnabled(false);
    EXPECT_EQ(effects->NumRenderTargets(), 0);
}

TEST_F(PostEffectOnScreen, OnlyWhatIsInFocusStaysSharp)
{
    Show({0, 0, 10}, 10);
    m_camera->SetFarPlane(100);
    auto* effect = m_eye->AddComponent<PostEffectDepthOfFieldLow>();
    SetField(*effect, "m_maxBlurSize", 20.0f); // the picture is small
    // The pixel lies beside the thing, so the more its edge is blurred, the more red arrives
    // there. The value comes from the second frame after the focus was changed.
    const auto besideItsEdge = [&](float focus) {
        SetField(*effect, "m_focalLength", focus);
        Step();
        return Step().At(14, 32).r;
    };
    // The thing stands at 10, so a focus of 60 blurs it and a focus of 10 keeps it sharp.
    EXPECT_GT(besideItsEdge(60), besideItsEdge(10) + 0.1f);
}

TEST_F(PostEffectOnScreen, BloomGoesBackToTheValuesItBeganWith)
{
    BloomData own, ofFire;
    ofFire.Initialise(0.9f, 0.5f, 2.0f, BloomResolution::High, 5, BloomBlurType::Standard, nullptr);
    auto* bloom = m_eye->AddComponent<BloomOptimized>();
    SetField(*bloom, "m_data", Ref<BloomData>(&own));
    const auto strength = [&] {
        engine::ScreenEffects effects;
        bloom->AddTo(effects);
        return effects.glare.strength;
    };
    // Runs a frame while own is still in m_data; this is the data that SetData(nullptr) has to
    // find again below.
    Step();
    EXPECT_FLOAT_EQ(strength(), own.Intensity());
    bloom->SetData(&ofFire);
    EXPECT_FLOAT_EQ(strength(), 0.5f);
    bloom->SetData(nullptr);
    EXPECT_FLOAT_EQ(strength(), own.Intensity());
}

TEST_F(PostEffectOnScreen, EyesGetUsedToTheLight)
{
    engine::MeshRenderer& thing = Show({0, 0, 2}, 10);
    auto* tones = m_eye->AddComponent<PostEffectTonemapping>();
    SetField(*tones, "m_type", engine::ToneCurve::AdaptiveReinhard);
    SetField(*tones, "adaptiveTextureSize", PostEffectTonemapping::AdaptiveTexSize::Square16);
    SetField(*tones, "middleGrey", 0.1f);
    // Hidden for a frame, so that the eye is used to the empty view when the thing comes back.
    thing.SetEnabled(false);
    Step();
    thing.SetEnabled(true);
    const float dazzled = Step().At(32, 32).r;
    // 200 frames of 0.02 make four seconds to adapt in.
    for (int frame = 0; frame < 200; ++frame)
        m_engine.Step(0.02f);
    EXPECT_LT(Step().At(32, 32).r, dazzled - 0.05f);
}

TEST_F(PostEffectOnScreen, NoEyesMakeADayOfTheNight)
{
    engine::Picture::Look().ambientUp.strength = engine::Picture::Look().ambientDown.strength = 0.01f;
    Show({0, 0, 2}, 10);
    auto* tones = m_eye->AddComponent<PostEffectTonemapping>();
    SetField(*tones, "m_type", engine::ToneCurve::AdaptiveReinhard);
    SetField(*tones, "adaptiveTextureSize", PostEffectTonemapping::AdaptiveTexSize::Square16);
    for (int frame = 0; frame < 200; ++frame)
        m_engine.Step(0.02f);
    const float seen = Step().At(32, 32).r;
    // Bounded on both sides: after four seconds the picture must not be black, nor lifted to full
    // brightness.
    EXPECT_GT(seen, 0.02f);
    EXPECT_LT(seen, 0.3f);
}
