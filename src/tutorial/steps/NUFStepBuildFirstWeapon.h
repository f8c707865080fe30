#pragma once

#include "tutorial/NUFConditionalStep.h"

class StageSelectScreen;
class WeaponDefinition;
class WeaponLevelDefinition;

/// Leads the player from the story map to the armory, lets them build their second weapon, and leads them back, where
/// the next stage opens. That way back goes on while the next step runs already.
class NUFStepBuildFirstWeapon : public NUFConditionalStep
{
    ENGINE_TYPE(NUFStepBuildFirstWeapon, NUFConditionalStep)

public:
    NUFStep GetNUFStep() const override { return NUFStep::BuildFirstWeapon; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;
    void SkipStep(NUFManager& nufManager, PlayerProfile& playerProfile, bool suppressIncrement) override;
    void EndGuidance() override;

protected:
    void OnSceneLoaded(std::string_view sceneName) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;

    /// Until the weapon is built, the map shows only the first stage.
    void HoldMapBack();
    void ShowWayToArmory();
    /// The story map shows the next stage.
    virtual void OnReturned() {}

private:
    engine::Routine ChooseWeapon();
    void BuildWeapon();
    void OnWeaponUpgraded(const WeaponDefinition& weapon, const WeaponLevelDefinition* definition, int level);

    // The way back
    void OnPopupEnter(std::string_view popupName);
    void OnFocusRegained(std::string_view name);
    void StopFollowingPopups();
    engine::Routine ReturnToMap();

    int m_firstWeaponToBuildWeaponIndex = 13;

    engine::Ref<StageSelectScreen> m_stageSelect; // that is held back
    bool m_backButtonWasEnabled = false;
};
