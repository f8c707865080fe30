#pragma once

#include "companions/LevelSquadData.h"
#include "companions/abilities/SquadAbility.h"
#include "engine/events/Event.h"
#include "engine/maths/Vector.h"

#include <vector>

class CompanionBehaviour;
class ZombieBehaviour;

/// Those who run along because the level, or the player's own companion, brings them, and what they can do together.
/// WorldManager makes one for each run; its members join one by one.
class Squad
{
public:
    explicit Squad(LevelSquadData data) : Data(std::move(data)) {}
    Squad(const Squad&) = delete;
    Squad& operator=(const Squad&) = delete;

    bool IsEmpty() const { return Companions.empty(); }
    /// Of all abilities too.
    void Join(CompanionBehaviour& member);
    /// For those too who joined before it, as they do during a run.
    void Add(OwnedAbility ability);
    /// The first member of a kind; none without one.
    template <typename Kind>
    Kind* FirstMember() const
    {
        for (const auto& companion : Companions)
            if (auto* member = dynamic_cast<Kind*>(companion.get()))
                return member;
        return nullptr;
    }

    /// Ahead of the player on the ground. Those who fire at it together ask all the time; it moves once a second.
    const engine::Vector3& GetRandomAimingPoint();
    /// The one that is farthest behind, since it comes into the picture; none when nobody can.
    CompanionBehaviour* PickSquadMemberForLastChance(bool mustHaveSaveSkill) const;

    /// By the weapon of a member.
    engine::Event<ZombieBehaviour&, CompanionBehaviour&> OnZombieKilledBySquad;

    std::vector<engine::Ref<CompanionBehaviour>> Companions; // in the order in which they joined
    std::vector<OwnedAbility> Abilities;                     // when a level begins, there before any member
    LevelSquadData Data;

private:
    float m_lastAimingPointCalcTime = -1.0f; // seconds of the level
    engine::Vector3 m_cachedAimingPoint;
};
