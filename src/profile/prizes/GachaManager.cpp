/*
 * Draws the contents of prize crates, and keeps account of what the player was promised but has
 * not received. A crate is noted in UnopenedCrates when it is queued, and the note goes away
 * together with the handing out of its contents; what is still noted at the next start is given
 * without a show. OpenGachaBox takes its rules from the shared m_rules, so these must be set
 * before the call, and it uses some of them up. Drawing runs from the crate's tables to single
 * options, then quantities, then an optional limit on the total. Loot bags differ: one of the
 * drawn items is chosen and the rest is dropped.
 */
#include "profile/prizes/GachaManager.h"

#include "base/Math.h"
#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/device/NetworkState.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "liveops/events/EventStageDefinition.h"
#include "online/CloudSaveManager.h"
#include "online/OnlineServiceManager.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/money/GoldPurchase.h"
#include "profile/prizes/ItemKinds.h"
#include "profile/prizes/Prize.h"
#include "profile/prizes/UnopenedCrates.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cmath>
#include <limits>

using Brenzo::Core::NetworkState;
using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

// Clamps as double because float can't hold 2147483647: it would become 2147483648, which does not
// fit into an int, and the cast would be undefined.
int ToQuantity(float number)
{
    constexpr std::numeric_limits<int> limits;
    return static_cast<int>(std::clamp<double>(number, limits.min(), limits.max()));
}

float MultiplierOf(const std::vector<float>& byChapter)
{
    if (byChapter.empty())
        return 0.0f;
    const auto chapters = static_cast<size_t>(GameContext::Instance()->PlayerProfile->GetLastCompleteChapter());
    // Past the end, the last entry goes on: with 3 entries, 0 complete chapters take the first and
    // 5 take the third.
    return byChapter[std::min(chapters, byChapter.size() - 1)];
}

/// Gold that the profile kept aside.
void PayOut(std::string_view key, IncrementContext source)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const int gold = profile.GetValue(key);
    // Also makes a second call harmless, since the first one leaves 0 behind.
    if (gold <= 0)
        return;
    // Neither this nor the reset flushes by itself, so the gold and the cleared note go out with
    // the one flush below.
    GameContext::Instance()->CurrencyHandler->Increment(CurrencyType::Premium, gold, source, false);
    profile.SetValue(key, 0);
    profile.Flush();
}

/// None for what cannot be shown.
std::optional<GachaManager::DrawnItemDetails> DetailsOf(const GachaManager::DrawnItem& drawn,
                                                        const std::vector<GachaAmmoDefinition>& ammunition)
{
    const GachaItem item = drawn.m_item;
    const int data = drawn.m_gachaOption.m_data01;
    if (ExtensionMethods::IsWeaponPart(item))
    {
        const WeaponDefinition* weapon = Utils::GetWeaponDefinition(data);
        return weapon ? std::optional(GachaManager::DrawnItemDetails{drawn, weapon->GetTranslatedPartsString(), data})
                      : std::nullopt;
    }
    if (ExtensionMethods::IsCompanionTreat(item))
    {
        if (!Utils::GetCompanionDefinition(data))
            return std::nullopt;
        return {{drawn, Utils::GetCompanionName(data) + " " + Localisation::Translate(Constants::GeneralTreats), data}};
    }
    if (ExtensionMethods::IsSpecialAmmo(item))
        return {{drawn, ammunition.at(static_cast<size_t>(data)).GetName(true), data}};
    if (item == GachaItem::SOFT_CURRENCY)
        return {{drawn, Localisation::Translate("CURRENCY_SOFT")}};
    if (item == GachaItem::PREMIUM_CURRENCY)
        return {{drawn, Localisation::Translate("CURRENCY_PREMIUM")}};
    // The text key is built from the enumerator's name, so renaming one needs a new key in the
    // texts.
    return {{drawn, Localisation::Translate("GACHA_" + base::EnumToText(item))}};
}

} // namespace

