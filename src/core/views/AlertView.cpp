/*
 * Shows a platform alert and turns its answers into an event. The platform view is given the name
 * of a scene object, whose component passes answer codes back to OnResponseCode.
 */
#include "core/views/AlertView.h"

#include "core/platform/Platform.h"
#include "core/views/AlertViewEventsComponent.h"
#include "engine/objects/Objects.h"

namespace Brenzo::Core
{

AlertView::AlertView(engine::SceneObject* parentObject)
{
    // Counted up before use, so the first receiver is AlertViewListener_1 and the next view gets
    // its own name.
    const std::string receiver = "AlertViewListener_" + std::to_string(++s_alertViewCount);
    m_component = engine::SceneObject::Create(receiver, parentObject)->AddComponent<AlertViewEventsComponent>();
    m_component->SetAlertView(this);
    m_alertView = platform::Platform::Current().MakeAlertView(receiver);
}

AlertView::~AlertView()
{
    if (!m_component)
        return;
    // The component holds a plain pointer to this view, so it is detached before an answer can
    // reach a destroyed one.
    m_component->SetAlertView(nullptr);
    engine::Destroy(m_component->GetObject());
}

void AlertView::Show(const std::string& title, const std::string& message, const std::vector<std::string>& buttons)
{
    m_alertView->Show(title, message, buttons, false);
}

void AlertView::ShowAlways(const std::string& title, const std::string& message, const std::string& button)
{
    m_alertView->Show(title, message, {button}, true);
}

bool AlertView::IsVisible() const
{
    return m_alertView->IsVisible();
}

void AlertView::Hide()
{
    m_alertView->Hide();
}

void AlertView::OnResponseCode(int32_t responseCode)
{
    // Other codes, such as -1 or 3, are dropped without an event.
    if (responseCode >= 0 && responseCode <= 2)
        ButtonPressed.Raise(responseCode);
}

} // namespace Brenzo::Core
