#include "TipTest.h"

#include "companions/Squad.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "liveops/EventTracks.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "support/HeldKeys.h"
#include "support/Shipped.h"
#include "text/Localisation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/WhipAbilityComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

using engine::Key;

namespace
{

// What the player carries

struct WeaponTip
{
    const char* tip;
    const char* weapon;
    Key answer;
};

class WeaponTips : public TipTest, public testing::WithParamInterface<WeaponTip>
{
protected:
    WeaponTips() : TipTest(6) { Begin(); }

    static void Bring(const char* first, const char* second)
    {
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string(first));
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string(second));
    }
};

TEST_P(WeaponTips, ComeOnceTheWeaponIsInHandAndNeverAgain)
{
    const WeaponTip& tip = GetParam();
    EnterRun("Country", [&] { Bring("Pistol01", tip.weapon); });
    KeepRoadEmpty();
    Wait(2.0f);
    EXPECT_FALSE(Panel(tip.tip).ActiveSelf()) << "the weapon is on the player's back";
    Hit({Key::R});
    ASSERT_NO_FATAL_FAILURE(WaitForPanel(tip.tip));
    Wait(1.5f);
    Hit({tip.answer});
    Wait(0.5f);
    EXPECT_FALSE(Panel(tip.tip).ActiveSelf());
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone(tip.tip));

    LeaveRun();
    EnterRun("Country", [&] { Bring(tip.weapon, "Pistol01"); });
    Wait(3.0f);
    EXPECT_FALSE(Panel(tip.tip).ActiveSelf());
}

INSTANTIATE_TEST_SUITE_P(For, WeaponTips,
                         testing::Values(WeaponTip{"SwitchFireMode", "AssaultRifle06", Key::E},
                                         WeaponTip{"HoldToFire", "Thresher", Key::Space}),
                         [](const auto& tip) { return tip.param.tip; });

class HoldToFireTip : public TipTest
{
protected:
    HoldToFireTip() : TipTest(6) { Begin(); }

    void Run()
    {
        EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Thresher")); });
        KeepRoadEmpty();
    }
};

TEST_F(HoldToFireTip, StaysWhileThePlayerDoesWhatItSays)
{
    Run();
    HeldKeys keys;
    keys.Hold(Key::Space, true);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("HoldToFire"));
    Wait(3.5f);
    EXPECT_TRUE(Panel("HoldToFire").ActiveSelf());
    EXPECT_TRUE(Attack().Attacking());
    keys.LetGo();
    Step(2);
    Hit({Key::Space});
    EXPECT_FALSE(Panel("HoldToFire").ActiveSelf());
    ExpectEverythingGivenBack();
}

TEST_F(HoldToFireTip, IsStillThereAfterAPause)
{
    Run();
    HeldKeys keys;
    keys.Hold(Key::Space, true);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("HoldToFire"));
    Wait(3.0f);
    Hit({Key::Escape});
    Wait(5.0f);
    Click("PauseMenu/Resume");
    ASSERT_TRUE(StepUntil([] { return Panel("HoldToFire").ActiveInHierarchy(); }));
    Wait(1.0f);
    EXPECT_TRUE(Panel("HoldToFire").ActiveSelf());
}

void TouchThumb(Key, bool down)
{
    using engine::TouchPhase;
    engine::InputQueue::Add(engine::TouchEvent{1, down ? TouchPhase::Began : TouchPhase::Ended, {998.0f, 201.0f}});
}

/// Where it rests to shoot.
void TapWithThumb(SteppedGame& game)
{
    HeldKeys thumb(&TouchThumb);
    thumb.Hold(Key::Space, true);
    game.Step(2);
    thumb.LetGo();
    game.Step(2);
}

struct WayPast
{
    const char* name;
    int scheme; // of touch
    bool switches;
    void (*answer)(SteppedGame& game);
};

class SelectorTip : public TipTest, public testing::WithParamInterface<WayPast>
{
protected:
    SelectorTip() : TipTest(6)
    {
        Profile().SetValue(ProfileKeys::InputScheme, GetParam().scheme);
        Begin();
        engine::InputQueue::Add(engine::TiltEvent{});
    }
};

TEST_P(SelectorTip, KeepsNobody)
{
    EnterRun("Country",
             [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("AssaultRifle06")); });
    KeepRoadEmpty();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("SwitchFireMode"));
    const auto* before = &Attack().EquippedWeapon()->LevelDefinition();
    GetParam().answer(*this);
    Wait(1.0f);
    EXPECT_FALSE(Panel("SwitchFireMode").ActiveSelf());
    EXPECT_EQ(&Attack().EquippedWeapon()->LevelDefinition() != before, GetParam().switches);
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("SwitchFireMode"));
}

