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
    auto* boot = engine::FindComponent<BootScreen>();
    if (!boot || m_level.empty())
        return;
    ChooseRun();
    boot->SetLaunchStraightIntoGame(true);
}

void StraightIntoRun::ChooseRun() const
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    HandOverStoryRun(profile, StoryStage::OfLevel(m_level).value_or(StoryStage()));
    profile.SetValue(ProfileKeys::RunLevelSelected, m_level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, m_level + "Header");
}
