/*
 * Checks how a crate turns its tables into drawn items: which options a player can get, with what
 * weight, in what quantity, and what reaches the profile. Make writes a one-table crate as JSON,
 * creates a profile and returns the manager; Open draws from the crate and OptionsOf lists the
 * weighted choices, both as short texts. Rules queued with AddPendingGachaBox change the later
 * results. ScriptedRandom has to exist before a draw whose outcome is to be fixed.
 */
#include "support/GameFixture.h"
#include "support/ScriptedRandom.h"

#include "online/OnlineServiceManager.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/GachaManager.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class GachaTest : public GameTest
{
protected:
    /// Four unlocked weapons and a locked one, two companions; the player is in the second chapter.
    GachaTest()
    {
        AddPart<CurrencyHandler>("CurrencyHandler");
        for (const int index : {1, 2, 3, 4, 5})
            AddWeapon("Rifle" + std::to_string(index), R"({"m_weaponLevels": [{}], "m_initialOwnState": ")" +
                                                           std::string(index == 5 ? "LOCKED" : "UNLOCKED") +
                                                           R"(", "m_weaponIndex": )" + std::to_string(index) + "}");
        AddCompanion("Rex", R"({"m_companionIndex": 0, "m_equippable": true, "m_rarity": "COMPANION_PART_COMMON",
                                "m_companionLevels": [{}]})");
        AddCompanion("Bear", R"({"m_companionIndex": 1, "m_equippable": true, "m_rarity": "COMPANION_PART_UNCOMMON",
                                 "m_partSelectionWeight": 3, "m_companionLevels": [{}]})");
    }

    /// A crate "Box" that draws from such a table.
    GachaManager& Make(std::string_view options, int draws = 1, std::string_view more = "")
    {
        // The first of the five slots draws from the table as often as the test asks, and the
        // other four stay empty, so that nothing else comes out of the crate. Text in more goes
        // behind the last list and must therefore begin with a comma.
        SetCrates(R"({"m_definitions": [{"m_gachaName": "Table", "m_options": [)" + std::string(options) +
                  R"(]}], "m_boxDefinitions": [{"m_gachaBoxName": "Box", "m_slots": [{"gacha": "Table", "quantity": )" +
                  std::to_string(draws) + R"(}, {}, {}, {}, {}]}],
                  "m_storyProgressSoftCurrencyMultipliers": [1.0, 1.5], "m_storyProgressWeaponPartMultipliers": [1.0, 2.0])" +
                  std::string(more) + "}");
        PlayerProfile& profile = MakeProfile();
        // With stage 9 of the first chapter completed the second entry of each multiplier list
        // applies: 1.5 for soft currency and 2.0 for weapon parts.
        profile.ChapterProgress()[0].SetHighestStageCompleted(9);
        return *AddPart<GachaManager>("GachaManager");
    }

    /// "PREMIUM_CURRENCY(-1) x3" for each item; a place and a quantity are drawn for it.
    static std::vector<std::string> Open(GachaManager& gachas, std::string_view box = "Box", bool apply = false)
    {
        std::vector<std::string> items;
        // The crate counts as paid for. With apply false the items are drawn and returned without
        // being booked, so a test can open the crate again and again on one profile.
        for (const auto& details : gachas.OpenGachaBox(box, IncrementContext::ItemsLockbox, true, apply))
            items.push_back(base::EnumToText(details.m_drawnItem.m_item) + "(" + std::to_string(details.m_data) +
                            ") x" + std::to_string(details.m_drawnItem.m_quantity));
        return items;
    }
    static std::vector<std::string> Show(const std::vector<GachaOption>& options)
    {
        std::vector<std::string> texts;
        for (const GachaOption& option : options)
            texts.push_back(base::EnumToText(option.m_item) + "(" + std::to_string(option.m_data01) + ") " +
                            StringUtils::Format("{0:0.####}", option.m_selectionWeight));
        return texts;
    }
    static std::vector<std::string> OptionsOf(const GachaManager& gachas)
    {
        // These are the options of the crate's first table, after generic entries have been spread
        // over single weapons, companions or ammunition.
        return Show(gachas.GetGachaDefinitionIndividualOptions(*gachas.FindGachaBox("Box")->Gachas()[0]));
    }
};

