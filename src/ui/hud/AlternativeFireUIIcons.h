/*
 * Keeps a list of icons, each with a text id, and remembers one regular and one attachment id
 * beside a switch for the display. Callers work with ids; whoever asks for the icon itself has to
 * check for null.
 */
#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Animator;
}
class SmartText;

/// Shows what else a weapon can fire. Its components choose the icon.
class AlternativeFireUIIcons : public engine::Component
{
    ENGINE_TYPE(AlternativeFireUIIcons, engine::Component)

public:
    struct Icon
    {
        ENGINE_RECORD(Icon)

        std::string ID;
        // Lists, so that one id can stand for several objects, texts and animators.
        std::vector<engine::Ref<engine::SceneObject>> Objects;
        std::vector<engine::Ref<SmartText>> CountText;
        std::vector<engine::Ref<engine::Animator>> Animators;
    };

    void SetRegularIcon(const std::string& id);
    void SetAttachmentIcon(const std::string& id);
    void SetAttachmentCount(std::string_view id, int count, bool enabled);
    void PlayAnimation(std::string_view id, std::string_view trigger);
    /// None when no icon has this id.
    Icon* GetIcon(std::string_view id);
    void SetEnabled(bool enabled);

private:
    void Refresh() const;

    std::vector<Icon> m_icons;
    std::string m_currentRegularID;
    std::string m_currentAttachmentID;
    bool m_enabled = true;
};
