#pragma once

#include "engine/device/Memory.h"
#include "engine/log/Log.h"
#include "support/SteppedGame.h"

#include <string>
#include <utility>
#include <vector>

/// A game that goes on for hours. Of its log it keeps only the complaints.
class LongGame : public SteppedGame
{
public:
    explicit LongGame(const SteppedGameSettings& settings) : SteppedGame(settings) {}
    ~LongGame() { engine::Log::RemoveListener(m_complaintListener); }

    /// Since the last call.
    std::vector<std::string> TakeComplaints()
    {
        m_errors.clear();
        m_lines.clear();
        return std::exchange(m_complaints, {});
    }

private:
    std::vector<std::string> m_complaints;
    const int m_complaintListener =
        engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            if (line.type >= engine::LogType::Warning)
                m_complaints.push_back(line.text);
        });
};

/// In use, in megabytes.
inline double MemoryInUse()
{
    return static_cast<double>(engine::MemoryUse::Now().allocated) / 1e6;
}
