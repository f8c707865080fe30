/*
 * Plays through the screen where weapons, ammunition and a companion are chosen before a run, by
 * mouse, touch, keys and gamepad. The fixture starts the menus, adds a short cut to the screen and
 * offers helpers that prepare the profile, the level header or an event. Since the screen takes
 * these in as it opens, tests mostly set them up before Enter, then click cards and slots. Results
 * are read at two points: Held tells what the screen's slots contain, HandedOver what the profile
 * passes to the run.
 */
#include "support/StartedGame.h"

#include "content/AssetNames.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/Aim.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/ScreenBox.h"
#include "engine/input/InputEvents.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "screens/equip/EquipWeaponItemUI.h"
#include "screens/equip/PreRunEquipScreen.h"
#include "screens/equip/WeaponLoadoutItem.h"
#include "ui/UIFlowNodes.h"
#include "ui/tabbar/FrameScreen.h"
#include "weapons/WeaponLevelChoice.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

namespace
{

using engine::Key;
using testing::Contains;
using testing::ElementsAre;

class Equipment : public StartedGameTest
{
protected:
    // Cards and profile keys go by these numbers, while the run is handed asset names: 1 arrives
    // as Pistol01, 2 as AssaultRifle01 and 13 as Shotgun01.
    static constexpr int Postman = 1, Lamplighter = 2, Auditor = 3, Surveyor = 4, Gatekeeper = 13, Blacksmith = 15,
                         Signalman = 16;

    explicit Equipment(const SteppedGameSettings& settings = {}) : StartedGameTest(settings)
    {
        StartMenus();
        // The trigger belongs to the node that is current now, so it works from there alone. That
        // is why tests wait for m_hub before they enter again.
        UIFlowNodeTrigger& shortCut = UI().CurrentFlowNode()->m_triggers.emplace_back(); // past the maps
        shortCut.m_trigger = "ToEquipment";
        shortCut.m_targetFlowNode = "PreRunEquip";
        m_hub = UI().CurrentFlowID();
        Profile().SetValue(ProfileKeys::RunLevelSelected, std::string("Level02"));
        Profile().SetValue(ProfileKeys::RunLevelHeaderSelected, std::string("Level02Header"));
        Profile().SetValue(ProfileKeys::RunStageIndex, 1);
        Profile().SetValue(ProfileKeys::UIStageChapterIndex, 1);
    }
    // Makes every test here also fail on errors gathered along the way, without each having to
    // check.
    void TearDown() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    void Enter()
    {
        UI().Trigger("ToEquipment");
        WaitForScreen("PreRunEquip");
        // Gives the screen time to settle before the first click.
        Step(15);
    }
    // Levels count from 0, so the default already makes the weapon an owned one.
    static void Own(int weapon, int level = 0) { Profile().SetValue(ProfileKeys::WeaponLevel(weapon), level); }
    /// All of it that pistols have.
    static void UnlockAmmunition()
    {
        // Lowers the target instead of raising the player's progress, so the criterion is met at
        // once.
        for (auto& ammo : GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions)
            if (ammo.m_weaponClass == WeaponClass::PISTOL)
                ammo.UnlockCriteria()->Target = 0;
    }
    // Returns a reference to the loaded asset, so a test can change the level's rules in place; it
    // has to do so before Enter.
    static LevelDefinitionHeader& Header()
    {
        return *AssetBundleManager::Instance()->LoadAsset<LevelDefinitionHeader>(
            StringUtils::Format(Constants::LevelHeaderPath, "Level02Header"));
    }
    // Puts an event in force from JSON alone: the mode and the track first, then the event itself,
    // its progress and its journey. A test that wants the story again has to set CurrentMode back.
    static void BeginEvent(const std::string& json)
    {
        SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
        const auto event = std::make_shared<EventDefinition>();
        event->Load(json);
        Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
        events.SwitchEventTrack(EventTrackType::Easy);
        events.SetCurrentEvent(event);
        events.EventProgress().StartEvent(event);
        events.EventProgress().StartJourney();
    }

