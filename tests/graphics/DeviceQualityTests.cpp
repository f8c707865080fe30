/*
 * Feeds made-up hardware facts and screen sizes to the quality classes and checks the scores,
 * starting qualities and picture settings that come out. The facts, the screen and the picture
 * quality are global, so tests set what they need and the fixture puts things back afterwards. The
 * last two tests cover the tables that turn a graphics processor's name or benchmark into a tier.
 */
#include "content/GraphicsDeviceTierData.h"
#include "engine/Probe.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/picture/Picture.h"
#include "engine/picture/PictureQuality.h"
#include "engine/time/Time.h"
#include "graphics/quality/DeviceQualityAndroid.h"
#include "graphics/quality/DeviceQualityPC.h"
#include "graphics/quality/GraphicsDeviceQuality.h"

#include <gmock/gmock.h>

using engine::Device;
using engine::Picture;
using GraphicsDevice = GraphicsDeviceTierData::GraphicsDeviceTier::GraphicsDevice;

namespace
{

class DeviceQualityTest : public engine::test::EngineTest
{
protected:
    ~DeviceQualityTest() override
    {
        Device::Set(m_facts);
        engine::Screen::SetDevice({});
        Picture::Quality() = {};
    }
    static void SetPhone(int cores, int megahertz, int memoryMegabytes, std::string graphics = "Nobody's")
    {
        // Starting from the present facts leaves those that aren't named here as they were.
        Device::Facts facts = Device::Get();
        facts.cores = cores;
        facts.megahertz = megahertz;
        facts.memoryMegabytes = memoryMegabytes;
        facts.graphicsName = std::move(graphics);
        facts.drawsInSoftware = false;
        Device::Set(std::move(facts));
    }

private:
    // Taken while the fixture is built, before a test can change anything, so that the destructor
    // has the first facts to restore.
    const Device::Facts m_facts = Device::Get();
};

GraphicsDevice ByPattern(std::string make, std::string pattern)
{
    GraphicsDevice device;
    device.m_gpuMake = std::move(make);
    device.m_gpuModelRegex = std::move(pattern);
    return device;
}

} // namespace

TEST_F(DeviceQualityTest, APhoneBeginsWithWhatItsHardwareCanDo)
{
    struct Phone
    {
        int cores, megahertz, memory;
        int score;
        QualitySetting quality;
    };
    // A lower score is the better one: 1 gives High, 2 gives Medium, 4 and 5 give Low.
    for (const Phone& phone : {Phone{2, 1800, 2048, 4, QualitySetting::Low},
                               {8, 2200, 4096, 1, QualitySetting::High},
                               {4, 1600, 2560, 2, QualitySetting::Medium},
                               {3, 2000, 1536, 5, QualitySetting::Low}})
    {
        SetPhone(phone.cores, phone.megahertz, phone.memory);
        const DeviceQualityAndroid device;
        EXPECT_EQ(device.GetDeviceScore(), phone.score) << phone.cores << " cores";
        EXPECT_EQ(device.DefaultQualitySetting(), phone.quality) << phone.cores << " cores";
    }
}

TEST_F(DeviceQualityTest, APhoneDrawsASmallerPicture)
{
    engine::Screen::SetDevice({.width = 2560, .height = 1440});
    const DeviceQualityAndroid phone;
    // Half of 2560 by 1440 is 1280 by 720, and High's three quarters are 1920 by 1080. The
    // interface isn't shrunk at Max.
    EXPECT_FLOAT_EQ(phone.GetGameScaleFactor(QualitySetting::Low), 0.5f);
    EXPECT_FLOAT_EQ(phone.GetGameScaleFactor(QualitySetting::High), 0.75f);
    EXPECT_FLOAT_EQ(phone.GetUIScaleFactor(QualitySetting::Max), 1.0f);
}

TEST_F(DeviceQualityTest, ADesktopThatPaintsInSoftwareBeginsLow)
{
    SetPhone(8, 3000, 16000);
    EXPECT_EQ(DeviceQualityPC().DefaultQualitySetting(), QualitySetting::High);
    // Everything but the software flag stays, so the drop from High to Low comes from it alone.
    Device::Facts facts = Device::Get();
    facts.drawsInSoftware = true;
    Device::Set(facts);
    EXPECT_EQ(DeviceQualityPC().DefaultQualitySetting(), QualitySetting::Low);
}

