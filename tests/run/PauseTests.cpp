#include "base/Errors.h"
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Sprite.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/input/PlayerInputManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "run/RunFixture.h"
#include "screens/run/PauseMenu.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

#include <span>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace
{

class PausedRun : public RunTest
{
protected:
    PausedRun()
    {
        EnterRun("Level02");
        StandStill();
    }

    static float Shown() { return Display().UINode()->GetComponent<engine::CanvasGroup>()->Alpha(); }
};

/// A run with nothing but a gamepad in hand.
class GamepadRun : public PausedRun
{
protected:
    static constexpr engine::Key A = engine::JoystickButton(1, 0);
    static constexpr engine::Key B = engine::JoystickButton(1, 1);
    static constexpr engine::Key Y = engine::JoystickButton(1, 3);
    static constexpr engine::Key Start = engine::JoystickButton(1, 6);
    static constexpr engine::Key Shoulder = engine::JoystickButton(1, 10);
    static constexpr engine::Key PadLeft = engine::JoystickButton(1, 13);

    GamepadRun()
    {
        engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox One Controller"});
        GameContext::Instance()->PlayerMovement->SetEnabled(true); // it reads the gamepad
        Step(2);
    }

    /// The name of the control that is selected afterwards.
    std::string PushStick(float right, float up)
    {
        for (const float share : {1.0f, 0.0f})
        {
            engine::InputQueue::Add(engine::GamepadAxisEvent{0, 0, right * share});
            engine::InputQueue::Add(engine::GamepadAxisEvent{0, 1, up * share});
            Step(3);
        }
        const engine::SceneObject* selected = engine::EventSystem::Current()->Selected();
        return selected ? selected->Name() : "";
    }
};

struct Place
{
    const char* name;
    const char* road;
    float start; // metres
    bool (*isReached)();
};

/// The player runs, or only aims.
class PausedOnTheWay : public RunTest, public testing::WithParamInterface<Place>
{
protected:
    static constexpr engine::Key A = engine::JoystickButton(0, 0);
    static constexpr engine::Key B = engine::JoystickButton(0, 1);
    static constexpr engine::Key Start = engine::JoystickButton(0, 6);

    PausedOnTheWay()
    {
        engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox One Controller"});
        EnterRun(GetParam().road);
        PlayerMovement& player = *World()->m_playerMovement;
        player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        if (GetParam().start > 0.0f)
            player.Transform().SetPosition({0.0f, player.Transform().Position().y + 2.0f, GetParam().start});
        if (!StepUntil(GetParam().isReached))
            throw base::Error("the player never gets there");
    }
    ~PausedOnTheWay() override { EXPECT_THAT(m_errors, IsEmpty()); }

    bool GoesOn()
    {
        return StepUntil([] { return engine::Time::Scale() == 1.0f; });
    }
};

class PausedWithAWeapon : public PausedOnTheWay
{};

/// Every way out of a run. No screen follows: the triggers are only written down.
class EndOfRun : public RunTest
{
protected:
    EndOfRun()
    {
        EnterRun("Country");
        StandStill();
        UI().OnTriggerOverride.Add(&UI(), [this](UIManager::TriggerValue& value) {
            m_triggers.push_back(value.Trigger);
            value.Trigger = "Nowhere";
        });
        Display().OnPlayerDeath.Add(&Display(), [this] { m_events += "death "; });
        m_runOver = UIHUD::OnRunOver.Add([this](bool won) { m_events += won ? "won " : "lost "; });
        Display().OnRunExit.Add(&Display(), [this] { m_events += "exit"; });
    }

    std::vector<std::string> m_triggers;
    std::string m_events;

private:
    engine::Subscription m_runOver;
};

} // namespace

