#pragma once

#include "ui/hud/weapons/HUDIcon.h"

#include <string>
#include <string_view>
#include <vector>

/// Shows what else a weapon can fire. Its components choose the icon.
class AlternativeFireUIIcons : public engine::Component
{
    ENGINE_TYPE(AlternativeFireUIIcons, engine::Component)

public:
    void SetRegularIcon(const std::string& id);
    void SetAttachmentIcon(const std::string& id);
    void SetAttachmentCount(std::string_view id, int count, bool enabled);
    void PlayAnimation(std::string_view id, std::string_view trigger);
    /// None when no icon has this id.
    HUDIcon* GetIcon(std::string_view id);
    void SetEnabled(bool enabled);

private:
    void Refresh() const;

    std::vector<HUDIcon> m_icons;
    std::string m_currentRegularID;
    std::string m_currentAttachmentID;
    bool m_enabled = true;
};
