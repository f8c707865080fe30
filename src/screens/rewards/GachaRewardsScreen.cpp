/*
 * Takes the waiting crates and prizes over from the GachaManager, draws their contents into
 * drawnItems and plays the reveal. ShowDrawnItems builds one hidden tile per item, so drawnItems
 * and m_gachaItemsUI share their indices, and m_currentIndex walks both. OpenBoxAnim waits for the
 * tap, shows the items in turn and ends in the carousel, which the skip button reaches directly.
 * The collect button then opens the next crate or leaves. Crates not yet opened are held in
 * m_gachaBoxes, and OnPopupExit opens whatever is still there.
 */
#include "screens/rewards/GachaRewardsScreen.h"

#include "content/economy/GachaBox.h"
#include "core/log/Log2.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/EventStageDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "platform/PushNotifications.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/UnopenedCrates.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/LockBox3D.h"
#include "screens/rewards/LootBags3D.h"
#include "screens/rewards/RewardParts.h"
#include "text/LocaliseTextExtensions.h"
#include "tutorial/NUFManager.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"
#include "ui/background/CameraPositionalOverride.h"
#include "ui/background/UIBackground.h"
#include "ui/shield/InputShield.h"
#include "ui/widgets/animation/CurrencyTrailEvent.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <limits>
#include <utility>

using ArmoryParts::Show;
using engine::EndOfFrame;
using engine::NextFrame;
using engine::Routine;
using engine::Seconds;

namespace
{

// A factor on the display time, so smaller is faster: an item shown for 1 second takes 0.35.
constexpr float SkipSpeed = 0.35f;

void NoteCrate(std::string_view step)
{
    Log2::Log(LogLevel::Info, Log2::Store, "REWARD FREEZE: {0}: {1}", step, engine::Time::Game());
}

} // namespace

void GachaRewardsScreen::Describe(engine::TypeBuilder<GachaRewardsScreen>& type)
{
    // Two names lead to a method called otherwise: "SkipToNextItem" to SkipItem and
    // "OpenNextBoxAnim" to ShowItemsOneByOne. Both are plain starters for the coroutines that bear
    // those names.
    type.Field("m_boxContents", &GachaRewardsScreen::m_boxContents)
        .Field("m_rewardsContainer", &GachaRewardsScreen::m_rewardsContainer)
        .Field("m_gachaItemTemplate", &GachaRewardsScreen::m_gachaItemTemplate)
        .Field("m_premiumCurrencyText", &GachaRewardsScreen::m_premiumCurrencyText)
        .Field("m_openButton", &GachaRewardsScreen::m_openButton)
        .Field("m_skipButton", &GachaRewardsScreen::m_skipButton)
        .Field("m_collectButton", &GachaRewardsScreen::m_collectButton)
        .Field("m_gachaItem", &GachaRewardsScreen::m_gachaItem)
        .Field("m_gachaItemAnimator", &GachaRewardsScreen::m_gachaItemAnimator)
        .Field("m_rewardsScrollbar", &GachaRewardsScreen::m_rewardsScrollbar)
        .Field("m_animator", &GachaRewardsScreen::m_animator)
        .Field("m_itemTotalBase", &GachaRewardsScreen::m_itemTotalBase)
        .Field("m_itemTotalCount", &GachaRewardsScreen::m_itemTotalCount)
        .Field("m_lootBoxCounterText", &GachaRewardsScreen::m_lootBoxCounterText)
        .Field("m_nonstackableBoxes", &GachaRewardsScreen::m_nonstackableBoxes)
        .Field("m_uiStateRules", &GachaRewardsScreen::m_uiStateRules)
        .Field("m_rewardDelay", &GachaRewardsScreen::m_rewardDelay)
        .Field("m_rewardElementDisplayTime", &GachaRewardsScreen::m_rewardElementDisplayTime)
        .Field("m_rewardElementWeaponBarTime", &GachaRewardsScreen::m_rewardElementWeaponBarTime)
        .Field("m_rewardElementCurrencyTime", &GachaRewardsScreen::m_rewardElementCurrencyTime)
        .Field("m_cubemap", &GachaRewardsScreen::m_cubemap)
        .Field("m_nextTriggerOverride", &GachaRewardsScreen::m_nextTriggerOverride)
        .Field("m_closePopupBeforeNextTriggerOverride", &GachaRewardsScreen::m_closePopupBeforeNextTriggerOverride)
        .Method("OnButtonTapped", &GachaRewardsScreen::OnButtonTapped)
        .Method("NextOnClick", &GachaRewardsScreen::NextOnClick)
        .Method("SkipToCarouselOnClick", &GachaRewardsScreen::SkipToCarouselOnClick)
        .Method("FastForwardToCarousel", &GachaRewardsScreen::FastForwardToCarousel)
        .Method("SkipToNextItem", &GachaRewardsScreen::SkipItem)
        .Method("OpenNextBoxAnim", &GachaRewardsScreen::ShowItemsOneByOne)
        .Method("OnIntroAnimFinished", &GachaRewardsScreen::OnIntroAnimFinished)
        .Method("TryAskReEnableNotifications", &GachaRewardsScreen::TryAskReEnableNotifications);
}

