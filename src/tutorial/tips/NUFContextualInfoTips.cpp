/*
 * Shows explaining popups for the daily mode, events and side stories. The base class starts
 * Explain on each entry of a screen that IsFor accepts; the derived classes choose that screen,
 * wait for a name where one is needed, and hand their popup's trigger to Launch. The tip is marked
 * done at the very end of Launch, so a visit that is cut short leaves it open for the next one.
 */
#include "tutorial/tips/NUFContextualInfoTips.h"

#include "engine/device/Device.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/GameClock.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyModeScreen.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/shield/RaisedShield.h"

namespace
{

engine::WaitAwaiter UntilPopup(bool isOpen)
{
    return engine::Until([isOpen] { return (Game::UI().GetTopMostPopup() != nullptr) == isOpen; });
}

} // namespace

void NUFContextualInfoTip::OnScreenOrPopupEnter(std::string_view screenName)
{
    NUFContextualStepBase::OnScreenOrPopupEnter(screenName);
    if (!IsFor(screenName))
        return;
    // Set before the routine starts, because Launch compares it with the top screen after its
    // first pause. A second entry stops the earlier visit, so that two do not run side by side.
    m_screen = screenName;
    StopRoutine(m_visit);
    m_visit = StartRoutine(Explain());
}

engine::Routine NUFContextualInfoTip::WaitForNameEntry()
{
    if (m_playerProfile->GetValue(ProfileKeys::UserNameDefined).ToBoolean() || Utils::IsOffline())
        co_return; // offline nobody asks
    // Any popup counts as the name entry: first one has to open, then none may be left.
    co_await UntilPopup(true);
    co_await UntilPopup(false);
}

engine::Routine NUFContextualInfoTip::Launch(std::string trigger, float seconds)
{
    // The shield lives in the routine's frame, so it stays up through both pauses and comes down
    // on either way out.
    const Utils::RaisedShield shield(true);
    co_await engine::Seconds(0.01f);
    if (!Utils::IsOnTop(m_screen))
        co_return;
    Game::UI().Trigger(trigger);
    co_await engine::Seconds(seconds);
    SetNUFDone();
}

// The daily mode

bool NUFContextualDailyInfo::IsFor(std::string_view screenName) const
{
    return screenName == Constants::DailyModeScreenName && !CompetitiveEndgameModeManager::IsEnabled();
}

engine::Routine NUFContextualDailyInfo::Explain()
{
    co_await WaitForNameEntry();
    co_await Launch("LaunchDailyNUFPopup", 1.0f);
}

bool NUFContextualZQ1EDaily::IsFor(std::string_view screenName) const
{
    return screenName == Constants::DailyModeScreenName && CompetitiveEndgameModeManager::IsEnabled();
}

engine::Routine NUFContextualZQ1EDaily::Explain()
{
    // Asks the screen itself about the name instead of watching popups. A missing screen ends the
    // wait too, and Launch then decides by what is on top.
    co_await engine::Until([] {
        const auto* screen = dynamic_cast<DailyModeScreen*>(Game::UI().GetUIScreen(Constants::DailyModeSceneName));
        return !screen || screen->NameEntered();
    });
    co_await Launch("LaunchDailyZQ1ENUFPopup", 1.0f);
}

// Events

void NUFContextualEventInfo::Describe(engine::TypeBuilder<NUFContextualEventInfo>& type)
{
    type.Field("m_trackType", &NUFContextualEventInfo::m_trackType);
}

bool NUFContextualEventInfo::IsFor(std::string_view screenName) const
{
    const auto events = GameContext::Instance()->SurvivalEventManager;
    return screenName == Constants::EventStageSelectScreenName && events && !events->IsSideStoryEvent() &&
           events->ActiveTrack() == m_trackType;
}

engine::Routine NUFContextualEventInfo::Explain()
{
    co_await WaitForNameEntry();
    co_await Launch("LaunchEventNUFPopup", 2.0f);
}

// Side stories

bool NUFContextualSideStoriesInfo::IsFor(std::string_view screenName) const
{
    // Offline the tip stays undone and waits for a later visit.
    return screenName == Constants::SideStorySceneName && engine::Device::Internet() != engine::Reachability::None;
}

engine::Routine NUFContextualSideStoriesInfo::Explain()
{
    co_await Launch("LaunchSideStoryNUF", 2.0f);
}
