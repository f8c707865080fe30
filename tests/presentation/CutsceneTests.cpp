#include "content/bundles/AssetBundleManager.h"
#include "content/cutscenes/CutsceneDefinition.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "game/StaticGameEventHub.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/GameEndCutsceneManager.h"
#include "presentation/cutscenes/IntroCutsceneManager.h"
#include "support/HeldKeys.h"
#include "support/StartedRun.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/UIHUD.h"
#include "ui/widgets/texts/SubtitleSetter.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using testing::IsEmpty;

namespace
{

constexpr float Frame = 0.05f; // seconds

int Frames(float seconds)
{
    return static_cast<int>(seconds / Frame);
}

class CutsceneTest : public StartedRunTest
{
protected:
    CutsceneTest() : StartedRunTest({.frame = Frame})
    {
        StartMenus();
        Profile().ChapterProgress().front().SetHighestStageCompleted(0); // or nobody would say that they come again
        m_runOver = UIHUD::OnRunOver.Add([this](bool won) { m_ends += won ? "won " : "lost "; });
    }
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static CutsceneManager& Cutscenes() { return *GameContext::Instance()->CutsceneManager; }
    static UIHUD& Display() { return *GameContext::Instance()->HUD; }
    static PlayerMovement& Player() { return *GameContext::Instance()->PlayerMovement; }
    static bool CanSkip() { return Display().IntroSkipButton()->ActiveInHierarchy(); }
    static ResourcesObject Named(const std::string& cutscene)
    {
        ResourcesObject resource;
        resource.ResourcePath = "Cutscenes/" + cutscene;
        return resource;
    }
    /// As when a level has just loaded.
    static void OpenWith(const std::string& cutscene)
    {
        Cutscenes().SetStartCutsceneOverride(Named(cutscene));
        WorldManager::WorldManagerLoaded.Raise();
    }

    /// Where the run has brought the player to its end.
    void Arrive(const std::string& closing = {})
    {
        if (!closing.empty())
            Cutscenes().SetCutsceneOverride(Named(closing));
        const float way = GameContext::Instance()->GameModeManager->GetRemainingRunDistance();
        Player().Transform().Translate({0.0f, 0.0f, way + 1.0f}, engine::Transform::Space::World);
        Step(2);
    }

    static void ExpectPlayerInControl()
    {
        const auto game = GameContext::Instance();
        EXPECT_FALSE(Cutscenes().IsPlayingCutscene());
        EXPECT_TRUE(Player().Enabled() && Player().HorizontalMovementEnabled() && !Player().DisableFlatWallDeath());
        EXPECT_TRUE(game->PlayerAttack->PrimaryWeaponIsEquipped());
        EXPECT_FLOAT_EQ(engine::Camera::Main()->FieldOfView(), 50.0f);
        EXPECT_EQ(engine::FindComponent<CameraMirror>()->LocatorTag(), "LocatorCameraAttach");
        EXPECT_TRUE(engine::FindComponent<CameraMirror>()->RotateBy180());
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 1.0f);
        EXPECT_TRUE(Display().UINode()->ActiveSelf());
        EXPECT_FALSE(Display().BlackScreen()->Enabled());
        EXPECT_FALSE(Display().SubtitlesText()->GetObject()->ActiveSelf());
        EXPECT_FALSE(CanSkip());
    }

    std::string m_ends;

private:
    engine::Subscription m_runOver;
};

TEST(CutsceneDefinitionTest, KnowsWhatTheArmsOfEachCharacterCanDo)
{
    using Who = CutsceneCharacter;
    const std::tuple<Who, int, std::string> triggers[] = {
        {Who::Zoroz, 17, "Point"},   {Who::Hector, 8, "PhotoLook"},
        {Who::Garcia, 8, "MapLook"}, {Who::KathyInfection2, 8, "MapLook"},
        {Who::Mason, 16, "Stop"},    {Who::Rookie, 99, "99"},
    };
    for (const auto& [who, value, trigger] : triggers)
        EXPECT_EQ(CutsceneDefinition::GetAnimTriggerValue(who, value), engine::NameHash(trigger)) << trigger;
}