// What waits

void GachaRewardsScreen::OnPopupEnter()
{
    NoteCrate("Entering GachaRewardsScreen");
    for (const char* layer : {"UI", "Popups", "Gib", "Weapon", "Projectile"})
        Game::UI().UICameraComponent()->HideLayer(layer);
    m_hidesMenus = true;
    NoteCrate("Hiding Layers");
    if (m_cubemap)
        engine::Picture::SetReflection(m_cubemap.get());
    m_gachaManager = GameContext::Instance()->GachaManager;
    // Must come before TakePending, which puts prizes into the list that this empties.
    ResetScreen();
    NoteCrate("Screen Reset");
    TakePending();
    ShowCurrency(0);
    NoteCrate("Currencies Refreshed");
    // Looks for the first two neighbours that differ; finding none means all crates are the same.
    // A, A, A is opened in one go, while A, A, B is opened crate by crate. An empty list has no
    // such pair either, so it is ruled out separately.
    const bool areAlike = std::ranges::adjacent_find(m_gachaBoxes, std::not_equal_to()) == m_gachaBoxes.end();
    if (m_boxSource == IncrementContext::Subscription && !m_gachaBoxes.empty() && areAlike)
        OpenAllBoxes();
    else
        OpenNextBox();
    NoteCrate("Crate Opened");
    Game::UI().RefreshFrame();
}

// Brings the screen back to how it is before a crate opens, both on entering and between two
// crates. The tiles have to go with the items, because ShowDrawnItems only appends.
void GachaRewardsScreen::ResetScreen()
{
    Show(m_lootBoxCounterText, false);
    Show(m_itemTotalBase, false);
    Show(m_boxContents, false);
    Show(m_collectButton, false);
    Show(m_skipButton, false);
    Show(m_gachaItem, false);
    Show(m_rewardsScrollbar, false);
    if (m_uiStateRules)
        m_uiStateRules->ApplyRulesWithTag("DoubleUpNotPurchased");
    drawnItems.clear();
    // Goes by what lies in the container and not by m_gachaItemsUI, so a tile placed there by
    // other means goes too.
    for (engine::SceneObject* old : m_rewardsContainer->Children())
        engine::Destroy(old);
    m_gachaItemsUI.clear();
}

void GachaRewardsScreen::TakePending()
{
    // A copy of its own, because StartOpening clears the manager's pending box while there may
    // still be crates to open here.
    m_gachaBoxes = m_gachaManager->PendingGachaBoxes();
    // Prizes can wait without a crate. They then count as coming from an event milestone, and
    // OpenNextBox makes up a crate for them.
    if (m_gachaBoxes.empty())
    {
        m_boxSource = IncrementContext::EventMilestone;
        return AddPendingPrizes();
    }
    m_boxSource = m_gachaManager->BoxSource();
    m_wasPaidFor = m_gachaManager->WasPaidFor();
    NoteCrate("GetPendingGachaBoxes");
    // Only crates of a subscription are shown together with the loose prizes; for others those
    // stay with the manager.
    if (m_boxSource != IncrementContext::Subscription)
        return;
    AddPendingVIPPrizes();
    NoteCrate("Combined Boxes");
    AddPendingPrizes();
}

void GachaRewardsScreen::AddPendingVIPPrizes()
{
    // Swapping in an empty list takes the prizes away from the manager, so they are not picked up
    // a second time.
    for (const std::shared_ptr<Prize>& prize : std::exchange(m_gachaManager->PendingVIPSubPrize, {}))
        AddDrawableItem(RewardParts::DetailsOf(*prize, IncrementContext::Subscription), false);
}

