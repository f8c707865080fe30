#pragma once

#include "engine/objects/Component.h"

class CompanionDefinition;

/// For screens that give the player a companion: adopts it, has the player name it, and tells when that is done.
class CompanionNameHelper : public engine::Component
{
    ENGINE_TYPE_PLAIN(CompanionNameHelper, engine::Component)

public:
    /// Before the companion is revealed, or its name asked for.
    void PrepEditNamePopup(const CompanionDefinition& companion);
    void IncrementLevel(const CompanionDefinition& companion, int increment);
    /// Whether no name is waited for.
    bool IsComplete() const { return m_complete; }

private:
    void OnNameEntryGone();

    bool m_complete = true;
};
