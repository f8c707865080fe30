/*
 * Registers the fields of the icon record that the grenade and alternative fire displays keep in
 * lists.
 */
#include "ui/hud/weapons/HUDIcon.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

void HUDIcon::Describe(engine::TypeBuilder<HUDIcon>& type)
{
    type.Field("ID", &HUDIcon::ID)
        .Field("Objects", &HUDIcon::Objects)
        .Field("CountText", &HUDIcon::CountText)
        .Field("Animators", &HUDIcon::Animators);
}
