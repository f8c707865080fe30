#pragma once

#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"

/// Who has to do what an ability asks for. A player who brought a companion relies on it alone.
namespace AbilityActors
{

inline Squad* LevelSquad()
{
    return GameContext::Instance()->WorldManager->m_levelSquad.get();
}

/// None where the player brought none, or one of another kind.
template <typename Kind>
Kind* OfPlayer()
{
    const auto& own = GameContext::Instance()->WorldManager->m_companion;
    return own ? own->GetComponentInChildren<Kind>(engine::Inactive::Include) : nullptr;
}

/// Else the first of the squad that is of this kind.
template <typename Kind>
Kind* OfPlayerOrSquad()
{
    if (GameContext::Instance()->WorldManager->m_companion)
        return OfPlayer<Kind>();
    return LevelSquad() ? LevelSquad()->FirstMember<Kind>() : nullptr;
}

/// Else the first of the squad, if it is of this kind.
template <typename Kind>
Kind* OfPlayerOrFirstMember()
{
    if (GameContext::Instance()->WorldManager->m_companion)
        return OfPlayer<Kind>();
    return LevelSquad() && !LevelSquad()->IsEmpty() ? dynamic_cast<Kind*>(LevelSquad()->Companions.front().get())
                                                    : nullptr;
}

/// Keys and gamepads call also while it saves the player, which comes first.
bool CanBeCalled(const CompanionBehaviour* actor);

/// The ground at a place, from so many metres above it on. Where there is none, the place itself.
engine::Vector3 OnGround(const engine::Vector3& place, float above);

/// Switches its own behaviour off. It lets go of whom it bites, or it would jump back there in the end, and barks no
/// longer at what it has found.
void TakeOver(CompanionBehaviour& actor, const SquadAbility& ability);

/// Before what it does on the spot.
void Halt(CompanionBehaviour& actor, const SquadAbility& ability);

/// Until it is gone, or another ability takes it over.
inline bool Obeys(const CompanionBehaviour* actor, const SquadAbility& ability)
{
    return actor && actor->Obeys(ability);
}

/// For one frame, when its own behaviour is switched off.
void Move(CompanionBehaviour& actor, const engine::Vector3& velocity);

/// The same, so far ahead of the player that they see what it does there, and do not leave it behind at once. False
/// when it has got there.
bool RunAhead(CompanionBehaviour& actor, float distance);

} // namespace AbilityActors
