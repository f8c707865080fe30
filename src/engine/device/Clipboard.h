#pragma once

#include <string>

namespace engine
{

/// The system's clipboard. Without a window it is the game's own.
class Clipboard
{
public:
    static void SetText(const std::string& text);
    static std::string GetText();
};

} // namespace engine
