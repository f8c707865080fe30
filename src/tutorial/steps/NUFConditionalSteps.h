#pragma once

#include "tutorial/steps/NUFStepBuildFirstWeapon.h"
#include "tutorial/steps/NUFStepPlayFirstLevel.h"

class LootBagsScreen;
class PreRunEquipScreen;

// What a NUFConditionalManager can teach, whatever step the player is at.

/// Ends with the first loot bag, not with the run.
class NUFConditionalPlayFirstLevel : public NUFStepPlayFirstLevel
{
    ENGINE_TYPE(NUFConditionalPlayFirstLevel, NUFStepPlayFirstLevel)

public:
    static inline engine::Event<> CrateStepWillHappen;
    static inline engine::Event<> CrateStepOver;

    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnSceneLoaded(std::string_view sceneName) override;
    void OnScreenOrPopupEnter(std::string_view screenName) override;
    void SetCrateStepWillHappen(bool willHappen) override;
    void OnRunWon() override;

private:
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view newScene);
    void OnLootBagOpened();

    std::string m_lootBagSetGachaOverride = "Stage1LootBagSet";
    std::vector<int> m_lootBagDrawOrderOverride;

    engine::Ref<LootBagsScreen> m_lootBagScreen;
    bool m_runCompleted = false;
};

class NUFConditionalBuildShotgun : public NUFStepBuildFirstWeapon
{
    ENGINE_TYPE_PLAIN(NUFConditionalBuildShotgun, NUFStepBuildFirstWeapon)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;
    void OnReturned() override { Complete(); }
};

/// Has the player choose two weapons, one after the other.
class NUFConditionalEquipSecondary : public NUFConditionalStep
{
    ENGINE_TYPE(NUFConditionalEquipSecondary, NUFConditionalStep)

public:
    NUFStep GetNUFStep() const override { return NUFStep::FirstPreRunEquip; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    /// Also for what is on top again.
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    engine::Routine ChooseStage();
    void FollowEquipScreen();
    engine::Routine ForceWeapon(float delay, int weaponIndex, std::string animatorFlag);
    void OnWeaponSelected(const WeaponDefinition& weapon, int slot);
    void OnRunStarting();

    int m_firstWeaponToEquipWeaponIndex = 6;
    int m_secondWeaponToEquipWeaponIndex = 13;

    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen;
    bool m_isFirstChoicePending = false;
};
