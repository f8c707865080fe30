#pragma once

#include "engine/objects/Component.h"

/// Spreads a crowd before the player's eyes: the dead that hide each other are shown a little beside their places, and
/// so are those that walk through what is WalkedAround, or fall into it. The places stay, and with them who reaches the
/// player, and when. Belongs on the zombie manager's object.
class ElbowRoom final : public engine::Component
{
    ENGINE_TYPE(ElbowRoom, engine::Component)

protected:
    void OnUpdate() override;

private:
    float m_room = 1.5f;     // metres between two from which on neither minds
    float m_farthest = 0.4f; // metres beside its place
    float m_haste = 4.0f;    // share of the way that is made in a second
};
