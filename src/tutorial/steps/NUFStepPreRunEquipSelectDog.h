#pragma once

#include "tutorial/NUFStepBase.h"

class PreRunEquipScreen;

/// Shows where the player chooses who comes along.
class NUFStepPreRunEquipSelectDog : public NUFStepBase
{
    ENGINE_TYPE_PLAIN(NUFStepPreRunEquipSelectDog, NUFStepBase)

public:
    NUFStep GetNUFStep() const override { return NUFStep::PreRunEquipSelectDog; }
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    // Of the prompts that the screen has for this step
    static constexpr int CompanionButton = 0;
    static constexpr int FirstCompanion = 1;

    static bool MultipleCompanions();
    void OnChangeCompanionClick();
    void OnCompanionSelectionChanged();
    void StopListening();
    void AllowScrolling(bool allow) const;

    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen;
};