    static PreRunEquipScreen& Screen() { return *static_cast<PreRunEquipScreen*>(UI().GetUIScreen("PreRunEquip")); }
    // Gives one entry per card in the order of the cards, so a weapon with two cards appears
    // twice.
    static std::vector<int> Listed()
    {
        std::vector<int> weapons;
        for (const auto* card : Screen().GetObject()->GetComponentsInChildren<EquipWeaponItemUI>())
            weapons.push_back(card->WeaponDefinition()->m_weaponIndex);
        return weapons;
    }
    // Paths count cards from 1. With Postman, Blacksmith, Gatekeeper, Gatekeeper listed,
    // CardOf(Gatekeeper) is Grid/Card[3], and a further 1 makes it Grid/Card[4]. A weapon that is
    // not listed gets the number after the last card. The position is looked up afresh at each
    // call, so a path should not be kept across a new sorting.
    static std::string CardOf(int weapon, int further = 0)
    {
        const std::vector<int> listed = Listed();
        return "Grid/Card[" + std::to_string(std::ranges::find(listed, weapon) - listed.begin() + 1 + further) + "]";
    }
    // An empty slot reads as -1.
    static std::vector<int> Held()
    {
        const auto indexOf = [](const WeaponDefinition* weapon) { return weapon ? weapon->m_weaponIndex : -1; };
        return {indexOf(Screen().GetSlotWeaponDefinition(0)), indexOf(Screen().GetSlotWeaponDefinition(1))};
    }
    // These values are the run's, filled in when it starts; an empty slot reads "None" here, not
    // -1.
    static std::vector<std::string> HandedOver()
    {
        return {Profile().GetValue(ProfileKeys::RunWeaponSlotContents(0)),
                Profile().GetValue(ProfileKeys::RunWeaponSlotContents(1))};
    }
    static int Number(std::string_view key) { return Profile().GetValue(key); }

