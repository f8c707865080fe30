/*
 * Checks what running does to the player's breath, footsteps and eyes. Components are fetched
 * after StartRun, as they come with the player it creates. Breath and footsteps are observed
 * through their events, which handlers write down as text in a shared list; the field of view is
 * read straight from the camera.
 */
#include "PlayerFixture.h"

#include "engine/picture/Camera.h"
#include "game/GameModeManager.h"
#include "game/RunIntensityManager.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Layers.h"
#include "player/running/PlayerBreathing.h"
#include "player/running/PlayerFootsteps.h"
#include "player/sight/PlayerCamera.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class Senses : public PlayerTest
{
protected:
    // Hands over what was told and leaves the list empty, so each check sees only what came since
    // the one before.
    std::vector<std::string> Told() { return std::exchange(m_told, {}); }

    std::vector<std::string> m_told;
};

TEST_F(Senses, BreathFollowsTheRunWhileItLasts)
{
    using Rate = PlayerBreathing::BreathingRate;
    // The managers have to be in place before the player starts. They are disabled so that no
    // intensity arrives except the ones pressed below.
    const auto intensity = m_game->RunIntensityManager = AddPart<RunIntensityManager>("Intensity");
    intensity->SetEnabled(false); // the test presses
    m_game->GameModeManager = AddPart<GameModeManager>("Mode");
    m_game->GameModeManager->SetEnabled(false);
    StartRun();
    auto* breathing = m_player->GetComponentInChildren<PlayerBreathing>();
    breathing->OnBreathingRateChanged.Add(breathing, [this](Rate from, Rate to) {
        m_told.push_back(base::EnumToText(from) + " " + base::EnumToText(to));
    });
    // The former intensity is given as Low each time; the former rates told below are the
    // breathing's own.
    const auto press = [&](RunIntensity to) { intensity->OnRunIntensityChanged.Raise(RunIntensity::Low, to); };

    // Four presses give two changes: High leads to VeryHeavy, End and the second High alter
    // nothing, and Medium leads to Heavy. A rate that stays the same is not told.
    press(RunIntensity::High);
    press(RunIntensity::End);
    press(RunIntensity::High);
    press(RunIntensity::Medium);
    EXPECT_THAT(Told(), ElementsAre("Moderate VeryHeavy", "VeryHeavy Heavy"));
    m_game->GameModeManager->m_runCompleted = true;
    press(RunIntensity::Low);
    // Taken back before the death, so that the second silence has only one cause.
    m_game->GameModeManager->m_runCompleted = false;
    m_game->PlayerDeath->SetAlive(false);
    press(RunIntensity::Low);
    EXPECT_THAT(Told(), IsEmpty());
}

TEST_F(Senses, StepsSoundLikeTheLastGroundThatWasKnown)
{
    StartRun();
    auto* footsteps = m_player->GetComponentInChildren<PlayerFootsteps>();
    footsteps->OnFootstep.Add(footsteps, [this](engine::SceneObject*, const std::string& surface, bool isStep) {
        m_told.push_back(surface + (isStep ? "" : " landing"));
    });
    Play("", 1.0f);
    EXPECT_THAT(Told(), IsEmpty()) << "nobody knows what this road is made of";

    // The gravel lies just above the road and reaches 4 m ahead, which the player leaves after a
    // third of a second. The steps after that fall on the bare road, which has no surface of its
    // own, and must still sound like gravel.
    AddBox({0.0f, 0.01f, Place().z}, {20, 0.01f, 8}, Constants::LayerGround)
        ->AddComponent<FootstepSurface>()
        ->SetSurface(FootstepSurface::SurfaceType::FSGravel);
    Play("", 1.0f);
    const std::vector<std::string> steps = Told();
    // That is a step every 2 to 3 metres. The text of a landing would differ, so none may be among
    // them.
    EXPECT_GE(steps.size(), 4u) << "at 12 metres a second";
    EXPECT_LE(steps.size(), 6u);
    EXPECT_THAT(steps, testing::Each("FSGravel"));
}

TEST_F(Senses, EyesWidenInVehicles)
{
    StartRun();
    PlayerCamera& eyes = *m_game->PlayerCamera;
    const float usual = eyes.Camera()->FieldOfView();
    eyes.OnVehicleEntered();
    Play("", 0.5f);
    // The view widens over time: it is clearly wider after half a second and has arrived after
    // 1.2. The exact comparisons demand that it ends on its target, both ways, and does not merely
    // come near it.
    EXPECT_GT(eyes.Camera()->FieldOfView(), usual + 2.0f);
    Play("", 0.7f);
    EXPECT_EQ(eyes.Camera()->FieldOfView(), 60.0f);
    eyes.OnVehicleExited();
    Play("", 1.2f);
    EXPECT_EQ(eyes.Camera()->FieldOfView(), usual);
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