TEST_F(PausedRun, EndsInPeaceWhileBarrelsBlowUp)
{
    engine::SceneObject& barrel = *GameContext::Instance()->ZombieManager->ExplodingBarrelPrefab();
    UI().Trigger("ExitGameLose");
    ASSERT_TRUE(StepUntil([&barrel] {
        if (const auto world = World())
        {
            world->SpawnDestructibleProp(barrel, World()->m_playerPhysics->Transform().Position() +
                                                     10.0f * engine::Vector3::Forward());
            world->DamageProp(*world->DestructibleProps().back().Instance(), 1000.0f, false, nullptr, nullptr);
        }
        return !World();
    }));
    LeaveRun();
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PausedRun, StandsStillUntilThePlayerIsReadyAgain)
{
    EXPECT_FALSE(Display().IsPaused());
    Display().AttemptToPause();
    EXPECT_TRUE(Display().IsPaused());
    EXPECT_EQ(engine::Time::Scale(), 0);
    EXPECT_EQ(Shown(), 0);
    EXPECT_EQ(TextOf("PauseMenu/Heading/Small"), "CHAPTER 1");
    EXPECT_EQ(TextOf("PauseMenu/Heading/Name"), Localisation::Translate("LEVEL_TITLE_01_02"));

    Display().AttemptToPause();
    EXPECT_FALSE(Display().IsPaused());
    Step(10);
    EXPECT_GT(engine::Time::Scale(), 0);
    EXPECT_LT(engine::Time::Scale(), 0.1f);
    Display().AttemptToPause();
    EXPECT_FALSE(Display().IsPaused()) << "not while it counts down";
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1; }));
    EXPECT_EQ(Shown(), 1);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PausedRun, IsNotPausedAgainOnceItEndsInTheCountdown)
{
    Hit({engine::Key::Escape, engine::Key::Escape});
    ASSERT_TRUE(Display().IsCountingDown());
    GameContext::Instance()->PlayerDeath->BeginFlatWallDeath();
    ASSERT_TRUE(StepUntil([] { return !Display().IsCountingDown(); }));
    Hit({engine::Key::Escape});
    EXPECT_FALSE(Display().IsPaused());
    EXPECT_FALSE(CanClick("Display/Pause"));
}

TEST_F(PausedRun, ShowsTheGoalsOfTheDay)
{
    DailyModeDefinition day;
    day.m_Index = 77;
    const struct
    {
        int metres;
        int prize;
    } goals[] = {{100, 10}, {200, 20}, {1500, 30}};
    for (const auto& goal : goals)
    {
        ChallengeDefinition& definition = day.m_goalData.emplace_back();
        definition.m_action = ChallengeDefinition::ChallengeAction::DISTANCE;
        definition.m_count = goal.metres;
        day.m_completionPrizes.push_back(std::make_shared<Prize>());
        day.m_completionPrizes.back()->m_quantity = goal.prize;
    }
    GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions.push_back(day);
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    Profile().SetValue(ProfileKeys::RunDailyModeIndex, 77);
    Profile().SetValue(ProfileKeys::RunDailyModeKills, false);
    Profile().SetValue(ProfileKeys::DailyModeProgress, 1);
    World()->m_playerPhysics->Transform().SetPosition({0.0f, 0.0f, 201.0f});

    Display().AttemptToPause();
    std::string shown;
    for (const char* name : {"Daily/Goal1", "Daily/Goal2", "Daily/Goal3"})
    {
        const engine::SceneObject* goal = Display().PauseMenu()->GetObject()->FindChild(name);
        shown += goal->FindChild("Label")->GetComponent<SmartText>()->GetText() +
                 (goal->FindChild("Sun")->ActiveSelf()
                      ? " sun, "
                      : " for " + goal->FindChild("Prize/Quantity")->GetComponent<SmartText>()->GetText());
    }
    EXPECT_EQ(shown, "100 sun, 200 sun, 1,500 for 30");
    EXPECT_FALSE(Display().PauseMenu()->GetObject()->FindChild("Challenges")->ActiveSelf());
    EXPECT_FALSE(CanClick("PauseMenu/Restart")) << "each run of a day counts";
    EXPECT_EQ(TextOf("PauseMenu/Heading/Name"), Localisation::Translate("DAILY_TITLE_CARNAGE"));
}

TEST_F(PausedRun, ShowsWhatBringsPointsInAnEvent)
{
    SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const auto event = std::make_shared<EventDefinition>();
    event->Load(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "Challenges": [{"WeaponID": 1, "Multiplier": 2.5}],
                    "Levels": [{"CompletionPoints": 1500, "KillPointsMultiplier": 1.55}]})");
    events.SetCurrentEvent(event);
    events.EventProgress().StartEvent(event);
    events.EventProgress().StartJourney();
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));

    Display().AttemptToPause();
    std::vector<std::string> shown;
    for (const engine::SceneObject* row : Display().PauseMenu()->GetObject()->FindChild("Event")->Children())
        if (row->ActiveInHierarchy())
            shown.push_back(row->Name() + ": " + row->FindChild("Points")->GetComponent<SmartText>()->GetText());
    EXPECT_THAT(shown, ElementsAre(StartsWith("Completion: 1,500 "), StartsWith("Weapon1: 38 "),
                                   StartsWith("OtherKills: 15 ")));
    const engine::SceneObject* icon = Display().PauseMenu()->GetObject()->FindChild("Event/Weapon1/Icon");
    EXPECT_EQ(icon->GetComponent<engine::SpriteImage>()->GetSprite()->Name(), "Pistol");
}

