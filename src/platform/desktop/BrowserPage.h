#pragma once

#include "core/platform/IWebViewPlatform.h"
#include "engine/routines/Routine.h"

namespace platform
{

/// A page in the desktop's own browser, beside the game. From there on it is the browser's, so the game goes on as if
/// the player had closed it.
class BrowserPage final : public IWebViewPlatform
{
public:
    explicit BrowserPage(std::string receiver) : m_receiver(std::move(receiver)) {}

    void Load(const std::string& address) override;
    void Show() override;
    void Hide() override {}

private:
    static engine::Routine Try(std::string address, std::string receiver);

    std::string m_receiver;
    std::string m_address;
};

} // namespace platform
