/*
 * Links a component to its projectile and finds aim points. MiddleOf falls back to the target
 * itself, and null gives null.
 */
#include "weapons/projectiles/ProjectileComponent.h"

#include "game/world/Tags.h"
#include "weapons/projectiles/ProjectileBehaviour.h"

void ProjectileComponent::Init(ProjectileBehaviour& projectile)
{
    m_projectile = &projectile;
}

engine::SceneObject* ProjectileComponent::MiddleOf(engine::SceneObject* target)
{
    engine::SceneObject* locator = target ? target->FindBelowByTag(Constants::TagLocatorBloodSplatter) : nullptr;
    return locator ? locator : target;
}
