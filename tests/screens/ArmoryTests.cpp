#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "content/progression/ProgressionCondition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/TextField.h"
#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/sound/Sound.h"
#include "player/attacking/PlayerAttack.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/HubFixture.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/armory/weapons/SkinListItemUI.h"
#include "support/Fields.h"
#include "support/MenuTour.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "text/SmartText.h"
#include "ui/popups/TextEntryPopup.h"
#include "ui/shield/InputShield.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"

#include <map>
#include <set>

using engine::Key;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{

class Armory : public AtTheHub
{
protected:
    static constexpr int Postman = 1;     // a new player can upgrade it
    static constexpr int Gatekeeper = 13; // and build this one

    static CurrencyHandler& Purse() { return *GameContext::Instance()->CurrencyHandler; }
    static int Gold() { return Purse().Get(CurrencyType::Premium); }
    static int LevelOf(int weapon) { return Profile().GetValue(ProfileKeys::WeaponLevel(weapon)); }
    static const WeaponDefinition& Weapon(int index) { return *Utils::GetWeaponDefinition(index); }
    static int PriceOf(int weapon, int level) { return Weapon(weapon).GetWeaponLevel(level).m_unlockCost.Cost(); }
    static ArmoryWeaponDetailsScreen& Details() { return *ArmoryWeaponDetailsScreen::Loaded(); }

    void OpenList()
    {
        Click("Frame/Weapons");
        WaitForScreen("ArmoryWeaponSelect");
        Step(80); // it scrolls to the first badge
    }
    void Open(int weapon)
    {
        OpenList();
        for (ArmoryWeaponItemUI* card : engine::FindComponents<ArmoryWeaponItemUI>())
            if (card->Weapon()->m_weaponIndex == weapon)
                card->ButtonOnClick();
        WaitForScreen("ArmoryWeaponDetails");
        Step(20);
    }

    /// Like Postman, which lies further down.
    static void HaveGatekeeperWaitForAnUpgrade()
    {
        Profile().SetValue(ProfileKeys::WeaponLevel(Gatekeeper), 0);
        Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Gatekeeper), 900);
    }
    static float LowerEdgeOf(std::string_view card)
    {
        return engine::ScreenBox(*engine::FindAllByPath(card).at(0)).corner.y;
    }
    void TurnWheel(float lines)
    {
        engine::InputQueue::Add(engine::MouseMoveEvent{{640, 360}});
        engine::InputQueue::Add(engine::MouseScrollEvent{lines});
        Step(2);
    }

    // Companions

    static CompanionDefinition& Dog(int index) { return *Utils::GetCompanionDefinition(index); }
    static int LevelOfDog(int index) { return Profile().GetCompanionLevel(index); }
    static ArmoryCompanionDetailsScreen& DogsPage()
    {
        return dynamic_cast<ArmoryCompanionDetailsScreen&>(*UI().GetUIPopup("ArmoryCompanionDetails", true));
    }
    static engine::TextField& NameField()
    {
        return *dynamic_cast<TextEntryPopup&>(*UI().GetTopMostPopup()).InputField();
    }
    /// At this level, with all that the next one asks for.
    void OpenDog(int index, int level)
    {
        Profile().UnlockCompanions();
        Profile().SetCompanionLevel(index, level, true);
        Dog(index).GetLevelData(level + 1).UnlockCriteria()->Target = 0;
        Click("Frame/Companions");
        WaitForScreen("ArmoryWeaponSelect");
        Step(80);
        ClickDog(index);
        Step(20);
    }
    void ClickDog(int index)
    {
        for (ArmoryCompanionItemUI* card : engine::FindComponents<ArmoryCompanionItemUI>())
            if (card->Companion()->m_companionIndex == index)
                card->ButtonOnClick();
        WaitForScreen("ArmoryCompanionDetails");
    }

    /// Gold and goods as the next start would find them if the process ended at any write to the disk, or at the end.
    /// The game is over then.
    std::set<std::pair<int, int>> SavesDuring(const std::function<void()>& purchase, const std::string& goods)
    {
        using namespace Brenzo::Core::Storage;
        std::vector<std::string> saves;
        File::s_onOperation = [&](File::Operation, const std::string&) { saves.push_back(ReadFile(m_save.Journal())); };
        purchase();
        File::s_onOperation = nullptr;
        saves.push_back(ReadFile(m_save.Journal()));
        m_engine.reset();
        std::set<std::pair<int, int>> found;
        for (const std::string& save : saves)
        {
            m_save.Clear();
            WriteFile(m_save.Journal(), save);
            Brenzo::Core::Storage::Restart();
            found.emplace(KeyValueStorage::GetValue(ProfileKeys::PremiumCurrency, 0).ToInt32(),
                          KeyValueStorage::GetValue(goods, 0).ToInt32());
        }
        return found;
    }
};

