/*
 * Tests what lies behind the menus: the triggers that changes of screen send to animators, the
 * still picture that can stand in for the world, and the cameras that fly to a target or fit their
 * angle to the screen. MenuBackground swaps in its own animator or controller and reads debug
 * lines or the manager's state, while WorldCamera renders a plain colour and reads a pixel back.
 * The still and the UI camera finish their work over the following frames, so tests step before
 * they look, and check some values without stepping to pin down the order.
 */
#include "engine/animation/Clips.h"
#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "support/Fields.h"
#include "support/StartedGame.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/background/CameraAdjusters.h"
#include "ui/background/CameraPositionalOverride.h"
#include "ui/background/StaticBackground.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/background/UIBackground.h"

#include <gmock/gmock.h>

using engine::SceneObject;

namespace
{

class MenuBackground : public StartedGameTest
{
protected:
    MenuBackground() { StartMenus(); }
    ~MenuBackground() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    /// Nothing uses its triggers up.
    engine::Animator& ListenTo(engine::Component& mover, std::string_view field)
    {
        // The one state has no way out, so a trigger that is set stays set. HubToShop is not in
        // the list, which lets a test ask for a trigger that does not exist.
        m_controller = m_clips.ReadController(R"({ "triggers": ["LoadingToHub", "HubToMap", "MapToHub", "MenuLaunched",
            "MenuClosed", "PopupLaunched", "PopupClosed"], "states": { "Any": {} } })");
        auto* animator = SceneObject::Create("Listener")->AddComponent<engine::Animator>();
        animator->SetController(m_controller.get());
        SetField(mover, field, engine::Ref(animator));
        SetField(mover, "m_enableDebug", true);
        m_lines.clear();
        return *animator;
    }

    engine::test::ClipShelf m_clips;
    // Owned here because the animator is given a bare pointer; reading another controller into it
    // frees the one before.
    std::unique_ptr<engine::AnimatorController> m_controller;
};

TEST_F(MenuBackground, TurnsChangesOfScreenIntoTriggers)
{
    UIBackground& background = *UI().UIBackground();
    ListenTo(background, "m_cameraAnimator");
    background.PlayTransitionAnim("", "Hub", false, false, 0);
    background.PlayTransitionAnim("Hub", "Shop", false, false, 0);
    background.PlayTransitionAnim("Hub", "Menu", true, false, 2);
    background.PlayTransitionAnim("Menu", "Hub", false, true, 0);
    // This call leaves no line: seven calls are made and six lines expected. Its count of 1 makes
    // it the first popup, while the 2 on the next call means that one is already open.
    background.PlayTransitionAnim("Hub", "Note", true, false, 1);
    background.PlayTransitionAnim("Note", "Question", true, false, 2);
    background.PlayTransitionAnim("Question", "Note", true, true, 1);
    EXPECT_THAT(m_lines, testing::ElementsAre(
                             "UIBackground set trigger: LoadingToHub", "UIBackground trigger not found: HubToShop",
                             "UIBackground set trigger: MenuLaunched", "UIBackground set trigger: MenuClosed",
                             "UIBackground no PopupLaunched trigger set because this wasn't the first popup",
                             "UIBackground no PopupClosed trigger set because this wasn't the last popup"));
}

TEST_F(MenuBackground, TheCameraTakesOneWayAFrame)
{
    UICamera& camera = *UI().UICameraComponent();
    ListenTo(camera, "m_animator");
    camera.PlayTransitionAnim("", "Hub", false, false, 0);
    camera.PlayTransitionAnim("Hub", "Map", false, false, 0);
    camera.PlayTransitionAnim("Map", "Hub", false, false, 0);
    EXPECT_THAT(m_lines, testing::ElementsAre("UICamera set trigger: LoadingToHub"));
    Step(3);
    EXPECT_THAT(m_lines, testing::Contains("UICamera set trigger: MapToHub"));
    // Of the two ways that had to wait, the later replaced the earlier, so the camera goes
    // straight to MapToHub.
    EXPECT_THAT(m_lines, testing::Not(testing::Contains("UICamera set trigger: HubToMap")));
}

TEST_F(MenuBackground, HiddenLayersComeBack)
{
    const uint32_t before = UI().UIPopupCamera()->CullingMask();
    UI().UICameraComponent()->HideLayer("Popups");
    UI().UICameraComponent()->HideLayer("Standalone");
    EXPECT_EQ(UI().UIPopupCamera()->CullingMask() & engine::Layers::Mask({"Popups", "Standalone"}), 0u);
    UI().UICameraComponent()->ResetCameraLayers();
    // One reset undoes both calls and gives back the exact mask, whatever it held before.
    EXPECT_EQ(UI().UIPopupCamera()->CullingMask(), before);
}

