/*
 * Takes an alert's answer as text and passes it as a number to the attached view.
 */
#include "core/views/AlertViewEventsComponent.h"

#include "base/Parse.h"
#include "core/views/AlertView.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void AlertViewEventsComponent::Describe(engine::TypeBuilder<AlertViewEventsComponent>& type)
{
    type.Method("OnAlertResponse", &AlertViewEventsComponent::OnAlertResponse);
}

void AlertViewEventsComponent::OnAlertResponse(std::string response)
{
    int32_t code = 0;
    // An answer that is no number, or comes after the view detached itself, is dropped.
    if (m_alertView && base::TryParse(response, code))
        m_alertView->OnResponseCode(code);
}

} // namespace Brenzo::Core