TEST_F(GachaTest, SpreadsPartsOverWhatThePlayerHasUnlocked)
{
    GachaManager& gachas = Make(R"({"m_item": "WEAPON_PART_RARE", "m_selectionWeight": 10},
                                   {"m_item": "WEAPON_PART_ANY", "m_data01": 5},
                                   {"m_item": "COMPANION_PART_RARE", "m_selectionWeight": 8},
                                   {"m_item": "COMPANION_FOOD"}, {"m_item": "NOTHING"}, {"m_item": "EVENT_TOKEN"})");
    // The weight 10 of the rare part is shared by the four unlocked weapons, 2.5 each. Rifle 5 is
    // locked but named by its index, so its option stays with the default weight 1. Companion
    // parts and food are missing until companions are unlocked, and NOTHING and EVENT_TOKEN are
    // not listed at all.
    const std::vector<std::string> weapons = {"WEAPON_PART_RARE(1) 2.5", "WEAPON_PART_RARE(2) 2.5",
                                              "WEAPON_PART_RARE(3) 2.5", "WEAPON_PART_RARE(4) 2.5",
                                              "WEAPON_PART_ANY(5) 1"};
    EXPECT_EQ(OptionsOf(gachas), weapons);

    m_game->PlayerProfile->UnlockCompanions();
    std::vector<std::string> all = weapons;
    all.insert(all.end(), {"COMPANION_PART_RARE(1) 8", "COMPANION_FOOD(-1) 1"}); // nobody is rare: the next best
    EXPECT_EQ(OptionsOf(gachas), all);

    // A list of available weapons takes the place of what is unlocked: rifle 5 gets its share
    // though it is locked, and 10 is now split in two. The companion options disappear, although
    // companions have been unlocked by now.
    gachas.AddPendingGachaBox("Box", IncrementContext::EventMilestone, false, {.m_availableWeapons = {5, 2}});
    EXPECT_THAT(OptionsOf(gachas),
                ElementsAre("WEAPON_PART_RARE(2) 5", "WEAPON_PART_RARE(5) 5", "WEAPON_PART_ANY(5) 1"));
    // The same holds the other way round: a list of companions removes the weapon parts. The
    // weight 8 is split by m_partSelectionWeight, 1 for Rex and 3 for Bear, which gives 2 and 6.
    GachaBoxRules forCompanions;
    forCompanions.m_availableCompanions = {0, 1};
    gachas.AddPendingGachaBox("Box", IncrementContext::EventMilestone, false, forCompanions);
    EXPECT_THAT(OptionsOf(gachas),
                ElementsAre("COMPANION_PART_RARE(0) 2", "COMPANION_PART_RARE(1) 6", "COMPANION_FOOD(-1) 1"));
    // Both crates are still queued, since looking at the options opens none of them. The rules of
    // the later one were in force for the last list.
    EXPECT_THAT(gachas.PendingGachaBoxes(), ElementsAre("Box", "Box"));
}

TEST_F(GachaTest, OffersAmmunitionThatIsStillLocked)
{
    GachaManager& gachas = Make(
        R"({"m_item": "SPECIAL_AMMO", "m_selectionWeight": 4}, {"m_item": "SPECIAL_AMMO_RARE"},
           {"m_item": "SPECIAL_AMMO", "m_data01": 2}, {"m_item": "SPECIAL_AMMO", "m_data01": 2, "m_data02": 3})",
        1, R"(, "m_AmmoDefinitions": [
           {"m_ammoType": "PIERCING", "m_weaponClass": "PISTOL", "m_unlockData": {"ProgressionTarget": 0}},
           {"m_ammoType": "CRITICAL", "m_weaponClass": "PISTOL", "m_unlockData": {"ProgressionTarget": 9}},
           {"m_ammoType": "CRITICAL", "m_weaponClass": "SMG", "m_rarity": "SPECIAL_AMMO_RARE", "m_selectionWeight": 3,
            "m_unlockData": {"ProgressionTarget": 9}}])");
    // The number in brackets is the place in m_AmmoDefinitions. The first option shares its weight
    // 4 between the locked entries 1 and 2 by their own weights, 1 to 3, and skips entry 0, whose
    // target is already reached. The rare option finds entry 2 alone. Where m_data01 is 2 the
    // locked pistol entry is taken, but with m_data02 as well the option ends at entry 0, unlocked
    // or not.
    EXPECT_THAT(OptionsOf(gachas), ElementsAre("SPECIAL_AMMO(1) 1", "SPECIAL_AMMO(2) 3", "SPECIAL_AMMO_RARE(2) 1",
                                               "SPECIAL_AMMO(1) 1", "SPECIAL_AMMO(0) 1"));
}

