/*
 * Introduces a leader to its followers once the squad is complete. OnBeforeInit subscribes to
 * OnSquadInitialized, and SetFollowers then hands this leader to the members that can follow one.
 * ShowObjectsInMouth stands apart and only switches the wired objects.
 */
#include "companions/behaviour/SquadLeaderToFollowCompanionBehaviour.h"

#include "companions/Squad.h"
#include "companions/behaviour/SupportCompanionFollowLeaderBehaviour.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

void SquadLeaderToFollowCompanionBehaviour::Describe(engine::TypeBuilder<SquadLeaderToFollowCompanionBehaviour>& type)
{
    type.Field("m_objectsInMouth", &SquadLeaderToFollowCompanionBehaviour::m_objectsInMouth);
}

void SquadLeaderToFollowCompanionBehaviour::OnBeforeInit(LevelDefinitionHeader& header, CompanionDefinition& definition)
{
    SquadLeaderCompanionBehaviour::OnBeforeInit(header, definition);
    GameContext::Instance()->WorldManager->OnSquadInitialized.Add(this,
                                                                  &SquadLeaderToFollowCompanionBehaviour::SetFollowers);
}

void SquadLeaderToFollowCompanionBehaviour::SetFollowers()
{
    // Unsubscribes first, so that one OnBeforeInit leads to one round of SetLeader calls.
    GameContext::Instance()->WorldManager->OnSquadInitialized.Remove(
        this, &SquadLeaderToFollowCompanionBehaviour::SetFollowers);
    // Members of another type fail the cast and are passed over, the leader itself among them.
    for (const auto& member : Squad()->Companions)
        if (auto* follower = dynamic_cast<SupportCompanionFollowLeaderBehaviour*>(member.get()))
            follower->SetLeader(*this);
}

void SquadLeaderToFollowCompanionBehaviour::ShowObjectsInMouth(bool show) const
{
    // Entries left empty in the template are skipped.
    for (const auto& object : m_objectsInMouth)
        if (object)
            object->SetActive(show);
}