TEST_F(Armory, ScrollsToAWeaponThatWaitsAndBuildsItOnce)
{
    const int gold = Gold();
    OpenList();
    Click("Cards/Shotgun01");
    WaitForScreen("ArmoryWeaponDetails");
    EXPECT_EQ(TextOf("Damage/Value"), "-");
    Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Gatekeeper), 900); // while it was lent
    Click("OnStats/Upgrade");
    Details().UpgradeOnClick();
    WaitForScreen("WeaponBuildPopup");
    EXPECT_FALSE(CanClick("Buttons/Continue"));
    Step(170);
    EXPECT_EQ(TextOf("Words/Name"), "Gatekeeper");
    Click("Buttons/Share");
    WaitForScreen("WeaponSharePopup");
    Click("WeaponSharePopup/Back");
    Click("Buttons/Continue");
    WaitForScreen("ArmoryWeaponDetails");
    Step(20);
    EXPECT_NE(TextOf("Damage/Value"), "-");
    EXPECT_FALSE(CanClick("OnStats/Upgrade"));
    EXPECT_EQ(LevelOf(Gatekeeper), 0);
    EXPECT_EQ(Gold(), gold - std::max(PriceOf(Gatekeeper, 0), 0));
}

TEST_F(Armory, LeadsOnceToAWeaponThatWaitsAndElseStaysWhereThePlayerLeftIt)
{
    OpenList();
    TurnWheel(1);
    const float place = LowerEdgeOf("Cards/SMG01");
    for (const auto& [there, back] : {std::pair("Cards/SMG01", "ArmoryWeaponDetailsScreen/Content/Back"),
                                      std::pair("Frame/Boosts", "Frame/Weapons")})
    {
        Click(there);
        Click(back);
        Step(5);
        EXPECT_TRUE(CanClick("Cards/SMG01")) << "at once after " << there;
        Step(80);
        EXPECT_FLOAT_EQ(LowerEdgeOf("Cards/SMG01"), place) << "after " << there;
    }

    EXPECT_LT(LowerEdgeOf("Cards/Pistol01"), 0.0f);
    for (const char* control :
         {"Cards/Shotgun01", "OnStats/Upgrade", "WeaponBuildPopup/Continue", "ArmoryWeaponDetailsScreen/Content/Back"})
        Click(control);
    Step(80);
    EXPECT_GT(LowerEdgeOf("Cards/Pistol01"), 0.0f) << "the next one that waits";
}

TEST_F(Armory, ALookTakesTheBadgeAlsoFromWhoeverReturnsByKey)
{
    Profile().UnlockCompanions();
    Profile().SetCompanionLevel(0, 0, true);
    Dog(0).GetLevelData(1).UnlockCriteria()->Target = 0;
    for (const auto& [tab, card] : {std::pair("Frame/Weapons", std::string("Cards/Pistol01")),
                                    std::pair("Frame/Companions", std::string("Cards/CompanionCard(Clone)[1]"))})
    {
        Click(tab);
        WaitForScreen("ArmoryWeaponSelect");
        Step(80);
        TurnWheel(-1);
        EXPECT_TRUE(IsShown(card + "/Badge")) << card;
        Click(card);
        Step(20);
        Hit({Key::Escape});
        Step(20);
        EXPECT_FALSE(IsShown(card + "/Badge")) << card;
    }
}