void GachaRewardsScreen::AddPendingPrizes()
{
    NoteCrate("Getting Pending Prizes");
    // The first so many prizes in the list come from the event. With a count of 2 and five prizes,
    // the first two are marked as VIP and kept apart, and the other three are milestone prizes
    // that may stack. The count is reset along with the list.
    int fromEvent = std::exchange(m_gachaManager->PendingPrizesFromEvent, 0);
    for (const std::shared_ptr<Prize>& prize : std::exchange(m_gachaManager->PendingPrizes(), {}))
    {
        const bool isFromEvent = fromEvent-- > 0;
        Item item = RewardParts::DetailsOf(*prize, isFromEvent ? IncrementContext::EventPrize
                                                               : IncrementContext::EventMilestone);
        item.m_drawnItem.m_VIPReward = isFromEvent;
        AddDrawableItem(item, !isFromEvent);
    }
}

void GachaRewardsScreen::AddDrawableItem(const Item& item, bool mayStack)
{
    // Two items are the same when both kind and data match; the quantity and the source play no
    // part.
    const auto same = std::ranges::find_if(drawnItems, [&](const Item& other) {
        return other.m_drawnItem.m_item == item.m_drawnItem.m_item && other.m_data == item.m_data;
    });
    if (mayStack && same != drawnItems.end())
    {
        // Added in 64 bits and capped, so a large stack can't turn negative: 2,000,000,000 and
        // 500,000,000 give 2,147,483,647.
        const int64_t sum = int64_t(same->m_drawnItem.m_quantity) + item.m_drawnItem.m_quantity;
        same->m_drawnItem.m_quantity = static_cast<int>(std::min<int64_t>(sum, std::numeric_limits<int>::max()));
    }
    else
        drawnItems.push_back(item);
}

void GachaRewardsScreen::ShowCurrency(size_t firstUnseen)
{
    // Gold in items from firstUnseen on is held back from the counter. With 50 gold at index 0 and
    // 30 at index 2, a call with 1 holds back 30. An index at or past the end holds back nothing.
    int64_t unseen = 0;
    for (size_t i = firstUnseen; i < drawnItems.size(); ++i)
        if (drawnItems[i].m_drawnItem.m_item == GachaItem::PREMIUM_CURRENCY)
            unseen += drawnItems[i].m_drawnItem.m_quantity;
    RewardParts::ShowGold(m_premiumCurrencyText, unseen);
}

// Opening

void GachaRewardsScreen::DrawBox(const std::string& box, bool mayStack)
{
    for (const Item& item : m_gachaManager->OpenGachaBox(box, m_boxSource, m_wasPaidFor, true))
        AddDrawableItem(item, mayStack && !item.m_drawnItem.m_VIPReward);
}

void GachaRewardsScreen::OpenAllBoxes()
{
    // Needs at least one crate, because front() is used below. Emptying the member first means
    // that neither NextOnClick nor OnPopupExit opens these again. All are alike, so the first can
    // stand for them on screen.
    const std::vector<std::string> boxes = std::exchange(m_gachaBoxes, {});
    for (const std::string& box : boxes)
        DrawBox(box, true);
    ShowDrawnItems(boxes.front());
    StartOpening(static_cast<int>(boxes.size()));
}

void GachaRewardsScreen::OpenNextBox()
{
    if (!m_gachaBoxes.empty())
    {
        // Copied before the erase, which would leave a reference dangling. The crate leaves the
        // list before it is drawn, so OnPopupExit can't open it twice.
        const std::string box = m_gachaBoxes.front();
        m_gachaBoxes.erase(m_gachaBoxes.begin());
        drawnItems.clear();
        DrawBox(box, std::ranges::count(m_nonstackableBoxes, box) == 0);
        ShowDrawnItems(box);
    }
    else if (!drawnItems.empty())
    {
        // Loose prizes come out of no crate, so they are added to the profile here. The crate
        // shown is named after the graphic of the event stage, or after None if there is no stage.
        CreditPrizes();
        const EventStageDefinition* stage = m_gachaManager->FromEventStage();
        ShowDrawnItems("EventMilestoneBox_" + base::EnumToText(stage ? stage->m_prizeGraphic : PrizeGraphic::None));
    }
    else
        Log2::Log(LogLevel::Warning, Log2::Store, "Entered rewards screen with no gacha box");
    StartOpening(1);
}

