#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

class CompanionBehaviour;
class LastChanceSaveComponent;
class ZombieBehaviour;

/// The struggle with a zombie that got hold of the player. The run stands still until a weapon, a companion or the
/// player's knife ends it, or the zombie does.
class PlayerLastChance : public engine::Component
{
    ENGINE_TYPE(PlayerLastChance, engine::Component)

public:
    /// The zombie, and the number of its animation, from 1.
    engine::Event<ZombieBehaviour*, int> OnZombieDeathStart;
    engine::Event<ZombieBehaviour*, int> OnZombieStruggle;
    engine::Event<ZombieBehaviour*, int> OnZombieShankEscape;
    engine::Event<ZombieBehaviour*, int> OnZombieCompanionEscape;
    engine::Event<ZombieBehaviour*, LastChanceSaveComponent*> OnZombieWeaponEscape;
    engine::Event<> OnLastChanceStruggleBegin;
    engine::Event<> OnLastChanceResumeRunning;
    engine::Event<> OnShankInputAvailable;           // taps count from now on
    engine::Event<engine::SceneObject*> OnShankUsed; // on this zombie
    static inline engine::Event<float, float> OnKnifeUsedLocation;

    /// What could save the player now.
    struct Saves
    {
        bool shank = false;
        bool companion = false;
        bool squad = false;
        LastChanceSaveComponent* weapon = nullptr;

        bool Any() const { return shank || companion || squad || weapon; }
    };
    Saves LastChanceAvailable();

    void StartLastChance(ZombieBehaviour& zombie);
    /// From a crate or a companion, when the last knife was used up.
    void GiveNewShank();
    void UpdateHUDShankIcon();
    void SetPlayerActive(bool active);
    /// One of so many animations, from 0, that is not excluded.
    int GetAnimIndex(int numAnims, const std::vector<int>& exclusions) const;

    CompanionBehaviour* Companion() const { return m_companion.get(); }
    bool ShankSaveAvailable() const { return !m_shankUsed; }
    bool ShankUsed() const { return m_shankUsed; }
    bool WeaponIsSaving() const { return m_weaponIsSaving; }
    bool NonShankSave() const { return m_weaponIsSaving || m_companionIsSaving; }
    /// From the grab until the player is free or dying.
    bool IsShanking() const { return m_shankInProgress; }
    /// The buttons for weapons stay away.
    bool BlockingHudUI() const { return m_blockingHudUI; }
    /// The level gives a trap in place of the knife.
    bool IsWBLifesaver() const;
    engine::SceneObject* ZombieAttackerGameobject() const;

protected:
    void OnCreate() override;

private:
    engine::Ref<CompanionBehaviour> m_companion;
    engine::Ref<ZombieBehaviour> m_zombie;
    bool m_shankUsed = false;
    bool m_shankInProgress = false;
    bool m_blockingHudUI = false;
    bool m_weaponIsSaving = false;
    bool m_companionIsSaving = false;
};