/// All of them, one after the other: whatever one names has to be there, or it would be in the log.
TEST_F(CutsceneTest, EveryOneOfAStagePlaysToItsEndAndHandsOver)
{
    EnterRun("Level02");
    const auto cutscenes = AssetBundleManager::Instance()->LoadAllAsset<CutsceneDefinition>("level_cutscenes");
    ASSERT_GE(cutscenes.size(), 40u);
    std::vector<std::string> names;
    for (const CutsceneDefinition* cutscene : cutscenes)
    {
        names.push_back(cutscene->Name());
        for (const CutsceneTrack& track : cutscene->m_cutsceneTracks)
            for (const CutsceneStep& step : track.m_cutsceneSteps)
                if (!step.m_subtitle.empty())
                    EXPECT_NE(Localisation::Translate(step.m_subtitle), step.m_subtitle);
    }
    float way = 0.0f;
    for (const std::string& name : names)
    {
        SCOPED_TRACE(name);
        GameContext::Instance()->ZombieManager->RemoveAllZombies();
        OpenWith(name);
        Step();
        EXPECT_TRUE(Cutscenes().IsPlayingCutscene());
        ASSERT_TRUE(StepUntil([] { return !Cutscenes().IsPlayingCutscene(); }));
        // After a closing the player stands, and each begins where the last one did: in a run that happens at walls.
        way += 10.0f;
        Player().Transform().Translate({0.0f, 0.0f, way}, engine::Transform::Space::World);
        Step();
        ExpectPlayerInControl();
        ASSERT_EQ(m_ends, "");
        ASSERT_THAT(m_errors, IsEmpty());
    }
}

/// Who plays without sound would not know otherwise.
TEST_F(CutsceneTest, ANameStandsBeforeEachLine)
{
    EnterRun("Level02");
    const std::pair<const char*, const char*> lines[] = {
        {"SUB_CH01_S01_START_04", "Pell"},      {"SUB_CH01_S01_START_05", "Pell"},
        {"SUB_CH01_S01_START_05A", "Marit"},    {"SUB_CH01_S01_START_06A", "Pell"},
        {"SUB_CH01_S01_START_07", "Marit"},     {"SUB_CH01_S02_START_02_J", "Marit"},
        {"SUB_CH02_S02_START_01_S", "Sunniva"}, {"SUB_CH03_S02_START_01_W", "Wren"},
        {"SUB_CH04_S01_START_01_Q", "Quill"},   {"SUB_CH05_S01_END_01_H", "Horn"},
        {"SUB_CH05_S01_END_03_C", "Cornet"},    {"SUB_CH05_S01_END_05_T", "Tuba"},
        {"SUB_APPEAL_TIMEOUT_NEXT_K", "Clerk"}, {"SUB_BITTEN_S01_START_01_D", "Second cornet"},
    };
    for (const auto& [line, speaker] : lines)
    {
        SubtitleSetter::Show(line);
        EXPECT_EQ(Display().SubtitlesText()->GetText(),
                  "<c=Amber>" + std::string(speaker) + ":</c> " + Localisation::Translate(line));
    }
}

/// A voice falls silent before a line is read, and often only while the next one is there already.
TEST_F(CutsceneTest, ALineStaysToBeReadWhoeverFallsSilentMeanwhile)
{
    EnterRun("Level02");
    OpenWith("Cutscene_CH07_S01_Start");
    const auto showsNames = [] {
        const SmartText* line = Display().SubtitlesText();
        return line->GetObject()->ActiveInHierarchy() &&
               line->GetText().ends_with(Localisation::Translate("SUB_CH07_S01_START_04_W"));
    };
    ASSERT_TRUE(StepUntil(showsNames));
    for (int frame = 0; frame < Frames(3.9f); ++frame, Step())
        ASSERT_TRUE(showsNames()) << "gone after " << static_cast<float>(frame) * Frame << " s";
}

TEST_F(CutsceneTest, OnlyWhoeverArrivedOnceHearsThatTheFirstRoadWasCleared)
{
    for (const bool hasArrived : {false, true})
    {
        Profile().ChapterProgress().front().SetHighestStageCompleted(hasArrived ? 0 : -1);
        AskForRun("Level01");
        WaitForOpening();
        Step(2);
        EXPECT_EQ(Cutscenes().IsPlayingCutscene(), hasArrived);
        if (!hasArrived)
            ExpectPlayerInControl();
        LeaveRun();
    }
}

