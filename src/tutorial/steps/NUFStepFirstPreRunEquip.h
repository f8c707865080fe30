#pragma once

#include "tutorial/NUFStepBase.h"

class PreRunEquipScreen;
class WeaponDefinition;

/// The way to the second stage: what a stage asks for, and two weapons to choose.
class NUFStepFirstPreRunEquip : public NUFStepBase
{
    ENGINE_TYPE(NUFStepFirstPreRunEquip, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::FirstPreRunEquip; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    /// Also for what is on top again.
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    engine::Routine ExplainDetails();
    void FollowEquipScreen();
    /// Lets the places for weapons pulse, or the button that starts the run.
    void Pulse(const std::string& screenName, int index, bool active);
    void PointAtWeapons(bool hasFirstWeapon);
    void PointAtPlay();
    void OnWeaponSelected(const WeaponDefinition& weapon, int slot);
    void OnWeaponDeselected(const WeaponDefinition& weapon);
    void OnRunStarting();

    int m_firstWeaponToEquipWeaponIndex = 6;

    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen;
    bool m_seenStageDetailsScreen = false; // and its explanation
};
