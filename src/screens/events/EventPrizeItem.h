/*
 * Declares a prize display that keeps its own copy of an event's prizes. UpdatePrize has to run
 * before the queries mean anything: until then the lists are empty and the gold is 0, so
 * EventHasPrizes is false.
 */
#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"

#include <string>
#include <vector>

class EventDefinition;

/// What the journey through an event brings: gold, or weapons and companions. It hides once the player has it.
class EventPrizeItem : public engine::Component
{
    ENGINE_TYPE(EventPrizeItem, engine::Component)

public:
    // One place for a picture: the node is switched on or off as a whole, and the image inside it
    // gets the sprite.
    struct PrizeImageDetails
    {
        ENGINE_RECORD(PrizeImageDetails)

        engine::Ref<engine::SceneObject> PrizeImageNode;
        engine::Ref<engine::SpriteImage> PrizeImage;
    };

    void UpdatePrize(const EventDefinition& event);

    bool EventHasWeaponPrize() const { return !m_weaponPrizeIndexs.empty(); }
    bool EventHasCompanionPrize() const { return !m_companionPrizeIndexs.empty(); }
    bool EventHasGoldPrize() const { return m_goldAmount > 0; }
    bool EventHasPrizes() const { return EventHasWeaponPrize() || EventHasCompanionPrize() || EventHasGoldPrize(); }
    /// Any of them, in whatever way.
    bool PrizesObtained() const;

private:
    void UpdateWeaponPrizeImages() const;
    void UpdateCompanionPrizeImages() const;
    void UpdatePrizeName() const;

    engine::Ref<engine::Graphic> m_prizeNameText;
    engine::Ref<engine::Graphic> m_goldAmountText;
    std::vector<PrizeImageDetails> m_weaponPrizeImages;
    std::vector<PrizeImageDetails> m_companionPrizeImages;
    engine::Ref<engine::SceneObject> m_standardRewardNode;
    engine::Ref<engine::SceneObject> m_goldPrizeNode;

    std::vector<int> m_weaponPrizeIndexs;
    std::vector<int> m_companionPrizeIndexs;
    int m_goldAmount = 0;
    // The key under which the profile remembers that the reward was collected.
    std::string m_eventName;
};
