#include "companions/CompanionForwardCollisionHandler.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/triggers/JumpAcross.h"
#include "game/world/Tags.h"

namespace
{

/// What the player would only trip over.
bool IsKneeHigh(const engine::Collider& obstacle)
{
    constexpr float Knee = 0.8f; // metres
    return obstacle.GetObject()->HasTag(Constants::TagGlanceable) && obstacle.Bounds().Size().y < Knee;
}

} // namespace

void CompanionForwardCollisionHandler::Describe(engine::TypeBuilder<CompanionForwardCollisionHandler>& type)
{
    type.Field("m_companionBehaviour", &CompanionForwardCollisionHandler::m_companionBehaviour);
}

void CompanionForwardCollisionHandler::OnTriggerEnter(engine::Collider& other)
{
    const engine::SceneObject& object = *other.GetObject();
    if (object.GetComponent<JumpAcross>()) // it leaps over that from the side, when it is near enough
        return;
    if (object.HasTag(Constants::TagJumpable) || object.HasTag(Constants::TagWeaponCrate) || IsKneeHigh(other))
        m_companionBehaviour->OnJumpableCollision();
    else if (object.HasTag(Constants::TagZombie))
        m_companionBehaviour->OnZombieCollision(object);
}
