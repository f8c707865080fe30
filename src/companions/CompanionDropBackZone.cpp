/*
 * Sends companions behind the player while a zone is in force and releases them later. The
 * player's entry takes in all companions, a companion's own entry just that one; the player's exit
 * starts a timer that ends in ReturnCompanions. Zones share a static event, through which a zone
 * that takes a companion makes the others let go of it.
 */
#include "companions/CompanionDropBackZone.h"

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"

#include <algorithm>

void CompanionDropBackZoneData::Describe(engine::TypeBuilder<CompanionDropBackZoneData>& type)
{
    type.Field("m_overrideRetreatDistance", &CompanionDropBackZoneData::m_overrideRetreatDistance)
        .Field("m_retreatDistanceTarget", &CompanionDropBackZoneData::m_retreatDistanceTarget)
        .Field("m_exitDelaySeconds", &CompanionDropBackZoneData::m_exitDelaySeconds);
}

void CompanionDropBackZone::Describe(engine::TypeBuilder<CompanionDropBackZone>& type)
{
    type.Field("m_data", &CompanionDropBackZone::m_data);
}

void CompanionDropBackZoneDespawnCondition::Describe(engine::TypeBuilder<CompanionDropBackZoneDespawnCondition>& type)
{
    type.Field("m_dropBackZone", &CompanionDropBackZoneDespawnCondition::m_dropBackZone);
}

void CompanionDropBackZone::OnCreate()
{
    // Each zone listens from its creation, so it hears of companions taken by any other zone.
    s_onCompanionAdded.Add(this, &CompanionDropBackZone::OnCompanionAddedToDropBackZone);
}

void CompanionDropBackZone::OnUpdate()
{
    if (Utils::UpdateTimer(m_returnTimer, engine::Time::Delta()))
        ReturnCompanions();
}

void CompanionDropBackZone::OnTriggerEnter(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return DropBackAll();
    if (!other.GetObject()->HasTag(Constants::TagCompanionPhysics))
        return;
    if (auto* companion = other.GetComponent<CompanionBehaviour>())
        DropBackCompanion(*companion);
}

void CompanionDropBackZone::OnTriggerExit(engine::Collider& other)
{
    if (other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        m_returnTimer = m_data.m_exitDelaySeconds;
}

void CompanionDropBackZone::DropBackAll()
{
    // The single companion and the squad are separate sources. One that turns up in both is taken
    // once, as DropBackCompanion skips those already held.
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    if (world.m_companion)
        if (auto* companion = world.m_companion->GetComponentInChildren<CompanionBehaviour>())
            DropBackCompanion(*companion);
    if (world.m_levelSquad)
        for (const auto& member : world.m_levelSquad->Companions)
            if (member)
                DropBackCompanion(*member);
}

void CompanionDropBackZone::DropBackCompanion(CompanionBehaviour& companion)
{
    if (std::ranges::find(m_dropBackCompanions, &companion, &engine::Ref<CompanionBehaviour>::get) !=
        m_dropBackCompanions.end())
        return;
    m_dropBackCompanions.emplace_back(&companion);
    // The companion gets the address of this zone's own data, not a copy.
    companion.OnCompanionDropBackZoneEnter(true, &m_data);
    // This zone hears its own event too, which is why the handler compares the sender with itself.
    s_onCompanionAdded.Raise(*this, companion);
}

// The old zone forgets the companion without telling it to return. If zone B takes it from zone A,
// A's timer can run out later and the companion still stays back for B.
void CompanionDropBackZone::OnCompanionAddedToDropBackZone(CompanionDropBackZone& zone, CompanionBehaviour& companion)
{
    if (&zone != this)
        std::erase_if(m_dropBackCompanions, [&](const auto& held) { return held.get() == &companion; });
}

void CompanionDropBackZone::ReturnCompanions()
{
    // A held reference may be empty by now, so each is tested.
    for (const auto& companion : m_dropBackCompanions)
        if (companion)
            companion->OnCompanionDropBackZoneEnter(false, nullptr);
    // With the list empty a second call does nothing, and the despawn condition no longer holds
    // the zone back.
    m_dropBackCompanions.clear();
}
