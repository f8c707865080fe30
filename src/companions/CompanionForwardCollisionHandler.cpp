#include "companions/CompanionForwardCollisionHandler.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"

void CompanionForwardCollisionHandler::Describe(engine::TypeBuilder<CompanionForwardCollisionHandler>& type)
{
    type.Field("m_companionBehaviour", &CompanionForwardCollisionHandler::m_companionBehaviour);
}

void CompanionForwardCollisionHandler::OnTriggerEnter(engine::Collider& other)
{
    const engine::SceneObject& object = *other.GetObject();
    if (object.HasTag(Constants::TagJumpable) || object.HasTag(Constants::TagWeaponCrate))
        m_companionBehaviour->OnJumpableCollision();
    else if (object.HasTag(Constants::TagZombie))
        m_companionBehaviour->OnZombieCollision(object);
}