void GachaRewardsScreen::CreditPrizes()
{
    for (const Item& item : drawnItems)
        m_gachaManager->AddDrawnItemToProfile(item.m_drawnItem);
    // Set to zero after the items are added and before the one Flush, so the profile is flushed
    // with both changes in it.
    m_playerProfile->SetValue(UnopenedCrates::PrizeGold, 0);
    m_playerProfile->Flush();
    // The gold just added is held back again until its item has been shown.
    ShowCurrency(0);
}

void GachaRewardsScreen::StartOpening(int crates)
{
    // The handed-over number is how many crates this one opening stands for: three opened together
    // raise the statistic by 3 and show the counter.
    m_openBoxAnimCoroutine = StartRoutine(OpenBoxAnim(crates));
    m_playerProfile->IncrementValue(ProfileKeys::StatCratesOpened, crates, IncrementContext::NotRelevant);
    m_gachaManager->ClearPendingGachaBox();
}

void GachaRewardsScreen::ShowDrawnItems(const std::string& box)
{
    for (const Item& item : drawnItems)
    {
        engine::SceneObject* tile = engine::Instantiate(*m_gachaItemTemplate, m_rewardsContainer.get());
        tile->GetComponent<GachaItemUI>()->SetItem(item, item.m_drawnItem.m_gachaSource);
        // Tiles wait unseen until NextGachaItem reaches them or ShowCarousel shows them all.
        tile->SetActive(false);
        m_gachaItemsUI.emplace_back(tile);
    }

    // Kept for OpenBoxAnim, which works out the same mode from it and so finds the crate that is
    // set up here.
    m_currentBox = box;
    const GameMode mode = RewardParts::CrateOrSmall(box).m_backgroundType;
    UIBackground& background = *Game::UI().UIBackground();
    LockBox3D& lockBox = *background.GetLockBox3d(mode);
    // The crate is asked for only after the scene has been set up for this box. There may be none,
    // and then the camera is not attached.
    lockBox.InitialiseScene(box);
    const SurvivalEventManager* events = GameContext::Instance()->SurvivalEventManager.get();
    background.SetModeBackgroundVisible(mode, events ? events->CurrentEvent() : nullptr);
    if (const LootBag* crate = lockBox.LockBox())
        background.CameraPositionalOverride()->AttachCameraToTarget(crate->CameraRoot());
    // Counts entries, not quantities: a stack of 500 coins is one.
    LocaliseTextExtensions::SetText(m_itemTotalCount, std::to_string(drawnItems.size()));
}

void GachaRewardsScreen::OnButtonTapped()
{
    // OpenBoxAnim looks at this flag once a frame and goes on when it is false.
    m_waitingForTap = false;
    OnButtonTappedEvent.Raise();
}

// The contents are settled before this starts, so stopping it midway costs the player nothing but
// the show.
Routine GachaRewardsScreen::OpenBoxAnim(int crates)
{
    Show(m_openButton, true);
    m_waitingForTap = true;
    while (m_waitingForTap)
        co_await EndOfFrame();
    Show(m_openButton, false);
    const GameMode mode = RewardParts::CrateOrSmall(m_currentBox).m_backgroundType;
    if (LootBag* crate = Game::UI().UIBackground()->GetLockBox3d(mode)->LockBox())
        crate->TriggerBagOpen();
    co_await Seconds(m_rewardDelay);

    Game::UI().UICameraComponent()->TriggerAnim("GachaRewardsBlur");
    Show(m_boxContents, true);
    co_await Seconds(1.0f);

    // Listens only while items are being revealed. SkipToCarouselOnClick stops this routine before
    // the Remove below and therefore has to remove the handler itself.
    CurrencyTrailEvent::OnCurrencyUpdated.Add(this, &GachaRewardsScreen::RefreshCurrency);
    Show(m_skipButton, true);
    Show(m_itemTotalBase, true);
    if (crates > 1)
    {
        Show(m_lootBoxCounterText, true);
        LocaliseTextExtensions::SetParameters(m_lootBoxCounterText, {crates});
    }
    co_await ShowAllItems();
    CurrencyTrailEvent::OnCurrencyUpdated.Remove(this, &GachaRewardsScreen::RefreshCurrency);
    ShowCarousel();
    Utils::EnableInputShield(false, false);
}

// One after the other

Routine GachaRewardsScreen::ShowAllItems()
{
    // The index is a member because RefreshCurrency reads it between frames. After the loop it
    // equals the number of items, which holds back no gold.
    for (m_currentIndex = 0; m_currentIndex < m_gachaItemsUI.size(); ++m_currentIndex)
        co_await NextGachaItem();
    co_await NextFrame();
}