TEST_F(Armory, StaysWhereTheNextWeaponThatWaitsIsInSight)
{
    HaveGatekeeperWaitForAnUpgrade();
    OpenList();
    TurnWheel(-1);
    const float place = LowerEdgeOf("Cards/Pistol01");
    Click("Cards/Shotgun01");
    Click("ArmoryWeaponDetailsScreen/Content/Back");
    Step(5);
    EXPECT_TRUE(CanClick("Cards/Pistol01")) << "at once";
    Step(80);
    EXPECT_FLOAT_EQ(LowerEdgeOf("Cards/Pistol01"), place);
}

TEST_F(Armory, TakesAGamepadAlongToTheNextWeaponThatWaits)
{
    constexpr Key Select = engine::JoystickButton(0, 0);
    constexpr Key Back = engine::JoystickButton(0, 1);
    constexpr Key Right = engine::JoystickButton(0, 14);
    HaveGatekeeperWaitForAnUpgrade();
    OpenList();
    Hit({Right, Select});
    WaitForScreen("ArmoryWeaponDetails");
    Hit({Back});
    Step(80);
    Hit({Select});
    WaitForScreen("ArmoryWeaponDetails");
    EXPECT_EQ(TextOf("Switcher/Name"), "Postman");
}

TEST_F(Armory, CanListWeaponsByTheChapterThatUnlocksThem)
{
    SetField(*engine::FindComponent<ArmoryWeaponSelectScreen>(engine::Inactive::Include), "m_orderByChapter", true);
    OpenList();
    std::vector<std::string> titles;
    for (const ArmoryChapterUI* group : engine::FindComponents<ArmoryChapterUI>())
        titles.push_back(group->GetComponentInChildren<SmartText>()->GetText());
    EXPECT_THAT(titles, IsSupersetOf({"Chapter 1", "Chapter 2", "Outside the story"}));
    std::vector<int> orders;
    for (const auto& card : engine::FindComponent<ArmoryChapterUI>()->ArmoryItems())
        orders.push_back(dynamic_cast<const ArmoryWeaponItemUI&>(*card).Weapon()->m_armourySortOrder);
    EXPECT_GT(orders.size(), 1u);
    EXPECT_TRUE(std::ranges::is_sorted(orders));
}

TEST_F(Armory, ListsFillEveryRowOnAnyScreen)
{
    OpenList();
    const auto* screen = engine::FindComponent<ArmoryWeaponSelectScreen>();
    for (const int width : {1680, 960, 1280})
    {
        engine::Screen::SetDevice({width, 720, {0, 0, static_cast<float>(width), 720}});
        for (const char* tab : {"Frame/Weapons", "Frame/Companions", "Frame/Boosts"})
        {
            Click(tab);
            Step(80);
            std::map<int, std::pair<float, float>> rows; // their ends, by height
            for (const ArmoryItemUI* card : engine::FindComponents<ArmoryItemUI>())
            {
                const auto corners = card->GetComponent<engine::RectTransform>()->WorldCorners();
                const auto place = [&](const engine::Vector3& corner) {
                    return screen->Transform().InverseTransformPoint(corner);
                };
                auto& [left, right] =
                    rows.try_emplace(static_cast<int>(std::lround(place(corners[0]).y)), 1e9f, -1e9f).first->second;
                left = std::min(left, place(corners[0]).x);
                right = std::max(right, place(corners[2]).x);
            }
            ASSERT_GT(rows.size(), 1u);
            for (const auto& [height, ends] : rows)
            {
                EXPECT_NEAR(ends.first, rows.begin()->second.first, 0.1f) << tab << " at " << width;
                EXPECT_NEAR(ends.second, rows.begin()->second.second, 0.1f) << tab << " at " << width;
            }
        }
    }
}

TEST_F(Armory, ListsNoKindOfCompanionsThatOnlyALaterVersionHas)
{
    CompanionDefinition& later = *Utils::GetCompanionList().back();
    later.m_companionClass = CompanionDefinition::CompanionClass::EVENT;
    later.m_minimumAppVersion = "99.0";
    Click("Frame/Companions");
    WaitForScreen("ArmoryWeaponSelect");
    Step(80);
    EXPECT_EQ(engine::FindComponents<CompanionClassUI>().size(), 1u);
}

