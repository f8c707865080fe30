/*
 * Shows the star total and the signed-in profile on two labels, and passes on the page's commands.
 * OnStart writes both labels once; after that they change only when the public update methods are
 * called. The story page's launch command goes through the UI manager as a named trigger.
 */
#include "devtools/pages/ProfilePageDebug.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/MultiProfileManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "ui/UIManager.h"

namespace
{

/// Whoever has the token is the player.
constexpr std::string_view Mask = "********";

} // namespace

void ProfilePageDebug::Describe(engine::TypeBuilder<ProfilePageDebug>& type)
{
    // The strings are registered separately from the C++ names, so renaming a member does not
    // rename its entry.
    type.Field("m_starTotal", &ProfilePageDebug::m_starTotal)
        .Field("m_profileText", &ProfilePageDebug::m_profileText)
        .Method("UnlockEverything", &ProfilePageDebug::UnlockEverything)
        .Method("AddPremiumCurrency", &ProfilePageDebug::AddPremiumCurrency)
        .Method("AddStars", &ProfilePageDebug::AddStars);
}

void ProfilePageDebug::OnStart()
{
    UpdateStarText();
    UpdateProfileText();
}

void ProfilePageDebug::UpdateStarText()
{
    // Needs a game context with a player profile, as neither is checked here.
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    DebugTexts::Show(m_starTotal, StringUtils::Format("Stars: {0}", profile.TotalStoryStageChallengesComplete()));
}

void ProfilePageDebug::UpdateProfileText()
{
    const UserProfilePtr player = MultiProfileManager::CurrentUserProfile();
    // The second line gets the fixed mask and reads nothing from the profile. Without a current
    // profile the label says so instead.
    DebugTexts::Show(m_profileText, player ? StringUtils::Format("ID: {0}\nGAT: {1}", player->GamerProfileId, Mask)
                                           : "No Profile Signed In");
}

void ProfilePageDebug::UnlockEverything()
{
    ProfileEditingDebug::UnlockEverything();
}

void StoryPageDebug::Describe(engine::TypeBuilder<StoryPageDebug>& type)
{
    type.Method("LaunchPresetsPage", &StoryPageDebug::LaunchPresetsPage)
        .Method("UnlockNextStage", &StoryPageDebug::UnlockNextStage)
        .Method("UnlockFinale", &StoryPageDebug::UnlockFinale)
        .Method("UnlockChallenges", &StoryPageDebug::UnlockChallenges)
        .Method("UnlockAllStages", &StoryPageDebug::UnlockAllStages);
}

void StoryPageDebug::LaunchPresetsPage()
{
    // Exists() is asked before Instance() is used, so without a context or UI manager the call
    // does nothing.
    if (GameContext::Exists() && GameContext::Instance()->UIManager)
        GameContext::Instance()->UIManager->Trigger("LaunchDebugLoadProfilePreset");
}