void GachaManager::OnCreate()
{
    // Queued crates and prizes live in this object and have to outlast the change of scene.
    engine::SurviveSceneLoads(GetObject());
    m_weapons = Utils::GetWeaponList({.equippableOnly = true});
    UpdateFromBalancingData();
}

void GachaManager::OnStart()
{
    const auto game = GameContext::Instance();
    game->GachaManager = this;
    if (game->OnlineServiceManager)
    {
        game->OnlineServiceManager->OnConfigsLoaded.Add(this, &GachaManager::LoadFromRemoteConfig);
        // The configs may have arrived before this object subscribed; the event covers those that
        // come later.
        LoadFromRemoteConfig(game->OnlineServiceManager->RemoteConfigs());
    }
    // Comes after the remote crates are loaded: a crate that can't be found gives nothing and
    // stays noted.
    GiveForgottenPrizes();
}

/// Without a show: the player gets what was in the crates.
void GachaManager::GiveForgottenPrizes()
{
    // What is queued here is noted in the profile as well, so leaving it in the queues would give
    // it twice.
    m_pendingGachaBoxes.clear();
    m_pendingPrizes.clear();
    ReturnLootBagPrice();
    PayOut(UnopenedCrates::PrizeGold, IncrementContext::EventMilestone);
    for (const UnopenedCrates::Crate& crate : UnopenedCrates::All())
    {
        // OpenGachaBox reads the rules from this member, and also needs them to find the right
        // note to remove. Each crate therefore brings its own full set, and nothing carries over
        // from the one before.
        m_rules = crate.rules;
        OpenGachaBox(crate.name, crate.source, crate.wasPaidFor, true);
    }
    m_rules = {};
    // A routine from an earlier call may still be waiting; two of them would open the same bags.
    StopRoutine(m_forgottenLootBags);
    m_forgottenLootBags = StartRoutine(OpenForgottenLootBags(UnopenedCrates::LootBags().size()));
}

/// Not before the save from the cloud is in: whoever went on with another device would have to choose between two
/// saves, for the sake of a bag.
engine::Routine GachaManager::OpenForgottenLootBags(size_t count)
{
    if (count == 0)
        co_return;
    if (const engine::Ref<CloudSaveManager> saves = CloudSaveManager::Exists() ? CloudSaveManager::Instance() : nullptr)
        co_await engine::Until([saves, start = engine::Time::UnscaledGame()] {
            constexpr float patience = 10.0f; // seconds, for a backend that does not answer
            const bool mayAnswer = NetworkState::CurrentState() == NetworkState::Status::Online &&
                                   engine::Time::UnscaledGame() - start < patience;
            // A waiting save holds the routine back without a time limit. The wait for a sync ends
            // after 10 seconds, or as soon as the device is not online.
            return !saves->HasWaitingSave() && !(saves->WaitingOnSync() && mayAnswer);
        });
    // A crate may have been queued during the wait. Its rules are put aside, as opening the bags
    // would use them up, and come back afterwards; nothing is awaited in between.
    const GachaBoxRules waiting = std::exchange(m_rules, {});
    std::vector<UnopenedCrates::Crate> bags = UnopenedCrates::LootBags();
    // The minimum also keeps resize from adding empty crates when fewer bags are left than were
    // counted.
    bags.resize(std::min(bags.size(), count)); // the player may be about to open a new one
    std::ranges::for_each(bags, [this](const UnopenedCrates::Crate& bag) { OpenForgottenLootBag(bag); });
    m_rules = waiting;
    CloudSaveManager::Save();
}