/// Streets with people on the pavement, a crowd on a narrow deck, and the longest talk.
TEST_F(CutsceneTest, NobodyIsNearWhenTheControlsComeBack)
{
    constexpr float Breather = 15.0f; // metres
    for (const char* level : {"Level03", "Level12", "Level20", "Level22"})
    {
        SCOPED_TRACE(level);
        AskForRun(level);
        WaitForOpening();
        ASSERT_TRUE(StepUntil([] { return !Cutscenes().IsPlayingCutscene(); }));
        const auto& zombies = GameContext::Instance()->ZombieManager->Zombies();
        EXPECT_FALSE(zombies.empty()) << "but there is somebody to run to";
        for (const GameObjectPoolReference& zombie : zombies)
            EXPECT_GT(engine::Distance(zombie.Instance()->Transform().Position(), Player().Transform().Position()),
                      Breather);
        LeaveRun();
    }
}

/// Or it would shine wherever the player's eyes are.
TEST_F(CutsceneTest, TheTorchIsOutWhileTheHandsAreHidden)
{
    EnterRun("Level04");
    ASSERT_TRUE(StepUntil([] { return !Cutscenes().IsPlayingCutscene(); }));
    const auto isLit = [] {
        return std::ranges::any_of(
            engine::Light::All(), [](const engine::Light* light) { return light->Kind() == engine::LightKind::Torch; });
    };
    ASSERT_TRUE(isLit());
    SceneObject* elsewhere = SceneObject::Create("Elsewhere");
    elsewhere->SetTag("CutscenePoint");
    auto* eyes = engine::FindComponent<CameraMirror>();
    const std::string ownTag = eyes->LocatorTag();
    PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    for (const char* weapon : {"Shotgun01", "SMG01", "Shotgun01"})
    {
        eyes->SetLocatorTag("CutscenePoint");
        Step();
        EXPECT_FALSE(isLit());
        attack.EquipWeapon(weapon, false);
        Step(40);
        EXPECT_FALSE(isLit()) << "that of the next weapon neither";
        eyes->SetLocatorTag(ownTag);
        Step();
        EXPECT_TRUE(isLit());
    }
}

TEST_F(CutsceneTest, AnOpeningCanBeSkippedAtAnyMoment)
{
    EnterRun("Level02");
    for (const float moment : {0.0f, 4.0f, 9.0f})
    {
        SCOPED_TRACE(moment);
        OpenWith("Cutscene_CH02_S01_Start");
        Step(2 + Frames(moment));
        ASSERT_TRUE(CanSkip());
        EXPECT_FALSE(Player().HorizontalMovementEnabled());
        Click("HUD/IntroSkip");
        ExpectPlayerInControl();
        EXPECT_LT(Player().Transform().Position().z, 2.0f); // back at the start
    }
    EXPECT_TRUE(CutsceneManager::Skipped);
}

TEST_F(CutsceneTest, AKeySkipsOnlyWhenItIsMeant)
{
    using engine::Key;
    HeldKeys keys;
    const auto press = [&](Key key, float seconds) {
        keys.Hold(key, true);
        Step(Frames(seconds));
        keys.LetGo();
        Step(2);
    };
    engine::InputQueue::Add(engine::GamepadEvent{0, "Xbox Controller"});
    EnterRun("Level02");
    for (const Key key : {Key::Space, engine::JoystickButton(1, 0)})
    {
        SCOPED_TRACE(static_cast<int>(key));
        keys.Hold(key, true); // still firing
        OpenWith("Cutscene_CH02_S01_Start");
        Step(Frames(2.0f));
        keys.LetGo();
        Step(Frames(0.5f));
        const std::string caption = TextOf("HUD/IntroSkip/Named/Name");
        press(key, 0.1f);
        EXPECT_NE(TextOf("HUD/IntroSkip/Named/Name"), caption) << "it asks for the second press";
        Step(Frames(2.0f));
        EXPECT_EQ(TextOf("HUD/IntroSkip/Named/Name"), caption);
        press(key, 0.1f);
        EXPECT_TRUE(Cutscenes().IsPlayingCutscene());
        press(key, 0.1f);
        ExpectPlayerInControl();

        OpenWith("Cutscene_CH02_S01_Start");
        Step(Frames(1.5f));
        press(key, 0.6f);
        ExpectPlayerInControl();
    }
}