TEST_F(RunTest, ThePauseNamesEveryKeyThatTheRunHas)
{
    constexpr int Alone = -1;
    constexpr int Retriever = 4;
    const struct
    {
        const char* weapon;
        int companion;
        std::vector<std::string> more;
    } runs[] = {
        {"Pistol01", Alone, {}},
        {"Thresher", Alone, {"E", "Ability"}},
        {"Pistol01", Retriever, {"Q", "Companion"}},
        {"Thresher", Retriever, {"E", "Ability", "Q", "Companion"}},
    };
    for (const auto& [weapon, companion, more] : runs)
    {
        SCOPED_TRACE(std::string(weapon) + " " + std::to_string(companion));
        EnterRun("Level08", [&] {
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01"));
            Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string(weapon));
            Profile().SetValue(ProfileKeys::RunCompanion, companion);
        });
        Hit({engine::Key::Escape});
        std::vector<std::string> keys = {"A / D", "Steer", "Space", "Shoot", "R", "Swap", "G", "Grenade"};
        keys.insert(keys.end(), more.begin(), more.end());
        EXPECT_EQ(TextsOf("PauseMenu/Controls"), keys);
        LeaveRun();
    }

    EnterRun("Level08", [] {
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01"));
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string());
    });
    Hit({engine::Key::Escape});
    EXPECT_THAT(TextsOf("PauseMenu/Controls"), ElementsAre("A / D", "Steer", "Space", "Shoot"));
}

TEST_F(PausedRun, CanBeLeftByMouse)
{
    Hit({engine::Key::Escape});
    EXPECT_EQ(TextOf("PauseMenu/Quit"), "QUIT RUN");
    Click("PauseMenu/Quit");
    WaitForScreen("PopupGeneralMessage");
    EXPECT_EQ(TextOf("PopupGeneralMessage/Message"), "You will lose your progress in this run.");
    EXPECT_FALSE(CanClick("PauseMenu/Resume")) << "the question is open";
    Click("Second");
    WaitForScreen("StageSelect");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PausedRun, CanBeLeftAndPlayedAgainByKeysAlone)
{
    using enum engine::Key;
    Hit({Escape, UpArrow, UpArrow, UpArrow, LeftArrow}); // from "Resume" to the slider of the effects, and along it
    EXPECT_FLOAT_EQ(Profile().GetValue(ProfileKeys::SFXVolume).ToSingle(), 0.9f);
    Hit({DownArrow, DownArrow, LeftArrow, Return}); // past full screen and "Start again"
    ASSERT_TRUE(UI().IsCurrentStatePopup());
    Display().AttemptToPause(); // as a gamepad does
    EXPECT_TRUE(Display().IsPaused()) << "the question is open";
    Hit({Return});
    EXPECT_FALSE(UI().IsCurrentStatePopup()) << "the safe answer comes first";
    EXPECT_TRUE(Display().IsPaused());

    Step(10); // the focus is back on "Quit"
    Hit({Return, LeftArrow, LeftArrow, Return});
    ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), 2);
    Step(100);
    Hit({Return, Return, Return, Return}); // the stage on the map, its details, the weapon, Play
    WaitForLevel();
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(PausedRun, CanBeginAgainFromTheStart)
{
    const engine::Ref<WorldManager> before = World();
    const int runs = Profile().GetValue(ProfileKeys::StatTotalRuns);
    Hit({engine::Key::Escape});
    Click("PauseMenu/Restart");
    ASSERT_TRUE(StepUntil([&] { return !before; }));
    WaitForLevel();
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatTotalRuns).ToInt32(), runs + 1) << "the one given up counts, too";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(GamepadRun, FindsItsWayThroughEveryMenu)
{
    EXPECT_EQ(PushStick(1, 0), "") << "it steers";
    Hit({Start});
    EXPECT_EQ(PushStick(0.2f, 0), "Resume") << "a stick at rest is never quite in the middle";
    for (const char* above : {"FullScreen", "Slider", "Slider"})
        EXPECT_EQ(PushStick(0.3f, 0.9f), above);
    for (const char* below : {"Slider", "FullScreen", "Restart"})
        EXPECT_EQ(PushStick(0, -1), below);
    EXPECT_EQ(PushStick(-1, 0), "Quit");
    Hit({A});
    ASSERT_TRUE(UI().IsCurrentStatePopup());
    const engine::Key back = engine::JoystickButton(0, 1);
    Hit({back});
    ASSERT_FALSE(UI().IsCurrentStatePopup());
    EXPECT_EQ(PushStick(0, 0), "Quit");
    Hit({back});
    EXPECT_FALSE(GameContext::Instance()->GrenadeAttack->ThrowingGrenade()) << "it only closed the menu";
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1; }));
    Hit({back});
    EXPECT_FALSE(Display().IsPaused()) << "in the run it throws a grenade";
    Hit({Start, A});
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1; }));

    Profile().SetValue(ProfileKeys::RunResult, 1);
    Display().ShowGameOver(true, true);
    Step(30);
    Hit({PadLeft, PadLeft, A}); // "Leave", although the same button also means "Again"
    ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
    EXPECT_EQ(UI().CurrentFlowID(), "StageSelect");
    Step(100);
    Hit({A, A, A, A});
    WaitForLevel();
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(GamepadRun, LeavesTheWeaponsAloneWhilePaused)
{
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    Step(60); // until the weapon is up
    attack.OnBulletFiredEvent.Add(&attack, [](auto&&...) { ADD_FAILURE() << "a shot"; });
    Hit({Start, Shoulder, engine::Key::Space, B, engine::Key::G, Y, engine::Key::R});
    EXPECT_FALSE(GameContext::Instance()->GrenadeAttack->ThrowingGrenade());
    EXPECT_FALSE(attack.IsSwapping());
}

