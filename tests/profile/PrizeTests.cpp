/*
 * Checks what each kind of prize does to the profile and how prizes are read, named and matched to
 * crates. A prize is a type with a quantity and one further number, whose meaning depends on the
 * type; MakePrize fills in these three. AddToProfile changes the profile for a few kinds and
 * leaves the rest alone, while blueprints have a call of their own. A profile has to be made
 * before a prize is handed out, and rewards pass their prizes on one by one.
 */
#include "support/GameFixture.h"
#include "support/ScriptedRandom.h"

#include "content/economy/RewardsDatabase.h"
#include "core/json/JSON.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/RewardsManager.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

// The -1 stands for a prize that refers to no particular weapon or companion.
Prize MakePrize(PrizeType type, int quantity, int data = -1)
{
    Prize prize;
    prize.m_type = type;
    prize.m_quantity = quantity;
    prize.m_prizeData = data;
    return prize;
}

class PrizeTest : public GameTest
{
protected:
    PrizeTest()
    {
        AddPart<CurrencyHandler>("CurrencyHandler");
        AddPart<WeaponSkinsManager>("WeaponSkinsManager");
        AddPart<RewardsManager>("RewardsManager");
        // There is one skin, with the ID 3, and rifle 1 alone points to the definition that holds
        // it. The pointer leads into this fixture, so the definition must not move while the
        // weapons are in use.
        m_skins.m_skins.resize(1);
        m_skins.m_skins[0].m_id = 3;
        for (const int index : {1, 2, 3, 4, 5})
            AddWeapon("Rifle" + std::to_string(index),
                      R"({"m_initialOwnState": "UNLOCKED", "m_weaponLevels": [{}, {}, {}], "m_weaponIndex": )" +
                          std::to_string(index) + "}")
                .m_skinsDefinition = index == 1 ? &m_skins : nullptr;
        AddWeapon("Pistol", R"({"m_weaponIndex": 6, "m_class": "PISTOL", "m_weaponLevels": [{}]})");
        AddCompanion("Rex", R"({"m_companionIndex": 0, "m_equippable": true, "m_initialState": "LOCKED",
                               "m_id": "Rusty", "m_companionLevels": [{}, {}, {}]})");
    }

    /// All that the save holds.
    static std::map<std::string, std::string> Everything(const PlayerProfile& profile)
    {
        std::map<std::string, std::string> values;
        // The keys come from the table of defaults, so a value that gets a default later is
        // compared here as well without a change to the test.
        for (const auto& [key, value] : PlayerProfile::InitialiseDefaultValues({}, {}))
            values[key] = profile.GetValue(key).ToString();
        return values;
    }

    WeaponSkinsDefinition m_skins;
};

TEST_F(PrizeTest, BuildsWeaponsAndCompanionsThatThePlayerLacks)
{
    PlayerProfile& profile = MakeProfile();
    std::vector<std::string> told;
    const auto companions =
        ArmoryCompanionDetailsScreen::OnCompanionUpgraded.Add([&](const CompanionDefinition& companion, int level) {
            told.push_back(companion.Name() + std::to_string(level));
        });
    const auto weapons = ArmoryWeaponDetailsScreen::OnWeaponUpgraded.Add(
        [&](const WeaponDefinition& weapon, const WeaponLevelDefinition* definition, int level) {
            EXPECT_EQ(definition, &weapon.GetWeaponLevel(0));
            told.push_back(weapon.Name() + std::to_string(level));
        });
    profile.SetValue(ProfileKeys::StatZombiesKilledByCompanion(0), 7);
    // A quantity of 2 still builds to level 0 and not further. Both were locked before, so these
    // prizes skip the unlocking.
    MakePrize(PrizeType::Companion, 2, 0).AddToProfile(IncrementContext::EventPrize);
    MakePrize(PrizeType::Weapon, 2, 6).AddToProfile(IncrementContext::EventPrize);
    EXPECT_EQ(profile.GetCompanionLevel(0), 0);
    // A companion newly won begins with no kills, whatever had been counted under its index.
    EXPECT_EQ(profile.GetValue(ProfileKeys::StatZombiesKilledByCompanion(0)), 0);
    EXPECT_EQ(Stored("WeaponLevel_06"), 0);

    // From here on nothing may change: the companion is already at level 2, rifle 1 is unlocked
    // and no weapon has the index 77.
    profile.SetCompanionLevel(0, 2, false);
    MakePrize(PrizeType::Companion, 0, 0).AddToProfile(IncrementContext::EventPrize);
    MakePrize(PrizeType::Weapon, 0, 1).AddToProfile(IncrementContext::EventPrize); // unlocked: the player builds it
    MakePrize(PrizeType::Weapon, 0, 77).AddToProfile(IncrementContext::EventPrize);
    EXPECT_EQ(profile.GetCompanionLevel(0), 2);
    EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponLevel(1)), -1);
    // One message for each of the two that were built shows that the later prizes, and the level
    // set by hand, told nobody.
    EXPECT_THAT(told, ElementsAre("Rex0", "Pistol0"));
}

