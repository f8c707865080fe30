/*
 * Shows what an event can bring and hides the whole item if there is nothing to win or the player
 * already has it. UpdatePrize copies the prizes from the event into members, and the queries and
 * the other update steps read only those copies. Pictures are gathered into a list first and then
 * spread over the slots that the scene provides.
 */
#include "screens/events/EventPrizeItem.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/rewards/RewardParts.h"
#include "text/LocaliseTextExtensions.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

namespace
{

/// As many as there is room for.
void ShowPrizeImages(const std::vector<EventPrizeItem::PrizeImageDetails>& slots,
                     const std::vector<const engine::Sprite*>& sprites)
{
    for (size_t slot = 0; slot < slots.size(); ++slot)
    {
        // With 3 slots and 2 sprites the third slot is switched off; with 5 sprites only the first
        // 3 show.
        slots[slot].PrizeImageNode->SetActive(slot < sprites.size());
        if (slot < sprites.size())
            slots[slot].PrizeImage->SetSprite(sprites[slot]);
    }
}

} // namespace

void EventPrizeItem::PrizeImageDetails::Describe(engine::TypeBuilder<PrizeImageDetails>& type)
{
    type.Field("PrizeImageNode", &PrizeImageDetails::PrizeImageNode)
        .Field("PrizeImage", &PrizeImageDetails::PrizeImage);
}

void EventPrizeItem::Describe(engine::TypeBuilder<EventPrizeItem>& type)
{
    type.Field("m_prizeNameText", &EventPrizeItem::m_prizeNameText)
        .Field("m_goldAmountText", &EventPrizeItem::m_goldAmountText)
        .Field("m_weaponPrizeImages", &EventPrizeItem::m_weaponPrizeImages)
        .Field("m_companionPrizeImages", &EventPrizeItem::m_companionPrizeImages)
        .Field("m_standardRewardNode", &EventPrizeItem::m_standardRewardNode)
        .Field("m_goldPrizeNode", &EventPrizeItem::m_goldPrizeNode);
}

void EventPrizeItem::UpdatePrize(const EventDefinition& event)
{
    // The copies come first, because EventHasPrizes and PrizesObtained below judge by them and not
    // by the event.
    m_weaponPrizeIndexs = event.m_weaponPrizes;
    m_companionPrizeIndexs = event.m_companionPrizes;
    m_goldAmount = event.m_goldPrize;
    m_eventName = event.m_eventName;
    const bool isOffered = EventHasPrizes() && !PrizesObtained();
    GetObject()->SetActive(isOffered);
    if (!isOffered)
        return;
    m_standardRewardNode->SetActive(!EventHasGoldPrize());
    m_goldPrizeNode->SetActive(EventHasGoldPrize());
    if (EventHasGoldPrize())
        LocaliseTextExtensions::SetText(m_goldAmountText, std::to_string(m_goldAmount));
    UpdateWeaponPrizeImages(); // beside gold, only those outside of m_standardRewardNode show
    UpdateCompanionPrizeImages();
    if (EventHasWeaponPrize() || EventHasCompanionPrize())
        UpdatePrizeName();
}

// Only the first weapon and the first companion are looked up: for weapons {4, 9} the level of 4
// decides. One hit is enough. Gold has no level to check, so a prize of gold alone relies on the
// collected mark under the event's name.
bool EventPrizeItem::PrizesObtained() const
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const auto levelOfWeapon = [&](int index) { return profile.GetValue(ProfileKeys::WeaponLevel(index)).ToInt32(); };
    return (EventHasWeaponPrize() && levelOfWeapon(m_weaponPrizeIndexs.front()) != Constants::WeaponLevelLocked) ||
           (EventHasCompanionPrize() &&
            profile.GetCompanionLevel(m_companionPrizeIndexs.front()) != Constants::CompanionLevelLocked) ||
           profile.GetSideStoryRewardCollected(m_eventName);
}

void EventPrizeItem::UpdateWeaponPrizeImages() const
{
    std::vector<const engine::Sprite*> sprites;
    // A weapon without sprites is passed over and leaves no gap: if the first of two has none, the
    // second moves into slot 0.
    for (const int index : m_weaponPrizeIndexs)
        if (const WeaponSprites* pictures = RewardParts::SpritesOf(index))
            sprites.push_back(pictures->DetailsSprite());
    ShowPrizeImages(m_weaponPrizeImages, sprites);
}

void EventPrizeItem::UpdateCompanionPrizeImages() const
{
    std::vector<const engine::Sprite*> sprites;
    // The definition is checked before the sprites are asked for, so an unknown index adds no
    // picture.
    for (const int index : m_companionPrizeIndexs)
        if (Utils::GetCompanionDefinition(index))
            sprites.push_back(Utils::GetCompanionSprites(index).BaseSprite());
    ShowPrizeImages(m_companionPrizeImages, sprites);
}

void EventPrizeItem::UpdatePrizeName() const
{
    std::string names;
    // The comma is added only once there is a name, so two prizes read "A, B". Prizes that found
    // no slot are named too.
    const auto add = [&](const std::string& name) { names += (names.empty() ? "" : ", ") + name; };
    for (const int index : m_weaponPrizeIndexs)
        add(Utils::GetWeaponTitle(index));
    for (const int index : m_companionPrizeIndexs)
        add(Utils::GetCompanionBreedName(index, true));
    LocaliseTextExtensions::SetText(m_prizeNameText, names);
}
