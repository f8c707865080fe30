#pragma once

#include "base/StandIn.h"

#include <optional>
#include <string>
#include <vector>

/// Kills that bring more points in an event. It only knows how many, and its words.
STAND_IN struct EventChallenge
{
    const std::string& GetChallengeString() const { return m_description; }

    std::string m_description;
    float m_bonusMultiplier = 1.0f;
};

/// How far the player is in an event. It only knows the challenges of the stage.
STAND_IN struct EventProgress
{
    // None where the stage has no such challenge.
    const EventChallenge* GetWeaponChallenge(size_t number) const
    {
        return number < m_weaponChallenges.size() ? &m_weaponChallenges[number] : nullptr;
    }
    const EventChallenge* GetCompanionChallenge() const
    {
        return m_companionChallenge ? &*m_companionChallenge : nullptr;
    }

    std::vector<EventChallenge> m_weaponChallenges;
    std::optional<EventChallenge> m_companionChallenge;
};
