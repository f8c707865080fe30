#pragma once

#include "engine/objects/Component.h"

class SmartText;

namespace road
{

/// What lies over the picture: the title and a hint for the first moments, the way covered, and a menu with a few
/// settings while the game stands still.
class RoadInterface final : public engine::Component
{
    ENGINE_TYPE(RoadInterface, engine::Component)

public:
    void OpenMenu();
    void CloseMenu();
    void Quit();

    void SetVolume(float share);
    void SetShadows(bool shadows);
    void SetSoftShadows(bool soft);
    void SetGlow(bool glow);
    void SetSmoothEdges(bool smooth);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    engine::Routine ShowOpening();

    engine::Ref<engine::SceneObject> m_player;
    engine::Ref<engine::SceneObject> m_run; // hidden while the menu is open
    engine::Ref<engine::SceneObject> m_opening;
    engine::Ref<engine::SceneObject> m_menu;
    engine::Ref<SmartText> m_distance;
    float m_openingTime = 7.0f; // seconds
    int m_metres = 0;
};

} // namespace road
