/*
 * Plays a whole first session, from the start of the menus through the first stage and a weapon
 * upgrade to the end of the game, and compares all events written on the way with one list. Common
 * builds the part that most of them share from a few counters, so the list shows how these grow
 * from event to event. Order and number of the events count as much as their text.
 */
#include "profile/money/CurrencyHandler.h"
#include "support/MenuTour.h"
#include "support/StartedRun.h"
#include "telemetry/WrittenEvents.h"

#include <gmock/gmock.h>

namespace
{

/// What nearly every event ends or begins with.
struct Common
{
    int ends = 0;
    int starts = 0;
    int stages = 0;
    std::string modes = "0,0,0,0";
    std::string challenges = "0,0";

    // Lets a Common with just the changed counters be used wherever a string is expected.
    operator std::string() const
    {
        return base::Format("ov:LevelEnds={0}, ov:LevelStarts={1}, ov:WorldProgress={2}, ov:PlayTime=0, ov:Sessions=0, "
                            "ov:ActiveDays=0, ov:ModesPlayed={3}, ov:ChallengeCount={4}, ov:PlayerProgress=0",
                            ends, starts, stages, modes, challenges);
    }
};

class FirstSession : public StartedRunTest
{
protected:
    // Takes away what was written before, so that the list at the end begins with this session.
    FirstSession() { TakeEvents(); }

    void Upgrade(const std::string& weapon)
    {
        UI().Trigger("FrameArmoryOnClick");
        WaitForScreen("ArmoryWeaponSelect");
        Step(80);
        Click("Cards/" + weapon);
        WaitForScreen("ArmoryWeaponDetails");
        Step(20);
        Click("OnStats/Upgrade");
        Step(100);
    }
    void Quit()
    {
        m_engine->Quit();
        // Quit alone doesn't end the engine; it needs further frames until it has.
        while (!m_engine->HasEnded())
            Step();
    }
};

TEST_F(FirstSession, IsToldInThisOrder)
{
    StartMenus();
    // A known start for the balances below: 200 and the 5 gained make 205, and the upgrade for 25
    // leaves 180.
    GameContext::Instance()->CurrencyHandler->Set(CurrencyType::Premium, 200, true);
    EnterRun("Level01", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01")); });
    MenuTour::Arrive();
    WaitForScreen("StageChallengeResults");
    Step(100);
    Upgrade("Pistol01");
    Quit();
    EXPECT_THAT(m_errors, testing::IsEmpty());

    const std::string loadout = "Weapons=Pistol01, WeaponLevels=1, WeaponPerks=STANDARD, OtherAvailableWeaponPerks=9, "
                                "Dog=None Available, GraphicsSetting=High";
    // The four states in the order they occur. The challenge is counted when its reward is paid,
    // while the level's end is still missing; only after that do the end, the stage and the mode
    // follow.
    const std::string before = Common();
    const std::string running = Common{.starts = 1};
    const std::string paid = Common{.starts = 1, .challenges = "1,0"};
    const std::string after = Common{.ends = 1, .starts = 1, .stages = 1, .modes = "1,0,0,0", .challenges = "1,0"};
    // A # stands in the written events themselves for values such as times and device names, since
    // the texts are compared exactly.
    const std::vector<std::string> expected = {
        "Load: LoadTime=#, LoadType=Boot, LoadDetail=Initial, " + before,
        "Timer: Name=Load_Menu, Seconds=#",
        "User Info: Platform=#, OS=#, Version=1.0.0, VersionCode=1, Language=#, Locale=#, Device=#, DeviceType=phone, "
        "Carrier=#, publisherID=#, FormFactor=Phone, " +
            before,

        "Level Start: " + running + ", Mode=Story, WorldIndex=1, LevelIndex=1, ov:AttemptsOnThisLevel=1, " + loadout,
        "Timer: Name=Load_Story_1.1_Level01, Seconds=#",
        "Load: LoadTime=#, LoadType=Story, LoadDetail=Level01, " + running,
        "Currency Gained: " + paid +
            ", CurrencyType=Premium, Amount=5, ExchangedFor=StoryStage_0_0, Balance=205, PlayTime=#, ov:Gained=5, "
            "ov:Spent=0",
        "Level End: " + after +
            ", Mode=Story, WorldIndex=1, LevelIndex=1, ov:SurvivedAttemptsOnThisLevel=1, ov:AttemptsOnThisLevel=1, " +
            loadout +
            ", AverageFPS=#, Grenades=1,0,0, Crates=#, Zombies Killed=0, weapon1ZombieKilled=0, "
            "weapon2ZombieKilled=0, Moves=0, Result=2, stageChallenge=1,0,0,0,0, OtherAvailableWeapons=0, "
            "VO Skipped=false, UserInputMethod=0",
        "Experiment: Name=FPS_Story_1.1_Level01, Frames=#, Seconds=#",
        "Progress: ProgressionType=Stage Challenges, ProgressionSubType=1_Normal_1_1, ProgressAchieved=1, " + after,
        "Timer: Name=Load_Menu, Seconds=#",

        "Currency Spent: " + after +
            ", CurrencyType=Premium, Amount=25, ExchangedFor=WeaponUpgrade_1_2, Balance=180, PlayTime=#, ov:Gained=5, "
            "ov:Spent=25",
        "Level Up: " + after +
            ", Level=2, SubjectID=1, SubjectType=Weapon, SubjectAcquiredThisSession=False, InUse=False",
    };
    // An event that is missing, added or out of order fails the test.
    EXPECT_EQ(TakeEvents(), expected);
}

} // namespace
