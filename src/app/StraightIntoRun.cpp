#include "app/StraightIntoRun.h"

#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/boot/BootScreen.h"

void StraightIntoRun::ReadInput()
{
    if (m_done || !GameContext::Initialised())
        return;
    m_done = true;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const bool isNew = profile.GetValue(ProfileKeys::HighestStageCompleted(0)).ToInt32() < 0;
    auto* boot = engine::FindComponent<BootScreen>();
    if (!boot || (m_level.empty() && !isNew))
        return;
    HandOverStoryRun(profile, StoryStage::OfLevel(m_level).value_or(StoryStage()));
    if (!m_level.empty())
        ChooseLevel(profile);
    boot->SetLaunchStraightIntoGame(true);
}

/// Also one that the story does not have.
void StraightIntoRun::ChooseLevel(PlayerProfile& profile) const
{
    profile.SetValue(ProfileKeys::RunLevelSelected, m_level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, m_level + "Header");
}