TEST_F(Armory, AnUpgradeIsFeltInTheNextRun)
{
    Purse().Set(CurrencyType::Premium, PriceOf(Postman, 1), true);
    Open(Postman);
    const std::string before = TextOf("Damage/Value");
    EXPECT_TRUE(IsShown("Damage/Next"));
    Click("OnStats/Upgrade");
    Step(350);
    const std::vector promised{TextOf("Damage/Value"), TextOf("Magazine/Value"), TextOf("Reload/Value")};
    EXPECT_NE(promised[0], before);
    EXPECT_EQ(Gold(), 0);

    EnterRun("Level01", [] { Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string("Pistol01")); });
    const WeaponLevelDefinition& held = GameContext::Instance()->PlayerAttack->PrimaryWeapon()->LevelDefinition();
    EXPECT_THAT(
        promised,
        ElementsAre(ArmoryParts::StatText(static_cast<float>(held.m_componentLoader.m_targetDamageData.m_damage)),
                    std::to_string(held.AmmoPerClip()), ArmoryParts::StatText(600 / held.m_reloadTime)));
}

TEST_F(Armory, WhoeverUpgradesSeveralWeaponsNeedNotWaitLong)
{
    Purse().Set(CurrencyType::Premium, 1000, true);
    Open(Postman);
    Click("OnStats/Upgrade");
    const float start = engine::Time::UnscaledGame();
    ASSERT_TRUE(StepUntil([] { return !Utils::IsInputShieldEnabled(); }));
    EXPECT_LT(engine::Time::UnscaledGame() - start, 2.5f);
    EXPECT_TRUE(CanClick("Arrows/Next"));
}

TEST_F(Armory, TwoPressesAndAnEarlyLeaveBuyOneLevel)
{
    Purse().Set(CurrencyType::Premium, 1000, true);
    Profile().SetValue(ProfileKeys::StatZombiesKilledBy(Postman), 5000);
    Open(Postman);
    Click("OnStats/Upgrade");
    Details().UpgradeOnClick();
    Step(70);
    EXPECT_TRUE(Utils::IsInputShieldEnabled());
    UI().CloseAllPopups(false);
    Step(5);
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
    Restart();
    EXPECT_EQ(LevelOf(Postman), 1);
    EXPECT_EQ(Gold(), 1000 - PriceOf(Postman, 1));
}

TEST_F(Armory, EndingTheProcessLeavesPriceAndGoodsOrNeither)
{
    Purse().Set(CurrencyType::Premium, 1000, true);
    Open(Postman);
    const int price = PriceOf(Postman, 1);
    EXPECT_THAT(SavesDuring([&] { Click("OnStats/Upgrade"), Step(20); }, ProfileKeys::WeaponLevel(Postman)),
                ElementsAre(std::pair(1000 - price, 1), std::pair(1000, 0)));
}

TEST_F(Armory, TheSameHoldsForCompanions)
{
    constexpr int price = 40;
    Purse().Set(CurrencyType::Premium, 1000, true);
    const_cast<CompanionLevelData&>(Dog(1).GetLevelData(1)).m_unlockCost.m_goldCost = price;
    OpenDog(1, 0);
    EXPECT_THAT(SavesDuring([&] { Click("Content/Upgrade"), Step(20); }, ProfileKeys::CompanionLevel(1)),
                ElementsAre(std::pair(1000 - price, 1), std::pair(1000, 0)));
}

TEST_F(Armory, TooLittleGoldChangesNothing)
{
    Purse().Set(CurrencyType::Premium, PriceOf(Postman, 1) - 1, true);
    Open(Postman);
    Click("OnStats/Upgrade");
    WaitForScreen("NotEnoughPremiumCurrencyPopup");
    EXPECT_EQ(LevelOf(Postman), 0);
    EXPECT_EQ(Gold(), PriceOf(Postman, 1) - 1);
    Click("Buttons/First");
    Click("Arrows/Previous");
    EXPECT_THAT(TextOf("Switcher/Heading"), testing::EndsWith("3/3")) << "paging is back, and goes round";
}

