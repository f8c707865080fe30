// How an EventDefinition is read and written.

#include "content/economy/JsonReads.h"
#include "core/json/JSON.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "utils/apps/AppVersion.h"

#include <algorithm>

using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;

namespace
{

/// What is no number names no weapon and no companion.
std::vector<int> ReadIndices(const JsonMap& dictionary, std::string_view key)
{
    std::vector<int> indices;
    // INT32_MIN serves as the mark for "not a number", so 0 and other negative numbers are kept.
    // The list 4, "abc", 9 gives 4 and 9, which means that positions in the result needn't match
    // those in the JSON.
    for (const JsonValue& element : ReadList(dictionary, key))
        if (const int index = ToInteger(element, INT32_MIN); index != INT32_MIN)
            indices.push_back(index);
    return indices;
}

std::vector<std::string> ReadTexts(const JsonMap& dictionary, std::string_view key)
{
    // Every element yields a text, so positions are kept. ReadLists depends on this when it pairs
    // products with rewards by index.
    std::vector<std::string> texts;
    for (const JsonValue& element : ReadList(dictionary, key))
        texts.push_back(element.ToString());
    return texts;
}

} // namespace

void EventDefinition::ZombiePointsValue::Describe(engine::TypeBuilder<ZombiePointsValue>& type)
{
    type.Field("Proxy", &ZombiePointsValue::Proxy).Field("Points", &ZombiePointsValue::Points);
}

void EventDefinition::ZombiePointsValue::Load(const JsonMap& dictionary)
{
    // The fallback is the present value, which is Trivial in a fresh record.
    Proxy = ReadEnum(dictionary, "Proxy", Proxy);
    Points = ReadInteger(dictionary, "Points", 0);
}

JsonMap EventDefinition::ZombiePointsValue::ToDictionary() const
{
    return {{"Proxy", Proxy}, {"Points", Points}};
}

void EventDefinition::EventOfferData::Load(const JsonMap& dictionary)
{
    m_stageIndex = ReadInteger(dictionary, "StageIndex", 0);
    m_offerID = ReadInteger(dictionary, "OfferID", 0);
}

JsonMap EventDefinition::EventOfferData::ToDictionary() const
{
    return {{"StageIndex", m_stageIndex}, {"OfferID", m_offerID}};
}

void EventDefinition::Load(std::shared_ptr<const LimitedTimeEvent> record)
{
    // The record must not be null, as it is read on the next line. It is moved from here, so
    // everything after has to go through the member.
    m_limitedTimeEvent = std::move(record);
    LoadFromDictionary(m_limitedTimeEvent->Data);
    m_eventHash = m_limitedTimeEvent->Hash;
}

void EventDefinition::Load(std::string_view json)
{
    // This overload leaves m_limitedTimeEvent alone, so a fresh definition read from text has no
    // record and takes its ID from m_IDOverride and its times from the present moment.
    if (json.empty())
        return engine::Log::Error("Null json string passed as event definition");
    // The parsed value has to stay in a local, because the dictionary pointer below leads into it.
    const JsonValue read = ReadJson(json);
    if (const auto* dictionary = read.As<JsonMap>())
        LoadFromDictionary(*dictionary);
    else
        engine::Log::Error("Couldn't convert json string to a dictionary");
}

// Reading goes in steps, and each early return leaves the members of the later steps as they were.
// The header fields come first, so that an event which this game is too old for can still be named
// and announced.
void EventDefinition::LoadFromDictionary(const JsonMap& dictionary)
{
    m_eventName = ReadText(dictionary, "Name", {});
    m_eventPrefabName = ReadText(dictionary, "PrefabName", {});
    m_minimumAppVersion = ReadText(dictionary, "MinimumAppVersion", {});
    m_eventUIPrefabName = ReadText(dictionary, "EventUIPrefab", {});
    m_isUpcoming = ReadBool(dictionary, "IsUpcoming", false);
    // An absent key gives an empty name here rather than the member's initial "None".
    // LoadEventTypeDefinition treats both as no type.
    m_eventTypeDefinitionString = ReadText(dictionary, "EventTypeDefinition", {});
    TrackType = static_cast<EventTrackType>(ReadInteger(dictionary, "TrackType", 0));
    // Has to stand after m_minimumAppVersion is read and before anything whose format a newer game
    // might have changed.
    if (!Utils::IsAppVersionHigherOrEqual(m_minimumAppVersion))
        return;
    ReadValues(dictionary);
    ReadLists(dictionary);

    // By this point the plain values and lists are already replaced. Without "Levels" the old
    // stages, character override and point table stay in place.
    if (!dictionary.Find("Levels"))
        return engine::Log::Error("Failed to get levels from the event definition: EventName " + m_eventName);
    // New stage objects are made instead of overwriting the old ones, so whoever still shares an
    // old stage sees no change in it.
    m_stages.clear();
    for (EventStageDefinition& stage : ReadRecords<EventStageDefinition>(dictionary, "Levels"))
        m_stages.push_back(std::make_shared<EventStageDefinition>(std::move(stage)));
    m_charcterOverride = ReadText(dictionary, "ArmOverride", {});
    // Needs the overrides that ReadLists has just read, so it can't move above that call.
    BuildPointTable();
}

