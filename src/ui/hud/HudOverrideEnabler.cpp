/*
 * Shows, hides and fades one graphic on behalf of others; with no graphic set, the setters do
 * nothing and IsEnabled answers false.
 */
#include "ui/hud/HudOverrideEnabler.h"

#include "engine/controls/Graphic.h"
#include "engine/types/TypeBuilder.h"

void HudOverrideEnabler::Describe(engine::TypeBuilder<HudOverrideEnabler>& type)
{
    type.Field("m_image", &HudOverrideEnabler::m_image);
}

bool HudOverrideEnabler::IsEnabled() const
{
    return m_image && m_image->Enabled();
}

void HudOverrideEnabler::Enable(bool on)
{
    if (m_image)
        m_image->SetEnabled(on);
}

void HudOverrideEnabler::SetOpacity(float newOpacity)
{
    if (m_image)
        m_image->SetAlpha(newOpacity);
}
