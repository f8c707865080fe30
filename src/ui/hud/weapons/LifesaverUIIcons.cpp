/*
 * Shows the chosen icon and moves one fixed object name onto it. Both setters store their value
 * and run Refresh, whose first pass takes that name from the front icon before anything is
 * renamed.
 */
#include "ui/hud/weapons/LifesaverUIIcons.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

void LifesaverUIIcons::Icon::Describe(engine::TypeBuilder<Icon>& type)
{
    type.Field("ID", &Icon::ID)
        .Field("Object", &Icon::Object)
        .Field("CountText", &Icon::CountText)
        .Field("Animator", &Icon::Animator);
}

void LifesaverUIIcons::Describe(engine::TypeBuilder<LifesaverUIIcons>& type)
{
    type.Field("m_lifesaverIcons", &LifesaverUIIcons::m_lifesaverIcons);
}

void LifesaverUIIcons::SetRegularIcon(const std::string& id)
{
    m_currentRegularID = id;
    Refresh();
}

void LifesaverUIIcons::SetEnabled(bool enabled)
{
    m_enabled = enabled;
    Refresh();
}

void LifesaverUIIcons::Refresh()
{
    // Not in OnCreate: the icons of the struggle are chosen long before their object is first switched on.
    if (m_firstName.empty() && !m_lifesaverIcons.empty())
        m_firstName = m_lifesaverIcons.front().Object->Name();
    // With icon a on an object called Knife and b on one called Axe, choosing b renames them
    // Unused_a and Knife. While disabled, none bears the name.
    for (const Icon& icon : m_lifesaverIcons)
    {
        const bool isShown = m_enabled && icon.ID == m_currentRegularID;
        icon.Object->SetActive(isShown);
        icon.Object->SetName(isShown ? m_firstName : "Unused_" + icon.ID);
    }
}
