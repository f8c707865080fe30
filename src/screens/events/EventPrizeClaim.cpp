/*
 * Guides the player through claiming a prize: a connecting popup during the wait, then either the
 * rewards one after another or a way back with an error message. The routines run over several
 * frames and go on only when the screen they wait for is on top or gone.
 */
#include "screens/events/EventPrizeClaim.h"

#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "online/OnlineServiceManager.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"
#include "ui/popups/ConnectingPopup.h"
#include "ui/popups/Popups.h"
#include "ui/tabbar/FrameScreen.h"

namespace
{

ConnectingPopup* Connecting()
{
    return dynamic_cast<ConnectingPopup*>(Game::UI().GetUIPopup(Constants::ConnectingPopupSceneName, true));
}

void FinishConnecting()
{
    if (ConnectingPopup* popup = Connecting(); popup && popup->GetObject()->ActiveInHierarchy())
        popup->Finished();
}

} // namespace

// The shield is a member, so it is up before the popup opens and comes down only after the
// destructor has finished the popup, also when the scope is left early.
EventPrizeClaim::WaitForBackend::WaitForBackend()
{
    if (ConnectingPopup* popup = Connecting())
    {
        popup->GetObject()->SetActive(true);
        popup->OnLaunch();
    }
}

EventPrizeClaim::WaitForBackend::~WaitForBackend()
{
    FinishConnecting();
}

engine::Routine EventPrizeClaim::ClaimRewardFailed(int errorCode)
{
    constexpr double LongestWay = 10.0; // seconds
    FinishConnecting();
    if (FrameScreen* frame = Game::UI().Frame())
        frame->GotoTab(FrameButton::Story);
    // Real time bounds the wait, so the message still comes after 10 seconds if the stage screen
    // never gets to the top.
    const double end = engine::Time::Real() + LongestWay;
    do // at least once: a frame takes only one trigger
        co_await engine::NextFrame();
    while (!Utils::IsOnTop(Constants::StageSelectScreenName) && engine::Time::Real() < end);

    const auto online = GameContext::Instance()->OnlineServiceManager;
    const std::string user = online->Ready() && online->User() ? std::to_string(online->User()->OrbaltID) : "";
    Utils::LaunchGeneralMessagePopup("EVENTS_REWARD_COLLECT_FAILED", false, {}, {std::to_string(errorCode), user});
}

engine::Routine EventPrizeClaim::PlayRewardsSequence(int gold, bool hasCrate)
{
    constexpr std::string_view Reveal = Constants::GenericRewardPopupName;
    UIManager& menus = Game::UI();
    menus.ClosePopup(false, false);
    if (gold > 0)
    {
        GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, gold, IncrementContext::NotRelevant);
        // Waits for the popup to appear first; otherwise the wait for its closing could end at
        // once, before it was ever shown.
        co_await engine::Until([Reveal] { return Utils::IsOnTop(Reveal); });
        if (auto* reveal = dynamic_cast<GenericRewardRevealPopup*>(menus.GetTopMostPopup()))
            reveal->SetIsPrecedingOtherPopup(hasCrate);
        co_await engine::Until([Reveal] { return !Utils::IsOnTop(Reveal); });
    }
    if (hasCrate)
        menus.Trigger("LaunchGachaRewards");
    else if (UICamera* camera = menus.UICameraComponent())
        camera->TriggerAnim("GenericRewardPopupToEventStageSelect");
}