TEST_F(Armory, TakesTheBadgeOnlyFromUpgradesThatWereInSight)
{
    const auto viewed = [](int weapon) -> int {
        return Profile().GetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(weapon));
    };
    const int unseen = viewed(Postman);
    OpenList();
    Click("Frame/Boosts");
    EXPECT_EQ(viewed(Postman), unseen) << "the list stood at the shotguns";
    Profile().SetValue(ProfileKeys::WeaponLevel(Gatekeeper), 0);
    OpenList();
    Click("Frame/Boosts");
    EXPECT_EQ(viewed(Postman), 0);
    EXPECT_EQ(viewed(Gatekeeper), unseen);
}

TEST_F(Armory, SaysWhatABoostTakesAndWhereItIsUsed)
{
    GameContext::Instance()->BalancingManager->GachaDefinitions()->m_AmmoDefinitions.front().UnlockCriteria()->Target =
        0;
    Click("Frame/Boosts");
    WaitForScreen("ArmoryWeaponSelect");
    Step(80);
    std::set<std::string> words;
    for (const ArmoryWeaponPerkItemUI* card : engine::FindComponents<ArmoryWeaponPerkItemUI>())
        for (const SmartText* text : card->GetObject()->GetComponentsInChildren<SmartText>())
            words.insert(text->GetText());
    EXPECT_THAT(words, IsSupersetOf({"Load it before a run", "Earn 115 stars", "Reach 5 daily goals"}));
}

TEST_F(Armory, LowersTheShieldWhenItClosesWhileScrolling)
{
    Click("Frame/Weapons");
    ASSERT_TRUE(StepUntil(&Utils::IsInputShieldLocked));
    UI().CloseAllPopups(false);
    Step(5);
    EXPECT_FALSE(Utils::IsInputShieldLocked());
    EXPECT_FALSE(Utils::IsInputShieldEnabled());
}

TEST_F(Armory, GrantsAnEarnedSkinAndKeepsItOn)
{
    CompleteStages(8);
    Open(Postman);
    Click("Panel/SkinsTab");
    Click("Rows/Airmail"); // it needs a higher level
    EXPECT_TRUE(IsShown("Skins/Mission"));
    EXPECT_FALSE(CanClick("Skins/Equip"));
    Click("Rows/Pillar Box");
    EXPECT_FALSE(IsShown("Skins/Mission"));
    Click("Skins/Equip");
    EXPECT_FALSE(IsShown("Skins/Equip"));
    Restart();
    const WeaponSkinsManager& skins = *GameContext::Instance()->WeaponSkinsManager;
    EXPECT_THAT(skins.GetOwnedSkinsForWeapon(Weapon(Postman)), ElementsAre(0));
    EXPECT_EQ(skins.GetEquippedWeaponSkin(Weapon(Postman)), 0);
}

TEST_F(Armory, HandsOverASkinThatWasEarnedMeanwhileForATap)
{
    constexpr int surveyor = 4, dowser = 1;
    Purse().Set(CurrencyType::Premium, 0, true);
    CompleteStages(12);
    Profile().SetValue(ProfileKeys::WeaponLevel(surveyor), 0);
    Open(surveyor);
    Click("Panel/SkinsTab");
    Click("Rows/Dowser");
    EXPECT_FALSE(CanClick("Skins/Mission/Unlock"));
    GameContext::Instance()->SurvivalEventManager->EventProgress().SetDifficultyCratesOpened({1}); // Medium
    Click("Rows/Owl");
    Click("Rows/Dowser");
    EXPECT_FALSE(IsShown("Skins/Mission"));
    Restart();
    const WeaponSkinsManager& skins = *GameContext::Instance()->WeaponSkinsManager;
    EXPECT_THAT(skins.GetOwnedSkinsForWeapon(Weapon(surveyor)), ElementsAre(dowser));
    EXPECT_EQ(skins.GetEquippedWeaponSkin(Weapon(surveyor)), dowser);
}

