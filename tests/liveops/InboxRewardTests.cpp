/*
 * Feeds JSON messages to InboxRewards::Read and compares the prizes it makes, written out as text,
 * with a table of cases.
 */
#include "core/json/JSON.h"
#include "liveops/inbox/InboxRewards.h"
#include "support/GameFixture.h"
#include "weapons/WeaponLevelDefinition.h"

#include <gmock/gmock.h>

using testing::ElementsAreArray;

namespace
{

class InboxRewardTest : public GameTest
{
protected:
    /// "Type data quantity" for each.
    static std::vector<std::string> Rewards(const std::string& message)
    {
        const auto data = Brenzo::Core::JSON::Deserialise(message);
        std::vector<std::string> rewards;
        for (const auto& prize : InboxRewards::Read(*data.As<Brenzo::Core::JsonMap>(), "a message"))
            rewards.push_back(base::Format("{0} {1} {2}", prize->m_type, prize->m_prizeData, prize->m_quantity));
        return rewards;
    }
};

TEST_F(InboxRewardTest, AMessageGivesWhatItNamesAndThisGameKnows)
{
    AddWeapon("Shotgun", R"({"m_weaponIndex": 13, "m_weaponLevels": [{}, {}, {}]})");
    MakeProfile();
    // Amounts in a list add up, 50 and 25 to 75, and a sum too large for an int stops at
    // 2147483647. A weapon of three levels limits 99 to 3 when named as a reward item, but to 2 in
    // a list of weapons. The unknown weapon 99 is left out, and 13 named twice gives one prize. An
    // unreadable first item does not keep the second from being read, but an item 3 without an
    // item 2 gives nothing.
    const struct
    {
        const char* message;
        std::vector<std::string> rewards;
    } cases[] = {
        {R"({"RewardItem1": "PremiumCurrency", "RewardAmount1": "50, 25"})", {"PremiumCurrency -1 75"}},
        {R"({"RewardItem1": "PremiumCurrency", "RewardAmount1": "2000000000,2000000000"})",
         {"PremiumCurrency -1 2147483647"}},
        {R"({"RewardItem1": "Weapon", "RewardDetail1": 13, "RewardAmount1": 99})", {"Weapon 13 3"}},
        {R"({"Weapons": "13,99", "WeaponLevels": "99,1"})", {"Weapon 13 2"}},
        {R"({"Weapons": "13,13", "WeaponLevels": 1})", {"Weapon 13 1"}},
        {R"({"RewardItem1": "Weapon", "RewardDetail1": "x", "RewardAmount1": 1, "RewardItem2": "AmmoPiercing",
             "RewardDetail2": 3, "RewardAmount2": 5})",
         {"AmmoPiercing -1 5"}},
        {R"({"RewardItem1": "None", "RewardAmount1": 1, "RewardItem3": "PremiumCurrency", "RewardAmount3": 1})", {}},
        {R"({"WeaponSkin": "13,4"})", {}}, // there is none
    };
    // The message is printed on failure, as the cases have no names.
    for (const auto& [message, rewards] : cases)
        EXPECT_THAT(Rewards(message), ElementsAreArray(rewards)) << message;
}

} // namespace