TEST_F(CutsceneTest, TheLastShotsOfARunDoNotSkipItsClosing)
{
    EnterRun("Level06");
    Arrive("Cutscene_CH01_S06_End");
    HeldKeys keys;
    const auto shoot = [&](float seconds) {
        for (int frame = 0; frame < Frames(seconds); ++frame, Step())
            keys.Tap(engine::Key::Space);
    };
    shoot(2.8f);
    EXPECT_EQ(m_ends, "");
    shoot(0.8f);
    EXPECT_EQ(m_ends, "won ") << "whoever goes on for so long means it";
}

/// Skips each cutscene at the first, a middle and the last moment at which the button is there. Somebody who wants to
/// pause, or looks elsewhere, changes nothing.
class LongSkipTest : public CutsceneTest
{
protected:
    static std::vector<std::string> NamesEndingIn(std::string_view ending)
    {
        std::vector<std::string> names;
        for (const auto* cutscene : AssetBundleManager::Instance()->LoadAllAsset<CutsceneDefinition>("level_cutscenes"))
            if (cutscene->Name().ends_with(ending))
                names.push_back(cutscene->Name());
        EXPECT_GE(names.size(), 10u);
        return names;
    }
    void SkipAtEachMoment(const std::function<void()>& begin, const std::function<void()>& expectSkipped)
    {
        constexpr int FramesOfAClick = 4;
        begin();
        int first = 0, last = 0;
        for (int frame = 1; World() && Cutscenes().IsPlayingCutscene(); ++frame)
        {
            Step();
            if (!World() || !CanSkip())
                continue;
            first = first == 0 ? frame : first;
            last = frame;
        }
        ASSERT_GT(first, 0) << "it cannot be skipped";
        if (!m_ends.empty())
            expectSkipped();
        for (const int moment : {first, (first + last) / 2, std::max(first, last - FramesOfAClick)})
        {
            SCOPED_TRACE(moment);
            begin();
            Step(moment);
            m_engine->SetFocus(false);
            engine::InputQueue::Add(engine::KeyEvent{engine::Key::Escape, true});
            engine::InputQueue::Add(engine::KeyEvent{engine::Key::Escape, false});
            m_engine->SetFocus(true);
            Click("HUD/IntroSkip");
            EXPECT_FALSE(Display().IsPaused());
            expectSkipped();
            ASSERT_THAT(m_errors, IsEmpty());
        }
    }
};

TEST_F(LongSkipTest, EveryOpeningGivesThePlayerTheControls)
{
    EnterRun("Level02");
    for (const std::string& name : NamesEndingIn("_Start"))
    {
        SCOPED_TRACE(name);
        const auto begin = [&] {
            GameContext::Instance()->ZombieManager->RemoveAllZombies();
            OpenWith(name);
            Step();
        };
        SkipAtEachMoment(begin, [] { ExpectPlayerInControl(); });
        ASSERT_EQ(m_ends, "");
    }
}

TEST_F(LongSkipTest, EveryClosingLeavesTheRunOnce)
{
    EnterRun("Level02");
    const std::vector<std::string> names = NamesEndingIn("_End");
    LeaveRun();
    for (const std::string& name : names)
    {
        SCOPED_TRACE(name);
        const auto begin = [&] {
            m_ends.clear();
            EnterRun("Level02");
            Arrive(name);
        };
        SkipAtEachMoment(begin, [this] {
            ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
            EXPECT_EQ(m_ends, "won ");
            EXPECT_FLOAT_EQ(engine::Time::Scale(), 1.0f);
            LeaveRun();
        });
    }
}

TEST_F(CutsceneTest, NeitherThePauseKeyNorALossOfFocusDisturbsIt)
{
    EnterRun("Level02");
    OpenWith("Cutscene_CH02_S01_Start");
    Step(Frames(2));
    Hit({engine::Key::Escape});
    m_engine->SetFocus(false);
    Step(5);
    m_engine->SetFocus(true);
    EXPECT_FALSE(Display().IsPaused());
    EXPECT_TRUE(Cutscenes().IsPlayingCutscene());
    ASSERT_TRUE(StepUntil([] { return !Cutscenes().IsPlayingCutscene(); }));
    Step();
    ExpectPlayerInControl();
}

