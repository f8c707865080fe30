#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

class InGameCompanionNameEntryUI;
class PlayerProfile;

/// What the tutorial shows over a run. Its steps and tips switch the parts on and off; the display only hides them all
/// during a pause.
class UIHudNufNodes : public engine::Component
{
    ENGINE_TYPE(UIHudNufNodes, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using Parts = std::vector<engine::Ref<SceneObject>>;

    /// A prompt about a button that changes sides for the left hand.
    struct NUFNodeElementsHolder
    {
        ENGINE_RECORD(NUFNodeElementsHolder)

        /// The parts for the hand that the player shoots with.
        void ShowForHand(const PlayerProfile& profile) const;

        engine::Ref<SceneObject> Holder;
        Parts RegularViewElements;
        Parts MirroredViewElements;
    };

    /// When the run begins.
    void Refresh();
    void SetEnabled(bool enabled) { m_nufNode->SetActive(enabled); }

    /// Asks for the name of a companion that has just joined, and hands it to the running step of the tutorial.
    void ShowCompanionNameEntry(bool show);
    InGameCompanionNameEntryUI* CompanionNameEntryUI() const { return m_companionNameEntryUI.get(); }

    /// Above all others. What is below it may be switched on while it is not.
    SceneObject* NUFNode() const { return m_nufNode.get(); }

    // Both switch off the prompt that is open.
    SceneObject* ContinueButton() const { return m_continueButton.get(); }
    SceneObject* EmptyTapToContinueButton() const { return m_emptyTapToContinueButton.get(); }

    SceneObject* Crate() const { return m_crate.get(); }
    SceneObject* Knife() const { return m_knife.get(); }
    SceneObject* ZombieHit() const { return m_zombieHit.get(); }
    SceneObject* ZombieMultipleHit() const { return m_zombieMultipleHit.get(); }
    const NUFNodeElementsHolder& WeaponSwap() const { return m_weaponSwap; }
    SceneObject* MountedGun() const { return m_mountedGun.get(); }
    SceneObject* Bayonet() const { return m_bayonet.get(); }
    SceneObject* WolfPack() const { return m_wolfPack.get(); }
    SceneObject* Dreadhounds() const { return m_dreadhounds.get(); }
    SceneObject* Gloomer() const { return m_gloomer.get(); }
    const NUFNodeElementsHolder& SwitchFireMode() const { return m_switchFireMode; }
    SceneObject* HoldButtonNUF() const { return m_holdButtonNUF.get(); }

private:
    engine::Ref<SceneObject> m_nufNode;
    engine::Ref<SceneObject> m_continueButton;
    engine::Ref<SceneObject> m_emptyTapToContinueButton;
    engine::Ref<SceneObject> m_crate;
    engine::Ref<SceneObject> m_knife;
    engine::Ref<SceneObject> m_zombieHit;
    engine::Ref<SceneObject> m_zombieMultipleHit;
    NUFNodeElementsHolder m_weaponSwap;
    engine::Ref<SceneObject> m_mountedGun;
    engine::Ref<SceneObject> m_bayonet;
    engine::Ref<SceneObject> m_wolfPack;
    engine::Ref<SceneObject> m_dreadhounds;
    engine::Ref<SceneObject> m_gloomer;
    NUFNodeElementsHolder m_switchFireMode;
    std::string m_companionAdoptionPrefab; // of the bundle "ui"
    engine::Ref<InGameCompanionNameEntryUI> m_companionNameEntryUI;
    engine::Ref<SceneObject> m_holdButtonNUF;
};
