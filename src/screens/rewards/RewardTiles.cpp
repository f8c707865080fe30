/*
 * Fills reward tiles and keeps overlay models out of the way of the save conflict popup.
 * RewardOptionUI makes a fresh GachaItemUI from its template for each item it is given, and marks
 * are then only added to it. RewardPrizeUI reads a JSON description and goes one of two ways, gold
 * or a crate, and the crate takes what the description lacks from an event. UIModels remembers
 * which of its models were on, so that hiding and showing them brings back the same picture.
 */
#include "screens/rewards/RewardTiles.h"

#include "companions/CompanionQueries.h"
#include "content/colours/MasterColourItem.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/economy/JsonReads.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/TextKeys.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <iterator>

using ArmoryParts::Thousands;
using LocaliseTextExtensions::SetText;

void RewardOptionUI::Describe(engine::TypeBuilder<RewardOptionUI>& type)
{
    type.Field("m_tickObject", &RewardOptionUI::m_tickObject)
        .Field("m_X2Text", &RewardOptionUI::m_X2Text)
        .Field("m_faderImage", &RewardOptionUI::m_faderImage)
        .Field("m_gachaRoot", &RewardOptionUI::m_gachaRoot)
        .Field("m_gachaItemTemplate", &RewardOptionUI::m_gachaItemTemplate);
}

// The marks start hidden whatever the layout holds. Tick and Double only ever switch them on, and
// Init does not touch them, so they survive a second Init.
void RewardOptionUI::OnCreate()
{
    m_tickObject->SetActive(false);
    m_X2Text->SetEnabled(false);
    m_faderImage->SetEnabled(false);
}

void RewardOptionUI::Init(const GachaManager::DrawnItemDetails& item, bool showPlus)
{
    m_item = item;
    // Init may run again on the same tile; the former child goes first, or two items would lie
    // under the same root.
    if (m_gachaItem)
        engine::Destroy(m_gachaItem->GetObject());
    m_gachaItem = engine::Instantiate(*m_gachaItemTemplate, m_gachaRoot.get())->GetComponent<GachaItemUI>();
    // The child gets a copy without tag and VIP mark, while Item() still returns the item in full.
    GachaManager::DrawnItemDetails plain = item;
    plain.m_drawnItem.m_uiTag.clear();
    plain.m_drawnItem.m_VIPReward = false;
    m_gachaItem->SetItem(plain, IncrementContext::ChapterUnlockPrize, showPlus);
}

void RewardOptionUI::Tick() const
{
    m_tickObject->SetActive(true);
    m_faderImage->SetEnabled(true);
}

void RewardPrizeUI::Describe(engine::TypeBuilder<RewardPrizeUI>& type)
{
    type.Field("m_prizeImage", &RewardPrizeUI::m_prizeImage)
        .Field("m_prizeQuantityText", &RewardPrizeUI::m_prizeQuantityText)
        .Field("m_prizeNameText", &RewardPrizeUI::m_prizeNameText)
        .Field("m_coinIcon", &RewardPrizeUI::m_coinIcon)
        .Field("m_coinHeaps", &RewardPrizeUI::m_coinHeaps)
        .Field("m_boxIcons", &RewardPrizeUI::m_boxIcons);
}

// Leaves the tile as it was when the data is no JSON map or names neither gold nor parts. Gold
// wins over a crate: with 100 in PremiumCurrency and 5 in NumPartsInLockbox, only the 100 gold
// shows.
void RewardPrizeUI::Init(std::string_view data, const EventDefinition* event) const
{
    const Brenzo::Core::JsonValue read = ReadJson(data);
    const auto* prize = read.As<Brenzo::Core::JsonMap>();
    if (!prize)
        return;
    if (const int gold = ReadInteger(*prize, "PremiumCurrency", 0); gold != 0)
        return ShowGold(gold);
    const int parts = ReadInteger(*prize, "NumPartsInLockbox", 0);
    if (parts == 0)
        return;
    // The current event is looked up only if the caller gave none. It may still be null
    // afterwards, so each use below checks it.
    if (const auto game = GameContext::Instance(); !event && game->SurvivalEventManager)
        event = game->SurvivalEventManager->CurrentEvent();
    // −1 stands for an absent ID. The tests below ask for less than 0, so an ID of 0 counts as
    // named and the event's first prize does not replace it.
    int weapon = ReadInteger(*prize, "WeaponID", -1);
    int companion = ReadInteger(*prize, "CompanionID", -1);
    if (weapon < 0 && event && !event->m_weaponPrizes.empty())
        weapon = event->m_weaponPrizes.front();
    if (companion < 0 && event && !event->m_companionPrizes.empty())
        companion = event->m_companionPrizes.front();
    ShowCrate(parts, weapon, companion, ReadText(*prize, "LockboxImage", {}), event);
}

