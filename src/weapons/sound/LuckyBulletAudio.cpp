/*
 * Replaces the ordinary shot sound with a special one, sent to the weapon's model, when fewer than
 * one shot remains to the special round.
 */
#include "weapons/sound/LuckyBulletAudio.h"

#include "engine/objects/Objects.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/rounds/SpecialRoundComponent.h"

void LuckyBulletAudio::WeaponAction(bool triggerHeld)
{
    const auto* rounds = m_weapon->GetComponent<SpecialRoundComponent>();
    if (rounds && rounds->ShotsToSpecial() < 1)
        engine::Send(*m_weapon->WeaponModel, "TriggerAudio", std::string(SPECIAL_SHOT_FIRED_AUDIO_KEY));
    else
        Super::WeaponAction(triggerHeld);
}