/// It held one of the crate's things.
void GachaManager::OpenForgottenLootBag(const UnopenedCrates::Crate& bag)
{
    const std::string name =
        bag.name.empty() ? ListUtils::RandomItem(m_gachaDefinitions->m_lootBagSets).m_gachaBoxName : bag.name;
    const auto items = OpenGachaBox(name, bag.source, bag.wasPaidFor, false);
    // The note stays, so the bag is tried again next time.
    if (items.empty())
        return;
    // Lives until the end of the method, so that the prize and the removal of its note belong
    // together. Apart, a crash between them could give the bag twice or lose it.
    const KeyValueStorage::OneFlush prizeAndNote;
    const int chosen = RNGUtils::Range(0, ListUtils::CountOf(items));
    AddDrawnItemToProfile(items.at(static_cast<size_t>(chosen)).m_drawnItem);
    UnopenedCrates::Remove(bag);
    GameContext::Instance()->PlayerProfile->Flush();
}

void GachaManager::UpdateFromBalancingData()
{
    if (const auto game = GameContext::Instance(); game && game->BalancingManager)
        m_gachaDefinitions = game->BalancingManager->GachaDefinitions();
}

const GachaAmmoDefinition& GachaManager::GetAmmoByIndex(int index) const
{
    return GetGachaAmmoDefinitions().at(static_cast<size_t>(index));
}

const std::vector<GachaAmmoDefinition>& GachaManager::GetGachaAmmoDefinitions() const
{
    return m_gachaDefinitions->m_AmmoDefinitions;
}

float GachaManager::GetSoftCurrencyStoryMultiplier() const
{
    return MultiplierOf(m_gachaDefinitions->m_storyProgressSoftCurrencyMultipliers);
}

float GachaManager::GetWeaponMultiplier() const
{
    return MultiplierOf(m_gachaDefinitions->m_storyProgressWeaponPartMultipliers);
}

std::vector<GachaManager::DrawnItemDetails> GachaManager::OpenGachaBox(std::string_view boxName,
                                                                       IncrementContext gachaSource, bool wasPaidFor,
                                                                       bool applyToProfile)
{
    const GachaBox* box = FindGachaBox(boxName);
    if (!box)
        return {};
    // Taken before the rules are reset below: the note was made with the full rules, and the
    // removal is to match it.
    const UnopenedCrates::Crate opened = {std::string(boxName), gachaSource, wasPaidFor, m_rules};
    std::vector<DrawnItem> drawnItems;
    for (size_t slot = 0; slot < box->m_slots.size(); ++slot)
        if (const GachaDefinition* gacha = box->Gachas()[slot])
        {
            // 0 is a valid rule and draws nothing; only a negative number falls back to the
            // crate's own quantity.
            const int draws = m_rules.m_numGachaDraws >= 0 ? m_rules.m_numGachaDraws : box->m_slots[slot].quantity;
            DrawFromGachaDefinition(*box, *gacha, draws, gachaSource, drawnItems);
        }
    CheckItemNumberRestriction(drawnItems);
    // These three hold for one opening. The model's name stays until TakeBoxPrefabOverride fetches
    // it.
    m_rules.m_numGachaDraws = -1;
    m_rules.m_availableWeapons.clear();
    m_rules.m_availableCompanions.clear();

    std::vector<DrawnItemDetails> details;
    // An item without details is dropped here for good: it is neither shown nor added to the
    // profile.
    for (const DrawnItem& drawn : drawnItems)
        if (auto detail = DetailsOf(drawn, GetGachaAmmoDefinitions()))
            details.push_back(std::move(*detail));
    // Without this, the crate stays noted and the caller has to add the chosen item and remove the
    // note.
    if (applyToProfile)
    {
        const KeyValueStorage::OneFlush contentsAndCrate;
        for (const DrawnItemDetails& detail : details)
            AddDrawnItemToProfile(detail.m_drawnItem);
        UnopenedCrates::Remove(opened);
        GameContext::Instance()->PlayerProfile->Flush();
        OnGachaOpened.Raise(gachaSource, wasPaidFor, details);
    }
    return details;
}

