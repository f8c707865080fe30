/*
 * Lets the player open loot bags after a run, the first without payment here and further ones for
 * premium currency. On entry all prizes are drawn in advance and a draw order is chosen; each
 * opened bag takes the next entry of that order, so the bag tapped does not influence the prize.
 * m_isChoosing admits one tap at a time: OpenBag clears it and PayPremium sets it again.
 * m_numActions counts bags opened and picks the next price. LoadShuffleBags must run before
 * DrawItems, and Bags().Init before the buttons are shown.
 */
#include "screens/rewards/LootBagsScreen.h"

#include "content/GameBalancingManager.h"
#include "content/economy/GachaDefinitions.h"
#include "core/log/Log2.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/ItemKinds.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/LootBags3D.h"
#include "screens/rewards/RewardParts.h"
#include "screens/rewards/RewardTiles.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/background/CameraPositionalOverride.h"
#include "ui/background/UIBackground.h"
#include "ui/widgets/animation/CurrencyTrailEvent.h"
#include "ui/widgets/states/UIStateRules.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <utility>

using ArmoryParts::Show;
using Brenzo::Core::Storage::KeyValueStorage;
using engine::Routine;
using engine::Seconds;

namespace
{

CameraPositionalOverride& BackgroundCamera()
{
    return *Game::UI().UIBackground()->CameraPositionalOverride();
}

void NoteStep(std::string_view what)
{
    Log2::Log(LogLevel::Info, Log2::Store, "{0} {1}", engine::Time::Game(), what);
}

} // namespace

void LootBagsScreen::Describe(engine::TypeBuilder<LootBagsScreen>& type)
{
    type.Field("m_titleText", &LootBagsScreen::m_titleText)
        .Field("m_premiumCurrencyText", &LootBagsScreen::m_premiumCurrencyText)
        .Field("m_doneButton", &LootBagsScreen::m_doneButton)
        .Field("m_options", &LootBagsScreen::m_options)
        .Field("m_animator", &LootBagsScreen::m_animator)
        .Field("m_gachaItem", &LootBagsScreen::m_gachaItem)
        .Field("m_bagButtons", &LootBagsScreen::m_bagButtons)
        .Field("m_payPremiumButton", &LootBagsScreen::m_payPremiumButton)
        .Field("m_payPremiumText", &LootBagsScreen::m_payPremiumText)
        .Field("m_offerText", &LootBagsScreen::m_offerText)
        .Field("m_uiStateRules", &LootBagsScreen::m_uiStateRules)
        .Field("m_rewardsAnimationDelay", &LootBagsScreen::m_rewardsAnimationDelay)
        .Field("m_rotationDelay", &LootBagsScreen::m_rotationDelay)
        .Field("m_armAnimationDelay", &LootBagsScreen::m_armAnimationDelay)
        .Field("m_reactivateLootBagButtonDelay", &LootBagsScreen::m_reactivateLootBagButtonDelay)
        .Field("m_cameraRotateToRigSpeed", &LootBagsScreen::m_cameraRotateToRigSpeed)
        .Field("m_cameraReturnToBagsSpeed", &LootBagsScreen::m_cameraReturnToBagsSpeed)
        .Field("m_cameraExitStageSpeed", &LootBagsScreen::m_cameraExitStageSpeed)
        .Field("m_lootBagCount", &LootBagsScreen::m_lootBagCount)
        .Field("m_premiumCurrencyCosts", &LootBagsScreen::m_premiumCurrencyCosts)
        .Method("OpenBag", &LootBagsScreen::OpenBag)
        .Method("PayPremium", &LootBagsScreen::PayPremium)
        .Method("GachaItemTapToContinue", &LootBagsScreen::GachaItemTapToContinue)
        .Method("OfferToLeave", &LootBagsScreen::OfferToLeave)
        .Method("NextOnClick", &LootBagsScreen::NextOnClick);
}

LootBags3D& LootBagsScreen::Bags()
{
    return *Game::UI().UIBackground()->LootBags3D();
}

void LootBagsScreen::OnCreate()
{
    UIScreen::OnCreate();
    m_gachaDefinitions = GameContext::Instance()->BalancingManager->GachaDefinitions();
}

void LootBagsScreen::OnEnable()
{
    CurrencyTrailEvent::OnCurrencyUpdated.Add(this, &LootBagsScreen::RefreshUI);
}

void LootBagsScreen::OnDisable()
{
    CurrencyTrailEvent::OnCurrencyUpdated.Remove(this, &LootBagsScreen::RefreshUI);
}

