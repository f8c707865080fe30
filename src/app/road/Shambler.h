#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class ClipPlayer;
}

namespace road
{

/// One of the dead: walks at the player, strikes once there, falls when shot often enough, and after a while comes out
/// of the fog again.
class Shambler final : public engine::Component
{
    ENGINE_TYPE(Shambler, engine::Component)

public:
    void TakeShot(const engine::Vector3& point);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void WalkTo(const engine::Vector3& goal);
    /// Whether none of the others stands in its way.
    bool IsWayFree(float distance) const;
    void Strike();
    void Fall();
    void ComeAgain();
    void Groan();

    std::string m_walk = "walk01";
    float m_from = 0.0f;   // how far into its walk it begins, 0 to 1
    float m_speed = 0.75f; // metres per second, as its steps are long
    float m_reach = 2.2f;  // metres to the player
    int m_toughness = 3;   // shots to the body that it stands
    std::string m_fall = "death_back01";

    engine::Ref<engine::ClipPlayer> m_animation;
    engine::Ref<engine::SceneObject> m_player;
    float m_aside = 0.0f; // metres beside the player, so that not all want the same spot
    int m_left = 0;       // of its toughness
};

} // namespace road