void GachaManager::DrawFromGachaDefinition(const GachaBox& box, const GachaDefinition& gacha, int numToDraw,
                                           IncrementContext gachaSource, std::vector<DrawnItem>& drawnItems) const
{
    // Spread once for all draws. Nothing is taken out between them, so the same option can come up
    // again.
    const std::vector<GachaOption> options = GetGachaDefinitionIndividualOptions(gacha);
    for (int draw = 0; draw < std::min(numToDraw, GachaBox::MostDraws); ++draw)
    {
        const GachaOption* option = GetRandomWeightedItem(options);
        // No option could be picked, and further draws from the same list would fare no better.
        if (!option)
            return;
        drawnItems.push_back({*option, option->m_item, DrawQuantity(box, *option), gachaSource});
    }
}

int GachaManager::DrawQuantity(const GachaBox& box, const GachaOption& option) const
{
    int quantity = option.m_minQuantity;
    // A negative maximum means a fixed quantity, to which the percentage of parts does not apply.
    if (option.m_maxQuantity >= 0)
    {
        const int drawn = RNGUtils::Range(option.m_minQuantity, option.m_maxQuantity);
        // Rounds up, so that a small share doesn't turn something into nothing: half of 5 is 2.5
        // and gives 3.
        quantity = ToQuantity(std::ceil(m_rules.m_percentageOfParts * static_cast<float>(drawn)));
    }
    const auto times = [quantity](float multiplier) {
        // Halves go to the even number: 1.5 times 3 is 4.5 and gives 4, 1.5 times 5 is 7.5 and
        // gives 8. A multiplier of 0, from an empty list, leaves a quantity of 0.
        return ToQuantity(base::RoundHalfEven(multiplier * static_cast<float>(quantity)));
    };
    if (option.m_item == GachaItem::SOFT_CURRENCY && box.m_useSoftCurrencyMultiplier)
        return times(GetSoftCurrencyStoryMultiplier());
    if (option.IsWeapon() && box.m_usePartsMultiplier)
        return times(GetWeaponMultiplier());
    return quantity;
}

/// Keeps the shares of the items; what rounding leaves over goes to the first of them.
void GachaManager::CheckItemNumberRestriction(std::vector<DrawnItem>& drawnItems) const
{
    const int wanted = m_rules.m_numItems;
    if (wanted == -1 || drawnItems.empty())
        return;
    // Wider than the quantities, whose sum may not fit into an int.
    int64_t before = 0;
    for (const DrawnItem& item : drawnItems)
        before += item.m_quantity;
    // With 10 wanted from 3, 3 and 1, the share is 10/7 and rounding down gives 4, 4 and 1; the
    // missing 1 makes the first a 5. Where all quantities are 0, everything is handed out as
    // missing: 5 over two items gives 3 and 2.
    const float share = before == 0 ? 0.0f : static_cast<float>(wanted) / static_cast<float>(before);
    int64_t missing = wanted;
    for (DrawnItem& item : drawnItems)
    {
        item.m_quantity = ToQuantity(std::floor(share * static_cast<float>(item.m_quantity)));
        missing -= item.m_quantity;
    }
    const auto items = static_cast<int64_t>(drawnItems.size());
    // Rounding of the share can also give slightly too much; missing is negative then, and nothing
    // is added.
    for (int64_t i = 0; i < items && missing > 0; ++i)
        drawnItems[static_cast<size_t>(i)].m_quantity += static_cast<int>(missing / items + (i < missing % items));
}

void GachaManager::AddDrawnItemToProfile(const DrawnItem& drawnItem)
{
    if (drawnItem.m_item == GachaItem::PREMIUM_CURRENCY)
        GameContext::Instance()->CurrencyHandler->Increment(CurrencyType::Premium, drawnItem.m_quantity,
                                                            drawnItem.m_gachaSource, false);
    OnItemDrawn.Raise(drawnItem.m_item, drawnItem.m_quantity, drawnItem.m_gachaSource);
}

void GachaManager::OweLootBag()
{
    std::string boxName;
    // Listeners write the crate's name into the string, so this has to come before the note is
    // made.
    OnLootBagOwed.Raise(boxName);
    UnopenedCrates::Add({boxName, IncrementContext::Results, false, {}});
    GameContext::Instance()->PlayerProfile->Flush();
}