void TapSelector(SteppedGame& game)
{
    game.ClickWith(SteppedGame::Pointer::Finger);
    game.Click("Controls/FireMode");
}

INSTANTIATE_TEST_SUITE_P(By, SelectorTip,
                         testing::Values(WayPast{"Keys", 1, true, [](SteppedGame& game) { game.Hit({Key::E}); }},
                                         WayPast{"Gamepad", 1, true,
                                                 [](SteppedGame& game) {
                                                     engine::InputQueue::Add(
                                                         engine::GamepadEvent{0, "Xbox One Controller"});
                                                     game.Step(30);
                                                     game.Hit({engine::JoystickButton(1, 2)});
                                                 }},
                                         WayPast{"Stick", 1, true, TapSelector}, WayPast{"Tilt", 2, true, TapSelector},
                                         WayPast{"TiltOnTheLeft", 5, true, TapSelector},
                                         WayPast{"GoingOn", 1, false,
                                                 [](SteppedGame& game) {
                                                     game.Step(30 * 6);
                                                     game.Hit({Key::Space});
                                                 }},
                                         WayPast{"GoingOnByThumb", 1, false,
                                                 [](SteppedGame& game) {
                                                     game.Step(30 * 6);
                                                     TapWithThumb(game);
                                                 }},
                                         WayPast{"Waiting", 1, false, [](SteppedGame& game) { game.Step(30 * 21); }}),
                         [](const auto& way) { return way.param.name; });

// What the dead do

/// Still one of the first runs.
class ZombieTips : public TipTest
{
protected:
    ZombieTips() : TipTest(1) { Begin(); }

    void Run()
    {
        EnterRun("Country");
        KeepRoadEmpty();
        Wait(1.5f); // until the weapon is up
    }
    void ShootSomebody()
    {
        Call(10.0f, ZombieProxy::Hard);
        HeldKeys keys;
        for (int frame = 0; frame < 60 && !Panel("ZombieMultipleHit").ActiveSelf(); ++frame)
        {
            keys.Drum(Key::Space, true);
            Step();
        }
    }
    void Arrive() const { GameContext::Instance()->GameModeManager->RunCompleted(); }
};

TEST_F(ZombieTips, AFirstGrabOnlyTripsThePlayerWhoIsToldToSteer)
{
    Run();
    Call(8.0f);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieHit"));
    EXPECT_FALSE(GameContext::Instance()->PlayerLastChance->IsShanking());
    Hit({Key::Space});
    EXPECT_TRUE(Panel("ZombieHit").ActiveSelf()) << "whoever is just shooting has not read it";
    ExpectTimeToRead(*this);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("ZombieHit"));

    Wait(3.5f);
    Call(8.0f);
    EXPECT_TRUE(StepUntil([] { return GameContext::Instance()->PlayerLastChance->IsShanking(); }));
}

TEST_F(ZombieTips, AHitThatDoesNotKillIsExplained)
{
    Run();
    ShootSomebody();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieMultipleHit"));
    ExpectTimeToRead(*this);
    EXPECT_TRUE(Contacts().Invincible());
    KeepRoadEmpty();
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("MultipleHits"));
    Wait(3.5f);
    EXPECT_FALSE(Contacts().Invincible());
}

TEST_F(ZombieTips, AnEscapeByKnifeIsExplained)
{
    Run();
    GameContext::Instance()->PlayerLastChance->StartLastChance(Call(2.0f));
    HeldKeys keys;
    ASSERT_TRUE(StepUntil([&] {
        keys.Drum(Key::Space, true);
        return Panel("Knife").ActiveSelf();
    }));
    keys.LetGo();
    ExpectTimeToRead(*this);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Knife"));
}

TEST_F(ZombieTips, StandStillWhileTheGameIsPausedAndGoOnAsSlowlyAfterIt)
{
    Run();
    ShootSomebody();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieMultipleHit"));
    Hit({Key::Escape});
    Wait(5.0f);
    EXPECT_EQ(engine::Time::Scale(), 0.0f);
    EXPECT_TRUE(Panel("ZombieMultipleHit").ActiveSelf());
    EXPECT_FALSE(Panel("Continue").ActiveSelf()) << "nobody can read it behind the menu";
    KeepRoadEmpty();
    Click("PauseMenu/Resume");
    ASSERT_TRUE(StepUntil([] { return Panel("Continue").ActiveInHierarchy(); }));
    EXPECT_LE(engine::Time::Scale(), 0.1f);
    Wait(0.2f);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
}

