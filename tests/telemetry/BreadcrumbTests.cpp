/*
 * Checks that a StopwatchLog writes a line with its label and the time that passed while it lived.
 */
#include "telemetry/StopwatchLog.h"

#include "core/log/KrellLog.h"
#include "engine/Probe.h"

#include <gmock/gmock.h>

using engine::Log;
using testing::ElementsAre;
using testing::EndsWith;

namespace
{

class StopwatchTest : public engine::test::EngineTest
{};

TEST_F(StopwatchTest, TellsHowLongItTook)
{
    const int32_t category = Brenzo::Core::Logging::KrellLog::CreateCategory("Stopwatch");
    std::vector<std::string> lines;
    const int listener =
        Log::AddListener(Log::Thread::Any, [&](const engine::LogLine& line) { lines.push_back(line.text); });
    {
        // Six steps of 0.25 seconds make 1.5. The line comes when the block ends, so the listener
        // must stay until after it.
        const StopwatchLog timing(category, "Waking up");
        Step(6, 0.25f);
    }
    Log::RemoveListener(listener);
    EXPECT_THAT(lines, ElementsAre(EndsWith("Waking up took 1.5s")));
}

} // namespace
