#include "app/LevelShortcut.h"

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

LevelShortcut::LevelShortcut(std::string level) : m_level(std::move(level))
{
    if (IsUnknownLevel(m_level))
        throw base::Error("there is no level '" + m_level + "'");
}

void LevelShortcut::ReadInput()
{
    if (m_done || !GameContext::Initialised())
        return;
    m_done = true;
    auto* boot = engine::FindComponent<BootScreen>();
    if (!boot)
        return;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    HandOverStoryRun(profile, StoryStage::OfLevel(m_level).value_or(StoryStage()));
    profile.SetValue(ProfileKeys::RunLevelSelected, m_level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, m_level + "Header");
    boot->SetLaunchStraightIntoGame(true);
}