TEST_F(GachaTest, GivesMoreTheFurtherTheStoryHasCome)
{
    // Premium currency follows neither the story nor m_percentageOfParts: 3 stays 3 at a factor of
    // 0.5. Soft currency is multiplied by 1.5, so 5 becomes 7.5 and then 8, while 3 becomes 4.5
    // and then 4. Parts are doubled, and 2000000000 stops at the largest int instead of wrapping
    // round to a negative number.
    const struct
    {
        std::string_view option;
        float partsFactor;
        std::deque<float> drawn;
        std::string_view item;
    } cases[] = {
        {R"({"m_item": "PREMIUM_CURRENCY", "m_minQuantity": 3})", 0.5f, {0}, "PREMIUM_CURRENCY(-1) x3"},
        {R"({"m_item": "PREMIUM_CURRENCY", "m_maxQuantity": 4})", 0.5f, {0, 3}, "PREMIUM_CURRENCY(-1) x2"},
        {R"({"m_item": "SOFT_CURRENCY", "m_minQuantity": 5})", 1, {0}, "SOFT_CURRENCY(-1) x8"}, // halves to the even
        {R"({"m_item": "SOFT_CURRENCY", "m_minQuantity": 3})", 1, {0}, "SOFT_CURRENCY(-1) x4"},
        {R"({"m_item": "WEAPON_PART_ANY", "m_data01": 5, "m_minQuantity": 2})", 1, {0}, "WEAPON_PART_ANY(5) x4"},
        {R"({"m_item": "WEAPON_PART_ANY", "m_data01": 5, "m_minQuantity": 2000000000})",
         1,
         {0},
         "WEAPON_PART_ANY(5) x2147483647"},
    };
    for (const auto& test : cases)
    {
        GachaManager& gachas = Make(test.option);
        gachas.AddPendingGachaBox("Box", IncrementContext::Results, false, {.m_percentageOfParts = test.partsFactor});
        ScriptedRandom random(test.drawn);
        EXPECT_THAT(Open(gachas), ElementsAre(test.item));
        // Make creates a profile on each pass, so the old one has to be gone before the next case
        // begins.
        engine::DestroyNow(m_game->PlayerProfile->GetObject());
    }
}

TEST_F(GachaTest, BringsTheNumberOfItemsThatWasPromised)
{
    GachaManager& gachas =
        Make(R"({"m_item": "GRENADE", "m_minQuantity": 3}, {"m_item": "SHANK", "m_minQuantity": 4})", 2);
    // Two options of weight 1 cover the range from 0 to 2: 0.5 falls into the first and 1.5 into
    // the second, so each is drawn once.
    const std::deque<float> bothOnce = {0.5f, 1.5f};
    // A promised number replaces the quantities 3 and 4 of the table. It is divided evenly over
    // the draws and the remainder goes to the earlier one, so 3 becomes 2 and 1. A promise of 0 is
    // kept too and does not mean that no promise was made.
    for (const auto& [promised, first, second] : {std::tuple(10, 5, 5), std::tuple(3, 2, 1), std::tuple(0, 0, 0)})
    {
        gachas.AddPendingGachaBox("Box", IncrementContext::EventMilestone, false, {.m_numItems = promised});
        ScriptedRandom random(bothOnce);
        EXPECT_THAT(Open(gachas),
                    ElementsAre("GRENADE(-1) x" + std::to_string(first), "SHANK(-1) x" + std::to_string(second)));
    }
    // Without pending rules the quantities of the table count again.
    gachas.ClearPendingGachaBox();
    ScriptedRandom random(bothOnce);
    EXPECT_THAT(Open(gachas), ElementsAre("GRENADE(-1) x3", "SHANK(-1) x4"));
}

