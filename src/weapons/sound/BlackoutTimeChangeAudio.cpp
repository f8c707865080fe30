/*
 * Plays its sounds by sending TriggerAudio to the weapon's model object.
 */
#include "weapons/sound/BlackoutTimeChangeAudio.h"

#include "engine/objects/Objects.h"
#include "weapons/WeaponBehaviour.h"

void BlackoutTimeChangeAudio::SendToModel(std::string_view key) const
{
    engine::Send(*m_weapon->WeaponModel, "TriggerAudio", std::string(key));
}
