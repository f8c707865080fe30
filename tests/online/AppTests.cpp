#include "support/GameFixture.h"

#include "core/device/FakePhone.h"
#include "online/CustomerSupport.h"
#include "online/OnlineServiceManager.h"
#include "online/RemoteKeyValueConfig.h"
#include "online/RemoteSwitches.h"
#include "utils/apps/AppVersion.h"
#include "utils/apps/OtherApps.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

class App : public GameTest
{
protected:
    void SignIn(int64_t number)
    {
        m_game->OnlineServiceManager = AddPart<OnlineServiceManager>("Online");
        const auto user = std::make_shared<Brenzo::Orbalt::User>("guid", "17", "secret");
        user->OrbaltID = number;
        m_game->OnlineServiceManager->SetUser(user);
        m_game->OnlineServiceManager->SetReady(true);
    }

    Brenzo::Core::FakePhone m_phone;
};

TEST_F(App, ComparesVersionsNumberByNumber)
{
    const struct
    {
        const char* version;
        const char* other;
        int order;
    } cases[] = {{"2", "1.9", 1},        {"2", "2.0.1", -1},    {"1.2", "1.2.0", -1},
                 {"1.10", "1.9.9.9", 1}, {"1.4.2", "1.4.2", 0}, {"3", "3.0", 0}};
    for (const auto& test : cases)
        EXPECT_EQ(Utils::VersionCompare(test.version, test.other), test.order) << test.version << " " << test.other;
    for (const char* wrong : {"", "12", "1.", "1..2", "1.-2", "1.2.3.4.5", "1.x"})
        EXPECT_THROW(Utils::VersionCompare(wrong, "1.0"), base::FormatError) << wrong;

    m_phone.m_facts.bundleVersion = "1.4.2";
    EXPECT_TRUE(Utils::IsAppVersionEqual("1.4.7"));
    EXPECT_FALSE(Utils::IsAppVersionEqual("1.5.2"));
    EXPECT_TRUE(Utils::IsAppVersionHigherOrEqual(""));
    EXPECT_FALSE(Utils::IsAppVersionHigherOrEqual("1.4.3"));
}

TEST_F(App, KnowsWhichAppsShowItsPages)
{
    m_phone.m_apps["com.facebook.katana"] = {.versionCode = 3002849};
    EXPECT_TRUE(Utils::IsAppInstalled("com.facebook.katana", true));
    EXPECT_FALSE(Utils::IsFacebookInstalled()) << "too old for the link";
    m_phone.m_apps["com.facebook.katana"] = {.versionCode = 3002850, .enabled = false};
    EXPECT_FALSE(Utils::IsFacebookInstalled()) << "switched off";
    m_phone.m_apps["com.facebook.katana"] = {.versionCode = 3002850};
    EXPECT_TRUE(Utils::IsFacebookInstalled());
}

TEST_F(App, FollowsTheSwitchesOfTheBackend)
{
    EXPECT_EQ(Utils::GetConfigValue("Shop"), "");
    m_game->RemoteKeyValueConfig = AddPart<RemoteKeyValueConfig>("Config");
    EXPECT_EQ(Utils::GetConfigValue("Shop"), std::nullopt);
    for (const auto& [value, enabled] :
         {std::pair("01", true), {"1", true}, {"true", false}, {"2", false}, {"", false}})
    {
        m_game->RemoteKeyValueConfig->SetKeyValues({{"Shop", value}});
        EXPECT_EQ(Utils::GetConfigValueEnabled("Shop"), enabled) << value;
    }
}

TEST_F(App, SplitsPlayersIntoTestSegments)
{
    m_game->RemoteKeyValueConfig = AddPart<RemoteKeyValueConfig>("Config");
    const auto segments = [&](const char* percent) {
        m_game->RemoteKeyValueConfig->SetKeyValues({{"Test", percent}});
        return std::pair(Utils::GetABTestSegment("Test", false), Utils::GetABTestSegment("Test", true));
    };
    EXPECT_EQ(segments("30"), std::pair(true, false)) << "without a number";
    SignIn(1229);
    EXPECT_EQ(segments("30"), std::pair(true, false));
    EXPECT_EQ(segments("29"), std::pair(false, false));
    EXPECT_EQ(segments("71"), std::pair(true, true));
    EXPECT_EQ(segments("0"), std::pair(false, false));
    EXPECT_EQ(segments("all"), std::pair(false, false));
    EXPECT_FALSE(Utils::GetABTestSegment("Unknown", true));
}

TEST_F(App, TellsSupportWhoAsksButNotTheirSecret)
{
    EXPECT_THAT(Utils::GetCustomerSupportURL(17), EndsWith("&advertisingid="));
    SignIn(17);
    EXPECT_THAT(Utils::GetCustomerSupportURL(17),
                EndsWith("&type=guid&hashedid=2bb80d537b1da3e38bd30361aa855686bde0eacd7162fef6a25fe97bf527a25b"));
}

} // namespace
