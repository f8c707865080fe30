/*
 * Plays the same short run once per kind of device, driven by scripts of raw input instead of
 * calls into the player's code. The steps build on each other in one run: steering, one shot, a
 * weapon swap, a grenade, then tapping free from a zombie. Each script is played against its own
 * clock while the game steps along, and the effect is read from the game's components afterwards.
 */
#include "engine/assets/Assets.h"
#include "engine/input/InputScript.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/StartedRun.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// What hands do on one kind of device, with a screen of 1280 × 720; see InputScript.
struct Device
{
    const char* name;
    // Each script line begins with a time in seconds, counted from the start of the Play call that
    // runs it. Touches and axes need a second line to let go again.
    const char* steerRight; // for half a second
    const char* fire;
    const char* swap;
    const char* grenade;
    const char* tap;
};

// GoogleTest finds this by its name and prints the device in failures instead of the bytes of the
// struct.
void PrintTo(const Device& device, std::ostream* out)
{
    *out << device.name;
}

// Touch steers with finger 0, dragging it from x 200 to x 300, and presses the buttons with finger
// 1.
constexpr Device Devices[] = {
    {"Keyboard", "0 press D 0.5", "0 press Space 0.1", "0 press R 0.1", "0 press G", "0 press Space"},
    {"Mouse", "0 press D 0.5", "0 click 800 300", "0 click 1120 460", "0 click 1196 84", "0 click 640 160"},
    {"Touch", "0 touch 0 began 200 300\n0.02 touch 0 moved 300 300\n0.5 touch 0 ended 300 300",
     "0 touch 1 began 1160 120\n0.1 touch 1 ended 1160 120", "0 touch 1 began 1120 460\n0.1 touch 1 ended 1120 460",
     "0 touch 1 began 1012 84\n0.1 touch 1 ended 1012 84", "0 touch 0 began 300 400\n0.04 touch 0 ended 300 400"},
    {"Gamepad", "0 gamepad 0 Xbox One Controller\n0 axis 0 0 1\n0.5 axis 0 0 0", "0 axis 0 5 1\n0.1 axis 0 5 0",
     "0 press Joystick1Button3", "0 press Joystick1Button1", "0 press Joystick1Button0"},
};

/// The first level with its display, played by nothing but what a device reports.
class ControlsTest : public StartedRunTest, public testing::WithParamInterface<Device>
{
protected:
    static GameContext& Game() { return *GameContext::Instance(); }

    // Starts a new script at time 0 and takes one game step per 0.02 seconds, so 1.5 seconds are
    // about 75 steps. An empty script just lets time pass. The duration must outlast the last
    // script line, or a release is never played and the input stays held.
    void Play(const char* script, float seconds)
    {
        engine::InputScript input(script);
        for (float now = 0.0f; now < seconds; now += 0.02f)
        {
            input.Play(now);
            Step();
        }
    }
};

TEST_P(ControlsTest, SteerShootSwapThrowAndBreakFree)
{
    const Device& device = GetParam();
    StartMenus();
    // Two weapons are needed, or the swap below would have nothing to change to.
    EnterRun("Country", [] {
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01"));
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string("AssaultRifle01"));
    });
    auto& contacts = *Game().PlayerMovement->GetComponent<PlayerCollisionHandler>();
    // Obstacles and zombies on the road must neither end the run nor throw the player off course
    // while the inputs are measured.
    contacts.SetDebugInvincible(true);
    contacts.SetDebugPreventStumbles(true);
    Play("", 1.5f);

    Play(device.steerRight, 1.0f);
    EXPECT_NEAR(Game().PlayerMovement->Transform().Position().x, 2.4f, 0.3f);

    PlayerAttack& attack = *Game().PlayerAttack;
    const int rounds = attack.AmmoCount();
    Play(device.fire, 0.5f);
    // Exactly one round: a short press may not fire twice, whatever the device.
    EXPECT_EQ(attack.AmmoCount(), rounds - 1);

    Play(device.swap, 1.5f);
    EXPECT_TRUE(attack.SecondaryWeaponIsEquipped());

    Play(device.grenade, 0.2f);
    EXPECT_TRUE(Game().GrenadeAttack->ThrowingGrenade());
    Play("", 1.0f);

    const auto& zombies = Game().ZombieManager->Zombies();
    ASSERT_TRUE(StepUntil([&] { return !zombies.empty(); }));
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    // Starts the struggle directly with a zombie that is already there, since the invincible
    // player would not be caught by one.
    struggle.StartLastChance(*zombies.back().Instance()->GetComponent<ZombieBehaviour>());
    Play("", 0.3f);
    // Eight taps of 0.2 seconds each, with the release inside each slot, so that every tap counts
    // as a new press.
    for (int tap = 0; tap < 8; ++tap)
        Play(device.tap, 0.2f);
    ASSERT_TRUE(StepUntil([&] { return !struggle.IsShanking(); }));
    EXPECT_TRUE(struggle.ShankUsed());
    EXPECT_THAT(m_errors, IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(With, ControlsTest, testing::ValuesIn(Devices));

} // namespace
