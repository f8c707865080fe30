// Lights beside the road that come and go.

#include "engine/objects/Objects.h"
#include "engine/picture/Light.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/triggers/EventTrigger.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "run/RunFixture.h"

#include <gmock/gmock.h>

using engine::SceneObject;

namespace
{

// Lets single props be tried in a running level without its own placing of props. The helpers need
// a run that has been entered, since they measure from where the player is and go through the
// game's current camera.
class RoadLight : public RunTest
{
protected:
    /// So far ahead, as levels put up their props.
    static SceneObject& PutUp(std::string_view name, const engine::Vector3& ahead)
    {
        SceneObject* prop = engine::Instantiate(*AssetBundleManager::Instance()->LoadAsset<SceneObject>(name));
        prop->Transform().SetPosition(GameContext::Instance()->PlayerMovement->Transform().Position() + ahead);
        // Activated only after the prop has its place. This call stands in for the one that a
        // level's spawner would make.
        for (EventTrigger* trigger : prop->GetComponentsInChildren<EventTrigger>())
            trigger->OnActivated();
        return *prop;
    }
    /// The player stands still, and after a moment in an arcade, whose light comes within a second.
    SceneObject& PutUpArcade()
    {
        SceneObject& arcade = PutUp("level_props:Zones/ArcadeLight", {0.0f, 0.0f, 200.0f});
        arcade.Transform().SetLocalScale({16.0f, 12.0f, 20.0f});
        // The arcade spends a few frames 200 metres away and is then drawn back to 10 metres
        // ahead, so that it reaches a waiting player as something that arrives, not as something
        // that was there from the start.
        Step(5);
        arcade.Transform().Translate({0.0f, 0.0f, -190.0f}, engine::Transform::Space::World);
        return arcade;
    }
    void SwitchNightVision(bool on)
    {
        PlayerCamera& eyes = *GameContext::Instance()->PlayerCamera;
        eyes.SetNightVisionOn(on);
        Step(5);
        // A fatal failure here leaves only this helper, and the calling test goes on.
        ASSERT_EQ(eyes.NightVisionOn(), on);
    }
};

TEST_F(RoadLight, ALanternIsDarkUntilItIsTouched)
{
    EnterRun("Country");
    const SceneObject& lamp = PutUp("level_props:LampToLight", {0.56f, 0.0f, 8.0f});
    const auto& panes = *lamp.FindChild("Glass")->GetComponent<engine::MeshRenderer>();
    // After five frames the player has not yet covered the 8 metres, so the panes must still be
    // dark. Running on then brings the touch.
    Step(5);
    EXPECT_EQ(panes.SharedMaterials().at(1)->Name(), "NoShine");
    EXPECT_TRUE(StepUntil([&] { return panes.SharedMaterials().at(1)->Name() == "Shine"; }));
    EXPECT_TRUE(lamp.FindChild("Flame")->ActiveSelf());
}

TEST_F(RoadLight, ALanternIsDarkAgainWhereItStandsNext)
{
    EnterRun("Country");
    SceneObject& lamp = PutUp("level_props:LampToLight", {0.56f, 0.0f, 8.0f});
    const SceneObject& flame = *lamp.FindChild("Flame");
    const auto& panes = *lamp.FindChild("Glass")->GetComponent<engine::MeshRenderer>();
    ASSERT_TRUE(StepUntil([&] { return flame.ActiveSelf(); }));

    // The same object is lit first and then used again 90 metres further on. Being activated must
    // undo both the flame and the material of the panes.
    lamp.Transform().Translate({0.0f, 0.0f, 90.0f}, engine::Transform::Space::World);
    engine::Send(lamp, "OnActivated"); // as its pool does
    Step(2);
    EXPECT_FALSE(flame.ActiveSelf());
    EXPECT_EQ(panes.SharedMaterials().at(1)->Name(), "NoShine");
}

TEST_F(RoadLight, ASecondStarFollowsTheFirstAndFades)
{
    EnterRun("Country");
    const SceneObject& star = PutUp("level_environment:Props/FallingStar", {-30.0f, 30.0f, 120.0f});
    const SceneObject& second = *star.FindChild("Another");
    // The second star is still switched off at this point, so inactive objects have to be included
    // in the search.
    const auto& streak =
        *second.FindChild("Streak")->GetComponentInChildren<engine::MeshRenderer>(engine::Inactive::Include);
    // Colour times opacity, so the streak counts as dark when either is zero. The material is read
    // afresh at each call.
    const auto brightness = [&] {
        const engine::Colour colour = streak.SharedMaterial()->Values().GetColour("_Color");
        return colour.g * colour.a;
    };
    ASSERT_TRUE(StepUntil([&] { return second.ActiveSelf(); }));
    // One frame after it appears the star must still be fully dark. It then brightens above 0.9
    // and is switched off in the end, which rules out a sudden start.
    Step();
    EXPECT_EQ(brightness(), 0.0f);
    EXPECT_TRUE(StepUntil([&] { return brightness() > 0.9f; }));
    EXPECT_TRUE(StepUntil([&] { return !second.ActiveSelf(); }));
}

TEST_F(RoadLight, OfAnArcadeOutlastsNightVisionButNotTheArcade)
{
    EnterRun("Country");
    StandStill();
    const auto* sun = World()->m_lightsInstance->FindChild("Sun")->GetComponent<engine::Light>();
    // Taken before the arcade exists, as the value to which the sun must return at the end.
    const float outside = sun->Intensity();
    SceneObject& arcade = PutUpArcade();
    Step(80);
    EXPECT_LT(sun->Intensity(), 0.5f * outside);
    const float sight = engine::Picture::Look().fogEnd;

    SwitchNightVision(true);
    EXPECT_NE(engine::Picture::Look().fogEnd, sight);
    SwitchNightVision(false);
    // Switching off must give back the arcade's fog and not that of the open road, so the view has
    // to remember what lies beneath it.
    EXPECT_FLOAT_EQ(engine::Picture::Look().fogEnd, sight);

    SwitchNightVision(true);
    // The arcade leaves while night vision covers its light. Once that is off, the sun must be as
    // bright as outside and not stuck at the remembered dusk.
    arcade.Transform().Translate({0.0f, 0.0f, 190.0f}, engine::Transform::Space::World);
    Step(5);
    SwitchNightVision(false);
    Step(80);
    EXPECT_FLOAT_EQ(sun->Intensity(), outside);
}

TEST_F(RoadLight, OfAnArcadeComesBackAfterAFlare)
{
    EnterRun("Level17", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Signalman")); });
    PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    // Nobody steers here, so neither a collision nor a wall may end the run before the arcade and
    // the flare are over.
    player.SetDisableFlatWallDeath(true);
    const float outside = engine::Picture::Look().fogEnd;
    // The first change of the fog tells that the arcade has begun. The 60 frames after it let the
    // change finish before the value is kept.
    ASSERT_TRUE(StepUntil([=] { return engine::Picture::Look().fogEnd != outside; }));
    Step(60);
    const float inside = engine::Picture::Look().fogEnd;
    Hit({engine::Key::E});
    // The flare slows time down. Waiting for the slow part first keeps the next line from passing
    // before the flare has begun.
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() < 0.5f; }));
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; }));
    Step(10);
    EXPECT_FLOAT_EQ(engine::Picture::Look().fogEnd, inside);
}

TEST_F(RoadLight, OfAnArcadeComesBehindNightVision)
{
    EnterRun("Country");
    StandStill();
    const auto* sun = World()->m_lightsInstance->FindChild("Sun")->GetComponent<engine::Light>();
    const float outside = sun->Intensity();
    PutUpArcade();
    // Long enough for the light to begin changing but not to finish, so that night vision is
    // switched on in the middle of it.
    Step(20);
    const float dusk = engine::Picture::Look().fogEnd;
    SwitchNightVision(true);
    const float green = engine::Picture::Look().fogEnd;
    Step(80);
    // For 80 frames the fog must stay exactly as night vision set it, while the sun goes on
    // dimming behind it.
    EXPECT_EQ(engine::Picture::Look().fogEnd, green);
    EXPECT_LT(sun->Intensity(), 0.5f * outside);
    SwitchNightVision(false);
    // The fog now ends nearer than when night vision came on, so the change was carried on unseen
    // and not halted.
    EXPECT_LT(engine::Picture::Look().fogEnd, dusk);
}

} // namespace
