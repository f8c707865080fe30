/*
 * Raises the click when the finger lifts less than the threshold, in inches, from where
 * PointerDown noted it; a submit raises it without that test.
 */
#include "ui/widgets/buttons/ClickTrigger.h"

#include "core/application/ScreenUtils.h"
#include "engine/types/TypeBuilder.h"

void ClickTrigger::Describe(engine::TypeBuilder<ClickTrigger>& type)
{
    type.Field("m_DPIThreshold", &ClickTrigger::m_DPIThreshold).Field("m_onClick", &ClickTrigger::m_onClick);
}

void ClickTrigger::PointerUp(const engine::PointerEvent& event)
{
    if (Distance(event.position, m_mouseDownPos) / Brenzo::Core::ScreenUtils::DPI() < m_DPIThreshold)
        m_onClick.Raise();
}
