#pragma once

#include "content/economy/GachaBox.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "online/orbalt/services/RemoteConfigResource.h"
#include "profile/money/IncrementContext.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class GachaAmmoDefinition;
class GachaDefinitions;
class Prize;
class WeaponDefinition;
struct EventStageDefinition;
namespace UnopenedCrates
{
struct Crate;
}

/// What whoever gives prize crates may change about them.
struct GachaBoxRules
{
    std::vector<int> m_availableWeapons = {}; // indices; empty: those that the player has unlocked
    std::vector<int> m_availableCompanions = {};
    int m_numGachaDraws = -1; // from each table; negative: as the crate says
    int m_numItems = -1;      // in all, however many were drawn; −1: as drawn
    float m_percentageOfParts = 1.0f;
    std::string m_boxPrefab = {}; // another model for the first of them

    bool operator==(const GachaBoxRules&) const = default;
};

/// Opens prize crates. A crate draws from up to five tables, whose options are spread over the weapons, companions and
/// ammunition that the player may get.
class GachaManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GachaManager, engine::Component)

public:
    struct DrawnItem
    {
        GachaOption m_gachaOption;
        GachaItem m_item = GachaItem::NOTHING;
        int m_quantity = 0;
        IncrementContext m_gachaSource = IncrementContext::ItemsLockboxFree;
        bool m_VIPReward = false; // came from an event
        std::string m_uiTag = {};
    };

    /// Ready to be shown.
    struct DrawnItemDetails
    {
        DrawnItem m_drawnItem;
        std::string m_nameText;
        int m_data = -1; // which weapon, companion or ammunition it is for
    };

    // Opening

    /// Nothing for an unknown crate. Whoever does not apply it at once hands out the items as they are chosen.
    std::vector<DrawnItemDetails> OpenGachaBox(std::string_view boxName, IncrementContext gachaSource, bool wasPaidFor,
                                               bool applyToProfile);
    /// Premium currency is added; all else is only shown.
    void AddDrawnItemToProfile(const DrawnItem& drawnItem);
    void LootBagOpened(const DrawnItem& drawnItem);

    engine::Event<IncrementContext, bool, const std::vector<DrawnItemDetails>&> OnGachaOpened; // source, paid for
    engine::Event<> OnLootBagOpened;
    engine::Event<GachaItem, int, IncrementContext> OnItemDrawn; // with its quantity and source

    // What waits for the reward screen. Whatever still waits when the game ends, or when another player takes over, is
    // given when that save is next opened.

    void GiveForgottenPrizes();
    void AddPendingGachaBox(std::string boxName, IncrementContext boxSource, bool wasPaidFor, GachaBoxRules rules = {});
    /// One that the player was given earlier and has not opened. False without one.
    bool QueueUnopenedCrate();
    void AddPendingPrize(std::shared_ptr<Prize> prize);
    void AddPendingPrizesFromStage(const EventStageDefinition& stage);
    void ClearPendingGachaBox();
    const std::vector<std::string>& PendingGachaBoxes() const { return m_pendingGachaBoxes; }
    std::vector<std::shared_ptr<Prize>>& PendingPrizes() { return m_pendingPrizes; }
    /// The one whose prizes were last added; none yet.
    const EventStageDefinition* FromEventStage() const { return m_fromEventStage.get(); }
    IncrementContext BoxSource() const { return m_boxSource; }
    bool WasPaidFor() const { return m_wasPaidFor; }
    /// Only the first crate is shown with it. Empty: the crate's own model.
    std::string TakeBoxPrefabOverride() { return std::exchange(m_rules.m_boxPrefab, {}); }

    // So many of the first pending prizes come from an event, and these from a subscription. Nobody gives any yet.
    int PendingPrizesFromEvent = 0;
    std::vector<std::shared_ptr<Prize>> PendingVIPSubPrize;

    // Loot bags

    /// The free one after a won run, which may stay closed when the game ends.
    void OweLootBag();
    engine::Event<std::string&> OnLootBagOwed; // names the crate that the bags are drawn from; empty: any of theirs
    /// Takes the price of a further bag, or tells the player that there is not enough gold.
    bool PayForLootBag(int price);
    /// A price for which no bag was opened: after a crash, or when the player was called away.
    void ReturnLootBagPrice();

    // What crates can give

    /// None when there is no such crate. Those of the web hide others of the same name.
    const GachaBox* FindGachaBox(std::string_view boxName) const;
    /// Each thing that the crate can give, once; its weight is the chance to get it at all, from 0 to 1.
    std::vector<GachaOption> GetUniqueGachaOptionChances(std::string_view boxName) const;
    std::vector<GachaOption> GetUniqueGachaOptionChances(const GachaBox& box) const;
    /// Each thing that the table can give, once.
    std::vector<GachaOption> GetUniqueGachaOptions(const GachaDefinition& gacha) const;
    /// What is drawn from: the table's options, spread over all that they may be for.
    std::vector<GachaOption> GetGachaDefinitionIndividualOptions(const GachaDefinition& gacha) const;

    const std::vector<GachaAmmoDefinition>& GetGachaAmmoDefinitions() const;
    const GachaAmmoDefinition& GetAmmoByIndex(int index) const;

    // What soft currency and weapon parts are worth more with every complete chapter; 0 where nothing is said.
    float GetSoftCurrencyStoryMultiplier() const;
    float GetWeaponMultiplier() const;

    // New balance

    /// Until then, crates stay as they were at the start of the game.
    void UpdateFromBalancingData();
    void LoadFromRemoteConfig(const Brenzo::Orbalt::Services::RemoteConfigResources& resources);

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine OpenForgottenLootBags(size_t count);
    void OpenForgottenLootBag(const UnopenedCrates::Crate& bag);
    void DrawFromGachaDefinition(const GachaBox& box, const GachaDefinition& gacha, int numToDraw,
                                 IncrementContext gachaSource, std::vector<DrawnItem>& drawnItems) const;
    int DrawQuantity(const GachaBox& box, const GachaOption& option) const;
    void CheckItemNumberRestriction(std::vector<DrawnItem>& drawnItems) const;

    bool IsAvailable(const GachaOption& option) const;
    std::vector<GachaOption> Expand(const GachaOption& option) const;
    std::vector<GachaOption> GetWeaponPartOptions(const GachaOption& option) const;
    std::vector<GachaOption> GetSpecialAmmoOptions(const GachaOption& option) const;
    std::vector<GachaOption> GetCompanionPartsOptions(const GachaOption& option) const;

    void LoadGachaDefinitionJSON(const std::string& name, std::string_view json);
    void LoadGachaBoxJSON(const std::string& name, std::string_view json);

    engine::Ref<GachaDefinitions> m_gachaDefinitions;
    std::vector<engine::Ref<WeaponDefinition>> m_weapons; // that can be equipped
    std::deque<GachaDefinition> m_remoteDefinitions;      // crates point at them
    std::vector<GachaBox> m_remoteBoxes;

    std::vector<std::string> m_pendingGachaBoxes;
    std::vector<std::shared_ptr<Prize>> m_pendingPrizes;
    std::shared_ptr<const EventStageDefinition> m_fromEventStage;
    IncrementContext m_boxSource = IncrementContext::ItemsLockboxFree;
    bool m_wasPaidFor = false;
    GachaBoxRules m_rules;
    engine::RoutineHandle m_forgottenLootBags;
};
