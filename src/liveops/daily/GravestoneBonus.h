#pragma once

#include "engine/objects/Component.h"
#include "weapons/crates/CrateContentChances.h"

class CrateAudioManager;
class PlayerMovement;

/// Stands where a run ended, and holds a few rounds for whoever runs into it.
class GravestoneBonus : public engine::Component
{
    ENGINE_TYPE(GravestoneBonus, engine::Component)

public:
    bool InPlay() const { return m_inPlay; }
    bool PickedUp() const { return m_pickedUp; }
    /// Puts it on the ground there.
    void AddToPlay(const engine::Vector3& position);
    /// Nothing for empty hands.
    void CollectBonus(const PlayerMovement& player);

protected:
    void OnTriggerEnter(engine::Collider& other) override;

private:
    static const CrateAudioManager* Audio();

    CrateContentChances m_currentCrateContents;
    bool m_inPlay = false;
    bool m_pickedUp = false; // it can be run into again
};