TEST_F(MenuBackground, HeavyObjectsGoAfterTheStillIsTakenAndComeBackBeforeItGoes)
{
    StaticBackgroundRenderManager& still = *GameContext::Instance()->StaticBackgroundRenderManager;
    const SceneObject& heavy = *SceneObject::Create("Heavy")->AddComponent<StaticBackgroundGODisabler>()->GetObject();
    // Lives for one step and is then destroyed, so the still is taken after one of its objects has
    // gone; the step after Destroy lets the removal happen.
    SceneObject* gone = SceneObject::Create("Gone");
    gone->AddComponent<StaticBackgroundGODisabler>();
    gone->AddComponent<StaticBackgroundRenderer>();
    Step();
    engine::Destroy(gone);
    Step();

    still.SetStaticBackground(true, true);
    // Withdrawn in the same frame, yet the still goes ahead: three steps later it is active, the
    // heavy object is off and the covered camera is disabled.
    still.SetStaticBackground(false, true);
    EXPECT_TRUE(heavy.ActiveSelf());
    Step(3);
    EXPECT_FALSE(heavy.ActiveSelf());
    EXPECT_TRUE(still.Active());
    ASSERT_EQ(UI().PerfCullCameras().size(), 1u);
    const engine::Camera& covered = *UI().PerfCullCameras().front();
    EXPECT_FALSE(covered.Enabled());

    still.SetSystemEnabled(false);
    // With the system switched off, an existing still can be ended but no new one begins. The
    // object and the camera are back as soon as this call returns, while the still remains active
    // for a moment longer.
    still.SetStaticBackground(false, true);
    EXPECT_TRUE(heavy.ActiveSelf() && covered.Enabled() && still.Active());
    Step(3);
    still.SetStaticBackground(true, true);
    Step(3);
    EXPECT_FALSE(still.Active());
}

TEST_F(MenuBackground, TheStillOutlastsItsStateWhereWhatIsOnTopAsksForIt)
{
    const StaticBackgroundRenderManager& still = *GameContext::Instance()->StaticBackgroundRenderManager;
    m_controller = m_clips.ReadController(R"({ "triggers": ["Cover", "Uncover"], "states": {
        "Open": { "to": { "Covered": "Cover" } },
        "Covered": { "behaviours": [{ "type": "StaticBackgroundBehaviour" }], "to": { "Open": "Uncover" } }
    } })");
    auto* animator = SceneObject::Create("Cover")->AddComponent<engine::Animator>();
    animator->SetController(m_controller.get());
    const auto outlasts = [&] {
        animator->SetTrigger("Cover");
        Step(5);
        EXPECT_TRUE(still.Active());
        animator->SetTrigger("Uncover");
        Step(5);
        return still.Active();
    };
    EXPECT_FALSE(outlasts());
    UI().CurrentScreenFlowNode()->m_staticBackgroundOn = true;
    EXPECT_TRUE(outlasts());
    // So far the flag on the screen has kept the still after its state was left; with a popup on
    // top, what the popup asks for counts instead.
    UI().Trigger("ConfirmationPopup");
    WaitForScreen("ConfirmationPopup");
    EXPECT_FALSE(outlasts()) << "the popup decides, not the screen below it";
}

/// The camera on the world behind the menus, alone on a small screen.
class WorldCamera : public StartedGameTest
{
protected:
    WorldCamera() : StartedGameTest({.display = engine::EngineSettings::Display::OffScreen, .width = 128, .height = 72})
    {
        StartMenus();
        for (engine::Camera* camera : engine::FindComponents<engine::Camera>())
            camera->SetEnabled(false);
        UI().UIBackground()->GetObject()->SetActive(false);
        m_camera = SceneObject::Create("World")->AddComponent<engine::Camera>();
        m_camera->SetClear(engine::CameraClear::Colour);
        // No layer is drawn, so the picture is the clear colour alone and one pixel tells what is
        // shown.
        m_camera->SetCullingMask(0);
        m_renderer = m_camera->GetObject()->AddComponent<StaticBackgroundRenderer>();
        SetField(*m_renderer, "m_camera", engine::Ref(m_camera));
        Step(30);
    }

    /// What the player sees while the world is red, or blue.
    std::string Seen(bool isRed)
    {
        m_camera->SetBackgroundColour(isRed ? engine::Colour(1, 0, 0) : engine::Colour(0, 0, 1));
        Step(3);
        const engine::Colour pixel = engine::Picture::Capture().At(64, 36);
        // The margin keeps mixtures apart: 0.6 red against 0.4 blue counts as neither.
        return pixel.r > pixel.b + 0.3f ? "red" : pixel.b > pixel.r + 0.3f ? "blue" : "neither";
    }

