/*
 * Gives the last round a wait equal to the play time of the fire animation and leaves the wait of
 * other rounds alone.
 */
#include "weapons/firing/QuickLastShotComponenent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void QuickLastShotComponenent::Describe(engine::TypeBuilder<QuickLastShotComponenent>& type)
{
    type.Field("m_animationNameOverride", &QuickLastShotComponenent::m_animationNameOverride);
}

void QuickLastShotComponenent::WeaponCooldown(float& seconds)
{
    if (m_weapon->PlayerAttack->AmmoCount() != 1)
        return;
    const PlayerAnimation& animation = *GameContext::Instance()->PlayerAnimation;
    // This replaces the wait outright, along with earlier changes to it. A clip of 0.6 seconds at
    // speed 1.5 gives 0.4.
    seconds = animation.GetFireAnimationTime(false, m_animationNameOverride) / animation.GetFireSpeed(true);
}