TEST_F(CutsceneTest, AClosingLeavesTheRunOnce)
{
    for (const float skipAfter : {-1.0f, 0.2f, 4.0f, 12.0f})
    {
        SCOPED_TRACE(skipAfter);
        m_ends.clear();
        EnterRun("Level02");
        Arrive("Cutscene_CH02_S03_End");
        EXPECT_TRUE(Cutscenes().IsPlayingCutscene());
        EXPECT_FALSE(Display().UINode()->ActiveSelf());
        if (skipAfter >= 0.0f)
        {
            Step(Frames(skipAfter));
            Click("HUD/IntroSkip");
        }
        // A press while it fades must not end the run once more.
        ASSERT_TRUE(StepUntil([this] { return !m_ends.empty(); }));
        if (World())
            Cutscenes().SkipButtonOnClick();
        ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
        EXPECT_EQ(m_ends, "won ");
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 1.0f);
        LeaveRun();
    }
}

TEST_F(CutsceneTest, WhoeverTriesAgainHearsTheOpeningAgainOrSkipsIt)
{
    AskForRun("Level02");
    for (int attempt = 0; attempt < 2; ++attempt)
    {
        SCOPED_TRACE(attempt);
        WaitForOpening();
        ASSERT_TRUE(StepUntil([] { return CanSkip(); }));
        Click("HUD/IntroSkip");
        ExpectPlayerInControl();
        GameContext::Instance()->PlayerDeath->BeginFlatWallDeath();
        ASSERT_TRUE(StepUntil([] { return engine::FindComponent<RetryPopup>() != nullptr; }));
        Step(Frames(1));
        engine::FindComponent<RetryPopup>()->Retry();
        ASSERT_TRUE(StepUntil([] { return !World(); }));
    }
}

class OpeningTest : public CutsceneTest
{
protected:
    void Begin()
    {
        AskForRun("Level01", [] { Profile().SetValue(ProfileKeys::RunShowIntroCutscene, true); });
        WaitForOpening();
        m_ride = engine::FindComponent<IntroCutsceneManager>();
        ASSERT_TRUE(m_ride);
        m_ride->OnCutsceneShot01Started.Add(m_ride.get(), [this] { m_told += "ride "; });
        m_ride->OnCutsceneShot02Started.Add(m_ride.get(), [this] { m_told += "ditch "; });
        m_ride->OnCutsceneEnded.Add(m_ride.get(), [this] { m_told += "end "; });
        StaticGameEventHub::OnIntroCutsceneFinished.Add(m_ride.get(), [this] { m_told += "run "; });
    }

    engine::Ref<IntroCutsceneManager> m_ride;
    std::string m_told;
};

TEST_F(OpeningTest, LeadsFromTheLorryIntoTheRun)
{
    Begin();
    EXPECT_TRUE(Cutscenes().IsPlayingCutscene());
    EXPECT_FALSE(Player().Enabled());
    ASSERT_TRUE(StepUntil([] { return !Cutscenes().IsPlayingCutscene(); }));
    Step(2);
    EXPECT_EQ(m_told, "ride ditch end run ");
    ExpectPlayerInControl();
}

TEST_F(OpeningTest, SheKeepsHerHandsOnHerArmsWhileSheWalks)
{
    constexpr float forearm = 0.3f; // metres, at most
    Begin();
    ASSERT_TRUE(StepUntil([this] { return m_told.ends_with("ditch "); }));
    int steps = 0;
    for (; Cutscenes().IsPlayingCutscene(); Step(Frames(0.5f)))
    {
        SceneObject* walker = Player().GetObject()->FindBelowByName("Walks");
        if (!walker || !walker->ActiveInHierarchy())
            continue;
        ++steps;
        for (const char* const side : {"L", "R"})
        {
            const auto place = [&](const char* joint) {
                return walker->FindBelowByName(std::string(joint) + side)->Transform().Position();
            };
            ASSERT_LT((place("hand_") - place("elbow_")).Length(), forearm) << side;
        }
    }
    EXPECT_GT(steps, 5);
}