void LootBagsScreen::OnScreenEnter()
{
    NoteStep("Entered Screen");
    UIScreen::OnScreenEnter();
    NoteStep("Base enter finished");
    Game::UI().UIBackground()->SetModeBackgroundVisible(GameMode::Story, nullptr);
    m_openMoreDisabled = false;
    // DrawItems takes from these bags, so they are loaded first.
    LoadShuffleBags();
    NoteStep("Loot bag processed");
    const bool hasItems = DrawItems();
    NoteStep("Items Drawn");
    Show(m_doneButton, false);
    Show(m_payPremiumButton, false);
    RefreshUI();
    if (!hasItems)
    {
        StartRoutine(LeaveAtOnce());
        return;
    }
    FillOptions();
    NoteStep("UI Refreshed");
    Bags().Init(m_lootBagCount);
    // Comes after Init because a button is shown only where GetBag finds a bag.
    ShowBagButtons(true);
    m_isChoosing = true;
    Audio::PlaySoundEvent(Audio::LootBagEnterSweep);
    NoteStep("Screen Entered");
}

/// Whoever was called away gets back what a bag cost that stayed closed.
void LootBagsScreen::OnScreenExit()
{
    UIScreen::OnScreenExit();
    GameContext::Instance()->GachaManager->ReturnLootBagPrice();
}

void LootBagsScreen::OnBackButtonHit()
{
    // Back does what the done button does, and nothing while that is hidden.
    if (m_doneButton->GetObject()->ActiveInHierarchy())
        NextOnClick();
}

void LootBagsScreen::RefreshUI()
{
    RewardParts::ShowGold(m_premiumCurrencyText);
}

// What the bags hold

void LootBagsScreen::LoadShuffleBags()
{
    // Sets are known by their own index field, orders by their position in the list. ChooseCrate
    // and DrawItems look up what Take returns in just those ways, so the two must not be mixed up.
    std::vector<StoredShuffleBag::Entry> sets, orders;
    for (const LootBagSet& set : m_gachaDefinitions->m_lootBagSets)
        sets.push_back({set.m_lootBagSetIndex, set.m_numShuffleBagEntries,
                        ProfileKeys::LootBagSetCountInShuffle(set.m_lootBagSetIndex)});
    for (const LootBagDrawOrder& order : m_gachaDefinitions->m_lootBagDrawOrders)
    {
        const auto index = static_cast<int>(orders.size());
        orders.push_back({index, order.m_numShuffleBagEntries, ProfileKeys::LootBagDrawOrderCountInShuffle(index)});
    }
    m_lootBagSetShuffleBag.Load(std::move(sets));
    m_lootBagDrawOrderShuffleBag.Load(std::move(orders));
}

std::string LootBagsScreen::ChooseCrate()
{
    // An override skips the shuffle bag, which is then not drawn from.
    if (!m_lootBagSetGachaOverride.empty())
        return m_lootBagSetGachaOverride;
    const auto& sets = m_gachaDefinitions->m_lootBagSets;
    // Searched by index field, not by position; an index no set carries falls back to the small
    // crate.
    const auto set = std::ranges::find(sets, m_lootBagSetShuffleBag.Take(), &LootBagSet::m_lootBagSetIndex);
    return set != sets.end() ? set->m_gachaBoxName : std::string(RewardParts::SmallCrate);
}

/// False when even all draws together do not fill the bags.
bool LootBagsScreen::DrawItems()
{
    constexpr int patience = 20;
    constexpr size_t wanted = MostBags;
    m_drawnItemDetails.clear();
    Items all;
    // Each draw replaces the last one, and the loop ends once a single draw is enough. The second
    // list collects every draw for the case that none is. If three are wanted and each box gives
    // two, 20 draws collect 40 and the first three are kept.
    for (int draws = 0; m_drawnItemDetails.size() < wanted && draws < patience; ++draws)
    {
        m_drawnItemDetails =
            GameContext::Instance()->GachaManager->OpenGachaBox(ChooseCrate(), IncrementContext::Results, false, false);
        all.insert(all.end(), m_drawnItemDetails.begin(), m_drawnItemDetails.end());
    }
    if (m_drawnItemDetails.size() < wanted)
        m_drawnItemDetails = std::move(all);
    m_drawnItemDetails.resize(std::min(m_drawnItemDetails.size(), wanted));
    if (m_drawnItemDetails.size() < wanted)
    {
        engine::Log::Error("LootBagsScreen: the crates of the loot bags never give enough for three");
        return false;
    }

    // A copy, because GiveNextItem eats the order from the front and must not touch the override
    // or the shared definitions.
    m_currentDrawOrder = m_lootBagDrawOrderOverride;
    if (m_currentDrawOrder.empty())
    {
        const auto index = static_cast<size_t>(m_lootBagDrawOrderShuffleBag.Take());
        const auto& order = m_gachaDefinitions->m_lootBagDrawOrders.at(index).m_drawOrder;
        m_currentDrawOrder.assign(order.begin(), order.end());
    }
    return true;
}