    std::string m_hub;
};

TEST_F(Equipment, HandsWeaponsAmmunitionAndCompanionToTheRun)
{
    Own(Gatekeeper);
    UnlockAmmunition();
    Profile().SetCompanionLevel(1, 0, false);
    Enter();
    EXPECT_EQ(TextOf("Loadout/Title"), "CHOOSE 2 WEAPONS");
    Click(CardOf(Gatekeeper));
    // With two weapons owned both slots have to be filled, so one choice does not open Play yet.
    EXPECT_FALSE(CanClick("Loadout/Play"));
    Click(CardOf(Postman));
    // Only pistol ammunition is unlocked: the shotgun in the first slot has none to offer, the
    // pistol in the second has.
    EXPECT_FALSE(CanClick("Loadout/First/Ammo"));
    Click("Loadout/Second/Ammo");
    Click("PIERCING");
    Click("Loadout/Companion");
    Click("CompanionCard/Choose");
    Click("Loadout/Play");
    EXPECT_TRUE(Profile().ProfileWritesPaused());
    Hit({Key::Return, Key::Escape}); // a second start would pause the profile for good
    WaitForLevel();

    EXPECT_THAT(HandedOver(), ElementsAre("Shotgun01", "Pistol01"));
    EXPECT_EQ(SpecialAmmoHelpers::GetSelectedAmmo(Postman, true), AmmoType::PIERCING);
    EXPECT_EQ(Number(ProfileKeys::RunCompanion), 1);
    // The chapter comes from the UIStageChapterIndex that the fixture set, copied over at the
    // start of the run.
    EXPECT_EQ(Number(ProfileKeys::RunStageChapterIndex), 1);
    // Writes pause at the click on Play, and the run has to let them go on again.
    EXPECT_TRUE(StepUntil([] { return !Profile().ProfileWritesPaused(); }));
}

TEST_F(Equipment, TakesACompanionByATouchAnywhereOnTheCard)
{
    Profile().SetCompanionLevel(0, 0, false);
    Enter();
    for (const Pointer pointer : {Pointer::Mouse, Pointer::Finger})
    {
        // Cleared in each round, so that the finger's round cannot pass on what the mouse chose.
        Profile().SetValue(ProfileKeys::UISelectedCompanion, -1);
        ClickWith(pointer);
        Click("Loadout/Companion");
        Click("CompanionCard");
        EXPECT_TRUE(StepUntil([] { return CanClick("Loadout/Back"); }));
        EXPECT_EQ(Number(ProfileKeys::UISelectedCompanion), 0);
    }
}

TEST_F(Equipment, LetsAPlayerWithOneWeaponRunByKeysAlone)
{
    Enter();
    EXPECT_EQ(TextOf("Loadout/Title"), "CHOOSE A WEAPON");
    // The first Return takes the only weapon, which moves the selection on to Play; the second
    // starts the run.
    Hit({Key::DownArrow, Key::Return, Key::Return});
    WaitForLevel();
    EXPECT_THAT(HandedOver(), ElementsAre("Pistol01", "None"));
}

TEST_F(Equipment, OffersAmmunitionAndCompanionsToAGamepad)
{
    constexpr Key A = engine::JoystickButton(1, 0), Up = engine::JoystickButton(1, 11),
                  Down = engine::JoystickButton(1, 12);
    UnlockAmmunition();
    Profile().SetCompanionLevel(0, 0, false);
    // Pressed before the screen opens, so that the game has already had input from the pad by
    // then.
    Hit({Down});
    Enter();
    // The steps after each group let a menu open or close before the next press.
    const auto enter = [this](std::initializer_list<Key> keys) {
        Hit(keys);
        Step(20);
    };
    enter({A}); // the only weapon, which leads to Play
    enter({Up, A});
    enter({A});
    EXPECT_EQ(Number(ProfileKeys::UISelectedCompanion), 0);
    enter({Up, engine::JoystickButton(1, 14), A});
    enter({Down, A});
    EXPECT_EQ(SpecialAmmoHelpers::GetSelectedAmmo(Postman, false), AmmoType::PIERCING);
}

TEST_F(Equipment, TakesOneWeaponOfAClassAndPutsBackWhatIsTappedAgain)
{
    for (const int weapon : {Lamplighter, Auditor})
        Own(weapon);
    Enter();
    Click(CardOf(Auditor));
    // Both weapons are of one class, so holding one locks the card of the other.
    EXPECT_FALSE(CanClick(CardOf(Lamplighter)));
    Click(CardOf(Postman));
    Click(CardOf(Auditor));
    // Putting a weapon back leaves a gap: Postman stays in the second slot, and the next weapon
    // chosen goes into the first.
    EXPECT_THAT(Held(), ElementsAre(-1, Postman));
    Click(CardOf(Lamplighter));
    Click("Loadout/Second/Tap");
    EXPECT_THAT(Held(), ElementsAre(Lamplighter, -1));
}

TEST_F(Equipment, RemembersTheLoadoutOnlyForTheSameStage)
{
    Own(Gatekeeper);
    Enter();
    Click(CardOf(Gatekeeper));
    Click(CardOf(Postman));
    Click("Loadout/Back");
    WaitForScreen(m_hub);
    // Stands for a remembered weapon that cannot be found. That slot has to stay empty while the
    // other is still restored.
    Profile().SetValue(ProfileKeys::UILastWeaponSlotContents(1), 999);
    Enter();
    EXPECT_THAT(Held(), ElementsAre(Gatekeeper, -1));

    Hit({Key::Escape});
    WaitForScreen(m_hub);
    // The loadout was remembered for stage 1, so at stage 2 both slots start empty.
    Profile().SetValue(ProfileKeys::RunStageIndex, 2);
    Enter();
    EXPECT_THAT(Held(), ElementsAre(-1, -1));
}

TEST_F(Equipment, ClosesItsMenusBeforeItLeaves)
{
    Own(Signalman);
    UnlockAmmunition();
    Profile().SetCompanionLevel(0, 0, false);
    Enter();
    Click(CardOf(Signalman));
    // The order opens the menus one after the other both ways, and the companion's twice running,
    // so state left by one shows up at the next.
    for (const char* opener : {"Loadout/First/Ammo", "Loadout/Companion", "Loadout/Companion", "Loadout/First/Ammo"})
    {
        Click(opener);
        Step(15);
        EXPECT_FALSE(CanClick("Loadout/Play")) << opener;
        Hit({Key::Escape});
        Step(15);
        // Play can be clicked again, so Escape closed the menu and did not leave the screen.
        EXPECT_TRUE(CanClick("Loadout/Play")) << opener;
    }
}

TEST_F(Equipment, ForgetsAMenuThatWasOpenWhenATabLedAway)
{
    UnlockAmmunition();
    Profile().SetCompanionLevel(0, 0, false);
    // The first two rounds leave by a tab with a menu open, and the round after each has to find
    // the loadout fully visible and usable. The last one clicks Play, which pauses profile writes
    // and ends the test; getting past the loop means that no run started.
    for (const char* opener : {"Loadout/First/Ammo", "Loadout/Companion", "Loadout/Play"})
    {
        Enter();
        EXPECT_EQ(engine::FindAllByPath("PreRunEquip/Loadout").at(0)->GetComponent<engine::CanvasGroup>()->Alpha(), 1);
        Click(CardOf(Postman));
        Click(opener);
        if (Profile().ProfileWritesPaused())
            return;
        Step(15);
        UI().Trigger("FramePlayerHubOnClick");
        WaitForScreen(m_hub);
        Step(30);
    }
    FAIL() << "no run began";
}

TEST_F(Equipment, DoesNotOfferAmmunitionThatTheWeaponAlwaysHas)
{
    UnlockAmmunition();
    Utils::GetWeaponDefinition(Postman)->m_permanentSpecialAmmo = AmmoType::PIERCING;
    Enter();
    Click(CardOf(Postman));
    // Stores a choice behind the screen's back, hence the refresh by hand. The weapon's permanent
    // ammunition must stay off the menu even so.
    SpecialAmmoHelpers::SetSelectedAmmo(WeaponClass::PISTOL, Postman, AmmoType::CRITICAL, false);
    Screen().RefreshSelectedWeaponsUI();
    Click("Loadout/First/Ammo");
    Step(15);
    Screen().OnFocusRegained();
    EXPECT_FALSE(CanClick("PIERCING"));
    EXPECT_EQ(TextOf("Permanent/Weapon"), "Postman");
    Click("Rows/None");
    // Taking None has to replace the CRITICAL stored above.
    EXPECT_EQ(SpecialAmmoHelpers::GetSelectedAmmo(Postman, false), AmmoType::STANDARD);
}

TEST_F(Equipment, ScrollsThroughAWholeArsenalByTheWheel)
{
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
        Own(weapon->m_weaponIndex);
    Enter();
    const std::string last = CardOf(Listed().back());
    // If the last card were in reach from the start, the wheel would prove nothing.
    ASSERT_FALSE(CanClick(last));
    // The pointer is placed first, then the wheel turns one notch per step, so each notch is
    // handled in a frame of its own.
    engine::InputQueue::Add(engine::MouseMoveEvent{{400, 400}});
    for (int turn = 0; turn < 30; ++turn)
    {
        engine::InputQueue::Add(engine::MouseScrollEvent{-1});
        Step();
    }
    Click(last);
    EXPECT_EQ(Held()[0], Listed().back());
}

TEST_F(Equipment, StartsNoEventWithoutAConnection)
{
    BeginEvent(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "DifficultyTiers": [{}], "Levels": [{}]})");
    Enter();
    Click(CardOf(Postman));
    Click("Loadout/Play");
    WaitForScreen("PopupGeneralMessage");
    // Play has led to a message instead of a run, so writes must not be left paused, and the
    // screen has to stay usable for going back.
    EXPECT_FALSE(Profile().ProfileWritesPaused());
    Step(20);
    Hit({Key::Escape});
    Click("Loadout/Back");
    WaitForScreen(m_hub);
}