void EventDefinition::ReadValues(const JsonMap& dictionary)
{
    // Each value is assigned even if its key is absent, so a reload doesn't keep settings from the
    // previous dictionary. The fallbacks equal the initial values in the class, such as 0.1 for
    // m_softCurrencyPerPoint and 500 for m_softCurrencyPerStageMax, and a change to one should be
    // made to the other.
    m_payloadURL = ReadText(dictionary, "PayloadURL", {});
    m_fullscreenEventSelect = ReadBool(dictionary, "FullscreenEventSelect", false);
    m_isShortStory = ReadBool(dictionary, "IsShortStory", false);
    m_campaignLevelUnlockCriteria = ReadInteger(dictionary, "CampaignLevelUnlockCriteria", -1);
    m_giveBlueprints = ReadBool(dictionary, "GiveBlueprints", false);
    m_softCurrencyPerPoint = ReadFloat(dictionary, "SoftCurrencyPerPoint", 0.1f);
    m_softCurrencyPerStageMax = ReadInteger(dictionary, "SoftCurrencyPerStageMax", 500);
    m_companionsAllowed = ReadBool(dictionary, "CompanionsAllowed", true);
    m_luckBonusAvailable = ReadBool(dictionary, "LuckBonusAvailable", true);
    m_completitionGachaOverride = ReadText(dictionary, "CompletitionGachaOverride", {});
    m_offerTriggerOverride = ReadText(dictionary, "OfferTriggerOverride", {});
    m_offerIconOverride = ReadText(dictionary, "OfferIconOverride", {});
    m_secondaryOfferMinStage = ReadInteger(dictionary, "SecondaryOfferMinStage", 0);
    m_preRunEquipOverrideTrigger = ReadText(dictionary, "PreRunEquipOverrideTrigger", {});
    m_goldPrize = ReadInteger(dictionary, "GoldPrize", 0);
    m_prizeLadderJSON = ReadText(dictionary, "PrizeLadderJSON", {});
}

void EventDefinition::ReadLists(const JsonMap& dictionary)
{
    m_launchOfferLevelIndexs.clear();
    // An entry may be a dictionary with stage and offer or just a stage number. A plain 3 becomes
    // stage 3 with offer 0, the member's initial value.
    for (const JsonValue& element : ReadList(dictionary, "LaunchOfferLevelIndexs"))
    {
        EventOfferData& offer = m_launchOfferLevelIndexs.emplace_back();
        if (const auto* values = element.As<JsonMap>())
            offer.Load(*values);
        else
            offer.m_stageIndex = ToInteger(element, 0);
    }
    m_weaponPrizes = ReadIndices(dictionary, "WeaponPrizes");
    m_companionPrizes = ReadIndices(dictionary, "CompanionPrizes");
    m_challenges = ReadRecords<EventChallenge>(dictionary, "Challenges");
    m_zombiePointsValueOverrides = ReadRecords<ZombiePointsValue>(dictionary, "ZombiePointsOverrides");
    m_UIBackgroundNodesToEnable = ReadTexts(dictionary, "UIBackgroundNodesToEnable");
    m_UINodeEnableTags = ReadTexts(dictionary, "UIEnableNodeTags");
    m_difficultyTiers = ReadRecords<EventDifficultyData>(dictionary, "DifficultyTiers");

    // Products and rewards arrive as two lists that belong together by position. The shorter one
    // sets the count, so three products with two rewards give two pairs and the third product is
    // dropped. An empty reward text is kept, and RewardID() then answers with the product's ID.
    const std::vector<std::string> products = ReadTexts(dictionary, "ProductsIAP");
    const std::vector<std::string> rewards = ReadTexts(dictionary, "ProductsReward");
    m_products.clear();
    for (size_t i = 0; i < std::min(products.size(), rewards.size()); ++i)
        m_products.push_back({products[i], rewards[i]});
}