/// Mixed, so that their order tells nothing.
void LootBagsScreen::FillOptions()
{
    // Maps each option to an index into m_drawnItemDetails. After a shuffle to 2, 0, 1 the first
    // option shows the third item, and GiveNextItem uses the same map to find the option to tick.
    m_itemsOfOptions.clear();
    for (size_t option = 0; option < std::min(m_drawnItemDetails.size(), m_options.size()); ++option)
        m_itemsOfOptions.push_back(option);
    ListUtils::Shuffle(m_itemsOfOptions);
    for (size_t option = 0; option < m_itemsOfOptions.size(); ++option)
        m_options[option]->Init(m_drawnItemDetails[m_itemsOfOptions[option]], false);
}

// The buttons over the bags

void LootBagsScreen::ShowBagButtons(bool shown) const
{
    for (size_t i = 0; i < m_bagButtons.size(); ++i)
        m_bagButtons[i]->SetActive(shown && Bags().GetBag(static_cast<int>(i)));
    if (shown)
        PlaceButtons();
}

void LootBagsScreen::PlaceButtons() const
{
    const engine::Camera& world = *Game::UI().UIBackground()->BackgroundCamera();
    const engine::Camera& interface = *Game::UI().m_uiCamera;
    for (size_t i = 0; i < m_bagButtons.size(); ++i)
    {
        engine::SceneObject& button = *m_bagButtons[i];
        const LootBag* bag = Bags().GetBag(static_cast<int>(i));
        if (!bag)
        {
            button.SetActive(false);
            continue;
        }
        // The bag and the button are seen by different cameras, so the position travels through
        // viewport coordinates, which both share.
        engine::Vector3 place = world.WorldToViewport(bag->Bag().Transform().Position());
        // Viewport z is the depth before the camera; the button's own depth replaces the bag's to
        // keep it in the interface.
        place.z = interface.WorldToViewport(button.Transform().Position()).z;
        button.Transform().SetPosition(interface.ViewportToWorld(place));
        engine::Vector3 local = button.Transform().LocalPosition();
        // Takes out what depth is left against the parent, so the button lies flat in it.
        local.z = 0.0f;
        button.Transform().SetLocalPosition(local);
    }
}

// Opening

void LootBagsScreen::OpenBag(int index)
{
    // The bag is checked first, so a tap on an empty place does not use up the choice; the
    // exchange then lets only the first of several taps through.
    if (!Bags().GetBag(index) || !std::exchange(m_isChoosing, false))
        return;
    StartRoutine(OpenBagSequence(index));
}

Routine LootBagsScreen::OpenBagSequence(int index)
{
    ShowBagButtons(false);
    StartRoutine(MoveCameraToBag(index));
    StartRoutine(PlayBagAnimation(index));
    StartRoutine(GiveReward());
    // The three routines run side by side with their own delays; with 1.0, 0.2 and 0.5 seconds
    // this waits 1.0. The bag leaves the choices only after the last of them is due.
    co_await Seconds(std::max({m_rewardsAnimationDelay, m_rotationDelay, m_armAnimationDelay}));
    Bags().OnBagSelected(index);
}

Routine LootBagsScreen::MoveCameraToBag(int index) const
{
    const engine::Ref<LootBag> bag = Bags().GetBag(index);
    co_await Seconds(m_rotationDelay);
    Audio::PlaySoundEvent(Audio::LootBagOpen);
    BackgroundCamera().MoveCameraToTarget(bag->CameraRoot(), m_cameraRotateToRigSpeed);
}

Routine LootBagsScreen::PlayBagAnimation(int index) const
{
    const engine::Ref<LootBag> bag = Bags().GetBag(index);
    co_await Seconds(m_armAnimationDelay);
    bag->TriggerBagOpen();
}

Routine LootBagsScreen::GiveReward()
{
    co_await Seconds(m_rewardsAnimationDelay);
    m_animator->SetTrigger("OpenBag");
    const GachaItem item = GiveNextItem();
    if (!ExtensionMethods::IsWeaponPart(item))
        co_return;
    co_await Seconds(0.5f);
    co_await m_gachaItem->AnimateProgressBar(m_gachaItem->Quantity(), 1.0f, 0);
}

