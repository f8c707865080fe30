/*
 * Registers the page callbacks by name and forwards them to the attached web view.
 */
#include "core/views/WebViewEventsComponent.h"

#include "core/views/WebView.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void WebViewEventsComponent::Describe(engine::TypeBuilder<WebViewEventsComponent>& type)
{
    type.Method("OnWebViewLoaded", &WebViewEventsComponent::OnWebViewLoaded)
        .Method("OnWebViewError", &WebViewEventsComponent::OnWebViewError)
        .Method("OnWebViewClosed", &WebViewEventsComponent::OnWebViewClosed);
}

void WebViewEventsComponent::OnWebViewLoaded()
{
    // Null once the view's destructor has detached itself; a callback that comes later is dropped.
    if (m_webView)
        m_webView->OnWebViewLoaded(true);
}

void WebViewEventsComponent::OnWebViewError()
{
    // A failure takes the same way as a success, so listeners of WebViewLoaded hear of both.
    if (m_webView)
        m_webView->OnWebViewLoaded(false);
}

void WebViewEventsComponent::OnWebViewClosed()
{
    if (m_webView)
        m_webView->OnWebViewClosed();
}

} // namespace Brenzo::Core
