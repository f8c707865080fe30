/*
 * Reveals one prize in a popup and then offers a way out of it. The LaunchPrizeFlow overloads
 * reduce their input to a list of prizes and open the popup; SetContents keeps the list, context
 * and build flag in statics, which OnPopupEnter reads, so contents must be set before the popup
 * enters. The reveal runs as a routine that ends by trading the skip button for the done or the
 * build button, and a skip stops that routine and does the same at once. GetMoreFromGachaUI merely
 * passes its click to the UI manager.
 */
#include "screens/rewards/GenericRewardRevealPopup.h"

#include "content/economy/RewardsDatabase.h"
#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/money/PartPurchaseManager.h"
#include "profile/prizes/ItemKinds.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/RewardParts.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "ui/widgets/animation/CurrencyTrailEvent.h"

#include <utility>

using ArmoryParts::Show;
using engine::Routine;
using engine::Seconds;

void GenericRewardRevealPopup::Describe(engine::TypeBuilder<GenericRewardRevealPopup>& type)
{
    type.Field("m_rewardItemUI", &GenericRewardRevealPopup::m_rewardItemUI)
        .Field("m_rewardElementDisplayTime", &GenericRewardRevealPopup::m_rewardElementDisplayTime)
        .Field("m_rewardElementWeaponBarTime", &GenericRewardRevealPopup::m_rewardElementWeaponBarTime)
        .Field("m_rewardElementCurrencyTime", &GenericRewardRevealPopup::m_rewardElementCurrencyTime)
        .Field("m_premiumCurrencyText", &GenericRewardRevealPopup::m_premiumCurrencyText)
        .Field("m_skipButton", &GenericRewardRevealPopup::m_skipButton)
        .Field("m_doneButton", &GenericRewardRevealPopup::m_doneButton)
        .Field("m_buildButton", &GenericRewardRevealPopup::m_buildButton)
        .Field("m_buildText", &GenericRewardRevealPopup::m_buildText)
        .Method("SkipToCarouselOnClick", &GenericRewardRevealPopup::SkipToCarouselOnClick)
        .Method("CloseOnClick", &GenericRewardRevealPopup::CloseOnClick)
        .Method("BuildOnClick", &GenericRewardRevealPopup::BuildOnClick);
}

// Wraps the pair in a list of one prize, so PremiumCurrency with 20 becomes a single prize of
// quantity 20 whose other fields keep their defaults.
void GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType type, int count, IncrementContext context)
{
    auto prize = std::make_shared<Prize>();
    prize->m_type = type;
    prize->m_quantity = count;
    LaunchPrizeFlow(Prizes{std::move(prize)}, context);
}

void GenericRewardRevealPopup::LaunchPrizeFlow(const RewardDefinition& reward, IncrementContext context)
{
    LaunchPrizeFlow(reward.m_prizes, context);
}

// The prize is copied into a new shared one, so the caller's need not outlive the call. A build
// flag on any other type opens the popup without loading a node.
void GenericRewardRevealPopup::LaunchPrizeFlow(const Prize& prize, bool triggerBuild, IncrementContext context)
{
    Popups::Open<GenericRewardRevealPopup>(Prizes{std::make_shared<Prize>(prize)}, context, triggerBuild);
    if (triggerBuild && prize.m_type == PrizeType::CompanionPart)
        GameContext::Instance()->UIManager->LoadFlowNode("CompanionReveal");
    else if (triggerBuild && prize.m_type == PrizeType::WeaponPart)
        GameContext::Instance()->UIManager->LoadFlowNode("WeaponBuildPopup");
}

void GenericRewardRevealPopup::LaunchPrizeFlow(Prizes prizes, IncrementContext context)
{
    Popups::Open<GenericRewardRevealPopup>(std::move(prizes), context);
}

void GenericRewardRevealPopup::SetContents(Prizes prizes, IncrementContext context, bool triggerBuild)
{
    // These are shared by all instances: a second call before the popup enters replaces the first
    // one's prizes.
    s_reward = std::move(prizes);
    s_context = context;
    s_triggerBuild = triggerBuild;
}

void GenericRewardRevealPopup::OnPopupEnter()
{
    m_prizesToDisplay = s_reward;
    // Only this popup's list shrinks; s_reward keeps its entries. Filtering comes first because
    // index 0 must be a prize that has an item to show.
    std::erase_if(m_prizesToDisplay, [](const auto& prize) {
        return Utils::ConvertPrizeTypeToGachaType(prize->m_type) == GachaItem::NOTHING;
    });
    m_currentIndex = 0;
    ShowCurrency(0);
    Show(m_doneButton, false);
    Show(m_buildButton, false);
    TellOfMore();
    // An empty list must not start the reveal, since CurrentPrize would throw in at().
    if (!m_prizesToDisplay.empty())
    {
        m_showRewardsCoroutine = StartRoutine(ShowRewards());
        return;
    }
    Show(m_rewardItemUI, false);
    Show(m_skipButton, false);
    ShowCloseButtons();
}

