/*
 * Gathers log lines into three bounded lists, one for each severity. OnCreate sets up the shared
 * store and a listener that fills it from any thread, and OnDestroy removes the listener. Reading
 * and clearing take the same mutex as writing, and both need OnCreate to have run, since the store
 * doesn't exist before.
 */
#include "telemetry/log/BrenzoLog.h"

#include "engine/types/TypeBuilder.h"

#include <mutex>

struct BrenzoLog::Captured
{
    std::mutex mutex;
    BrenzoLogMessageSet messages;

    void Add(const engine::LogLine& line, BrenzoLogMessageSet::Messages& list, int capacity)
    {
        const std::lock_guard lock(mutex);
        // Makes room by dropping the oldest: a full list of 128 loses one and is back at 128. The
        // check for an empty list ends the loop when the capacity is 0.
        while (!list.empty() && static_cast<int>(list.size()) >= capacity)
            list.pop_front();
        // The message gets its number under the lock, so numbers rise within a list.
        list.push_back(std::make_shared<BrenzoLogMessage>(line, DebugLogCategories::Krell));
    }
};

BrenzoLog::BrenzoLog() = default;
BrenzoLog::~BrenzoLog() = default;

void BrenzoLog::Describe(engine::TypeBuilder<BrenzoLog>& type)
{
    type.Field("m_logCapacity", &BrenzoLog::m_logCapacity)
        .Field("m_warningCapacity", &BrenzoLog::m_warningCapacity)
        .Field("m_errorCapacity", &BrenzoLog::m_errorCapacity);
}

void BrenzoLog::OnCreate()
{
    m_captured = std::make_shared<Captured>();
    // Holds the store itself and not the component, so a late line still finds it alive. The
    // capacities are copied, so changing them afterwards has no effect on this listener.
    m_listener = engine::Log::AddListener(engine::Log::Thread::Any,
                                          [captured = m_captured, logs = m_logCapacity, warnings = m_warningCapacity,
                                           errors = m_errorCapacity](const engine::LogLine& line) {
                                              BrenzoLogMessageSet& messages = captured->messages;
                                              if (line.type == engine::LogType::Plain)
                                                  captured->Add(line, messages.LogMessages, logs);
                                              else if (line.type == engine::LogType::Warning)
                                                  captured->Add(line, messages.WarningMessages, warnings);
                                              else
                                                  captured->Add(line, messages.ErrorMessages, errors);
                                          });
}

void BrenzoLog::OnDestroy()
{
    engine::Log::RemoveListener(m_listener);
}

BrenzoLogMessageSet BrenzoLog::Messages() const
{
    // Only pointers are copied under the lock, so writers wait briefly.
    const std::lock_guard lock(m_captured->mutex);
    return m_captured->messages;
}

void BrenzoLog::ClearMessages()
{
    const std::lock_guard lock(m_captured->mutex);
    m_captured->messages = {};
}
