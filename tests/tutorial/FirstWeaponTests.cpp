// The lessons between the first two runs. A save from between them goes on past them, so the first run is won here.

#include "engine/controls/Aim.h"
#include "engine/controls/EventSystem.h"
#include "engine/time/Time.h"
#include "support/MenuTour.h"
#include "support/NewPlayer.h"
#include "support/StartedGame.h"
#include "tutorial/NUFManager.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// What they point at, from the map back to the map.
constexpr const char* Way[] = {"Frame/Weapons", "Cards/Shotgun01", "OnStats/Upgrade", "Frame/Run", "Cards/Story"};

class FirstWeapon : public StartedGameTest
{
protected:
    FirstWeapon() : StartedGameTest({.tutorial = true})
    {
        StartGame();
        NewPlayer player(*this);
        const auto play = [&](const std::function<bool()>& isOver) {
            while (!isOver() && engine::Time::UnscaledGame() < 100)
                player.Play();
        };
        play([] { return GameContext::Exists() && World() && World()->m_loaded; });
        WaitForLevel();
        MenuTour::Arrive();
        play([] { return TopScreen() == "StageSelect"; });
    }
    ~FirstWeapon() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static std::vector<std::string> InReachBeside(std::string_view control)
    {
        std::vector<std::string> others;
        const std::vector<engine::SceneObject*> meant = engine::FindAllByPath(control);
        for (const engine::SceneObject* other : engine::Aim::ControlsInReach())
            if (std::ranges::count(meant, other) == 0)
                others.push_back(other->Path());
        return others;
    }
    /// From when its page is there until it can be pressed, in each frame.
    void ExpectOnlyWay(std::string_view control)
    {
        std::vector<std::string> others;
        EXPECT_TRUE(StepUntil([&] {
            others = InReachBeside(control);
            return !others.empty() || (CanClick(control) && !UI().BackButtonEnabled);
        })) << control;
        EXPECT_THAT(others, IsEmpty()) << "while " << control << " is taught";
    }
};

TEST_F(FirstWeapon, IsBuiltByWhoeverPressesEverythingElseToo)
{
    ASSERT_TRUE(StepUntil([] { return !UI().BackButtonEnabled; })) << "the map comes to rest first";
    for (const char* control : Way)
    {
        ExpectOnlyWay(control);
        ClickBesideEverything();
        Hit({engine::JoystickButton(0, 1), engine::JoystickButton(0, 13)}); // back, and left
        const engine::SceneObject* focused = engine::EventSystem::Current()->Selected();
        ASSERT_TRUE(focused) << control;
        EXPECT_THAT(engine::FindAllByPath(control), testing::Contains(focused));
        Hit({engine::JoystickButton(0, 0)});
        if (TopScreen() == "WeaponBuildPopup")
        {
            Click("WeaponBuildPopup/Continue");
            WaitForScreen("ArmoryWeaponDetails");
        }
    }
    WaitForScreen("StageSelect");
    Click("Frame/Menu");
    WaitForScreen("HamburgerMenu");
}

TEST_F(FirstWeapon, LeavesTheWayBackOpenToWhoeverHasToBeLetOutWhileItIsBuilt)
{
    for (const char* control : {"Frame/Weapons", "Cards/Shotgun01", "OnStats/Upgrade"})
        Click(control);
    WaitForScreen("WeaponBuildPopup");
    engine::FindAllByPath("WeaponBuildPopup/Content/Buttons").at(0)->SetActive(false);
    ASSERT_TRUE(StepUntil([] { return GameContext::Instance()->NUFManager->OnlyPoints(); }));
    WaitForScreen("Hub");
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    Hit({engine::Key::Escape});
    EXPECT_NE(TopScreen(), "ArmoryWeaponSelect");
}

} // namespace
