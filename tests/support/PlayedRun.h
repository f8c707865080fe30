#pragma once

#include "engine/objects/Objects.h"
#include "support/StartedRun.h"
#include "ui/hud/RetryPopup.h"

/// Whole runs, played by input alone.
class PlayedRunTest : public StartedRunTest
{
protected:
    enum class End
    {
        Won,
        Died,
        Stuck,
    };
    static constexpr int LongestRun = 15'000; // frames: five minutes

    PlayedRunTest() { StartMenus(); }
    ~PlayedRunTest() override { engine::Log::RemoveListener(m_warningListener); }

    /// To the results, or to the question whether to try again.
    template <typename Play>
    End PlayToTheEnd(Play play)
    {
        for (int frame = 0; frame < LongestRun; ++frame)
        {
            if (!World())
                return End::Won;
            if (engine::FindComponent<RetryPopup>())
                return End::Died;
            play();
            Step();
        }
        return End::Stuck;
    }

private:
    /// A normal run has nothing to warn of either.
    const int m_warningListener =
        engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            if (line.type == engine::LogType::Warning)
                m_errors.push_back(line.text);
        });
};