TEST_F(PrizeTest, UnlocksWeaponsByTheirBlueprints)
{
    PlayerProfile& profile = MakeProfile();
    // A blueprint lifts an undiscovered or a locked weapon to -1, which is unlocked but not built.
    // A weapon at level 2 must not fall back.
    for (const auto& [before, after] : {std::pair(-3, -1), std::pair(-2, -1), std::pair(2, 2)})
    {
        profile.SetValue(ProfileKeys::WeaponLevel(2), before);
        MakePrize(PrizeType::Blueprint, 1, 2).AddBlueprintToProfile();
        EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponLevel(2)), after);
    }
}

TEST_F(PrizeTest, HandsOverSkinsThatExist)
{
    PlayerProfile& profile = MakeProfile();
    // For a skin the quantity holds the skin's ID and the data holds the weapon's index, so this
    // is skin 3 for rifle 1 and not three skins.
    MakePrize(PrizeType::WeaponSkin, 3, 1).AddToProfile(IncrementContext::IAP);
    EXPECT_EQ(profile.GetValue(ProfileKeys::WeaponSkins(1)), "3");
    // Rifle 1 has no skin 4, and rifle 2 has no skins at all. Both end in the same error and not
    // in a crash on the missing definition.
    MakePrize(PrizeType::WeaponSkin, 4, 1).AddToProfile(IncrementContext::IAP);
    MakePrize(PrizeType::WeaponSkin, 3, 2).AddToProfile(IncrementContext::IAP);
    EXPECT_THAT(m_errors, ElementsAre("Failed to find a skin with ID 4 for weapon ID 1",
                                      "Failed to find a skin with ID 3 for weapon ID 2"));
}

TEST_F(PrizeTest, OnlyShowsMostKinds)
{
    const PlayerProfile& profile = MakeProfile();
    const auto before = Everything(profile);
    // The loop runs over the numbers of the enumeration up to Max, so a kind added before it is
    // tested at once. The four left out are those that do write to the profile.
    for (int type = 0; type <= static_cast<int>(PrizeType::Max); ++type)
        if (const auto kind = static_cast<PrizeType>(type); kind != PrizeType::PremiumCurrency &&
                                                            kind != PrizeType::Companion && kind != PrizeType::Weapon &&
                                                            kind != PrizeType::WeaponSkin)
            MakePrize(kind, 3, 0).AddToProfile(IncrementContext::IAP);
    EXPECT_EQ(Everything(profile), before);
}

TEST_F(PrizeTest, TravelsAsJson)
{
    // Each prize starts as type 6, quantity 1, data -1 and class 2. A field missing from the JSON
    // becomes 0, but a type or class outside its enumeration keeps what the prize had. Halves go
    // to the even number, so 2.5 gives 2 and 3.5 gives 4. A number in quotes or one too large for
    // an int gives 0.
    const struct
    {
        std::string_view json;
        std::string_view expected; // type, quantity, data and class
    } cases[] = {
        {R"({"Type": 21, "Quantity": 2, "PrizeData": 7, "WeaponClass": 3})", "21 2 7 3"},
        {R"({"Type": 30, "Quantity": 5})", "6 5 0 0"},                      // no such type: it keeps its own
        {R"({"Type": -1, "WeaponClass": -4, "Quantity": "9"})", "6 0 0 2"}, // nor these
        {R"({"WeaponClass": 11, "Quantity": 2.5})", "0 2 0 2"},
        {R"({"Quantity": 3.5, "PrizeData": 1.0e30})", "0 4 0 0"},
    };
    for (const auto& test : cases)
    {
        Prize prize = MakePrize(PrizeType::WeaponPart, 1);
        prize.m_weaponClass = WeaponClass::PISTOL;
        prize.Load(*Brenzo::Core::JSON::Deserialise(test.json).As<Brenzo::Core::JsonMap>());
        std::string loaded;
        for (const auto& [key, value] : prize.ToDictionary())
            loaded += (loaded.empty() ? "" : " ") + value.ToString();
        EXPECT_EQ(loaded, test.expected) << test.json;
    }
}

