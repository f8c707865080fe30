/*
 * Passes messages on to the engine's log and joins texts into one line.
 */
#include "platform/corvane/CvLog.h"

#include "engine/log/Log.h"

namespace Corvane::Games
{

void CvLog::Log(std::string_view message)
{
    engine::Log::Plain(message);
}

void CvLog::Error(std::string_view message)
{
    engine::Log::Error(message);
}

std::string CvLog::Joined(const std::vector<std::string>& texts)
{
    std::string joined;
    // The separator depends on what is joined so far, so leading empty texts add no comma.
    for (const std::string& text : texts)
        joined += (joined.empty() ? "" : ", ") + text;
    return joined;
}

} // namespace Corvane::Games