bool GachaManager::PayForLootBag(int price)
{
    if (!GoldPurchase{price}.CompletePurchase(IncrementContext::ResultsPremium, {}))
        return false;
    // Remembers the debt until LootBagOpened clears it or ReturnLootBagPrice pays it back.
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::LootBagPaid, price);
    return true;
}

void GachaManager::ReturnLootBagPrice()
{
    PayOut(ProfileKeys::LootBagPaid, IncrementContext::ResultsPremium);
}

void GachaManager::LootBagOpened(const DrawnItem& drawnItem)
{
    AddDrawnItemToProfile(drawnItem);
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // A noted price means that this was a bought bag: only the price is settled, and free bags
    // stay owed. Otherwise the last of the free ones is crossed off.
    if (profile.GetValue(ProfileKeys::LootBagPaid).ToInt32() > 0)
        profile.SetValue(ProfileKeys::LootBagPaid, 0);
    else if (const auto bags = UnopenedCrates::LootBags(); !bags.empty())
        UnopenedCrates::Remove(bags.back());
    OnLootBagOpened.Raise();
}

void GachaManager::AddPendingGachaBox(std::string boxName, IncrementContext boxSource, bool wasPaidFor,
                                      GachaBoxRules rules)
{
    UnopenedCrates::Add({boxName, boxSource, wasPaidFor, rules});
    m_pendingGachaBoxes.push_back(std::move(boxName));
    // Source, payment and rules are kept once for the whole queue, so the crate added last decides
    // them.
    m_boxSource = boxSource;
    m_wasPaidFor = wasPaidFor;
    m_rules = std::move(rules);
}

bool GachaManager::QueueUnopenedCrate()
{
    m_pendingGachaBoxes.clear(); // a link may have led away from one: it is still noted, and would be opened twice
    for (const UnopenedCrates::Crate& crate : UnopenedCrates::All())
        if (FindGachaBox(crate.name)) // one that is no longer known can't be opened
        {
            UnopenedCrates::Remove(crate); // it is noted again
            AddPendingGachaBox(crate.name, crate.source, crate.wasPaidFor, crate.rules);
            return true;
        }
    return false;
}

void GachaManager::AddPendingPrize(std::shared_ptr<Prize> prize)
{
    // Only gold is noted in the profile; GiveForgottenPrizes pays it out if the reward screen
    // never does. Other prizes wait in memory alone.
    if (prize->m_type == PrizeType::PremiumCurrency)
        GameContext::Instance()->PlayerProfile->IncrementValue(UnopenedCrates::PrizeGold, prize->m_quantity,
                                                               IncrementContext::NotRelevant);
    m_pendingPrizes.push_back(std::move(prize));
}

void GachaManager::AddPendingPrizesFromStage(const EventStageDefinition& stage)
{
    for (const std::shared_ptr<Prize>& prize : stage.Prizes)
        AddPendingPrize(prize);
    // A copy, so that FromEventStage stays valid when the caller's stage is gone.
    m_fromEventStage = std::make_shared<EventStageDefinition>(stage);
}

void GachaManager::ClearPendingGachaBox()
{
    m_pendingGachaBoxes.clear();
    // All rules go back to their defaults except the model. The note in UnopenedCrates is not
    // touched.
    m_rules = {.m_boxPrefab = std::move(m_rules.m_boxPrefab)};
}

const GachaBox* GachaManager::FindGachaBox(std::string_view boxName) const
{
    const auto remote = std::ranges::find(m_remoteBoxes, boxName, &GachaBox::m_gachaBoxName);
    // The pointer leads into the list of crates, so it must not be kept beyond a change of that
    // list.
    return remote != m_remoteBoxes.end() ? &*remote : m_gachaDefinitions->FindGachaBox(boxName);
}