TEST_F(Equipment, OpensTheSecondSlotForAWeaponThatWasJustBuilt)
{
    Enter();
    UI().Frame()->SetCurrentModeTab(FrameButton::Story); // as from the hub
    Click(CardOf(Postman));
    Click("Frame/Weapons");
    WaitForScreen("ArmoryWeaponSelect");
    // The screen was entered with one weapon and so one choice. The new one arrives while the
    // armoury is open, and the return has to open the second slot without losing Postman from the
    // first.
    Own(Gatekeeper);
    Step(80); // until the list has scrolled to its first badge
    Hit({Key::Escape});
    Click(CardOf(Gatekeeper));
    EXPECT_THAT(Held(), ElementsAre(Postman, Gatekeeper));
    EXPECT_TRUE(CanClick("Loadout/Play"));
}

TEST_F(Equipment, ShowsTheDetailsOfAWeaponThatIsHeldDown)
{
    Enter();
    Click(CardOf(Postman));
    // Set to another weapon, so that finding Postman there later shows that holding the slot wrote
    // it.
    Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, Gatekeeper);
    const engine::Vector2 slot = engine::ScreenBox(*Screen().SelectedWeaponUIItems()[0]->GetObject()).Middle();
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Began, slot});
    WaitForScreen("ArmoryWeaponDetails");
    // Letting go at the same spot must not count as a tap, which would empty the slot.
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Ended, slot});
    Step(5);
    EXPECT_EQ(Number(ProfileKeys::UIArmorySelectedWeapon), Postman);
    EXPECT_THAT(Held(), ElementsAre(Postman, -1));
}

