#pragma once

#include <string>

namespace platform
{

/// A web page for the player. Its receiver hears "OnWebViewLoaded" or "OnWebViewError", and in the end
/// "OnWebViewClosed".
class IWebViewPlatform
{
public:
    virtual ~IWebViewPlatform() = default;

    virtual void Load(const std::string& address) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

} // namespace platform
