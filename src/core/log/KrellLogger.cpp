/*
 * Builds each line from an optional colour tag, the category, an optional time, the message and
 * the closing tag, then hands it to the engine's log at a matching severity. Formatted messages
 * are expanded first and then take the same path. Initialize must come before logging, since the
 * prefix reads what it stores. The enabled levels are not checked here; Log::Write asks CanLog
 * first.
 */
#include "core/log/KrellLogger.h"

#include "base/Format.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"

namespace Brenzo::Core::Logging
{

void KrellLogger::Initialize(std::shared_ptr<const ILogConfig> config)
{
    TLogger::Initialize(std::move(config));
    // Fractions are cut, not rounded: 0.5 gives 127.5, then 127, written as 7F.
    const auto byte = [](float channel) { return static_cast<uint8_t>(static_cast<int32_t>(channel * 255)); };
    const engine::Colour& colour = m_config->RenderColor();
    m_colorString = base::Format("<color=#{0:X2}{1:X2}{2:X2}{3:X2}>", byte(colour.r), byte(colour.g), byte(colour.b),
                                 byte(colour.a));
    m_shouldColourize = s_showColours;
}

void KrellLogger::Log(LogLevel level, std::string_view message)
{
    SharedStringBuilderScope line;
    AppendPrefix(line.Builder());
    line.Builder() += message;
    AppendSuffix(line.Builder());
    Output(level, line.ToString());
}

void KrellLogger::Log(LogLevel level, std::string_view format, std::span<const base::FormatArgument> arguments)
{
    Log(level, base::FormatList(format, arguments));
}

void KrellLogger::AppendPrefix(std::string& line) const
{
    if (m_shouldColourize)
        line += m_colorString;
    line += '[';
    line += m_config->CategoryName();
    line += ']';
    if (m_config->IncludeTimestamp())
    {
        line += '<';
        line += engine::Time::Now().ToString("HH:mm:ss.fff");
        line += '>';
    }
    line += ' ';
}

void KrellLogger::AppendSuffix(std::string& line) const
{
    // Tests the same stored flag as the prefix, so a later ShowColours cannot leave a tag
    // unclosed.
    if (m_shouldColourize)
        line += "</color>";
}

void KrellLogger::Output(LogLevel level, std::string_view compiledMessage)
{
    switch (level)
    {
    case LogLevel::Verbose:
    case LogLevel::Info:
        return engine::Log::Plain(compiledMessage);
    case LogLevel::Warning:
        return engine::Log::Warning(compiledMessage);
    case LogLevel::Error:
    case LogLevel::Exception:
        return engine::Log::Error(compiledMessage);
    // None and combined levels match no single severity and write nothing.
    default:
        return;
    }
}

} // namespace Brenzo::Core::Logging
