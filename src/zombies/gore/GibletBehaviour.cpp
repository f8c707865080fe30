/*
 * Pushes a loose piece upwards once when it is set, then compares its depth with the player's and
 * destroys it as soon as it lies behind.
 */
#include "zombies/gore/GibletBehaviour.h"

#include "engine/objects/Objects.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"

void GibletBehaviour::Set(engine::SceneObject& player, int explodeStrength)
{
    m_player = &player;
    auto* own = GetComponent<engine::Collider>();
    auto* players = player.GetComponent<engine::Collider>();
    if (own && players)
        own->IgnoreContacts(*players);
    if (auto* body = GetComponent<engine::Rigidbody>())
        body->AddForce(engine::Vector3::Up() * static_cast<float>(explodeStrength));
}

void GibletBehaviour::OnUpdate()
{
    // Until Set has run there is no player, and the piece stays.
    if (m_player && Transform().Position().z < m_player->Transform().Position().z)
        engine::Destroy(GetObject());
}