Routine GachaRewardsScreen::NextGachaItem()
{
    m_gachaItemsUI[m_currentIndex]->SetActive(true);
    // A copy, so the values stay the same across the waits below.
    const Item item = drawnItems[m_currentIndex];
    const GachaItem kind = item.m_drawnItem.m_item;
    Show(m_gachaItem, false);
    Show(m_gachaItem, true); // its animation begins anew
    m_gachaItem->SetItem(item, item.m_drawnItem.m_gachaSource);
    m_gachaItem->PlayItemAudio();
    // Tells the animator whether the player skipped to this item or it came up in its turn.
    if (m_gachaItemAnimator)
        m_gachaItemAnimator->SetBool("SkippedTo", m_skippingToNextItem);

    // The profile already has the whole lot, so the progress bar is told how much of the same
    // thing is still to be shown. Unstacked entries of 10, 5 and 5 give 10 at the first, 5 at the
    // second and 0 at the last.
    int later = 0;
    for (size_t i = m_currentIndex + 1; i < drawnItems.size(); ++i)
        if (drawnItems[i].m_drawnItem.m_item == kind && drawnItems[i].m_data == item.m_data)
            later += drawnItems[i].m_drawnItem.m_quantity;
    // Started but not awaited: the display time below sets the pace, however long the bar takes.
    StartRoutine(m_gachaItem->AnimateProgressBar(kind, item.m_drawnItem.m_quantity, item.m_data,
                                                 m_rewardElementWeaponBarTime, later));

    const bool isCurrency = kind == GachaItem::SOFT_CURRENCY || kind == GachaItem::PREMIUM_CURRENCY;
    const float time = isCurrency ? m_rewardElementCurrencyTime : m_rewardElementDisplayTime;
    // The factor is read anew each frame, so a skip or fast forward takes effect on the item
    // already on show.
    for (float shown = 0.0f; shown < time * m_revealSpeedModifier; shown += engine::Time::Delta())
        co_await NextFrame();
    // This item has now been seen, so its gold may join the counter.
    ShowCurrency(m_currentIndex + 1);
    m_skippingToNextItem = false;
    co_await NextFrame();
}

void GachaRewardsScreen::SkipItem()
{
    // A skip takes a frame to finish; further taps in that time are ignored.
    if (!m_skipCoroutine.Running())
        m_skipCoroutine = StartRoutine(SkipToNextItem());
}

Routine GachaRewardsScreen::SkipToNextItem()
{
    // With a factor of 0 the wait in NextGachaItem ends at its next check. The flag is raised a
    // frame later, because the item that is ending clears it.
    m_revealSpeedModifier = 0.0f;
    co_await NextFrame();
    m_skippingToNextItem = true;
    m_revealSpeedModifier = 1.0f;
}

void GachaRewardsScreen::FastForwardToCarousel()
{
    // Stays until ShowCarousel, or a skip of a single item, sets it back to 1.
    m_revealSpeedModifier = SkipSpeed;
    for (const auto& item : m_gachaItemsUI)
        if (auto* animator = item->GetComponent<engine::Animator>())
            animator->SetSpeed(SkipSpeed);
}

void GachaRewardsScreen::ShowItemsOneByOne()
{
    StartRoutine(OpenNextBoxAnim());
}

// Opens no crate: it shows the tiles one by one, 0.2 seconds apart, so five tiles take 1.2 seconds
// with the first pause. The collect button is hidden meanwhile, which also makes NextOnClick do
// nothing.
Routine GachaRewardsScreen::OpenNextBoxAnim()
{
    constexpr float pause = 0.2f;
    Show(m_collectButton, false);
    co_await Seconds(pause);
    for (size_t i = 0; i < m_gachaItemsUI.size(); ++i)
    {
        Show(m_gachaItemsUI[i], true);
        co_await Seconds(pause);
    }
    Show(m_collectButton, true);
}

// All of them

void GachaRewardsScreen::SkipToCarouselOnClick()
{
    // OpenBoxAnim is cut off here, so its ending is repeated below: handler removed, gold no
    // longer held back, carousel shown.
    StopAllRoutines();
    CurrencyTrailEvent::OnCurrencyUpdated.Remove(this, &GachaRewardsScreen::RefreshCurrency);
    ShowCurrency(drawnItems.size());
    ShowCarousel();
    Utils::EnableInputShield(false, false);
}

