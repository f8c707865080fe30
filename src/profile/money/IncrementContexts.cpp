/*
 * Maps the reason of a currency change to its analytics text, and tells which reasons count as
 * prize crates. Both are switches with a default, so a context that is not listed is reported
 * under its enum name and does not count as a crate.
 */
#include "profile/money/IncrementContexts.h"

#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"

namespace
{

bool IsSideStoryEvent()
{
    return GameContext::Instance()->SurvivalEventManager->IsSideStoryEvent();
}

} // namespace

std::string ExtensionMethods::GetContextFormat(IncrementContext context)
{
    using enum IncrementContext;
    switch (context)
    {
    case EventStageComplete:
        // The text depends on the event that runs at the time of the call, so the same context can
        // give two different results.
        return IsSideStoryEvent() ? "Side_StoriesStageComplete" : base::EnumToText(context);
    case ShopEventEnergy:
        return IsSideStoryEvent() ? "ShopSide_Stories_Energy" : base::EnumToText(context);
    case EventPrize:
        return "EventLeaderboards_{0}";
    case WeaponUpgrade:
        return "WeaponUpgrade_{0}_{1}";
    case CompanionUpgrade:
        return "CompanionUpgrade_{0}_{1}";
    case StoryRun:
        return "StoryStage_{0}_{1}";
    case Skin:
        return "Skin_{0}_{1}";
    case EventLadder:
        return "EventLadder_{0}";
    // Its two places match what PartPurchaseManager::TryPurchase passes along: the item's name
    // first, then the level.
    case PC_weapon:
        return "PCweapon_{0}_{1}";
    case PC_companion:
        return "PCcompanion_{0}_{1}";
    case SideStoriesEventLadder:
        return "SideStory_{0}";
    default:
        return base::EnumToText(context);
    }
}

bool ExtensionMethods::IsIncrementContextLockbox(IncrementContext context)
{
    using enum IncrementContext;
    switch (context)
    {
    case StoryChallengeLockbox:
    case EventMilestone:
    // Counts as a crate although its analytics text speaks of leaderboards.
    case EventPrize:
    case ItemsLockbox:
    case ItemsLockboxFree:
    case ItemsLockboxLarge:
    case PartsLockbox:
    case PartsLockboxFree:
    case PartsLockboxLarge:
    case TreatsLockbox:
    case TreatsLockboxFree:
    case TreatsLockboxLarge:
    case Subscription:
    case PartsLockbox_DoubleUp:
    case PartsLockboxFree_DoubleUp:
    case PartsLockboxLarge_DoubleUp:
    case TreatsLockbox_DoubleUp:
    case TreatsLockboxFree_DoubleUp:
    case TreatsLockboxLarge_DoubleUp:
        return true;
    default:
        return false;
    }
}