    engine::Camera* m_camera;
    StaticBackgroundRenderer* m_renderer;
};

TEST_F(WorldCamera, ShowsTheStillInPlaceOfTheWorld)
{
    StaticBackgroundRenderManager& still = *GameContext::Instance()->StaticBackgroundRenderManager;
    for (const bool wasRed : {true, false})
    {
        const std::string taken = wasRed ? "red" : "blue";
        // Asked for before Seen paints the world, so the colour in the still shows that it is
        // taken in a later frame and not in this call.
        still.SetStaticBackground(true, true);
        EXPECT_EQ(Seen(wasRed), taken);
        EXPECT_EQ(Seen(!wasRed), taken);
        still.SetStaticBackground(false, true);
        EXPECT_EQ(Seen(!wasRed), wasRed ? "blue" : "red");
    }

    still.SetStaticBackground(true, true);
    EXPECT_EQ(Seen(true), "red");
    m_camera->SetBackgroundColour({0, 0, 1});
    m_renderer->FetchCameraRenderTexture();
    // The world turns red again here, so blue can come from nowhere but the still just fetched.
    EXPECT_EQ(Seen(true), "blue") << "taken anew";
    m_renderer->SetEnabled(false);
    m_renderer->SetEnabled(true);
    EXPECT_EQ(Seen(true), "red") << "it lost its texture meanwhile";
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(MenuBackground, TheCameraFliesThereAndBack)
{
    using enum CameraPositionalOverride::State;
    auto& flight = *SceneObject::Create("Camera")->AddComponent<CameraPositionalOverride>();
    SceneObject& target = *SceneObject::Create("Crate");
    target.Transform().SetPositionAndRotation({5, 0, 0}, engine::Quaternion::Euler(0, 90, 0));
    flight.MoveCameraToTarget(target, 10);
    Step(10);
    // Ten steps cover two of the five units, 0.2 a step, and the turn keeps pace: two fifths of 90
    // degrees is 36. Arrival takes 25 steps, and the next 16 make 26.
    EXPECT_NEAR(flight.Transform().Position().x, 2.0f, 0.01f);
    EXPECT_NEAR(flight.Transform().EulerAngles().y, 36.0f, 0.5f);
    Step(16);
    EXPECT_EQ(flight.CurrentState(), AttachedToTarget);
    target.Transform().SetPosition({6, 0, 0});
    Step();
    flight.RemoveOverrides(10);
    Step(10);
    // The way back starts at the moved target: 6 minus ten steps of 0.2 is 4. The whole way takes
    // 30 steps, and the 22 below make 32.
    EXPECT_NEAR(flight.Transform().Position().x, 4.0f, 0.01f);
    Step(22);
    EXPECT_EQ(flight.CurrentState(), NoOveride);
    flight.AttachCameraToTarget(target);
    Step();
    flight.RemoveOverridesInstantly();
    EXPECT_EQ(flight.Transform().Position(), engine::Vector3::Zero());
}

TEST_F(MenuBackground, CamerasFitTheScreen)
{
    const auto degreesWith = [this](const engine::Type& adjuster, std::string_view fields) {
        SceneObject* object = SceneObject::Create("Camera");
        const auto* camera = object->AddComponent<engine::Camera>();
        engine::OverwriteFromJson(fields, *object->AddComponent(adjuster));
        Step();
        return camera->FieldOfView();
    };
    const engine::Type& adapter = AspectRatioFOVAdapter::StaticType();
    // On a 16:9 screen, about 1.78, the entry at 2 is the closest one that is not narrower; an
    // entry at 1.5 alone, as in the next check, leaves 60.
    EXPECT_EQ(degreesWith(adapter, R"({"m_FOVs": [{"AspectRatio": 3, "FovOverride": 30},
        {"AspectRatio": 2, "FovOverride": 40}, {"AspectRatio": 1.5, "FovOverride": 50}]})"),
              40.0f);
    EXPECT_EQ(degreesWith(adapter, R"({"m_FOVs": [{"AspectRatio": 1.5, "FovOverride": 50}]})"), 60.0f);
    const engine::Type& adjuster = CameraFOVAdjuster::StaticType();
    // At 1.78 both ranges fit, and the first in the list wins over the tighter one.
    EXPECT_EQ(degreesWith(adjuster, R"({"m_fovOption": [{"AspectStart": 1, "AspectEnd": 2, "FOV": 45},
        {"AspectStart": 1.7, "AspectEnd": 1.8, "FOV": 20}]})"),
              45.0f);
    EXPECT_EQ(degreesWith(adjuster, R"({"m_fovOption": [{"AspectStart": 2, "AspectEnd": 3, "FOV": 45}]})"), 60.0f);
}

} // namespace
