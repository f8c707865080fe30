#include "online/OnlineGame.h"

#include "text/Localisation.h"

#include <cstdlib>
#include <fstream>

using namespace testing;

namespace
{

/// The backend has other texts than those that shipped.
class PayloadTest : public OnlineGameTest
{
protected:
    PayloadTest()
    {
        namespace fs = std::filesystem;
        const fs::path assets = m_folder / "assets", packed = m_folder / "packed";
        fs::create_directories(assets / "texts");
        std::ofstream(assets / "texts" / "English.asset.json")
            << R"({"type": "StringTableDiff", "Language": "English", "DifEntries": [{"Key": "GENERAL_CANCEL", "Value": "Never mind"}]})";
        const std::string packer = (BuildRoot() / "tools" / "packer").string();
        const std::string command = packer + " '" + assets.string() + "' '" + packed.string() + "' '" +
                                    (m_folder / "cache").string() + "' '" + SourceRoot().string() + "'";
        EXPECT_EQ(std::system(command.c_str()), 0);
        m_backend.bundles = m_folder / "bundles";
        fs::create_directories(m_backend.bundles);
        fs::copy(packed / "AssetBundles" / "texts", m_backend.bundles / "Localisation.bundle");

        fs::copy(m_backend.live, m_folder / "live", fs::copy_options::recursive);
        m_backend.live = m_folder / "live";
        std::ofstream(m_backend.live / "config.json")
            << R"({"minimum_version": "0", "banned_users": [], "resources": {"Localisation": {"Version": "2"}}})";
        StartServer();
    }
    ~PayloadTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    void ChangePhase()
    {
        EnterRun("Level01");
        LeaveRun();
    }
};

TEST_F(PayloadTest, NewTextsApplyAtTheNextPhaseAndStay)
{
    StartOnline();
    Step(20);
    ChangePhase();
    EXPECT_EQ(Localisation::Translate("GENERAL_CANCEL"), "Never mind");

    const std::string before = m_server->Address();
    Restart([&] { StartServer(); });
    Step(20);
    ChangePhase();
    EXPECT_EQ(Localisation::Translate("GENERAL_CANCEL"), "Never mind") << before << " has moved";

    Restart([&] { engine::Device::SetInternet(engine::Reachability::None); });
    Step(20);
    ChangePhase();
    EXPECT_EQ(Localisation::Translate("GENERAL_CANCEL"), "Never mind") << "offline";
}

} // namespace