TEST_P(PausedOnTheWay, GoesOnByEveryButtonForIt)
{
    for (const engine::Key button : {Start, A, B, engine::Key::Return, engine::Key::Escape})
    {
        Hit({Start});
        ASSERT_TRUE(Display().IsPaused());
        Hit({button});
        ASSERT_FALSE(Display().IsPaused()) << static_cast<int>(button);
        ASSERT_TRUE(GoesOn());
    }
}

TEST_P(PausedWithAWeapon, ShootsOnlyForWhoPressesOnTheRoad)
{
    Step(60); // until the weapon is up
    int shots = 0;
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    attack.OnBulletFiredEvent.Add(&attack, [&](auto&&...) { ++shots; });
    const auto press = [this](bool down) {
        engine::InputQueue::Add(engine::KeyEvent{engine::Key::Mouse0, down});
        Step(10);
    };
    press(true);
    EXPECT_GT(shots, 0);
    Hit({engine::Key::Escape});
    shots = 0;
    press(false);
    press(true); // on the menu
    Hit({engine::Key::Escape});
    ASSERT_TRUE(GoesOn());
    Step(30);
    EXPECT_EQ(shots, 0);
    press(false);
    press(true);
    EXPECT_GT(shots, 0);
}

constexpr Place Places[] = {
    {"OnFoot", "Country", 0.0f, [] { return true; }},
    {"AtAMountedGun", "Level05", 300.0f, [] { return GameContext::Instance()->PlayerAttack->FreeAim()->IsActive(); }},
    {"OnARide", "Trolley", 0.0f, [] { return GameContext::Instance()->PlayerMovement->OnVehicle(); }},
    {"OnALadder", "Plough", 0.0f, [] { return !GameContext::Instance()->PlayerMovement->Enabled(); }},
};
constexpr auto NameOf = [](const auto& place) { return place.param.name; };
INSTANTIATE_TEST_SUITE_P(Player, PausedOnTheWay, testing::ValuesIn(Places), NameOf);
INSTANTIATE_TEST_SUITE_P(Player, PausedWithAWeapon, testing::ValuesIn(std::span(Places).first(3)), NameOf);

TEST_F(PausedRun, LeavesTheWeaponsAloneWhoeverSwipes)
{
    const auto game = GameContext::Instance();
    PlayerAttack& attack = *game->PlayerAttack;
    game->PlayerInputManager->SetControlType(true);
    game->PlayerMovement->SetEnabled(true); // it reads the hands
    Hit({engine::Key::Escape});
    ASSERT_TRUE(Display().IsPaused());
    attack.OnBulletFiredEvent.Add(&attack, [](auto&&...) { ADD_FAILURE() << "a shot"; });
    const auto touch = [this](engine::TouchPhase phase, float height) {
        engine::InputQueue::Add(engine::TouchEvent{0, phase, {1150.0f, height}});
        Step(2);
    };
    for (const float way : {0.0f, 200.0f})
    {
        touch(engine::TouchPhase::Began, 300.0f);
        touch(engine::TouchPhase::Moved, 300.0f + way);
        touch(engine::TouchPhase::Ended, 300.0f + way);
    }
    EXPECT_FALSE(game->GrenadeAttack->ThrowingGrenade());
}

