#pragma once

#include <string>

namespace platform
{

/// Calls a named method on the object of that name in the next frame, should it still be there: the system's answers
/// never come while it is being asked.
void SendMessage(const std::string& receiver, const std::string& method, const std::string& text = {});

} // namespace platform
