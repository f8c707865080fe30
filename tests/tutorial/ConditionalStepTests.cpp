// Steps that begin when their conditions hold, whatever the tutorial is at.

#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Selectable.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "support/Fields.h"
#include "support/MenuTour.h"
#include "support/NewPlayer.h"
#include "support/StartedGame.h"
#include "tutorial/NUFCondition.h"
#include "tutorial/NUFConditionalManager.h"
#include "tutorial/NUFManager.h"
#include "tutorial/steps/NUFConditionalSteps.h"

namespace
{

using Conditions = std::vector<engine::Ref<NUFCondition>>;

// Sets up steps by code, through their fields, in a game that has already won some stages. The
// conditions are members because the steps are given their addresses.
class ConditionalSteps : public StartedGameTest
{
protected:
    static constexpr int Gatekeeper = 13;

    ConditionalSteps()
    {
        SetField(m_onHub, "m_validScenes", std::vector<std::string>{"Hub"});
        SetField(m_onDetails, "m_validScenes", std::vector<std::string>{"StageDetails"});
        SetField(m_firstStage, "m_stageIndex", 1);
        SetField(m_twoWeapons, "m_weaponCountRequired", 2);
        StartMenus();
        // With these stages won the first stage condition holds from the beginning, so only the
        // scene decides when a step that asks for both can begin.
        MenuTour::WinStages(1, 3);
    }
    // The index also names the record in the profile: a step with index 4 is done under
    // "NUFConditionalStepDone_04".
    template <typename Step>
    static Step& Add(int index, Conditions conditions)
    {
        Step& step = *Tutorial().AddComponent<Step>();
        SetField(step, "m_conditionalNUFStepIndex", index);
        SetField(step, "m_triggerConditions", std::move(conditions));
        return step;
    }
    // Gives the steps to a manager of their own, in the order in which they are to be considered.
    // One that cannot begin does not hold up those behind it.
    static void Run(std::vector<engine::Ref<NUFConditionalStep>> steps)
    {
        SetField(*Tutorial().AddComponent<NUFConditionalManager>(), "m_NUFSteps", std::move(steps));
    }
    static engine::SceneObject& Tutorial() { return *GameContext::Instance()->NUFManager->GetObject(); }
    /// Waits until no more than one card can be pressed, and presses it.
    int TakeOfferedWeapon()
    {
        std::vector<EquipWeaponItemUI*> offered;
        Step(100);
        for (auto* card : UI().CurrentScreenOrPopup()->GetComponentsInChildren<EquipWeaponItemUI>())
            if (card->GetComponentInChildren<engine::Button>()->IsInteractable())
                offered.push_back(card);
        // Anything but a single card gives minus the number of cards, so three cards give -3 and
        // none gives 0. The tests expect 1 and 13, which cannot be mistaken for that.
        if (offered.size() != 1)
            return -static_cast<int>(offered.size());
        ClickAt(*offered.front()->GetComponentInChildren<engine::Button>()->GetObject());
        return offered.front()->WeaponDefinition()->m_weaponIndex;
    }

    NUFOnSceneCondition m_onHub;
    NUFOnSceneCondition m_onDetails;
    NUFStageCompleteCondition m_firstStage;
    NUFWeaponCountCondition m_twoWeapons;
};

TEST_F(ConditionalSteps, BeginOneAfterTheOtherAndAreDoneForGood)
{
    auto& choose = Add<NUFConditionalEquipSecondary>(3, {&m_twoWeapons, &m_onDetails});
    auto& build = Add<NUFConditionalBuildShotgun>(4, {&m_firstStage, &m_onHub});
    Run({&choose, &build});
    Step();
    EXPECT_TRUE(build.IsActive()) << "the one before it cannot begin yet";

    NewPlayer player(*this);
    // The limit turns a step that never completes into a failure instead of an endless loop.
    for (int frame = 0; frame < 6000 && !build.IsComplete(); ++frame)
        player.Play();
    EXPECT_TRUE(build.IsComplete()) << TopScreen();
    // A weapon that has just been built is at level 0.
    EXPECT_EQ(Profile().GetValue(ProfileKeys::WeaponLevel(Gatekeeper)).ToInt32(), 0);
    EXPECT_TRUE(Profile().GetValue("NUFConditionalStepDone_04").ToBoolean());
    EXPECT_FALSE(choose.IsActive());

    Restart();
    // Without conditions nothing but the record in the profile can keep this step from beginning,
    // which is what the check relies on.
    auto& again = Add<NUFConditionalBuildShotgun>(4, {});
    Run({&again});
    Step();
    EXPECT_FALSE(again.IsActive());
}

TEST_F(ConditionalSteps, HaveThePlayerChooseTwoWeapons)
{
    // Gives the player the second weapon that m_twoWeapons asks for.
    Profile().SetValue(ProfileKeys::WeaponLevel(Gatekeeper), 0);
    auto& choose = Add<NUFConditionalEquipSecondary>(3, {&m_twoWeapons, &m_onDetails});
    // Weapon 1 has to be offered alone first, and the other one only after it has been taken.
    SetField(choose, "m_firstWeaponToEquipWeaponIndex", 1);
    Run({&choose});
    Click("Hub/Story");
    Click("Chapter01/Stage2");
    Click("StageDetails/Next");
    WaitForScreen("PreRunEquip");
    // The button that must stay out of reach until both weapons are chosen.
    engine::FindAllByPath("PreRunEquip/Play").front()->SetTag("UI/RunButton");
    EXPECT_EQ(TakeOfferedWeapon(), 1);
    EXPECT_FALSE(CanClick("PreRunEquip/Play"));
    EXPECT_EQ(TakeOfferedWeapon(), Gatekeeper);
    Click("PreRunEquip/Play");
    EXPECT_TRUE(choose.IsComplete());
    // The step must give the back button back once it is complete.
    EXPECT_TRUE(UI().BackButtonEnabled);
}

} // namespace