TEST_F(GachaTest, AddsOnlyGoldToTheProfile)
{
    GachaManager& gachas =
        Make(R"({"m_item": "PREMIUM_CURRENCY", "m_minQuantity": 25}, {"m_item": "SOFT_CURRENCY"})", 2);
    std::vector<std::string> told;
    gachas.OnItemDrawn.Add(&gachas, [&](GachaItem item, int quantity, IncrementContext source) {
        told.push_back(base::EnumToText(item) + std::to_string(quantity) + base::EnumToText(source));
    });
    gachas.OnGachaOpened.Add(&gachas, [&](IncrementContext, bool wasPaidFor, const auto& details) {
        told.push_back((wasPaidFor ? "paid " : "free ") + std::to_string(details.size()));
    });
    ScriptedRandom random({0.5f, 1.5f});
    // This time the result is applied. Each item is announced by itself before the crate as a
    // whole, and the soft currency is announced as 2 because 1 times 1.5 is rounded to the even
    // number.
    Open(gachas, "Box", true);
    EXPECT_THAT(told, ElementsAre("PREMIUM_CURRENCY25ItemsLockbox", "SOFT_CURRENCY2ItemsLockbox", "paid 2"));
    // The 25 are added to the 100 that a new profile starts with. The soft currency was announced
    // but is not booked here.
    EXPECT_EQ(Stored("PremiumCurrency"), 125);
    EXPECT_EQ(Stored("SoftCurrency"), 0);
    // An unknown crate yields an empty list and raises neither event, so the three earlier
    // messages are all there are.
    EXPECT_THAT(Open(gachas, "Unknown", true), IsEmpty());
    EXPECT_THAT(told, SizeIs(3));
}

TEST_F(GachaTest, TellsTheChances)
{
    GachaManager& gachas = Make(R"({"m_item": "GRENADE", "m_selectionWeight": 2}, {"m_item": "SHANK"},
                                   {"m_item": "GRENADE"}, {"m_item": "NOTHING", "m_selectionWeight": 9})",
                                2);
    // These are the chances to see an item at least once in two draws, so they may add up to more
    // than 1. Both grenade options count together, 3 of 4, and NOTHING is left out of the total: 1
    // - 0.25 * 0.25 = 0.9375 for the grenade and 1 - 0.75 * 0.75 = 0.4375 for the other.
    EXPECT_THAT(Show(gachas.GetUniqueGachaOptionChances("Box")), ElementsAre("GRENADE(-1) 0.9375", "SHANK(-1) 0.4375"));
    EXPECT_THAT(gachas.GetUniqueGachaOptionChances("Unknown"), IsEmpty());
}

TEST_F(GachaTest, PrefersCratesAndTablesOfTheWeb)
{
    m_game->OnlineServiceManager = AddPart<OnlineServiceManager>("OnlineServiceManager");
    GachaManager& gachas = Make(R"({"m_item": "SHANK"})");
    Step();
    // Raises the event of the online service with two resources, as if they had just been
    // downloaded. Tables and crates arrive as JSON text inside the values, so each of them can be
    // malformed by itself.
    const auto load = [this](const std::string& tables, const std::string& boxes) {
        OnlineServiceManager::RemoteConfigResources resources;
        const auto set = [&](const char* name, const Brenzo::Core::JsonMap& table) {
            const auto resource = std::make_shared<Brenzo::Orbalt::Services::RemoteConfigResource>();
            resource->LoadFromDataTree({{"resource_name", name}, {"resource_version", ""}, {"key_values", table}},
                                       true);
            resources.Set(name, resource);
        };
        set("GachaDefinitions", {{"Table", tables}, {"Other", R"({"options": [{"item": "COMPANION_FOOD"}]})"}});
        set("GachaBoxes", {{"Box", boxes}});
        m_game->OnlineServiceManager->OnConfigsLoaded.Raise(resources);
    };
    load("[1]", R"({"gacha01": "Table", "gachaQuantity01": 1})");
    // A table that is a list and not an object is passed over, and the local one of the same name
    // goes on serving the crate.
    EXPECT_THAT(Open(gachas), ElementsAre("SHANK(-1) x1"));
    load(R"({"options": [{"item": "GRENADE", "min": 6}]})", R"({"gacha02": "Table", "gachaQuantity02": 2000000000})");
    // The crate may begin at its second slot. Its two billion draws are cut to 1000, which keeps
    // time and memory within bounds.
    EXPECT_THAT(Open(gachas), AllOf(SizeIs(1000), Each("GRENADE(-1) x6")));
    load(R"({"options": [{"item": "GRENADE", "min": 7}]})", R"({"gacha01": "\uZZZZ"})");
    // The crate's text has a broken escape and cannot be parsed, yet the new table beside it is
    // used: the quantity is now 7.
    EXPECT_THAT(Open(gachas), Each("GRENADE(-1) x7"));
}

} // namespace