TEST_F(Armory, MarksSkinsBesideWhatItSaysOfThem)
{
    CompleteStages(8);
    Open(Postman);
    for (const std::string& language : ShippedLanguages())
    {
        MenuTour::Use(language);
        for (const auto& weapon : Utils::GetWeaponListForSelection())
        {
            Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, weapon->m_weaponIndex);
            Details().OnPopupEnter();
            Click("Panel/SkinsTab");
            Step(30);
            const ShownTexts texts;
            EXPECT_THAT(texts.Faults(), ElementsAre()) << language << ", " << weapon->Name();
            for (const SkinListItemUI* row : engine::FindComponents<SkinListItemUI>())
                for (const char* name : {"Words/Title/New/Pill", "Lock"})
                {
                    const engine::SceneObject* mark = row->GetObject()->FindChild(name);
                    ASSERT_TRUE(mark);
                    if (!mark->ActiveInHierarchy())
                        continue;
                    const auto [corner, opposite] = engine::ScreenBox(*mark);
                    const engine::Vector2 size = opposite - corner;
                    for (const SmartText* text : texts.In({corner.x, corner.y, size.x, size.y}))
                        EXPECT_TRUE(text->GetObject()->IsBelow(mark)) << language << ": " << text->GetText();
                }
        }
    }
}

TEST_F(Armory, DressesNoModelInTheNextWeaponsSkin)
{
    CompleteStages(8);
    Open(Postman);
    Click("Panel/SkinsTab");
    Click("Rows/Pillar Box");
    Click("Skins/Equip");
    Click("Panel/StatsTab");
    Click("Arrows/Next");
    Step(40);
    TapAtOnce({"Arrows/Previous", "Content/Zoom"}); // the zoom holds the model up
    Step(2);
    engine::InputQueue::Add(engine::KeyEvent{Key::Escape, true});
    Step(2);
    for (const char* path : {"Panel/SkinsTab", "Rows/Pillar Box"})
        ClickAt(*engine::FindAllByPath(path).at(0));
    EXPECT_TRUE(Details().ModelView().Transitioning()) << "else it was too slow to prove anything";
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(Armory, ZoomTurnsTheModelUntilItIsTakenInHand)
{
    Open(Postman);
    Click("Content/Zoom");
    WaitForScreen("ArmoryWeaponZoom");
    Step(40);
    const auto turnsIn = [&](int frames) {
        const engine::Vector3 before = Details().ModelView().WeaponModel()->Transform().Forward();
        Step(frames);
        return (Details().ModelView().WeaponModel()->Transform().Forward() - before).Length() > 0.05f;
    };
    EXPECT_TRUE(turnsIn(20));
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Began, {600, 360}});
    Step();
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Moved, {700, 360}});
    EXPECT_TRUE(turnsIn(2));
    engine::InputQueue::Add(engine::TouchEvent{0, engine::TouchPhase::Ended, {700, 360}});
    EXPECT_FALSE(turnsIn(20));
    Hit({Key::Escape});
    EXPECT_EQ(Details().ModelView().CurrentState(), ArmoryModelView::ViewState::Details);
}

TEST(ArmoryZoom, ADragTurnsAWeaponAsFarAtEveryFrameRate)
{
    std::vector<float> turns; // degrees
    for (const int frames : {30, 60, 144})
    {
        SteppedGame game({.frame = 1.0f / static_cast<float>(frames)});
        game.StartMenus();
        game.Click("Frame/Weapons");
        game.Click("Cards/Pistol01");
        game.Click("Content/Zoom");
        game.WaitForScreen("ArmoryWeaponZoom");
        game.Step(frames);
        const auto touch = [&game](engine::TouchPhase phase, float x) {
            engine::InputQueue::Add(engine::TouchEvent{0, phase, {x, 360}});
            game.Step();
        };
        touch(engine::TouchPhase::Began, 500);
        const engine::Transform& model = ArmoryWeaponDetailsScreen::Loaded()->ModelView().WeaponModel()->Transform();
        const engine::Quaternion before = model.Rotation();
        for (int frame = 1; frame <= frames / 5; ++frame)
            touch(engine::TouchPhase::Moved, 500 + 100.0f * static_cast<float>(frame) / static_cast<float>(frames / 5));
        turns.push_back(engine::Angle(before, model.Rotation()));
        touch(engine::TouchPhase::Ended, 600);
    }
    EXPECT_THAT(turns, testing::Each(testing::FloatNear(66, 2)));
}

