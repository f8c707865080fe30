#pragma once

#include <string>
#include <vector>

namespace platform
{

/// A box with a message that waits for the player's answer. Its receiver then hears "OnAlertResponse" with the index of
/// the button as text.
class IAlertViewPlatform
{
public:
    virtual ~IAlertViewPlatform() = default;

    /// With one to three buttons. Replaces what it showed. `displayAlways`: the system must not hold it back or put it
    /// away.
    virtual void Show(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
                      bool displayAlways) = 0;
    virtual bool IsVisible() const = 0;
    virtual void Hide() = 0;
};

} // namespace platform
