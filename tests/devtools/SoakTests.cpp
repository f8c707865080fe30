/*
 * Pins down how soak samples are rated, stored as JSON and shown as HTML. Memory ratings depend on
 * the device's memory, which the fixture lets a test replace and afterwards restores. The same
 * ratings then pick the colours of the table cells and of the bars for a whole run, so a moved
 * limit shows up in the page test too.
 */
#include "devtools/soak/RunSample.h"
#include "engine/device/Device.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using SoakState = SoakManager::SoakState;

namespace
{

/// What a soak writes on a device with so many megabytes.
class SoakTest : public testing::Test
{
protected:
    static void SetMemory(int megabytes)
    {
        // Starts from the current facts, so that only the memory differs.
        engine::Device::Facts facts = engine::Device::Get();
        facts.memoryMegabytes = megabytes;
        engine::Device::Set(facts);
    }
    ~SoakTest() override { engine::Device::Set(m_device); }

private:
    // Read when the fixture is built, before a test can call SetMemory, so the destructor restores
    // the real values.
    engine::Device::Facts m_device = engine::Device::Get();
};

TimeSample SampleWith(float fps, int64_t mb = 300)
{
    // In order: distance, megabytes, megabytes per second, average frame rate, state and target
    // frame rate, as the JSON below confirms.
    return {1234.5, mb, 10.25, fps, SoakState::InGame, 30};
}

} // namespace

TEST_F(SoakTest, MemoryIsJudgedByWhatTheDeviceLeaves)
{
    const auto ceilingWith = [](int megabytes) {
        SetMemory(megabytes);
        return SoakManager::CalcMemoryCeiling();
    };
    // The ceiling is the largest power of two strictly below the device's memory: 1024 gives 512,
    // while 1025 already gives 1024.
    EXPECT_EQ(ceilingWith(1024), 512);
    EXPECT_EQ(ceilingWith(1025), 1024);
    EXPECT_EQ(ceilingWith(2048), 1024);
    EXPECT_EQ(ceilingWith(3000), 2048);

    // The last call left the device at 3000 MB, so the ceiling is 2048 here. Good ends 200 below
    // it, at 1848, and Bad begins 100 below it, at 1948.
    EXPECT_EQ(TimeSample::GetMemoryRating(1847.9f), SampleRating::Good);
    EXPECT_EQ(TimeSample::GetMemoryRating(1848), SampleRating::Ok);
    EXPECT_EQ(TimeSample::GetMemoryRating(1948), SampleRating::Bad);
}

TEST_F(SoakTest, RatesChangeExactlyAtTheirLimits)
{
    // The limits are shares of the target and belong to the better rating: 25.5 is 85% of 30, and
    // 21 is 70%.
    EXPECT_EQ(TimeSample::GetFpsRating(25.5f, 30), SampleRating::Good);
    EXPECT_EQ(TimeSample::GetFpsRating(21.0f, 30), SampleRating::Ok);
    EXPECT_EQ(TimeSample::GetFpsRating(20.9f, 30), SampleRating::Bad);
    // Here lower is better: 10 is still Good, but 20 is already Bad.
    EXPECT_EQ(TimeSample::GetMemoryAllocationRating(10), SampleRating::Good);
    EXPECT_EQ(TimeSample::GetMemoryAllocationRating(19.99), SampleRating::Ok);
    EXPECT_EQ(TimeSample::GetMemoryAllocationRating(20), SampleRating::Bad);
}

TEST_F(SoakTest, RecordsComeBackAndDamagedValuesAreZero)
{
    const std::string json = SampleWith(29.9f).ToJson();
    // Numbers are written as quoted text, and the state as its number.
    EXPECT_EQ(json, R"({ "m_distance" : "1234.5", "m_mb" : "300", "m_mbs" : "10.25", "m_avgFps" : "29.9", )"
                    R"("m_state" : "4", "m_targetFps" : "30"})");
    EXPECT_EQ(TimeSample(json).ToJson(), json);

    // Three kinds of damage: a number without quotes, text that is no number, and a missing state,
    // which reads as PreBoot. The intact target is still read.
    const TimeSample damaged(R"({"m_mb": 300, "m_avgFps": "fast", "m_targetFps": "30"})");
    EXPECT_EQ(damaged.Mb(), 0) << "a number is no text";
    EXPECT_EQ(damaged.AvgFps(), 0);
    EXPECT_EQ(damaged.TargetFps(), 30);
    EXPECT_EQ(damaged.State(), SoakState::PreBoot);
}

TEST_F(SoakTest, PagesShowEachSampleInTheColourOfItsRating)
{
    // 4096 MB gives a ceiling of 2048, so 1900 falls between 1848 and 1948. With 25 of 30 frames
    // and 10.25 MB/s all three ratings are Ok, hence orange; the distance has no rating.
    SetMemory(4096);
    EXPECT_EQ(SampleWith(25, 1900).ToHtml(),
              "<td style = \"padding: 4px 4px\"><font color = \"orange\"> 25.00 </font></td>\n"
              "<td style = \"padding: 4px 4px\"><font color = \"orange\"> 1900.00 </font>mb</td>\n"
              "<td style = \"padding: 4px 4px\"><font color = \"orange\"> 10.25 </font>mb/s</td>\n"
              "<td style = \"padding: 4px 4px\">1234.50 feet</td>\n");

    // Against a target of 30 these are Bad, Good, Ok and Good, in that order.
    const RunSample run({SampleWith(10), SampleWith(30), SampleWith(24), SampleWith(60)}, "Level01");
    const std::string cell = "<td width = \"12500\">\n<div style = \"background-color: ";
    const std::string good = cell + "#0f0 ; padding: 20px 0px; border: 0px solid green;\"> </div>\n</td>\n";
    const std::string ok = cell + "#fa0 ; padding: 20px 0px; border: 0px solid orange;\"> </div>\n</td>\n";
    const std::string bad = cell + "#f00 ; padding: 20px 0px; border: 0px solid red;\"> </div>\n</td>\n";
    // The proportion bar sorts its cells from good to bad, while the frame drop bar keeps the
    // order of the samples.
    EXPECT_EQ(run.GetOverallFpsRatingBar(),
              "<h3>FPS Proportion good/ok/bad</h3>\n"
              "<div><table cellspacing=\"0\" align = \"left\" height = 40 style = \"border-spacing: 0; \"><tr>\n" +
                  good + good + ok + bad + "</tr ></table></div>\n");
    EXPECT_THAT(run.GetFrameDropRatingBar(), testing::HasSubstr("<tr>\n" + bad + good + ok + good + "</tr >"));
    EXPECT_THAT(run.GetMemoryRatingBar(), testing::HasSubstr("<tr>\n" + good + good + good + good + "</tr >"));

    // The false stands for a soak that did not get through its levels.
    EXPECT_EQ(RunData({run}, false, QualitySetting::High).GetSummary(),
              "Soak did not complete all levels, used High graphics setting");
}
