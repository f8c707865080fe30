#pragma once

#include "engine/objects/Component.h"

#include <string>

/// Keeps its object where the locator with its tag is. It does not turn with it.
class AttachedProp : public engine::Component
{
    ENGINE_TYPE(AttachedProp, engine::Component)

public:
    const std::string& LocatorTag() const { return m_locatorTag; }
    void SetLocatorTag(std::string_view tag) { m_locatorTag = tag; }

protected:
    explicit AttachedProp(std::string_view locatorTag = {}) : m_locatorTag(locatorTag) {}
    void OnLateUpdate() override;

private:
    std::string m_locatorTag;
    engine::Ref<engine::SceneObject> m_playerPos; // the locator, once found
};

/// Follows the player.
class AttachPlayerProp : public AttachedProp
{
    ENGINE_TYPE_PLAIN(AttachPlayerProp, AttachedProp)

public:
    AttachPlayerProp() : AttachedProp("PlayerPhysics") {}
};

/// Follows the camera of a cutscene.
class AttachPropToCamera : public AttachedProp
{
    ENGINE_TYPE_PLAIN(AttachPropToCamera, AttachedProp)

public:
    AttachPropToCamera() : AttachedProp("CutsceneCameraAttach") {}
};