TEST_F(Armory, EveryListedWeaponHasItsModelsAndSkins)
{
    Open(Postman);
    for (const auto& weapon : Utils::GetWeaponListForSelection())
    {
        Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, weapon->m_weaponIndex);
        Details().OnPopupEnter();
        ASSERT_TRUE(Details().ModelView().WeaponModel()) << weapon->Name();
        for (const WeaponSkinData* skin : GameContext::Instance()->WeaponSkinsManager->GetSkinsForWeapon(*weapon))
            ArmoryParts::Dress(*Details().ModelView().WeaponModel(), skin);
        Step();
        UI().Trigger("WeaponBuild");
        WaitForScreen("WeaponBuildPopup");
        EXPECT_FALSE(CanClick("Buttons/Continue")) << weapon->Name() << " has nothing to build";
        UI().ClosePopup(false, true);
        Step(2);
    }
}

TEST_F(Armory, SaysAllThatALockedDogWaitsForInLinesOfTheirOwn)
{
    Click("Frame/Companions");
    WaitForScreen("ArmoryWeaponSelect");
    Step(80);
    for (const ArmoryCompanionItemUI* card : engine::FindComponents<ArmoryCompanionItemUI>())
    {
        const engine::SceneObject& stage = *card->GetObject()->FindChild("Level");
        const engine::SceneObject& way = *card->GetObject()->FindChild("Way");
        ASSERT_TRUE(stage.ActiveInHierarchy() && way.ActiveInHierarchy());
        EXPECT_GE(engine::ScreenBox(stage).corner.y, engine::ScreenBox(way).opposite.y - 0.5f)
            << card->GetObject()->Name();
    }
}

TEST_F(Armory, AdoptsADogOnceAndKeepsItsName)
{
    const int gold = Gold();
    Profile().SetCompanionLevel(0, 0, true);
    Dog(0).GetLevelData(1).UnlockCriteria()->Target = 0;
    OpenDog(1, -1);
    EXPECT_EQ(TextOf("AttackSpeed/Value"), "- /");
    EXPECT_EQ(TextOf("Content/Upgrade"), "ADOPT");
    Click("Content/Upgrade");
    DogsPage().OnUpgradeClicked();
    WaitForScreen("CompanionReveal");
    Step(150);
    Click("Buttons/Continue");
    WaitForScreen("CompanionNameEntryPopup");
    Step(10);
    EXPECT_EQ(NameField().GetText(), Utils::GetCompanionBreedName(1, true));
    EXPECT_EQ(NameField().CharacterLimit(), 18);
    NameField().SetText("Juno");
    Click("Buttons/First");
    WaitForScreen("ArmoryCompanionDetails");
    Step(20);
    EXPECT_EQ(TextOf("Panel/Name"), "Juno");
    EXPECT_TRUE(IsShown("Panel/Breed"));
    EXPECT_NE(TextOf("AttackSpeed/Value"), "- /");
    Click("Switcher/Previous");
    Step(20);
    EXPECT_TRUE(CanClick("Content/Upgrade")) << "the other dog can be trained in the same visit";
    Restart();
    EXPECT_EQ(LevelOfDog(1), 0);
    EXPECT_EQ(Utils::GetCompanionName(1), "Juno");
    EXPECT_EQ(Gold(), gold);
}

TEST_F(Armory, TrainsADogOnceForItsPrice)
{
    constexpr int price = 150;
    const_cast<CompanionLevelData&>(Dog(0).GetLevelData(1)).m_unlockCost.m_goldCost = price;
    Purse().Set(CurrencyType::Premium, price - 1, true);
    OpenDog(0, 0);
    const std::string speed = TextOf("AttackSpeed/Value");
    Click("Content/Upgrade");
    WaitForScreen("NotEnoughPremiumCurrencyPopup");
    EXPECT_EQ(LevelOfDog(0), 0);
    Click("Buttons/First");
    WaitForScreen("ArmoryCompanionDetails");

    Purse().Set(CurrencyType::Premium, 1000, true);
    Click("Content/Upgrade");
    DogsPage().OnUpgradeClicked();
    EXPECT_EQ(TextOf("AttackSpeed/Value"), speed) << "nothing is given away before its turn";
    Step(250);
    EXPECT_NE(TextOf("AttackSpeed/Value"), speed);
    EXPECT_EQ(TextOf("Panel/Level"), "Level 2");
    EXPECT_EQ(LevelOfDog(0), 1);
    EXPECT_EQ(Gold(), 1000 - price);
}

