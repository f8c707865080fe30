#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

enum class LogType : uint8_t
{
    Plain,
    Warning,
    Error,
    Exception, // an error that reached the barrier
};

struct LogLine
{
    LogType type = LogType::Plain;
    std::string text;
    std::vector<void*> callers; // innermost first

    /// The callers by name, one a line.
    std::string Stack() const;
};

/// The engine's log. Lines come from any thread; they go to standard error and to listeners.
class Log
{
public:
    static void Write(LogType type, std::string_view text);
    static void Plain(std::string_view text) { Write(LogType::Plain, text); }
    static void Warning(std::string_view text) { Write(LogType::Warning, text); }
    static void Error(std::string_view text) { Write(LogType::Error, text); }
    /// The exception being handled, with where it happened. For catch blocks.
    static void CurrentException(std::string_view where);

    enum class Thread
    {
        Any,  // called at once on the thread that wrote the line
        Main, // called in the next frame's first step, or at once when the main thread wrote it
    };
    using Listener = std::function<void(const LogLine&)>;
    static int AddListener(Thread thread, Listener listener);
    static void RemoveListener(int id);

    /// Plain lines and warnings also go to standard error unless told otherwise; errors always do.
    static void SetEcho(bool echo);

private:
    friend class Engine;
    static void DeliverToMainThread();
};

} // namespace engine