TEST_F(PrizeTest, IsKnownToAnalyticsAndCrates)
{
    MakeProfile();
    // The name comes from the type for currency, from m_id for a companion, hence Rusty and not
    // Rex, and from the weapon for its parts. The quantity follows. A blueprint has no such name
    // and gives an empty text.
    EXPECT_EQ(MakePrize(PrizeType::PremiumCurrency, 50).GetTrackingID(), "PremiumCurrency_50");
    EXPECT_EQ(MakePrize(PrizeType::CompanionPart, 2, 0).GetTrackingID(), "Rusty_2");
    EXPECT_EQ(MakePrize(PrizeType::WeaponPart, 3, 6).GetTrackingID(), "Pistol_3");
    EXPECT_EQ(MakePrize(PrizeType::Blueprint, 3, 6).GetTrackingID(), "");

    Prize prize = MakePrize(PrizeType::WeaponPart, 1);
    // For weapon parts the crate item is the prize's minimum rarity.
    prize.m_minimumWeaponRarity = GachaItem::WEAPON_PART_RARE;
    EXPECT_EQ(prize.GetGachaItem(), GachaItem::WEAPON_PART_RARE);
    // Ammunition is part of the prize's type, so setting it turns a weapon part into an ammunition
    // prize. A kind that is not given leaves the type as it was.
    prize.SetAmmoType(AmmoType::CRITICAL); // is never given
    EXPECT_EQ(prize.m_type, PrizeType::WeaponPart);
    prize.SetAmmoType(AmmoType::FASTER_RELOAD);
    EXPECT_EQ(prize.m_type, PrizeType::AmmoFasterReload);
    EXPECT_EQ(prize.GetGachaItem(), GachaItem::SPECIAL_AMMO);
    EXPECT_EQ(MakePrize(PrizeType::AmmoCritical, 1).GetGachaItem(), GachaItem::NOTHING);
}

TEST_F(PrizeTest, ChoosesAWeaponForParts)
{
    const PlayerProfile& profile = MakeProfile();
    // The second number of a draw is the count of candidates, for the upper bound is exclusive.
    // All five rifles stand in the first draw. With rifle 1 excluded and others of low priority
    // three remain, even when the low priorities name all that are left. In the last case the
    // class has no unlocked weapon, so the four rifles that are not excluded take its place.
    const struct
    {
        WeaponClass weaponClass;
        GachaItem rarity;
        int excluded;
        std::vector<int> lowPriority;
        std::string_view draw; // one of so many
        int chosen;            // with the smallest number drawn
    } cases[] = {
        {WeaponClass::ASSAULT_RIFLE, GachaItem::WEAPON_PART_ANY, -1, {}, "int 0 5", 1},
        {WeaponClass::ASSAULT_RIFLE, GachaItem::WEAPON_PART_ANY, 1, {2, 3, 4}, "int 0 3", 3},
        {WeaponClass::ASSAULT_RIFLE, GachaItem::WEAPON_PART_COMMON, 1, {2, 3, 4, 5}, "int 0 3", 5},
        {WeaponClass::PISTOL, GachaItem::WEAPON_PART_RARE, 2, {}, "int 0 4", 1}, // its only one is locked
    };
    for (const auto& test : cases)
    {
        Prize prize = MakePrize(PrizeType::WeaponPart, 1);
        prize.m_weaponClass = test.weaponClass;
        prize.m_minimumWeaponRarity = test.rarity;
        // No numbers are given, so each draw yields its lower bound, and TakeDraws tells
        // afterwards what was asked for.
        ScriptedRandom random;
        EXPECT_EQ(prize.ChooseWeaponPartIndex(profile, test.excluded, test.lowPriority), test.chosen);
        EXPECT_THAT(random.TakeDraws(), ElementsAre(test.draw)) << &test - cases;
    }
}

TEST_F(PrizeTest, ComesInRewards)
{
    MakeProfile();
    RewardDefinition reward;
    for (const int quantity : {20, 5})
        reward.m_prizes.push_back(std::make_shared<Prize>(MakePrize(PrizeType::PremiumCurrency, quantity)));
    // The text joins the tracking names of the prizes in their order.
    EXPECT_EQ(reward.GetPrizeAsString(), "PremiumCurrency_20, PremiumCurrency_5");
    // Both prizes are paid out, 20 and 5 on top of the 100 at the start. The unknown reward in the
    // next call is ignored and adds nothing.
    m_game->RewardsManager->ProcessReward(&reward, IncrementContext::IAP);
    m_game->RewardsManager->ProcessReward("Unknown");
    EXPECT_EQ(m_game->CurrencyHandler->Get(CurrencyType::Premium), 125);
}

} // namespace
