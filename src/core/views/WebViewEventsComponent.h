#pragma once

#include "engine/objects/Component.h"

namespace Brenzo::Core
{

class WebView;

/// Hears for a web view what became of the page.
class WebViewEventsComponent : public engine::Component
{
    ENGINE_TYPE(WebViewEventsComponent, engine::Component)

public:
    void SetWebView(WebView* webView) { m_webView = webView; }
    void OnWebViewLoaded();
    void OnWebViewError();
    void OnWebViewClosed();

private:
    WebView* m_webView = nullptr;
};

} // namespace Brenzo::Core
