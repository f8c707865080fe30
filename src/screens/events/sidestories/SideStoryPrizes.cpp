/*
 * Gives and shows the prizes of a finished side story, one popup after another: companions first,
 * then weapons, then gold. Each step writes its prize to the profile before showing it, then waits
 * until the popup has closed before the next may begin. What is still owed is read from the
 * profile shortly before each step, so a sequence started again passes over what was already
 * given. The story's progress is restarted at the very end.
 */
#include "screens/events/sidestories/SideStoryPrizes.h"

#include "companions/CompanionQueries.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "screens/story/unlocks/LadderRewards.h"
#include "ui/UIManager.h"
#include "ui/shield/InputShield.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

using engine::Ref;
using engine::Routine;

namespace
{

bool IsPrizeShown()
{
    // Whichever popup lies on top counts, not just one that shows a prize.
    return Game::UI().GetTopMostPopup() != nullptr;
}

/// The player shall be able to work the popup.
Routine WaitForPopupWithInput()
{
    // The shield is lifted after the popup has come up, so no touch reaches the screen behind it
    // in the meantime.
    co_await engine::Until(IsPrizeShown);
    Utils::SetInputShieldLock(false);
    Utils::EnableInputShield(false, false);
}

} // namespace

Routine SideStoryPrizes::JourneyCompleteUnlockSequence(std::shared_ptr<const EventDefinition> story,
                                                       Ref<CompanionNameHelper> nameHelper)
{
    co_await PlayUnlockSequence(story, nameHelper);
    // Reached once all prizes are through; a routine that is stopped earlier leaves the progress
    // as it was.
    GameContext::Instance()->SurvivalEventManager->SideStoryEventProgress().RestartEvent();
}

Routine SideStoryPrizes::PlayUnlockSequence(std::shared_ptr<const EventDefinition> story,
                                            Ref<CompanionNameHelper> nameHelper)
{
    // A number without a definition is passed over, so an unknown companion in the story's data
    // does not hold up the rest.
    for (const int companion : story->m_companionPrizes)
        if (Game::Profile().GetCompanionLevel(companion) == Constants::CompanionLevelLocked &&
            Utils::GetCompanionDefinition(companion))
            co_await PlayCompanionUnlockSequence(companion, nameHelper);
    for (const int weapon : story->m_weaponPrizes)
        if (Game::Profile().GetValue(ProfileKeys::WeaponLevel(weapon)).ToInt32() == Constants::WeaponLevelLocked &&
            Utils::GetWeaponDefinition(weapon))
            co_await PlayWeaponUnlockSequence(weapon);
    // Gold has no level that would tell whether it was given, so a flag stored under the story's
    // name does. An amount of 0 or less brings no popup.
    if (story->m_goldPrize >= 1 && !Game::Profile().GetSideStoryRewardCollected(story->m_eventName))
        co_await PlayGoldUnlockSequence(story->m_goldPrize, story->m_eventName);
}

Routine SideStoryPrizes::PlayCompanionUnlockSequence(int companionIndex, Ref<CompanionNameHelper> nameHelper)
{
    Game::Profile().SetValue(ProfileKeys::StatZombiesKilledByCompanion(companionIndex), 0);
    LadderRewards::AdoptCompanion(companionIndex, *nameHelper);
    Game::UI().Trigger("LaunchCompanionUnlock");
    co_await WaitForPopupWithInput();
    // The popup must be gone and the naming finished. A helper that no longer exists by then
    // counts as finished, or this wait would never end.
    co_await engine::Until([nameHelper] { return !IsPrizeShown() && (!nameHelper || nameHelper->IsComplete()); });
}

Routine SideStoryPrizes::PlayWeaponUnlockSequence(int weaponIndex)
{
    Game::Profile().SetValue(ProfileKeys::StatZombiesKilledBy(weaponIndex), 0);
    LadderRewards::BuildWeapon(weaponIndex);
    Game::UI().RefreshFrame();
    Game::UI().Trigger("WeaponBuild");
    co_await WaitForPopupWithInput();
    co_await engine::Until([] { return !IsPrizeShown(); });
}

Routine SideStoryPrizes::PlayGoldUnlockSequence(int gold, std::string eventName)
{
    auto prize = std::make_shared<Prize>();
    prize->m_type = PrizeType::PremiumCurrency;
    prize->m_quantity = prize->m_prizeData = gold;
    // Popups may be open already, so the two waits below compare with this count: with 1 open
    // before, the first ends at 2 and the second when it is back at 1.
    const size_t before = Game::UI().PopupStack().size();
    // First, so that the gold is never saved without it.
    Game::Profile().SetSideStoryRewardCollected(eventName, true);
    prize->AddToProfile(IncrementContext::SideStoriesEventLadder, {Utils::ConvertEventNameFormat(eventName)});
    // Flag and gold are both in the profile by now, so this write holds the two together, before
    // the player sees the popup.
    Game::Profile().Flush();
    GenericRewardRevealPopup::LaunchPrizeFlow({prize}, IncrementContext::NotRelevant);
    co_await engine::Until([before] { return Game::UI().PopupStack().size() > before; });
    co_await engine::Until([before] { return Game::UI().PopupStack().size() <= before; });
}