// Those who go on shooting

struct Shooter
{
    const char* name;
    HeldKeys::Press pull;
    bool answers; // what shoots would also close the tip
};

class TipsUnderFire : public ZombieTips, public testing::WithParamInterface<Shooter>
{
protected:
    TipsUnderFire()
    {
        if (!GetParam().answers)
            engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox Controller"});
        Run();
        Call(8.0f);
    }

    HeldKeys m_trigger{GetParam().pull};
};

TEST_P(TipsUnderFire, CanBeRead)
{
    const engine::SceneObject& tip = Panel("ZombieHit");
    ASSERT_TRUE(StepUntil([&] {
        m_trigger.Tap(Key::Space);
        return tip.ActiveInHierarchy();
    }));
    TapFire(*this, m_trigger, 2.9f);
    EXPECT_TRUE(tip.ActiveInHierarchy());
    TapFire(*this, m_trigger, 0.6f);
    EXPECT_EQ(tip.ActiveInHierarchy(), !GetParam().answers) << "whoever goes on for so long means it";
}

const Shooter Shooters[] = {
    {"Key", [](Key key, bool down) { engine::InputQueue::Add(engine::KeyEvent{key, down}); }, true},
    {"Mouse", [](Key, bool down) { engine::InputQueue::Add(engine::KeyEvent{Key::Mouse0, down}); }, true},
    {"Thumb", &TouchThumb, true},
    {"Trigger", [](Key, bool down) { engine::InputQueue::Add(engine::GamepadAxisEvent{0, 5, down ? 1.0f : 0.0f}); },
     false},
};

INSTANTIATE_TEST_SUITE_P(By, TipsUnderFire, testing::ValuesIn(Shooters),
                         [](const auto& shooter) { return shooter.param.name; });

class HeldFire : public HoldToFireTip, public testing::WithParamInterface<Shooter>
{};

TEST_P(HeldFire, ClosesTheTipThatAsksForItOnceTheWeaponFires)
{
    if (!GetParam().answers)
        engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox Controller"});
    Run();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("HoldToFire"));
    const int rounds = Attack().AmmoCount();
    HeldKeys trigger(GetParam().pull);
    trigger.Hold(Key::Space, true);
    Wait(4.5f);
    EXPECT_TRUE(Panel("HoldToFire").ActiveSelf());
    EXPECT_LT(Attack().AmmoCount(), rounds);
    Wait(1.0f);
    EXPECT_FALSE(Panel("HoldToFire").ActiveSelf());
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("HoldToFire"));
}

INSTANTIATE_TEST_SUITE_P(By, HeldFire, testing::ValuesIn(Shooters),
                         [](const auto& shooter) { return shooter.param.name; });

TEST_F(ZombieTips, CanBeClosedASecondAfterTheLastShot)
{
    Run();
    Call(8.0f);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieHit"));
    HeldKeys trigger;
    TapFire(*this, trigger, 1.0f);
    trigger.LetGo();
    Wait(0.7f);
    EXPECT_FALSE(Panel("Continue").ActiveSelf());
    Wait(0.4f);
    EXPECT_TRUE(Panel("Continue").ActiveSelf());
    Hit({Key::Space});
    ExpectEverythingGivenBack();
}

// However a run ends, time goes on, and what was not read comes again.

struct Ending
{
    const char* name;
    void (*come)(SteppedGame& game);
};

void QuitRun(SteppedGame& game)
{
    game.Hit({Key::Escape});
    game.Click("PauseMenu/Quit");
    game.Click("PopupGeneralMessage/Second");
}

constexpr Ending Endings[] = {
    {"Death",
     [](SteppedGame& game) {
         GameContext::Instance()->PlayerDeath->BeginFlatWallDeath();
         game.Step();
     }},
    {"Quitting", &QuitRun},
    {"Restarting",
     [](SteppedGame& game) {
         const engine::Ref<WorldManager> run = SteppedGame::World();
         game.Hit({Key::Escape});
         game.Click("PauseMenu/Restart");
         game.StepUntil([&] { return !run; });
         game.WaitForLevel();
     }},
};

class ZombieTipsAtTheEnd : public ZombieTips, public testing::WithParamInterface<Ending>
{};

