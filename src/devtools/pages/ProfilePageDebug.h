#pragma once

#include "engine/controls/TextLabel.h"

/// Who plays, and how many stars they have.
class ProfilePageDebug : public engine::Component
{
    ENGINE_TYPE(ProfilePageDebug, engine::Component)

public:
    void UpdateStarText();
    void UpdateProfileText();
    void UnlockEverything();

    // Nothing stands behind these.
    void AddPremiumCurrency(int /*amount*/) {}
    void AddStars(int /*amount*/) {}

protected:
    void OnStart() override;

private:
    engine::Ref<engine::TextLabel> m_starTotal;
    engine::Ref<engine::TextLabel> m_profileText;
};

/// The way to presets of the profile.
class StoryPageDebug : public engine::Component
{
    ENGINE_TYPE(StoryPageDebug, engine::Component)

public:
    void LaunchPresetsPage();

    // Nothing stands behind these.
    void UnlockNextStage() {}
    void UnlockFinale() {}
    void UnlockChallenges(bool /*elite*/) {}
    void UnlockAllStages() {}
};
