/*
 * Shows the desktop's alerts on a panel inside the game. Show makes a panel only when none is
 * visible and otherwise refills the present one, so a new alert replaces the old.
 */
#include "platform/desktop/AlertBox.h"

#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "platform/desktop/AlertPanel.h"

namespace platform
{

/// Every alert is displayed always here: only its buttons close it.
void AlertBox::Show(const std::string& title, const std::string& message, const std::vector<std::string>& buttons, bool)
{
    if (!IsVisible())
    {
        const auto* panel = engine::Resources::Load<AlertPanel>("Widgets/Alert");
        if (!panel)
            return;
        m_panel = engine::Instantiate(*panel);
        // Without this a scene change would take the panel away before the player has answered.
        engine::SurviveSceneLoads(m_panel->GetObject());
    }
    m_panel->Fill(title, message, buttons, m_receiver);
}

bool AlertBox::IsVisible() const
{
    // A panel being destroyed no longer counts, so Show right after Hide makes a new one.
    return m_panel && !m_panel->GetObject()->IsDying();
}

void AlertBox::Hide()
{
    if (m_panel)
        engine::Destroy(m_panel->GetObject());
}

} // namespace platform
