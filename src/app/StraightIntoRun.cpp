#include "app/StraightIntoRun.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/boot/BootScreen.h"
#include "utils/Constants.h"

namespace
{

/// Looks into the bundle's file, for the game opens the save long before it loads a level.
bool IsUnknownLevel(const std::string& level)
{
    try
    {
        const auto headers = engine::ZipBundle::Open(engine::ContentFolder() / "AssetBundles/definitions");
        return headers->Find(base::Format(Constants::LevelHeaderPath, level + "Header")).empty();
    }
    catch (const base::FormatError&)
    {
        return false; // the game will tell of its damaged files
    }
}

} // namespace

StraightIntoRun::StraightIntoRun(std::string level) : m_level(std::move(level))
{
    if (!m_level.empty() && IsUnknownLevel(m_level))
        throw base::Error("there is no level '" + m_level + "'");
}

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