TEST_F(Equipment, RunsAloneOnlyWithWeapons)
{
    Profile().SetCompanionLevel(0, 0, false);
    Profile().SetValue(ProfileKeys::UISelectedCompanion, 0);
    Enter();
    Click("Loadout/Companion");
    // Leaving the companion behind starts the run by itself, without a click on Play, but only
    // once a weapon is held.
    Click("LeaveBehind");
    Click(CardOf(Postman)); // no run began, and the shield is down again
    Click("Loadout/Companion");
    Click("LeaveBehind");
    WaitForLevel();
    EXPECT_THAT(HandedOver(), ElementsAre("Pistol01", "None"));
    EXPECT_EQ(Number(ProfileKeys::RunCompanion), -1);
}

TEST_F(Equipment, AsksForNoWeaponsWhereThereAreNone)
{
    Profile().SetCompanionLevel(1, 0, false);
    // This level takes no weapons, so Play is open with empty slots, though a companion may still
    // come along.
    Profile().SetValue(ProfileKeys::RunLevelSelected, std::string("Level21"));
    Profile().SetValue(ProfileKeys::RunLevelHeaderSelected, std::string("Level21Header"));
    Enter();
    EXPECT_EQ(TextOf("Loadout/Title"), "NO WEAPONS HERE");
    EXPECT_THAT(TextsOf("Loadout"), testing::Not(Contains(testing::StartsWith("Advised level"))));
    EXPECT_TRUE(CanClick("Loadout/Companion"));
    Click("Loadout/Play");
    WaitForLevel();
    EXPECT_THAT(HandedOver(), ElementsAre("None", "None"));
}

TEST_F(Equipment, FollowsWhatTheLevelSaysOfSlotsAndCompanions)
{
    Own(Gatekeeper);
    Profile().SetCompanionLevel(0, 0, false);
    Profile().SetValue(ProfileKeys::UISelectedCompanion, 0);
    // The player fills only the first slot, and only with a shotgun, so Postman is not listed
    // although owned. The level itself gives Surveyor, which the player does not own, and one
    // choice is enough for Play.
    Header().m_weaponSlots = {"SHOTGUN", "Surveyor", "None"};
    Header().m_weaponSlotsPlayersChoice = {true, false, false};
    Header().m_isFlashlight = true;
    Enter();
    EXPECT_THAT(Listed(), ElementsAre(Gatekeeper));
    Click(CardOf(Gatekeeper));
    Click("Loadout/Play");
    EXPECT_THAT(HandedOver(), ElementsAre("Shotgun01", "Surveyor"));
    // With m_isFlashlight set, the selected companion 0 does not reach the run.
    EXPECT_EQ(Number(ProfileKeys::RunCompanion), -1);
}