void GenericRewardRevealPopup::TellOfMore() const
{
    if (m_prizesToDisplay.size() > 1)
        engine::Log::Error("GenericRewardRevealPopup: only the first of several prizes can be shown");
}

// Sums the premium currency from the given index on. With prizes of 20 premium and 100 soft, index
// 0 gives 20 and index 1, which RefreshCurrency passes during the first prize, gives 0.
void GenericRewardRevealPopup::ShowCurrency(size_t firstUnseen) const
{
    int64_t unseen = 0;
    for (size_t i = firstUnseen; i < m_prizesToDisplay.size(); ++i)
        if (m_prizesToDisplay[i]->m_type == PrizeType::PremiumCurrency)
            unseen += m_prizesToDisplay[i]->m_quantity;
    RewardParts::ShowGold(m_premiumCurrencyText, unseen);
}

Routine GenericRewardRevealPopup::ShowRewards()
{
    Show(m_skipButton, true);
    CurrencyTrailEvent::OnCurrencyUpdated.Add(this, &GenericRewardRevealPopup::RefreshCurrency);
    // Currency updates during this wait recount the gold from the prize after the current one.
    co_await ShowReward();
    CurrencyTrailEvent::OnCurrencyUpdated.Remove(this, &GenericRewardRevealPopup::RefreshCurrency);
    Show(m_skipButton, false);
    ShowCloseButtons();
}

Routine GenericRewardRevealPopup::ShowReward()
{
    const Prize prize = CurrentPrize();
    Show(m_rewardItemUI, false);
    Show(m_rewardItemUI, true); // its animation begins anew
    m_rewardItemUI->SetItem(prize, s_context);
    m_rewardItemUI->PlayItemAudio();
    StartRoutine(m_rewardItemUI->AnimateProgressBar(prize.m_quantity, m_rewardElementWeaponBarTime, 0));
    const bool isCurrency = prize.m_type == PrizeType::SoftCurrency || prize.m_type == PrizeType::PremiumCurrency;
    co_await Seconds(isCurrency ? m_rewardElementCurrencyTime : m_rewardElementDisplayTime);
    co_await engine::NextFrame();
}

// The build flag decides which one of the two buttons appears. An empty list ends early because
// there is no prize to name the build after; other prize types leave the build text as it was.
void GenericRewardRevealPopup::ShowCloseButtons()
{
    Show(m_doneButton, !s_triggerBuild);
    Show(m_buildButton, s_triggerBuild);
    if (!s_triggerBuild || m_prizesToDisplay.empty())
        return;
    if (CurrentPrize().m_type == PrizeType::CompanionPart)
        LocaliseTextExtensions::SetText(m_buildText, "ADOPT_COMPANION");
    else if (CurrentPrize().m_type == PrizeType::WeaponPart)
        LocaliseTextExtensions::SetText(m_buildText, "WEAPON_BUILD");
}

void GenericRewardRevealPopup::SkipToCarouselOnClick()
{
    Show(m_skipButton, false);
    if (m_prizesToDisplay.empty())
        return;
    // Starting past the last prize leaves nothing unseen, so the sum is 0.
    ShowCurrency(m_prizesToDisplay.size());
    // The stopped routine does not reach its own ShowCloseButtons, hence the call below.
    StopRoutine(m_showRewardsCoroutine);
    TellOfMore();
    ShowCloseButtons();
}

void GenericRewardRevealPopup::CloseOnClick()
{
    Log2::Log(LogLevel::Info, Log2::Store, "REWARD FREEZE: {0}: {1}", "On Close Clicked", engine::Time::Game());
    if (!ArmoryParts::IsOnTop(*this))
        return;
    // Read and cleared in one step, so the flag holds for a single close.
    const bool precedes = std::exchange(m_isPrecedingOtherPopup, false);
    ClosePopupWithParams(precedes, precedes);
    OnCloseButtonClicked.Raise();
}

void GenericRewardRevealPopup::BuildOnClick()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    ClosePopupWithParams(true, true);
    // The flag is static and would otherwise stay set until the next SetContents.
    s_triggerBuild = false;
    if (m_prizesToDisplay.empty())
        return;
    const Prize prize = CurrentPrize();
    if (prize.m_type == PrizeType::CompanionPart)
    {
        PartPurchaseManager::BuildCompanion(prize.m_prizeData);
        Trigger("LaunchCompanionUnlock");
    }
    else if (prize.m_type == PrizeType::WeaponPart)
    {
        PartPurchaseManager::BuildWeapon(prize.m_prizeData);
        Trigger("WeaponBuild");
    }
}

void GetMoreFromGachaUI::Describe(engine::TypeBuilder<GetMoreFromGachaUI>& type)
{
    type.Method("GetMoreButtonOnClick", &GetMoreFromGachaUI::GetMoreButtonOnClick);
}

void GetMoreFromGachaUI::GetMoreButtonOnClick()
{
    GameContext::Instance()->UIManager->Trigger("GoToGachaStore");
}