TEST_F(Armory, LeavesADogsTrainingBehindForTheNextDog)
{
    constexpr int leadHusky = 7;
    Purse().Set(CurrencyType::Premium, 1000, true);
    Profile().SetCompanionLevel(leadHusky, 2, true);
    OpenDog(0, 0);
    Click("Content/Upgrade");
    UI().ClosePopup(false, false);
    ClickDog(leadHusky);
    const std::string speed = TextOf("AttackSpeed/Value");
    for (int frame = 0; frame < 120; ++frame)
    {
        Step(1);
        ASSERT_EQ(TextOf("AttackSpeed/Value"), speed) << "in frame " << frame;
    }
    EXPECT_EQ(TextOf("Bonus/Number/Value"), "5 /") << "dogs in her team";
}

TEST_F(Armory, PointsAtADogsNextLevelOnce)
{
    const std::string badge = "ArmoryCompanionDetailsScreen/Content/Upgrade/Badge";
    OpenDog(0, 0);
    EXPECT_TRUE(IsShown(badge));
    Click("Content/Back");
    Step(40);
    ClickDog(0);
    EXPECT_FALSE(IsShown(badge));
}

TEST_F(Armory, RenamesADogOrLeavesItsName)
{
    UI().Trigger("FrameDailyOnClick"); // there players are asked for their own name
    WaitForScreen("DailyMode");
    Step(60);
    OpenDog(0, 0);
    Profile().SetValue(ProfileKeys::CompanionName(0), std::string("Pell"));
    for (const bool isKept : {true, false})
    {
        Click("Panel/Rename");
        WaitForScreen("CompanionNameEntryPopup");
        Step(10);
        NameField().SetText("Marit");
        if (isKept)
            Hit({Key::Escape});
        else
            Hit({Key::Return, Key::Return});
        WaitForScreen("ArmoryCompanionDetails");
        Step(20);
        EXPECT_EQ(Utils::GetCompanionName(0), isKept ? "Pell" : "Marit");
    }
    Click("Switcher/Next");
    EXPECT_THAT(TextOf("Switcher/Heading"), testing::EndsWith("2/7"));
    Click("Switcher/Previous");
    EXPECT_EQ(TextOf("Switcher/Name"), "Marit");
}

TEST_F(Armory, ADogsPageIsBackHoweverSoonSharingIsLeft)
{
    OpenDog(0, 0);
    for (const int frames : {1, 2, 3, 10})
    {
        TapAtOnce({"Content/Share"});
        Step(frames);
        Hit({Key::Escape});
        WaitForScreen("ArmoryCompanionDetails");
        Step(30);
        EXPECT_TRUE(CanClick("Content/Share")) << frames;
    }
}

TEST_F(Armory, ADogAnswersToTheHandThatTouchesItAndHowlsAtOneThatWontStop)
{
    OpenDog(0, 0);
    Click("Model/Space");
    EXPECT_TRUE(engine::Sound::IsActive("SFX/ArmoryCompanionDetails/Touched"));
    EXPECT_FALSE(engine::Sound::IsActive("SFX/ArmoryCompanionDetails/Teased"));
    for (int touch = 0; touch < 5; ++touch)
        Click("Model/Space");
    EXPECT_TRUE(engine::Sound::IsActive("SFX/ArmoryCompanionDetails/Teased"));
}

TEST_F(Armory, BarsCountLevelsForDamageAndRatesForTimes)
{
    const WeaponDefinition& weapon = Weapon(Postman);
    const StatsHolder damage(weapon, 1, StatsValueType::Damage);
    EXPECT_EQ(damage.CurrentBar, 2);
    EXPECT_EQ(damage.UpgradeBar, 3);
    EXPECT_EQ(damage.MaxBar, weapon.NumWeaponLevels());
    EXPECT_LT(StatsHolder(weapon, -1, StatsValueType::Reload).CurrentStat, 0);

    WeaponLevelDefinition level;
    level.m_reloadTime = 2;
    level.m_cooldownLength = 0;
    EXPECT_EQ(StatsHolder::GetDisplayValue(level, StatsValueType::Reload), 300);
    EXPECT_EQ(StatsHolder::GetDisplayValue(level, StatsValueType::FireRate), 0);
}

} // namespace