TEST_P(ZombieTipsAtTheEnd, GiveEverythingBackAndComeAgain)
{
    Run();
    ShootSomebody();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieMultipleHit"));
    GetParam().come(*this);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_EQ(Pitch(), 1.0f);
    EXPECT_FALSE(IsDone("MultipleHits"));
    LeaveRun();
    Run();
    ExpectEverythingGivenBack();
    EXPECT_FALSE(Contacts().Invincible());
    ShootSomebody();
    WaitForPanel("ZombieMultipleHit");
}

INSTANTIATE_TEST_SUITE_P(Of, ZombieTipsAtTheEnd, testing::ValuesIn(Endings),
                         [](const auto& ending) { return ending.param.name; });

/// The run goes on for a moment behind the loading screen.
TEST_F(ZombieTips, DoNotComeToThoseWhoAreLeaving)
{
    for (const float metres : {1.5f, 1.4f, 1.3f, 1.2f})
    {
        Run();
        const engine::Transform& zombie = Call(8.0f).Transform();
        const engine::Transform& player = GameContext::Instance()->PlayerMovement->Transform();
        ASSERT_TRUE(StepUntil([&] { return zombie.Position().z - player.Position().z < metres; }));
        QuitRun(*this);
        LeaveRun();
        EXPECT_EQ(Pitch(), 1.0f);
        EXPECT_THAT(m_errors, testing::IsEmpty()) << "touched from " << metres << " metres";
    }
}

/// "Swap weapons"
class SwapPromptAtTheEnd : public TipTest, public testing::WithParamInterface<Ending>
{
protected:
    SwapPromptAtTheEnd() : TipTest(1, false, NUFStep::WeaponSwap) { Begin(); }

    void RunFor(float metres)
    {
        EnterRun("Country");
        KeepRoadEmpty();
        const engine::Transform& player = GameContext::Instance()->PlayerMovement->Transform();
        ASSERT_TRUE(StepUntil([&] { return player.Position().z >= metres; }));
    }
    void Leave()
    {
        GetParam().come(*this);
        LeaveRun();
        EXPECT_EQ(Pitch(), 1.0f);
        EXPECT_EQ(engine::Time::Scale(), 1.0f);
    }
};

TEST_P(SwapPromptAtTheEnd, GivesEverythingBackAndComesAgain)
{
    ASSERT_NO_FATAL_FAILURE(RunFor(49.5f));
    Leave(); // before it came
    ASSERT_NO_FATAL_FAILURE(RunFor(49.5f));
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("WeaponSwap"));
    EXPECT_LT(Pitch(), 1.0f);
    Leave();
    ASSERT_NO_FATAL_FAILURE(RunFor(49.5f));
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("WeaponSwap"));
    Hit({Key::R});
    Wait(1.0f);
    ExpectEverythingGivenBack();
}

INSTANTIATE_TEST_SUITE_P(Of, SwapPromptAtTheEnd, testing::ValuesIn(Endings),
                         [](const auto& ending) { return ending.param.name; });

class SwapPrompt : public TipTest
{
protected:
    SwapPrompt() : TipTest(1) {}
};

/// Which of them is in hand was the player's choice.
TEST_F(SwapPrompt, SaysWhatBothWeaponsAreGoodFor)
{
    for (const std::string& language : ShippedLanguages())
    {
        MenuTour::Use(language);
        for (const char* words : {"TIP_SWAP_TEXT_KEYS", "TIP_SWAP_TEXT_GAMEPAD", "TIP_SWAP_TEXT_TOUCH"})
            for (const int weapon : {1, 13})
                EXPECT_THAT(Localisation::Translate(words), testing::HasSubstr(Utils::GetWeaponTitle(weapon)))
                    << language;
    }
}

// The gun

class MountedGunTip : public TipTest
{
protected:
    MountedGunTip() : TipTest(4) { Begin(); }

    void RunThere()
    {
        EnterRun("Level05");
        KeepRoadEmpty();
        Contacts().SetDebugInvincible(true);
        engine::Transform& player = GameContext::Instance()->PlayerMovement->Transform();
        player.SetPosition({0.0f, player.Position().y + 2.0f, 300.0f});
        WaitForPanel("MountedGun");
    }
};

TEST_F(MountedGunTip, PointsAtItOnTheRoadThere)
{
    ASSERT_NO_FATAL_FAILURE(RunThere());
    ExpectTimeToRead(*this);
    const engine::SceneObject* pointer = engine::FindByTag("CoverPointForestRoad03")->FindBelowByTag("NUF/Pointer");
    EXPECT_TRUE(pointer->ActiveInHierarchy());
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_FALSE(pointer->ActiveInHierarchy());
    EXPECT_TRUE(IsDone("MountedGun"));
}