TEST_F(Equipment, SortsItsCards)
{
    Own(Gatekeeper, 3);
    Own(Lamplighter, 1);
    Own(Surveyor, 0);
    Enter();
    // The screen starts in the order of Grade, so the four clicks below go once round and end
    // where they began.
    EXPECT_THAT(Listed(), ElementsAre(Surveyor, Gatekeeper, Lamplighter, Postman));
    for (const auto& [name, order] : {std::pair("Level", std::vector{Gatekeeper, Surveyor, Lamplighter, Postman}),
                                      {"Class", {Lamplighter, Gatekeeper, Surveyor, Postman}},
                                      {"Upgrades", {Gatekeeper, Lamplighter, Postman, Surveyor}},
                                      {"Grade", {Surveyor, Gatekeeper, Lamplighter, Postman}}})
    {
        Click("Loadout/Order");
        EXPECT_EQ(TextOf("Order/Icon/Name"), name);
        EXPECT_EQ(Listed(), order) << name;
    }
}

TEST_F(Equipment, ListsAnOwnedTrialWeaponTwice)
{
    Own(Gatekeeper);
    // Covers each mix of owned and on trial: 1 is owned and gets one card, 2 is neither and gets
    // none, 13 is both and gets two, 15 is on trial only and gets one.
    BeginEvent(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "Challenges": [{"WeaponID": 1, "Multiplier": 3}],
        "DifficultyTiers": [{"RecommendedWeaponLevel": 3}], "Levels": [{"EnableWeaponLoadout": true, "WeaponLoadout": {"LoadoutItems": [
            {"WeaponID": 1, "AllowTrial": false}, {"WeaponID": 2, "AllowTrial": false},
            {"WeaponID": 13, "AllowTrial": true}, {"WeaponID": 15, "AllowTrial": true}]}}]})");
    Enter();
    // Regaining focus must not add the cards a second time.
    Screen().OnFocusRegained();
    EXPECT_THAT(Listed(), ElementsAre(Postman, Blacksmith, Gatekeeper, Gatekeeper));
    EXPECT_THAT(TextsOf(CardOf(Postman)), Contains("3x"));
    Click(CardOf(Gatekeeper));
    // The first of the two cards is the one on trial. After the two clicks on the second card the
    // player's own weapon is held, and the trial mark is back at -1.
    EXPECT_EQ(Number(ProfileKeys::RunWeaponSlotTrial(0)), Gatekeeper);
    Click(CardOf(Gatekeeper, 1));
    Click(CardOf(Gatekeeper, 1));
    EXPECT_THAT(Held(), ElementsAre(Gatekeeper, -1));
    EXPECT_EQ(Number(ProfileKeys::RunWeaponSlotTrial(0)), -1);
}

TEST_F(Equipment, KeepsAWeaponOnLoanForTheEventAlone)
{
    BeginEvent(R"({"Name": "EVENTS_TITLE_STRAW", "DifficultyTiers": [{"RecommendedWeaponLevel": 3}], "Levels": [
        {"EnableWeaponLoadout": true, "WeaponLoadout": {"LoadoutItems": [{"WeaponID": 13, "AllowTrial": true}]}}]})");
    Enter();
    Click(CardOf(Gatekeeper));
    Click("Loadout/Back");
    WaitForScreen(m_hub);
    // Wipes the run's values, so the loan has to come back from the remembered loadout, still
    // marked as a trial.
    Profile().ResetEndOfRunValues(); // as a day's run does, and the next start of the game
    Enter();
    EXPECT_THAT(Held(), ElementsAre(Gatekeeper, -1));
    // The reference is used again after the screen was left and entered, so the mark's object has
    // to last that long.
    const engine::SceneObject& onTrial = *engine::FindAllByPath("Loadout/First/Trial").at(0);
    EXPECT_TRUE(onTrial.ActiveInHierarchy());
    // The event recommends level 3, which is 2 counted from 0. In the story below, the player's
    // own weapon counts instead, at level 0.
    EXPECT_EQ(ChooseWeaponLevel(*Utils::GetWeaponDefinition(Gatekeeper), 0), 2);

    Click("Loadout/Back");
    WaitForScreen(m_hub);
    Own(Gatekeeper);
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Story));
    Enter();
    EXPECT_THAT(Held(), ElementsAre(Gatekeeper, -1));
    EXPECT_FALSE(onTrial.ActiveInHierarchy());
    EXPECT_EQ(ChooseWeaponLevel(*Utils::GetWeaponDefinition(Gatekeeper), 0), 0);
}

