/*
 * Joins the separate reasons for surviving a hit into one answer, and offers the debug switches to
 * content by name.
 */
#include "player/PlayerCollisionHandler.h"

#include "base/StandIn.h"
#include "engine/types/TypeBuilder.h"

void PlayerCollisionHandler::Describe(engine::TypeBuilder<PlayerCollisionHandler>& type)
{
    type.Field("m_postMeleeInvincibilityDuration", &PlayerCollisionHandler::m_postMeleeInvincibilityDuration)
        .Method("ToggleInvincible", &PlayerCollisionHandler::ToggleInvincible)
        .Method("TogglePreventStumble", &PlayerCollisionHandler::TogglePreventStumble);
}

bool PlayerCollisionHandler::CannotBeKilled() const
{
    // Invincible() already covers the plain flag and the counted spans. The two statics are shared
    // by all instances, so they can hold from a level's first frame.
    return Invincible() || m_debugInvincible || s_bonusInvincible || s_firstHitInvincibleNuf;
}

STAND_IN void PlayerCollisionHandler::StartPostMeleeInvincibility(float) {}
STAND_IN void PlayerCollisionHandler::OnTriggerEnter(engine::Collider&) {}
STAND_IN void PlayerCollisionHandler::OnTriggerStay(engine::Collider&) {}
STAND_IN void PlayerCollisionHandler::OnTriggerExit(engine::Collider&) {}