GachaItem LootBagsScreen::GiveNextItem()
{
    // Lives to the end of the method and so spans both the item and the shuffle bags' Store.
    const KeyValueStorage::OneFlush itemAndNote;
    // Entries count from 1. With the order 2, 1, 3 the first bag gives the item at index 1 and
    // leaves 1, 3.
    const auto place = static_cast<size_t>(m_currentDrawOrder.front() - 1);
    m_currentDrawOrder.erase(m_currentDrawOrder.begin());
    const GachaManager::DrawnItemDetails& item = m_drawnItemDetails.at(place);
    GameContext::Instance()->GachaManager->LootBagOpened(item.m_drawnItem);
    m_gachaItem->SetItem(item, IncrementContext::ChapterUnlockPrize);
    Show(m_gachaItem, true);
    m_gachaItem->PlayItemAudio();

    // The shuffle bags are stored with the first opened bag, so until then the draws made on entry
    // are not kept by this screen.
    if (++m_numActions == 1)
    {
        m_lootBagSetShuffleBag.Store();
        m_lootBagDrawOrderShuffleBag.Store();
    }
    m_playerProfile->Flush();
    for (size_t option = 0; option < m_itemsOfOptions.size(); ++option)
        if (m_itemsOfOptions[option] == place)
            m_options[option]->Tick();
    OnLootBagOpenedOrDoubled.Raise();
    OfferAnotherBag();
    return item.m_drawnItem.m_item;
}

int LootBagsScreen::NextPrice() const
{
    // With costs 0, 10, 20 and one bag opened the next costs 10. Past the end at() throws, so
    // callers ask CanOpenMore first.
    return m_premiumCurrencyCosts.at(static_cast<size_t>(m_numActions));
}

bool LootBagsScreen::IsGoldLeft() const
{
    // Looks only at what is still to come: a remaining order of 1, 3 checks the items at 0 and 2.
    return std::ranges::any_of(m_currentDrawOrder, [this](int place) {
        return m_drawnItemDetails.at(static_cast<size_t>(place - 1)).m_drawnItem.m_item == GachaItem::PREMIUM_CURRENCY;
    });
}

/// Nobody should pay for a keepsake in the hope of gold.
void LootBagsScreen::OfferAnotherBag() const
{
    const bool isOffered = CanOpenMore();
    Show(m_payPremiumButton, isOffered);
    if (!isOffered)
        return;
    // An offer the player cannot afford stays visible but cannot be pressed, and still counts as
    // an impression.
    m_payPremiumButton->SetInteractable(m_currencyHandler->Get(CurrencyType::Premium) >= NextPrice());
    LocaliseTextExtensions::SetText(m_payPremiumText, CurrencyHandler::GetCurrencyString(NextPrice(), true));
    LocaliseTextExtensions::SetText(m_offerText, IsGoldLeft() ? "BAGS_ANOTHER" : "BAGS_KEEPSAKE");
    OnLootBagPremiumCurrencyImpression.Raise();
}

void LootBagsScreen::GachaItemTapToContinue()
{
    if (CanOpenMore())
        OfferToLeave();
    else
        NextOnClick();
}

void LootBagsScreen::OfferToLeave()
{
    m_animator->SetTrigger("WatchVideo");
    Show(m_doneButton, true);
}

void LootBagsScreen::PayPremium()
{
    // The order matters: CanOpenMore guards the lookup in NextPrice, and payment comes last
    // because it has an effect. A refused payment changes nothing here.
    if (m_isChoosing || !CanOpenMore() || !GameContext::Instance()->GachaManager->PayForLootBag(NextPrice()))
        return;
    // Set before the bags are back, so a second tap cannot pay again.
    m_isChoosing = true;
    OnLootBagPremiumCurrencyConversion.Raise();
    StartRoutine(ReturnToBags());
    RefreshUI();
}

Routine LootBagsScreen::ReturnToBags()
{
    Show(m_doneButton, false);
    BackgroundCamera().RemoveOverrides(m_cameraReturnToBagsSpeed);
    m_animator->SetTrigger("PickBag");
    Bags().PlaceBags(BagsLeft());
    co_await Seconds(m_reactivateLootBagButtonDelay);
    // The buttons are placed from where the bags appear to the camera at that moment, so they wait
    // until it has had time to return.
    ShowBagButtons(true);
}

// Leaving

void LootBagsScreen::NextOnClick()
{
    BackgroundCamera().RemoveOverrides(m_cameraExitStageSpeed);
    // A count of 0 would make PlaceBags search for a layout without places.
    if (BagsLeft() > 0)
        Bags().PlaceBags(BagsLeft());
    CloudSaveManager::Save();
    Log2::Log(LogLevel::Info, Log2::Store, "Interstitials allowed = False");
    Trigger(m_playerProfile->GetCurrentGameMode() == GameMode::Event ? "EventContinue" : "GoToStageSelect");
}

Routine LootBagsScreen::LeaveAtOnce()
{
    // Lets OnScreenEnter finish before the screen is left.
    co_await engine::NextFrame();
    NextOnClick();
}