void RewardPrizeUI::ShowGold(int gold) const
{
    constexpr int GoldOfHeaps[] = {50, 100};
    const engine::Sprite* picture = m_coinIcon.get();
    // The steps rise, so the last one reached decides: 20 gold keeps the single coin, 60 takes
    // heap 0, 120 passes both and takes heap 1. The smaller of the two sizes bounds the loop, so
    // with one heap configured 120 gold takes heap 0.
    for (size_t heap = 0; heap < std::min(m_coinHeaps.size(), std::size(GoldOfHeaps)); ++heap)
        if (gold >= GoldOfHeaps[heap])
            picture = m_coinHeaps[heap].get();
    m_prizeImage->SetSprite(picture);
    SetText(m_prizeQuantityText, Thousands(gold) + ' ' + Localisation::Translate(Constants::GeneralGold));
    RewardParts::Paint(m_prizeQuantityText->GetComponent<MasterColourItem>(), "PremiumCurrencyText");
    SetText(m_prizeNameText, Constants::GeneralGold);
}

void RewardPrizeUI::ShowCrate(int parts, int weapon, int companion, std::string_view image,
                              const EventDefinition* event) const
{
    std::string quantityKey, nameKey, owner;
    const engine::Sprite* picture = nullptr;
    // Init may have filled in both a weapon and a companion from the event. The weapon is asked
    // first, and the companion counts only if no weapon sprites are found.
    if (const WeaponSprites* sprites = RewardParts::SpritesOf(weapon))
    {
        owner = Utils::GetWeaponTitle(weapon);
        picture = sprites->PartsSprite();
        quantityKey = nameKey = Constants::EventCrateRewardsParts;
    }
    else if (Utils::GetCompanionDefinition(companion))
    {
        owner = Utils::GetCompanionBreedName(companion, true);
        picture = Utils::GetCompanionSprites(companion).TreatSprite();
        quantityKey = nameKey = Constants::EventCrateRewardsTreats;
    }
    else
    {
        // Neither a known weapon nor a known companion: the crate is described by the event's
        // content or as plain items, and the image name picks the box.
        quantityKey = event ? event->GetContentName(true) : Constants::EventCrateRewardsItems;
        if (const auto graphic = base::EnumFromName<PrizeGraphic>(image))
        {
            // The enum's value is the index into m_boxIcons, so the icons must keep the order of
            // PrizeGraphic. A list that is too short gives no picture.
            const auto index = static_cast<size_t>(*graphic);
            picture = index < m_boxIcons.size() ? m_boxIcons[index].get() : nullptr;
            // Relies on the crate sizes lying side by side in PrizeGraphic, from Small to Large.
            if (*graphic >= PrizeGraphic::Small && *graphic <= PrizeGraphic::Large)
                nameKey = Constants::GeneralParts;
            else if (*graphic == PrizeGraphic::Treats)
                nameKey = Constants::GeneralTreats;
        }
    }
    // Without a picture the image keeps the sprite it had.
    if (picture)
        m_prizeImage->SetSprite(picture);
    SetText(m_prizeQuantityText, Localisation::TranslateWithParameter(quantityKey, parts));
    RewardParts::Paint(m_prizeQuantityText->GetComponent<MasterColourItem>(), "HUD");
    SetText(m_prizeNameText, nameKey, {owner});
}

void UIModels::Describe(engine::TypeBuilder<UIModels>& type)
{
    type.Field("m_models", &UIModels::m_models);
}

// Pushes an entry for missing models too, as false, so that both lists share their indexes.
void UIModels::RefreshDefaultStates()
{
    m_defaultState.clear();
    for (const auto& model : m_models)
        m_defaultState.push_back(model && model->ActiveSelf());
}

// Hiding takes the snapshot first, and showing turns on only what was on in it: on, off, on comes
// back as on, off, on. Two hides in a row would record everything as off, and the next show would
// bring nothing back.
void UIModels::SetModelsActive(bool active)
{
    if (!active)
        RefreshDefaultStates();
    for (size_t i = 0; i < m_models.size(); ++i)
        if (m_models[i])
            m_models[i]->SetActive(active && m_defaultState[i]);
}

void UIModels::OnUpdate()
{
    const bool isAsked = CloudSaveManager::IsDisplayingProfileConflictPopup();
    // Once hidden, the front model is off, so the next update does not hide again and overwrite
    // the snapshot.
    if (isAsked && !m_models.empty() && m_models.front() && m_models.front()->ActiveSelf())
    {
        m_overiddenByConflict = true;
        SetModelsActive(false);
    }
    else if (!isAsked && m_overiddenByConflict)
    {
        // The flag limits the return to models that the popup hid; those hidden by another caller
        // of SetModelsActive stay hidden.
        m_overiddenByConflict = false;
        SetModelsActive(true);
    }
}