void GachaRewardsScreen::ShowCarousel()
{
    m_animator->SetTrigger("TransitionToCarousel");
    ListUtils::SetActive(m_gachaItemsUI, true);
    Show(m_rewardsScrollbar, true);
    Show(m_collectButton, true);
    Show(m_skipButton, false);
    // The next crate on this screen begins at normal speed again, even if this one was
    // fast-forwarded.
    m_revealSpeedModifier = 1.0f;
}

void GachaRewardsScreen::NextOnClick()
{
    // The back button comes this way too, so it has no effect until the collect button can be
    // seen.
    if (!m_collectButton->ActiveInHierarchy())
        return;
    if (m_gachaBoxes.empty())
        return Leave();
    Game::UI().UICameraComponent()->TriggerAnim("GachaRewardsRemoveBlur");
    ResetScreen();
    OpenNextBox();
}

void GachaRewardsScreen::Leave()
{
    if (!ArmoryParts::IsOnTop(*this))
        return;
    m_animator->SetTrigger("FadeOut");
    ShowMenusAgain();
    // Taken and emptied in one step, so the override leads away only once. Without one the popup
    // simply closes; with one it closes first only if the flag asks for it, and then the trigger
    // fires.
    const std::string next = std::exchange(m_nextTriggerOverride, {});
    if (next.empty())
        return ClosePopup();
    if (std::exchange(m_closePopupBeforeNextTriggerOverride, false))
        ClosePopupWithParams(true, false);
    Trigger(next);
}

void GachaRewardsScreen::OnBackButtonPressed()
{
    NextOnClick();
}

/// A player who is called away still gets what is in the other crates.
void GachaRewardsScreen::OnPopupExit()
{
    // Empty after a normal leave, because NextOnClick leaves only when no crate remains. The items
    // drawn here are not shown.
    for (const std::string& box : std::exchange(m_gachaBoxes, {}))
        m_gachaManager->OpenGachaBox(box, m_boxSource, m_wasPaidFor, true);
    ShowMenusAgain();
}

void GachaRewardsScreen::ShowMenusAgain()
{
    // Leave and OnPopupExit both call this; the flag lets only the first call after entering do
    // anything.
    if (!std::exchange(m_hidesMenus, false))
        return;
    Game::UI().UICameraComponent()->TriggerAnim("GachaRewardsRemoveBlur");
    Game::UI().UICameraComponent()->ResetCameraLayers();
    Game::UI().UIBackground()->ResetBackgroundState();
}

/// Of a player whose progress came from another device.
void GachaRewardsScreen::TryAskReEnableNotifications()
{
    const auto isSet = [this](std::string_view key) { return m_playerProfile->GetValue(key).ToBoolean(); };
    const NUFManager* tutorial = GameContext::Instance()->NUFManager.get();
    // Asks only a player who is past the tutorial's own notification step, has progress restored
    // from the cloud, has notifications off and was not asked here before. Without a tutorial
    // manager nobody is asked.
    if (!tutorial || tutorial->CurrentNUFStep() <= NUFStep::EnableNotifications ||
        isSet(ProfileKeys::NotificationsEnabled) || isSet(ProfileKeys::CloudNotificationsAsk) ||
        !isSet(ProfileKeys::RestoredFromCloud))
        return;
    // Noted before the answer arrives, so the question comes once whatever the outcome.
    m_playerProfile->SetValue(ProfileKeys::CloudNotificationsAsk, true);
    PushNotifications::DeviceRegistered.Add(this, &GachaRewardsScreen::OnDeviceRegistered);
    PushNotifications::DeviceRegistrationError.Add(this, &GachaRewardsScreen::OnDeviceNotRegistered);
    PushNotifications::RegisterDevice();
}

void GachaRewardsScreen::OnDeviceRegistered(const std::string& token)
{
    m_playerProfile->SetValue(ProfileKeys::NotificationsEnabled, true);
    // Success and failure both end the wait, so the other method is used to remove the two
    // handlers; it ignores the string.
    OnDeviceNotRegistered(token);
}

void GachaRewardsScreen::OnDeviceNotRegistered(const std::string&)
{
    PushNotifications::DeviceRegistered.Remove(this, &GachaRewardsScreen::OnDeviceRegistered);
    PushNotifications::DeviceRegistrationError.Remove(this, &GachaRewardsScreen::OnDeviceNotRegistered);
}
