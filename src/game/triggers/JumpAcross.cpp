/*
 * Picks a side when the player's physics body enters, then overrides the horizontal input with it
 * in each update until the body leaves or the component is disabled.
 */
#include "game/triggers/JumpAcross.h"

#include "engine/physics/Collider.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "player/running/PlayerMovement.h"

#include <cmath>

void JumpAcross::OnTriggerEnter(engine::Collider& other)
{
    constexpr float Drifting = 0.5f; // metres per second; whoever is slower met its end
    if (!other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    const float speed = GameContext::Instance()->PlayerMovement->GetPlayerVelocity().x;
    const float aside = other.Transform().Position().x - Transform().Position().x;
    // copysign gives −1 or 1, which keeps 0 free for nobody. At 0.3 m/s the speed is passed over
    // and the place decides: a player at x 2 on a wall at x 3 gets −1.
    m_side = std::copysign(1.0f, std::abs(speed) > Drifting ? speed : aside);
}

void JumpAcross::OnTriggerExit(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        m_side = 0.0f;
}

void JumpAcross::OnUpdate()
{
    if (m_side != 0.0f)
        GameContext::Instance()->PlayerMovement->SetHorizontalInputOverride(m_side);
}
