/*
 * Checks which weapons the endgame mode picks, at what level it lends them and what its crates
 * give next. The fixture starts the menus and takes every weapon from the profile, so a test first
 * says what the player owns, then sets a selection mode and calls InitWeapons or PlayMode. Those
 * fill m_selectedWeapons, from which the crates draw afterwards. Tests write straight to the
 * members of the one manager instance. The last test needs no game and covers the text form of a
 * remembered day.
 */
#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/maths/Random.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/DailyModeDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"

#include <gmock/gmock.h>

#include <set>

using namespace testing;

namespace
{

using Endgame = CompetitiveEndgameModeManager;
using Mode = Endgame::WeaponSelectionMode;

class EndgameTest : public StartedGameTest
{
protected:
    EndgameTest()
    {
        StartMenus();
        Profile().SetValue(ProfileKeys::ZQ1EDaily, true);
        // Whatever the profile starts with would count as owned, so all are set to Locked and only
        // Own gives some back.
        for (const auto& weapon : Utils::GetWeaponList())
            Profile().SetValue(ProfileKeys::WeaponLevel(weapon->m_weaponIndex), Locked);
        Manager().m_selectedCompanions.clear();
    }
    static Endgame& Manager() { return *Endgame::Instance(); }
    // Calls add up, since weapons not named keep their level. A name must exist, as its definition
    // is used unchecked.
    static void Own(std::initializer_list<std::pair<const char*, int>> weapons)
    {
        for (const auto& [name, level] : weapons)
            Profile().SetValue(ProfileKeys::WeaponLevel(Utils::GetWeaponDefinitionFromName(name)->m_weaponIndex),
                               level);
    }
    // Also sets weapons owned before to level 1, even if they were higher.
    static void OwnAll()
    {
        for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
            Own({{weapon->Name().c_str(), 1}});
    }
    static std::vector<std::string> Chosen()
    {
        std::vector<std::string> names;
        for (const auto& weapon : Manager().m_selectedWeapons)
            names.push_back(weapon->Name());
        return names;
    }

private:
    static constexpr int Locked = -2;
};

} // namespace

// The three owned weapons take the first three of five places, in whatever order, and two are
// lent. Of the levels 2, 1 and 3 the lowest is 1, so the lent one at place 4 gets 1, while -1 for
// an owned one means no override.
TEST_F(EndgameTest, LendsWhatThePlayerLacksAtTheLevelOfTheirWeakest)
{
    Own({{"Pistol01", 2}, {"Shotgun01", 1}, {"SMG01", 3}});
    EXPECT_TRUE(Manager().IsBorrowing());
    Manager().m_weaponSelectMode = Mode::Random;
    const engine::Random::State before = engine::Random::GetState();
    Manager().InitWeapons();
    EXPECT_EQ(engine::Random::GetState(), before) << "nothing else in the game is decided by this";
    const std::vector<std::string> chosen = Chosen();
    ASSERT_EQ(chosen.size(), 5u);
    EXPECT_THAT(std::vector(chosen.begin(), chosen.begin() + 3),
                UnorderedElementsAre("Pistol01", "Shotgun01", "SMG01"));
    EXPECT_EQ(Manager().GetWeaponLevelOverride(*Manager().m_selectedWeapons[4]), 1);
    EXPECT_EQ(Manager().GetWeaponLevelOverride(*Manager().m_selectedWeapons[0]), -1);
    Manager().InitWeapons();
    EXPECT_EQ(Chosen(), chosen) << "by the same seed";
    // Kept by reference, as the next InitWeapons may put another weapon at place 4.
    const engine::Ref<WeaponDefinition> lent = Manager().m_selectedWeapons[4];
    OwnAll();
    Manager().InitWeapons();
    EXPECT_EQ(Manager().GetWeaponLevelOverride(*lent), -1) << "one's own is as good as one has made it";
}

TEST_F(EndgameTest, TakesOneWeaponOfEachClass)
{
    OwnAll();
    EXPECT_FALSE(Manager().IsBorrowing());
    Manager().m_weaponSelectMode = Mode::BalancedRandom;
    for (int run = 0; run < 20; ++run)
    {
        Manager().PlayMode();
        std::set<WeaponClass> classes;
        for (const auto& weapon : Manager().m_selectedWeapons)
            EXPECT_TRUE(classes.insert(weapon->m_class).second) << weapon->Name();
        EXPECT_FALSE(classes.contains(WeaponClass::MOUNTED));
        EXPECT_GE(classes.size(), 4u) << "nobody may own a bow";
    }
}

TEST_F(EndgameTest, HandsOutEverythingOnceBeforeAnythingComesAgain)
{
    OwnAll();
    Manager().m_weaponSelectMode = Mode::Random;
    Manager().PlayMode();
    // Lives outside the rounds, so that the first crate of a round is compared with the last of
    // the round before.
    std::string last;
    for (int round = 0; round < 4; ++round)
    {
        std::set<std::string> seen;
        // If round 0 ends with E, round 1 can give only A to D; whichever of them comes last waits
        // in round 2, where E is back.
        for (int crate = 0; crate < (round == 0 ? 5 : 4); ++crate) // the last one of before waits
        {
            const std::string name = Manager().GetNextRandomWeaponPath();
            EXPECT_NE(name, last);
            EXPECT_TRUE(seen.insert(last = name).second) << name;
        }
    }
    Manager().m_selectedWeapons.resize(1);
    Manager().InitWeapons();
    Manager().m_selectedWeapons.resize(1);
    EXPECT_EQ(Manager().GetNextRandomWeaponPath(), Manager().GetNextRandomWeaponPath()) << "better than an empty crate";
    Manager().m_selectedWeapons.clear();
    EXPECT_EQ(Manager().GetNextRandomWeaponPath(), "");
}

TEST_F(EndgameTest, LetsWeaponsAndCompanionsTakeTurns)
{
    using enum Endgame::CrateType;
    Manager().m_companionsAsFractionOfWeapons = 1.0f;
    EXPECT_EQ(Manager().GetNextCrateType(), Weapon) << "there is no companion";
    Manager().m_selectedCompanions = {Utils::GetCompanionDefinitionByName("Mongrel")};
    std::vector<Endgame::CrateType> types;
    for (int crate = 0; crate < 4; ++crate)
        types.push_back(Manager().GetNextCrateType());
    EXPECT_THAT(types, ElementsAre(Companion, Weapon, Companion, Weapon));
    // The calls above ended on a weapon, which still counts: with three more that makes four, then
    // a companion breaks the run.
    Manager().m_companionsAsFractionOfWeapons = -1.0f;
    types.clear();
    for (int crate = 0; crate < 6; ++crate)
        types.push_back(Manager().GetNextCrateType());
    EXPECT_THAT(types, ElementsAre(Weapon, Weapon, Weapon, Companion, Weapon, Weapon)) << "four in a row at most";
}

TEST(DailyModeDay, IsRememberedWithItsDate)
{
    using Value = DailyModeDefinition::DayProfileValue;
    const Value day{base::DateTime(2027, 3, 5), 4};
    EXPECT_EQ(day.Serialize(), R"({"Date":"05-03-2027","Index":4})");
    const auto read = Value::Deserialize(day.Serialize());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Date, day.Date);
    EXPECT_EQ(read->Index, 4);
    // A text is refused whole if it is no object, lacks the index or has its date with the year
    // first.
    for (const char* text : {"", "[]", R"({"Date":"05-03-2027"})", R"({"Date":"2027-03-05","Index":4})"})
        EXPECT_FALSE(Value::Deserialize(text)) << text;
}