TEST_F(MountedGunTip, IsNotTheLastThatAKeyCloses)
{
    ASSERT_NO_FATAL_FAILURE(RunThere());
    Wait(1.5f);
    Hit({Key::Space});
    ASSERT_TRUE(StepUntil([] { return Attack().FreeAim()->IsActive(); })); // at the gun
    Call(15.0f, ZombieProxy::Hard);
    HeldKeys keys;
    keys.Hold(Key::Space, true);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("ZombieMultipleHit"));
    TapFire(*this, keys, 2.5f);
    EXPECT_TRUE(Panel("ZombieMultipleHit").ActiveSelf());
    keys.LetGo();
    Wait(1.5f);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
}

// Companions and a blade, which side stories lend

class SideStoryTips : public TipTest
{
protected:
    SideStoryTips() : TipTest(18) {}

    /// Into that stage of the story, from the hub.
    void Enter(const std::string& story, int stage)
    {
        Profile().SetValue(ProfileKeys::NextSideStoryUnlockPopUpIndex, 3);
        for (const int other : {3, 5, 6, 14}) // about the knife, zombies and ammunition
            Profile().SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(other), true);
        Begin();
        Click("Hub/SideStories");
        WaitForScreen("SideStoriesInfoPopup");
        Step(30);
        Click("SideStoriesInfoPopup/Content/Panel/Buttons/First");
        WaitForScreen("SideStorySelect");
        EXPECT_TRUE(IsDone("SideStories"));
        if (story == "WrensTale") // the card between them comes first
            for (const char* card : {"Row/SecondCornet(Clone)/Card", "Row/WrensTale(Clone)/Card"})
            {
                Step(60);
                Click(card);
            }
        Step(60);
        Profile().SetValue(ExtensionMethods::EventCurrentLevelIndexKey(EventTrackType::SideStory), stage);
        Click("SideStorySelect/Content/Below/Enter");
        WaitForScreen("EventStageSelect");
        Click("Play");
        MenuTour::ArmAndPlay(*this);
        WaitForLevel();
        KeepRoadEmpty();
        Contacts().SetDebugInvincible(true);
    }
};

TEST_F(SideStoryTips, TheBladeAndTheSledTeamAreExplainedInOneRun)
{
    Enter("HouseCalls", 2);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("Bayonet"));
    EXPECT_FALSE(Attack().SwappingEnabled());
    Wait(4.0f);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Bayonet"));

    ASSERT_NO_FATAL_FAILURE(WaitForPanel("WolfPack"));
    Wait(1.0f);
    EXPECT_TRUE(Panel("WolfPack").ActiveSelf());
    Wait(6.0f); // whoever does nothing sees what it does
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Team"));
    EXPECT_FALSE(World()->m_levelSquad->Abilities.front()->IsReady());
}

TEST_F(SideStoryTips, TheBladesTipEndsWhenItIsUsed)
{
    Enter("HouseCalls", 2);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("Bayonet"));
    Hit({Key::E});
    Wait(0.2f);
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Bayonet"));
}

TEST_F(SideStoryTips, TheBladeStrikesForAFingerThatCouldAlsoCloseItsTip)
{
    Enter("HouseCalls", 2);
    TapWithThumb(*this); // shows the buttons
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("Bayonet"));
    Wait(5.0f);
    TapSelector(*this);
    EXPECT_TRUE(Attack().EquippedWeapon()->GetComponent<WhipAbilityComponent>()->IsWhipping());
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Bayonet"));
}

TEST_F(SideStoryTips, TheHowlIsExplainedBeforeItIsReady)
{
    Enter("WrensTale", 0);
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("Dreadhounds"));
    Wait(1.5f);
    Hit({Key::Space});
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Howl"));
}

TEST_F(ZombieTips, TheWhippetsTipEndsWhenSheIsLetGo)
{
    EnterRun("Country", [] { Profile().SetValue(ProfileKeys::RunCompanion, 14); });
    KeepRoadEmpty();
    ASSERT_NO_FATAL_FAILURE(WaitForPanel("Gloomer"));
    Hit({Key::Q});
    Wait(0.2f);
    ExpectEverythingGivenBack();
    EXPECT_TRUE(IsDone("Wild"));
}

} // namespace
