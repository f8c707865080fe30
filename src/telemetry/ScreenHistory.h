#pragma once

#include <string>
#include <string_view>

/// Which screens and popups the player has seen, for developers.
class ScreenHistory
{
public:
    static ScreenHistory& Instance();

    /// Follows the interface from now on. Later calls do nothing.
    void Initialise();
    /// A line for each step.
    const std::string& GetHistory() const { return m_screenHistory; }

private:
    void Add(std::string_view name, std::string_view what);

    bool m_isInitialised = false;
    std::string m_screenHistory;
};