TEST_F(DeviceQualityTest, AQualityIsAppliedAsAWholeAndTold)
{
    DeviceQualityPC device;
    std::vector<QualitySetting> told;
    const auto listening = device.OnQualitySettingChanged.Add(
        [&](DeviceQuality& quality) { told.push_back(quality.CurrentQualitySetting()); });
    device.ApplyQualitySetting(QualitySetting::Medium);
    EXPECT_EQ(engine::QualityLevels::Names().at(engine::QualityLevels::Selected()), "Beautiful");
    EXPECT_EQ(device.QualityFogMode(), DeviceQuality::FogMode::Volumetric);
    EXPECT_EQ(device.QualityDOFMode(), DeviceQuality::DOFMode::Low);
    EXPECT_EQ(device.ShaderLODLevel(), DeviceQuality::ShaderLodLevel::LodMedium);
    EXPECT_TRUE(Picture::Quality().waitsForDisplay);

    // The levels form a ring: Medium goes down to Low, Low wraps round to Max, and Max goes up to
    // Low again.
    device.DecrementQualityLevel();
    device.DecrementQualityLevel();
    device.IncrementQualityLevel();
    using enum QualitySetting;
    EXPECT_THAT(told, testing::ElementsAre(Medium, Low, Max, Low));

    const int lamps = Picture::Quality().lamps;
    device.SetMenuSpecificQuality(true);
    EXPECT_GT(Picture::Quality().lamps, lamps);
    device.SetMenuSpecificQuality(false);
    EXPECT_EQ(Picture::Quality().lamps, lamps);
}

TEST_F(DeviceQualityTest, TheLastTierThatListsAGraphicsProcessorCounts)
{
    const auto score = [](const std::string& name, const GraphicsDeviceTierData& tiers) {
        SetPhone(8, 3000, 4096, name);
        return GraphicsDeviceQuality::GetDeviceScore(tiers);
    };
    GraphicsDeviceTierData tiers;
    tiers.m_deviceTiers = {{1, {GraphicsDevice("Mali-G72 MP3")}},
                           {2, {ByPattern("mali", "g7\\d")}},
                           {3, {ByPattern("Adreno", "[")}}, // not a pattern
                           {4, {GraphicsDevice("Adreno (TM) 640")}},
                           {5, {GraphicsDevice("Unnamed")}}};
    // The full name in tier 1 and the pattern in tier 2 both fit, and the later tier wins. The
    // pattern is in small letters, so case doesn't matter.
    EXPECT_EQ(score("Mali-G72 MP3", tiers), 2);
    // The broken pattern in tier 3 doesn't keep tier 4 from being found.
    EXPECT_EQ(score("Adreno (TM) 640", tiers), 4);
    // Being listed is not enough for this name: it scores 0, not the 5 of its tier.
    EXPECT_EQ(score("Unnamed", tiers), 0);
}

TEST_F(DeviceQualityTest, ABenchmarkPutsDevicesIntoTiers)
{
    GraphicsDeviceTierSettings settings;
    settings.m_thresholdBenchmarkValues = {0, 300, 200, 100};
    settings.m_thresholdScores = {0, 1, 2, 3};
    GraphicsDeviceTierData data;
    // 350 is above 300 and goes to the first tier, 250 and 150 go to the next two, and 50 is below
    // 100 and goes to the last. E has the same value as D but no second word in its name, and
    // isn't listed.
    data.Initialise({{"A 1", "150"}, {"B 1", "250"}, {"C 1", "350"}, {"D 1", "50"}, {"E", "50"}}, 0, 1, settings);
    std::vector<std::string> makes;
    for (const auto& tier : data.m_deviceTiers)
    {
        ASSERT_EQ(tier.m_graphicsDevices.size(), 1u);
        makes.push_back(tier.m_graphicsDevices[0].m_gpuMake);
    }
    EXPECT_THAT(makes, testing::ElementsAre("C", "B", "A", "D"));
}
