/*
 * Passes the trigger contacts of its own object on to the player's collision handler, provided the
 * other object bears one of the listed tags. The handler is looked up on enabling, and all three
 * kinds of contact go through HandOn.
 */
#include "player/running/PlayerCollisionEventPropagator.h"

#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"

void PlayerCollisionEventPropagator::Describe(engine::TypeBuilder<PlayerCollisionEventPropagator>& type)
{
    type.Field("m_tags", &PlayerCollisionEventPropagator::m_tags);
}

void PlayerCollisionEventPropagator::OnEnable()
{
    // Without a game or a player at this moment the handler stays empty, and contacts are dropped
    // until the next enabling.
    const auto game = GameContext::Instance();
    m_playerCollision =
        game && game->PlayerMovement ? game->PlayerMovement->GetComponent<PlayerCollisionHandler>() : nullptr;
}

void PlayerCollisionEventPropagator::OnTriggerEnter(engine::Collider& other)
{
    HandOn(other, &PlayerCollisionHandler::OnTriggerEnter);
}

void PlayerCollisionEventPropagator::OnTriggerStay(engine::Collider& other)
{
    HandOn(other, &PlayerCollisionHandler::OnTriggerStay);
}

void PlayerCollisionEventPropagator::OnTriggerExit(engine::Collider& other)
{
    HandOn(other, &PlayerCollisionHandler::OnTriggerExit);
}

void PlayerCollisionEventPropagator::HandOn(engine::Collider& other,
                                            void (PlayerCollisionHandler::*contact)(engine::Collider&)) const
{
    if (!m_playerCollision)
        return;
    // The loop goes on after a match, so a tag should be listed once: each matching entry hands
    // the contact on.
    for (const std::string& tag : m_tags)
        if (other.GetObject()->HasTag(tag))
            (m_playerCollision.get()->*contact)(other);
}
