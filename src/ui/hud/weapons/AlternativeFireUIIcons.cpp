/*
 * Shows the icon of what else the weapon can fire, chosen by the attachment id and the enabled
 * flag. The setters for these store their value and run Refresh, so they may come in any order.
 * Counts and animations go straight to the icon with the given id, shown or not.
 */
#include "ui/hud/weapons/AlternativeFireUIIcons.h"

#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"
#include "utils/collections/ListUtils.h"
#include "utils/scene/AnimatorExtensions.h"

#include <algorithm>

void AlternativeFireUIIcons::Describe(engine::TypeBuilder<AlternativeFireUIIcons>& type)
{
    type.Field("m_icons", &AlternativeFireUIIcons::m_icons);
}

void AlternativeFireUIIcons::SetRegularIcon(const std::string& id)
{
    m_currentRegularID = id;
    Refresh();
}

void AlternativeFireUIIcons::SetAttachmentIcon(const std::string& id)
{
    m_currentAttachmentID = id;
    Refresh();
}

void AlternativeFireUIIcons::SetEnabled(bool enabled)
{
    m_enabled = enabled;
    Refresh();
}

void AlternativeFireUIIcons::SetAttachmentCount(std::string_view id, int count, bool enabled)
{
    const HUDIcon* icon = GetIcon(id);
    if (!icon)
        return;
    for (const auto& text : icon->CountText)
    {
        // The flag hides only the number, not the icon. The text is set even then, so it is up to
        // date when it reappears.
        text->GetObject()->SetActive(enabled);
        text->SetText(StringUtils::Format("{0}", count));
    }
}

void AlternativeFireUIIcons::PlayAnimation(std::string_view id, std::string_view trigger)
{
    if (const HUDIcon* icon = GetIcon(id))
        ExtensionMethods::SetTrigger(icon->Animators, trigger);
}

// The first match wins. The result points into m_icons and lasts only as long as that list is
// unchanged.
HUDIcon* AlternativeFireUIIcons::GetIcon(std::string_view id)
{
    const auto found = std::ranges::find(m_icons, id, &HUDIcon::ID);
    return found == m_icons.end() ? nullptr : &*found;
}

void AlternativeFireUIIcons::Refresh() const
{
    // Sets every icon, so the previous one goes off without being remembered. An object listed by
    // two icons takes the state of the later one.
    for (const HUDIcon& icon : m_icons)
        ListUtils::SetActive(icon.Objects, m_enabled && icon.ID == m_currentAttachmentID);
}
