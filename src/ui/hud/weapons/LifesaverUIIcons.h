#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
}
class SmartText;

/// Shows what saves the player once from a zombie that got hold of them: a knife, or what the level gives instead.
class LifesaverUIIcons : public engine::Component
{
    ENGINE_TYPE(LifesaverUIIcons, engine::Component)

public:
    struct Icon
    {
        ENGINE_RECORD(Icon)

        std::string ID;
        engine::Ref<engine::SceneObject> Object;
        engine::Ref<SmartText> CountText;
        engine::Ref<engine::Animator> Animator;
    };

    const std::vector<Icon>& LifesaverIcons() const { return m_lifesaverIcons; }
    /// Empty for the knife.
    void SetRegularIcon(const std::string& id);
    void SetEnabled(bool enabled);

private:
    void Refresh();

    std::vector<Icon> m_lifesaverIcons;
    std::string m_currentRegularID;
    bool m_enabled = true;
    std::string m_firstName; // the shown icon bears it, so that animations find it
};