TEST_F(Equipment, ExplainsAForcedWeaponAndKeepsItInItsSlot)
{
    Own(Gatekeeper);
    BeginEvent(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "DifficultyTiers": [{}], "Levels": [{"Weapons": [13]}]})");
    // The forced slot is set by hand before Enter, so that the screen opens with the weapon
    // already in place.
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(0), Gatekeeper);
    Enter();
    Step(30);
    EXPECT_EQ(TextOf("ForceEquipWeapon/Title"), "On loan");
    Click("FullScreenButton");
    EXPECT_FALSE(CanClick(CardOf(Gatekeeper)));
    // A tap would empty an ordinary slot; this one has to keep its weapon, and Postman goes into
    // the second.
    Click("Loadout/First/Tap");
    Hit({Key::Return});
    Click(CardOf(Postman));
    EXPECT_THAT(Held(), ElementsAre(Gatekeeper, Postman));
}

TEST_F(Equipment, PutsAForcedWeaponBeforeTheRememberedOne)
{
    Own(Gatekeeper);
    BeginEvent(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "DifficultyTiers": [{}], "Levels": [{"Weapons": [-1, 13]}]})");
    // Marks the explanation as already shown, so it does not cover the cards.
    Profile().SetValue(ProfileKeys::EventForceEquipNUFShown, true);
    // The first visit is in story mode, so Gatekeeper can be chosen freely and is remembered for
    // the first slot. The event then forces it into the second, and it must not be held twice.
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Story));
    Enter();
    Click(CardOf(Gatekeeper));
    Click("Loadout/Back");
    WaitForScreen(m_hub);
    Profile().SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Event));
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(1), Gatekeeper);
    Enter();
    EXPECT_THAT(Held(), ElementsAre(-1, Gatekeeper));
}

TEST_F(Equipment, PointsAtTheSlotThatIsForced)
{
    BeginEvent(R"({"Name": "EVENTS_MAJOR_TITLE_TIGER", "DifficultyTiers": [{}], "Levels": [{"Weapons": [13, 2]}]})");
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(0), Gatekeeper);
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(1), Lamplighter);
    Profile().SetValue(ProfileKeys::EventForceEquipNUFShown, true);
    Enter();
    const auto heightOf = [](const std::string& path) {
        return engine::ScreenBox(*engine::FindAllByPath(path).at(0)).Middle().y;
    };
    // Going from the second slot to the first makes the tip move, so one that stays at a fixed
    // height fails in one of the rounds.
    for (const std::string slot : {"Loadout/Second/Tap", "Loadout/First/Tap"})
    {
        Click(slot);
        Step(10);
        EXPECT_NEAR(heightOf("SlotPrompt/Tip"), heightOf(slot), 2.0f) << slot;
        Click("FullScreenButton");
    }
}

TEST_F(Equipment, IsSkippedWithTheForcedAndTheBestWeapon)
{
    Own(Gatekeeper, 3);
    Own(Lamplighter, 2);
    BeginEvent(R"({"Levels": [{"SkipPreRunEquip": true}]})");
    Profile().SetValue(ProfileKeys::RunWeaponSlotForced(1), Gatekeeper);
    // Triggered directly, because Enter would wait for a screen that the event skips.
    UI().Trigger("ToEquipment");
    ASSERT_TRUE(StepUntil([] { return Profile().ProfileWritesPaused(); }));
    // The second slot takes the forced weapon. The free one gets Lamplighter, at level 2, in
    // preference to Postman.
    EXPECT_THAT(HandedOver(), ElementsAre("AssaultRifle01", "Shotgun01"));
    EXPECT_EQ(Number(ProfileKeys::RunEventStageIndex), 0);
}

} // namespace
