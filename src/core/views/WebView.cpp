/*
 * Opens web pages through the platform and remembers how the last load and showing ended. The
 * listener object's name ties the platform view to the component that reports back here.
 */
#include "core/views/WebView.h"

#include "core/platform/Platform.h"
#include "core/views/WebViewEventsComponent.h"
#include "engine/objects/Objects.h"

namespace Brenzo::Core
{

WebView::WebView()
{
    const std::string receiver = "WebViewListener_" + std::to_string(++s_webViewCount);
    engine::SceneObject* listener = engine::SceneObject::Create(receiver);
    // The listener has no parent and must outlast scene changes, or this view would hear nothing
    // more.
    engine::SurviveSceneLoads(listener);
    m_component = listener->AddComponent<WebViewEventsComponent>();
    m_component->SetWebView(this);
    m_webview = platform::Platform::Current().MakeWebView(receiver);
}

WebView::~WebView()
{
    if (!m_component)
        return;
    m_component->SetWebView(nullptr);
    engine::Destroy(m_component->GetObject());
}

void WebView::Load(const std::string& address)
{
    m_webview->Load(address);
}

void WebView::Show()
{
    m_closed = false;
    m_webview->Show();
}

void WebView::Hide()
{
    m_webview->Hide();
}

void WebView::OnWebViewLoaded(bool success)
{
    // Stored before the event, so a handler that asks Loaded() gets the new result.
    m_loaded = success;
    WebViewLoaded.Raise(success);
}

void WebView::OnWebViewClosed()
{
    m_closed = true;
    WebViewClosed.Raise();
}

} // namespace Brenzo::Core