TEST_F(OpeningTest, CanBeSkippedInEachShot)
{
    const std::pair<float, std::string> moments[] = {
        {1.0f, "run end "}, {20.0f, "ride run end "}, {60.0f, "ride ditch run end "}};
    for (const auto& [moment, told] : moments)
    {
        SCOPED_TRACE(told);
        m_told.clear();
        Begin();
        ASSERT_TRUE(StepUntil([] { return CanSkip(); }));
        Step(Frames(moment));
        Click("HUD/IntroSkip");
        EXPECT_EQ(m_told, told);
        ExpectPlayerInControl();
        EXPECT_LT(Player().Transform().Position().z, 2.0f);
        LeaveRun();
    }
}

class EndingTest : public CutsceneTest
{
protected:
    void WinWithEnding(int ending)
    {
        m_ends.clear();
        EnterRun("Level24", [ending] { Profile().SetValue(ProfileKeys::RunEndGameCutsceneNumToShow, ending); });
        m_scene = GameContext::Instance()->GameEndCutsceneManager;
        ASSERT_TRUE(m_scene);
        Arrive();
        ASSERT_TRUE(StepUntil([this] { return m_scene->CutscenePlaying(); }));
    }
    void ExpectBackInTheMenus()
    {
        ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
        EXPECT_EQ(m_ends, "won ");
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 1.0f);
        LeaveRun();
    }

    engine::Ref<GameEndCutsceneManager> m_scene;
};

TEST_F(EndingTest, EachWaitsForOneShotAndEndsWithTheCredits)
{
    const engine::Key keys[] = {engine::JoystickButton(2, 0), engine::Key::Escape, engine::JoystickButton(2, 1)};
    for (int ending = 1; ending <= 3; ++ending)
    {
        SCOPED_TRACE(ending);
        WinWithEnding(ending);
        EXPECT_FALSE(CanSkip()) << "the first time";
        EXPECT_EQ(Profile().GetValue(ProfileKeys::ShowMoreEndingsPopup).ToBoolean(), ending != 3);
        const SceneObject* shoot = Display().GameEndCutsceneShootButton();
        ASSERT_TRUE(StepUntil([shoot] { return shoot->ActiveInHierarchy(); }));
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 0.5f);
        if (ending == 1)
            Hit({engine::Key::Space});
        else
            Click("HUD/GameEndShoot");
        EXPECT_FLOAT_EQ(engine::Time::Scale(), 1.0f);
        const engine::Key key = keys[ending - 1];
        HeldKeys impatient;
        const auto areCreditsThere = [&] {
            impatient.Tap(key);
            return engine::Scenes::Find("CreditsPopup") != nullptr;
        };
        ASSERT_TRUE(StepUntil(areCreditsThere));
        for (int frame = 0; frame < Frames(2.0f); ++frame, Step())
            ASSERT_TRUE(areCreditsThere());
        impatient.LetGo();
        ASSERT_TRUE(StepUntil([] { return CanClick("CreditsPopup/Content/Close"); }));
        if (ending == 1)
            Click("CreditsPopup/Content/Close");
        else
            Hit({key});
        Step(5);
        EXPECT_FALSE(engine::Scenes::Find("CreditsPopup"));
        ExpectBackInTheMenus();
    }
}

TEST_F(EndingTest, KeepsItsFirstLineWhereverTheSceneBeforeWasSkipped)
{
    const auto isTalking = [] { return Display().SubtitlesText()->GetObject()->ActiveSelf(); };
    for (const float moment : {0.5f, 2.7f}) // while somebody speaks, and before the answer
    {
        SCOPED_TRACE(moment);
        EnterRun("Level24", [] { Profile().SetValue(ProfileKeys::RunEndGameCutsceneNumToShow, 2); });
        Arrive("Cutscene_CH07_S03_End");
        ASSERT_TRUE(StepUntil(isTalking));
        Step(Frames(moment));
        Click("HUD/IntroSkip");
        EXPECT_FALSE(isTalking());
        ASSERT_TRUE(StepUntil(isTalking));
        Step(Frames(2.0f));
        EXPECT_TRUE(isTalking());
        LeaveRun();
    }
}

TEST_F(EndingTest, CanBeSkippedOnceItWasSeen)
{
    Profile().SetValue(ProfileKeys::HasSeenEndGameCutscene(2), true);
    for (const float moment : {0.5f, 18.0f})
    {
        SCOPED_TRACE(moment);
        WinWithEnding(2);
        Step(Frames(moment));
        Click("HUD/IntroSkip");
        ExpectBackInTheMenus();
    }
}

} // namespace