void EventDefinition::BuildPointTable()
{
    // The general values go in first and the event's overrides second, so that an override
    // replaces the general value: 10 for a proxy in the manager and 25 in the event gives 25.
    // Within one list the last entry for a proxy wins.
    m_zombiePointValues.clear();
    const auto game = GameContext::Instance();
    // Without a game context or manager the table holds the overrides alone, and
    // GetZombiePointValue falls back for the rest. The numbers are copied, so later changes in the
    // manager show only after another load.
    if (game && game->SurvivalEventManager)
        for (const ZombiePointsValue& value : game->SurvivalEventManager->m_zombiePointValues)
            m_zombiePointValues[value.Proxy] = value.Points;
    for (const ZombiePointsValue& value : m_zombiePointsValueOverrides)
        m_zombiePointValues[value.Proxy] = value.Points;
}

JsonMap EventDefinition::ToDictionary() const
{
    // The keys, with their odd spellings, have to match those that LoadFromDictionary and its
    // helpers look for. A key changed on one side only would be read back as its fallback.
    JsonMap dictionary = {{"Name", m_eventName},
                          {"PrefabName", m_eventPrefabName},
                          {"MinimumAppVersion", m_minimumAppVersion},
                          {"EventUIPrefab", m_eventUIPrefabName},
                          {"EventTypeDefinition", m_eventTypeDefinitionString},
                          {"IsUpcoming", m_isUpcoming},
                          {"FullscreenEventSelect", m_fullscreenEventSelect},
                          {"IsShortStory", m_isShortStory},
                          {"CampaignLevelUnlockCriteria", m_campaignLevelUnlockCriteria},
                          {"GiveBlueprints", m_giveBlueprints},
                          {"SoftCurrencyPerPoint", m_softCurrencyPerPoint},
                          {"SoftCurrencyPerStageMax", m_softCurrencyPerStageMax},
                          {"LuckBonusAvailable", m_luckBonusAvailable},
                          {"CompanionsAllowed", m_companionsAllowed},
                          {"CompletitionGachaOverride", m_completitionGachaOverride},
                          {"OfferTriggerOverride", m_offerTriggerOverride},
                          {"OfferIconOverride", m_offerIconOverride},
                          {"SecondaryOfferMinStage", m_secondaryOfferMinStage},
                          {"PreRunEquipOverrideTrigger", m_preRunEquipOverrideTrigger},
                          {"PrizeLadderJSON", m_prizeLadderJSON},
                          {"GoldPrize", m_goldPrize},
                          {"LaunchOfferLevelIndexs", WriteRecords(m_launchOfferLevelIndexs)},
                          {"WeaponPrizes", m_weaponPrizes},
                          {"CompanionPrizes", m_companionPrizes},
                          {"Challenges", WriteRecords(m_challenges)}};
    // The key is written only when the event has overrides of its own. The manager's general
    // values are not written, since BuildPointTable fetches them at each load.
    if (!m_zombiePointsValueOverrides.empty())
        dictionary.Set("ZombiePointsOverrides", WriteRecords(m_zombiePointsValueOverrides));
    dictionary.Set("UIBackgroundNodesToEnable", m_UIBackgroundNodesToEnable);
    dictionary.Set("UIEnableNodeTags", m_UINodeEnableTags);

    // The stages are held by shared pointers, so each is written through its pointer here, while
    // the other record lists go to WriteRecords as they are.
    JsonList stages;
    for (const std::shared_ptr<EventStageDefinition>& stage : m_stages)
        stages.emplace_back(stage->ToDictionary());
    dictionary.Set("Levels", std::move(stages));
    dictionary.Set("DifficultyTiers", WriteRecords(m_difficultyTiers));

    // Both lists get one entry per product, which keeps them equally long for the pairing in
    // ReadLists. RewardID() fills in the product's ID where no reward is named, so a product "A"
    // without a reward is written as "A" in both. Read back, it has "A" as its reward and
    // RewardID() still gives the same answer.
    JsonList products;
    JsonList rewards;
    for (const ProductInfo& product : m_products)
    {
        products.emplace_back(product.m_productID);
        rewards.emplace_back(product.RewardID());
    }
    dictionary.Set("ProductsIAP", std::move(products));
    dictionary.Set("ProductsReward", std::move(rewards));
    dictionary.Set("ArmOverride", m_charcterOverride);
    // Written as a number because loading reads an integer and casts it back. Reordering the
    // enumeration would change the meaning of stored events.
    dictionary.Set("TrackType", static_cast<int>(TrackType));
    return dictionary;
}

std::string EventDefinition::ToJSON() const
{
    return Brenzo::Core::JSON::Serialise(ToDictionary(), true);
}
