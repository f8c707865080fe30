/*
 * Tests an address with a web request and leaves the display to the system's browser. Load must
 * come before Show, which opens the address stored there; both report to the receiver by message.
 */
#include "platform/desktop/BrowserPage.h"

#include "engine/device/Device.h"
#include "engine/objects/Objects.h"
#include "engine/web/Web.h"
#include "platform/desktop/Message.h"

namespace platform
{

void BrowserPage::Load(const std::string& address)
{
    m_address = address;
    // A page is no component, so the receiver runs the routine; without a receiver no request
    // starts. The routine gets its own copies because it may outlive this page.
    if (const engine::SceneObject* receiver = engine::FindByName(m_receiver))
        receiver->GetComponent<engine::Component>()->StartRoutine(Try(address, m_receiver));
}

/// The browser would not tell whether the page is there.
engine::Routine BrowserPage::Try(std::string address, std::string receiver)
{
    constexpr float patience = 30.0f; // seconds
    const auto request = engine::Web::Get(address, {}, patience);
    co_await request;
    SendMessage(receiver, request->Failed() ? "OnWebViewError" : "OnWebViewLoaded");
}

void BrowserPage::Show()
{
    SendMessage(m_receiver, engine::Device::OpenLink(m_address) ? "OnWebViewClosed" : "OnWebViewError");
}

} // namespace platform