TEST_F(PausedRun, BeginsWhenThePlayerLooksElsewhere)
{
    m_engine->SetFocus(false);
    EXPECT_TRUE(Display().IsPaused());
}

TEST_F(EndOfRun, LeadsWhereTheRunWasWonOrLost)
{
    const struct
    {
        GameMode mode;
        bool won;
        int ending;
        const char* override;
        const char* trigger;
    } cases[] = {
        {GameMode::Story, true, 0, "", "ExitGameWin"},
        {GameMode::Story, true, 1, "", "ExitGameLose"}, // the menus show the ending
        {GameMode::Story, false, 0, "", "ExitGameLose"},
        {GameMode::Story, false, 0, "ExitGameReplayFirstLevel", "ExitGameReplayFirstLevel"},
        {GameMode::Daily, false, 0, "ExitGameReplayFirstLevel", "ExitGameDailyWin"},
        {GameMode::Daily, true, 0, "", "ExitGameDailyWin"},
        {GameMode::Event, true, 0, "", "ExitGameEventWin"},
        {GameMode::Event, false, 0, "", "ExitGameEventLose"},
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.trigger);
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(c.mode));
        Profile().SetValue(ProfileKeys::RunResult, c.won ? 0 : 2);
        Profile().SetValue(ProfileKeys::RunEndGameCutsceneNumToShow, c.ending);
        Display().SetDeathExitTriggerOverride(c.override);
        m_triggers.clear();
        Display().FadeAndExitGame(c.won, true);
        Step(2);
        EXPECT_THAT(m_triggers, ElementsAre(c.trigger));
    }
}

TEST_F(EndOfRun, OffersToTryAgainAfterALostStage)
{
    Profile().SetValue(ProfileKeys::RunResult, 1);
    Display().ShowGameOver(true);
    Step(250);
    EXPECT_THAT(m_triggers, IsEmpty()) << "the player decides";
    engine::SceneObject& panel = *Display().GetObject()->FindChild("Retry");
    EXPECT_TRUE(panel.ActiveSelf());
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RetryDeathCounter).ToInt32(), 1);
    m_engine->SetFocus(false);
    EXPECT_FALSE(Display().IsPaused());

    Step(60);
    TapAtOnce({"Retry/First", "Retry/Second"});
    Step(5);
    EXPECT_THAT(m_triggers, ElementsAre("Retry"));
    EXPECT_EQ(m_events, "death lost exit");
}

TEST_F(EndOfRun, FadesAsFastAsTheHeroAsks)
{
    CharacterDataManager::Current()->m_deathDelayLengthOverride = 0.0f;
    CharacterDataManager::Current()->m_deathPostFadeHoldOverride = 0.5f;
    Profile().SetValue(ProfileKeys::RunResult, 1);
    Display().ShowGameOver(true);
    const engine::SceneObject& panel = *Display().GetObject()->FindChild("Retry");
    Step(20);
    EXPECT_FALSE(panel.ActiveSelf());
    Step(10);
    EXPECT_TRUE(panel.ActiveSelf());
}

TEST_F(EndOfRun, CanBeThePlayersWish)
{
    Display().AttemptToPause();
    Display().OnExitButtonPressed();
    Step(2);
    EXPECT_THAT(m_triggers, ElementsAre("ExitGameLose"));
    EXPECT_EQ(m_events, "lost exit") << "nobody died";
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), 2);
    EXPECT_EQ(engine::Time::Scale(), 1);
}

TEST_F(PausedRun, IsFollowedByAnotherOrByItsResults)
{
    const engine::Ref<WorldManager> lost = GameContext::Instance()->WorldManager;
    Profile().SetValue(ProfileKeys::RunResult, 1);
    Display().ShowGameOver(true, true);
    Click("Retry/First");
    const auto isRunning = [] {
        const WorldManager* world = GameContext::Instance()->WorldManager.get();
        return world && world->m_loaded;
    };
    ASSERT_TRUE(StepUntil([&] { return !lost && isRunning(); }));
    Step(60);

    GameContext::Instance()->GameModeManager->RunCompleted();
    WaitForScreen("StageChallengeResults");
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_THAT(m_errors, IsEmpty());
}
