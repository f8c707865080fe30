#include "engine/controls/Aim.h"
#include "engine/controls/TextField.h"
#include "engine/input/InputNames.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/profiles/MultiProfileEmulator.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "text/Localisation.h"

#include <gmock/gmock.h>

namespace
{

/// Several players on one device, through the menu that developers have for it.
class PlayerSwitchTest : public StartedGameTest
{
protected:
    PlayerSwitchTest()
    {
        engine::Resources::Load<engine::InputNames>("Controls")->Use();
        engine::Scenes::Load("Scenes/Players");
        WaitForScreen("Hub");
        Step(20);
    }

    void AskForPlayer(const std::string& name)
    {
        // In a run, and while it loads, the platform shows no button: there its own menu opens over the game.
        if (CanClick("FakeButton/Switch"))
            Click("FakeButton/Switch");
        else
            engine::FindComponent<MultiProfileEmulator>()->OnFakeButtonCliked();
        engine::FindAllByPath("FakeMenu/Panel/Space/Name").at(0)->GetComponent<engine::TextField>()->SetText(name);
        Click("FakeMenu/Panel/Buttons/First");
    }
    void SwitchTo(const std::string& name)
    {
        AskForPlayer(name);
        EXPECT_TRUE(StepUntil(&GameReloadHelper::IsReloading));
        EXPECT_TRUE(StepUntil([] { return !GameReloadHelper::IsReloading() && !UI().IsChangingPhase(); }));
        EXPECT_FALSE(Profile().ProfileWritesPaused());
        EXPECT_EQ(engine::Time::Scale(), 1.0f);
        Step(20);
    }
    static std::string Language() { return Localisation::Instance()->CurrentLanguage(); }
};

TEST_F(PlayerSwitchTest, EachKeepsWhatIsTheirs)
{
    Profile().SetValue(ProfileKeys::PremiumCurrency, 111);
    Localisation::Instance()->SwitchLanguage("german", true);

    SwitchTo("Ann");
    EXPECT_EQ(Language(), "english") << "the device's";
    EXPECT_NE(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);
    Profile().SetValue(ProfileKeys::PremiumCurrency, 222);

    EnterRun("Level01");
    Hit({engine::Key::Escape}); // a run that stands still stops no switch
    EXPECT_EQ(engine::Time::Scale(), 0.0f);
    Profile().PauseProfileWrites(true); // as the start of a run does
    SwitchTo("");
    EXPECT_EQ(TopScreen(), "Hub");
    EXPECT_EQ(Language(), "german");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 111);

    SwitchTo("Ann");
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 222);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(PlayerSwitchTest, TheLastOfSeveralTakesOver)
{
    SwitchTo("Ann");
    SwitchTo("Bea/../Ann"); // a name is no way into another's save
    Profile().SetValue(ProfileKeys::PremiumCurrency, 5);
    Profile().Flush();

    AskForPlayer("Ann");
    StepUntil(&GameReloadHelper::IsReloading);
    AskForPlayer("Bea/../Ann");
    const auto isOver = [] { return !GameReloadHelper::IsReloading(); };
    EXPECT_TRUE(StepUntil(isOver) || StepUntil(isOver)); // each waits in vain for the backend
    EXPECT_EQ(Profile().GetValue(ProfileKeys::PremiumCurrency).ToInt32(), 5);
    EXPECT_EQ(MultiProfileManager::CurrentUserProfile()->ProfileFilePath, "Bea/../Ann");
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

} // namespace
