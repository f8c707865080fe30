/*
 * Checks the names from the command line at once, in the constructor, so that a wrong one ends the
 * start with an error. ReadInput then waits for GameContext, writes the choice into the profile a
 * single time, and tells the boot screen to skip the menus.
 */
#include "app/LevelShortcut.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "companions/CompanionQueries.h"
#include "content/AssetNames.h"
#include "engine/assets/AssetName.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/StoryRun.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/boot/BootScreen.h"

namespace
{

/// Looks into the bundle's file, for the game opens the save long before it loads a level.
bool IsMissing(const std::string& definition)
{
    // A damaged bundle counts as having the definition, so that it is not mistaken for a misspelt
    // name.
    try
    {
        const auto definitions = engine::ZipBundle::Open(engine::ContentFolder() / "AssetBundles/definitions");
        return definitions->Find(engine::AssetName(definition).path).empty();
    }
    catch (const base::FormatError&)
    {
        return false; // the game will tell of its damaged files
    }
}

} // namespace

LevelShortcut::LevelShortcut(std::string level, std::string companion)
    : m_level(std::move(level)), m_companion(std::move(companion))
{
    if (IsMissing(base::Format(Constants::LevelHeaderPath, m_level + Constants::LevelHeaderDefaultPostfix)))
        throw base::Error("there is no level '" + m_level + "'");
    if (!m_companion.empty() && IsMissing("definitions:Companions/" + m_companion))
        throw base::Error("there is no companion '" + m_companion + "'");
}

void LevelShortcut::ReadInput()
{
    if (m_done || !GameContext::Initialised())
        return;
    // Set before the search for the boot screen: if there is none, the profile stays untouched and
    // no later call tries again.
    m_done = true;
    auto* boot = engine::FindComponent<BootScreen>();
    if (!boot)
        return;
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // A level outside the story gets a default StoryStage. The keys for level and header are
    // written afterwards, so they hold the requested level whatever the hand-over does.
    HandOverStoryRun(profile, StoryStage::OfLevel(m_level).value_or(StoryStage()));
    profile.SetValue(ProfileKeys::RunLevelSelected, m_level);
    profile.SetValue(ProfileKeys::RunLevelHeaderSelected, m_level + Constants::LevelHeaderDefaultPostfix);
    // The profile takes the companion's index, not its name.
    if (const CompanionDefinition* companion = Utils::GetCompanionDefinitionByName(m_companion))
        profile.SetValue(ProfileKeys::RunCompanion, companion->m_companionIndex);
    boot->SetLaunchStraightIntoGame(true);
}
