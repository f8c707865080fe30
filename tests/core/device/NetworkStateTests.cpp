/*
 * Forces the device's reachability, lets frames pass and checks which state comes out and how
 * often a change is announced. The forced value is shared, so the fixture takes it back at the
 * end. A second path leaves the device alone and sends a text message straight to the scene
 * object.
 */
#include "core/device/NetworkState.h"
#include "engine/Probe.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"

namespace Brenzo::Core
{

using Status = NetworkState::Status;
using engine::Device;
using engine::Reachability;

class NetworkStateTest : public engine::test::EngineTest
{
protected:
    ~NetworkStateTest() override { Device::SetInternet(std::nullopt); }
    void Pass(Reachability reachability)
    {
        Device::SetInternet(reachability);
        // Two seconds of frames, time enough for the change to be noticed.
        Step(10, 0.2f);
    }
};

TEST_F(NetworkStateTest, TellsOfEachChangeOnce)
{
    Device::SetInternet(Reachability::Local);
    EXPECT_EQ(NetworkState::CurrentState(), Status::Online);
    std::vector<Status> heard;
    // The state was read before this, so Online is the starting point and is not heard as a
    // change.
    const auto subscription = NetworkState::NetworkStateChanged().Add([&](Status status) { heard.push_back(status); });

    engine::Time::SetScale(0.0f); // the menu of a paused run must hear of it too
    Pass(Reachability::None);
    Pass(Reachability::None);
    EXPECT_EQ(NetworkState::CurrentState(), Status::Offline);
    Pass(Reachability::Mobile);
    Pass(Reachability::Local);
    // Four passes give two events: the repeated None and the move from Mobile to Local change
    // nothing.
    EXPECT_EQ(heard, (std::vector{Status::Offline, Status::Online}));
}

TEST_F(NetworkStateTest, TakesOnlyAYesForOnline)
{
    Device::SetInternet(Reachability::None);
    EXPECT_EQ(NetworkState::CurrentState(), Status::Offline);
    // The expected states alternate, starting from Offline, so a message that was ignored would
    // show.
    for (const auto& [text, expected] :
         {std::pair("True", Status::Online), {"yes", Status::Offline}, {"true", Status::Online}, {"", Status::Offline}})
    {
        engine::Send(*engine::FindByName("NetworkState"), "OnNetworkConnectivityChanged", text);
        EXPECT_EQ(NetworkState::CurrentState(), expected) << text;
    }
}

} // namespace Brenzo::Core
