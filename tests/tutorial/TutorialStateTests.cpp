// Where the tutorial begins for whom.

#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"
#include "support/StartedGame.h"
#include "tutorial/NUFManager.h"

namespace
{

class TutorialState : public StartedGameTest
{
protected:
    TutorialState() : StartedGameTest({.tutorial = true})
    {
        StartGame();
        // Before the context is initialised there may be no interface to ask, so that check comes
        // first and short-circuits.
        StepUntil([] { return GameContext::Initialised() && UI().CurrentScreen(); });
    }
    static NUFManager& Tutorial() { return *GameContext::Instance()->NUFManager; }
};

TEST_F(TutorialState, SavesFromBeforeItGoOnWhereTheyAre)
{
    struct Save
    {
        int stagesWon;
        NUFStep step;
    };
    for (const Save& save : {Save{1, NUFStep::FirstPreRunEquip},
                             {2, NUFStep::UnlockCompanion},
                             {3, NUFStep::PreRunEquipSelectDog},
                             {9, NUFStep::PreRunEquipSelectDog}})
    {
        MenuTour::WinStages(save.stagesWon, 1);
        // With step and version both back at their defaults, the stages won are what the restarted
        // tutorial has to go by.
        Profile().ResetValueToDefault(ProfileKeys::NUFStep);
        Profile().ResetValueToDefault(ProfileKeys::NUFVersion);
        Profile().Flush();
        Restart();
        // A lower bound: the tutorial may place the player further on than the step listed.
        EXPECT_GE(Tutorial().CurrentNUFStep(), save.step) << save.stagesWon;
        EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(13)).ToInt32(), 0) << "the shotgun that is taught";
    }
}

TEST_F(TutorialState, NobodyPlaysTheThirdStageAgainForADogThatTheyWereNotGiven)
{
    MenuTour::WinStages(3, 1);
    // The save carries the current version but stands at UnlockCompanion with three stages won;
    // the restart has to move it on to PreRunEquipSelectDog while companion 0 stays at level 0.
    Profile().SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::UnlockCompanion));
    Profile().SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
    Profile().Flush();
    Restart();
    EXPECT_EQ(Profile().GetCompanionLevel(0), 0);
    EXPECT_EQ(Tutorial().CurrentNUFStep(), NUFStep::PreRunEquipSelectDog);
}

} // namespace
