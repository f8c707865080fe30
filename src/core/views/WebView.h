#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <memory>
#include <string>

namespace platform
{
class IWebViewPlatform;
} // namespace platform

namespace Brenzo::Core
{

class WebViewEventsComponent;

/// A web page that the game puts before the player.
class WebView
{
public:
    WebView();
    ~WebView();

    /// With false for a page that could not be loaded.
    engine::Event<bool> WebViewLoaded;
    engine::Event<> WebViewClosed;

    void Load(const std::string& address);
    void Show();
    void Hide();
    /// Whether the last load went well.
    bool Loaded() const { return m_loaded; }
    /// By the player, since it was last shown.
    bool Closed() const { return m_closed; }

    // What listeners hear last: they may end this view.
    void OnWebViewLoaded(bool success);
    void OnWebViewClosed();

private:
    static inline int32_t s_webViewCount = 0;

    engine::Ref<WebViewEventsComponent> m_component;
    std::unique_ptr<platform::IWebViewPlatform> m_webview;
    bool m_closed = false;
    bool m_loaded = false;
};

} // namespace Brenzo::Core
