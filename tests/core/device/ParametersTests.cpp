/*
 * Reads device facts and the session count through Parameters while a fake phone answers, and
 * checks what is counted, what is asked again and what stands in for missing facts.
 */
#include "core/device/FakePhone.h"
#include "core/storage/SaveFolder.h"
#include "engine/Probe.h"

#include <gtest/gtest.h>

namespace Brenzo::Core
{

class ParametersTest : public engine::test::EngineTest
{
protected:
    // Declared before the phone, so the phone's destructor, which calls Parameters::Forget, runs
    // while the save folder still exists.
    const Storage::SaveFolder m_save;
    FakePhone m_phone;
};

TEST_F(ParametersTest, CountsStartsAndReturns)
{
    EXPECT_EQ(Parameters::SessionCount(), 1);
    m_engine.SetPaused(true);
    EXPECT_EQ(Parameters::SessionCount(), 1);
    m_engine.SetPaused(false);
    EXPECT_EQ(Parameters::SessionCount(), 2);

    Parameters::Forget();
    // The count goes on from 2 instead of starting at 1 again, so it outlives what Forget drops.
    EXPECT_EQ(Parameters::SessionCount(), 3);
}

TEST_F(ParametersTest, AsksAgainAfterAFailure)
{
    m_phone.m_isBroken = true;
    EXPECT_THROW(Parameters::AppVersion(), base::InvalidOperationError);
    // Throws a second time, because the failed read is not kept as an answer.
    EXPECT_THROW(Parameters::AppName(), base::InvalidOperationError);

    m_phone.m_isBroken = false;
    m_phone.m_facts.bundleVersion = "1.4.2";
    m_phone.m_facts.isTablet = true;
    EXPECT_EQ(Parameters::AppVersion(), "1.4.2");
    EXPECT_EQ(Parameters::DeviceType(), "tablet");
    // The two failed reads above did not count as sessions.
    EXPECT_EQ(Parameters::SessionCount(), 1);
}

TEST_F(ParametersTest, OwnsUpToWhatNobodyKnows)
{
    EXPECT_EQ(Parameters::Carrier(), "unknown");
    EXPECT_EQ(Parameters::DeviceType(), "phone");
    EXPECT_EQ(Parameters::AdvertisingID(), "");
    EXPECT_EQ(Parameters::SecurityScore(), 0);
    Parameters::SetSecurityScore(7);
    EXPECT_EQ(Parameters::SecurityScore(), 7);
}

} // namespace Brenzo::Core
