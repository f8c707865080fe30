#pragma once

#include "base/DateTime.h"
#include "content/progression/ProgressionKinds.h"
#include "content/spawning/ZombieProxy.h"
#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"
#include "liveops/EventTrackType.h"
#include "liveops/events/EventDifficultyData.h"
#include "liveops/events/EventPrizeLadderDefinition.h"
#include "liveops/events/EventStageDefinition.h"

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class AssetBundle;
}
namespace Brenzo::Orbalt::Services
{
struct LimitedTimeEvent;
}
class EventTypeDefinition;

using Brenzo::Orbalt::Services::LimitedTimeEvent;

/// What a completed journey brings, by index.
struct EventPrizes
{
    std::vector<int> m_weaponPrizes = {};
    std::vector<int> m_companionPrizes = {};
};

/// A live event, as the backend sends it, or a side story, as it comes with the game.
class EventDefinition
{
public:
    struct ZombiePointsValue
    {
        ENGINE_RECORD(ZombiePointsValue)

        void Load(const Brenzo::Core::JsonMap& dictionary);
        Brenzo::Core::JsonMap ToDictionary() const;

        ZombieProxy Proxy = ZombieProxy::Trivial;
        int Points = 0;
    };
    struct ProductInfo
    {
        const std::string& RewardID() const { return m_rewardID.empty() ? m_productID : m_rewardID; }

        std::string m_productID;
        std::string m_rewardID;
    };
    struct EventOfferData
    {
        void Load(const Brenzo::Core::JsonMap& dictionary);
        Brenzo::Core::JsonMap ToDictionary() const;

        int m_stageIndex = 0;
        int m_offerID = 0;
    };
    struct RewardTier
    {
        int index = -1; // −1: the event pays nothing by rank
        bool bottomTier = false;
    };

    // Reading and writing. Of an event that needs a newer game only the names and the track are read. A
    // "MinimumAppVersion" that is no version is an error.

    void Load(std::shared_ptr<const LimitedTimeEvent> record);
    void Load(std::string_view json);
    void LoadFromDictionary(const Brenzo::Core::JsonMap& dictionary);
    Brenzo::Core::JsonMap ToDictionary() const;
    std::string ToJSON() const;
    std::string ToString() const;

    // What it is, and when. Side stories always began yesterday and end in a week.

    int ID() const;
    base::DateTime StartTime() const;
    base::DateTime EndTime() const;
    base::TimeSpan TimeEventRunning() const;
    /// The event of which this is a part: "EVENTS_TITLE_MILL" for "EVENTS_TITLE_MILL_PART2".
    std::string EventNameNoPart() const;
    /// None when it names none.
    EventTypeDefinition* EventTypeDef() const;
    EventTypeDefinition* LoadEventTypeDefinition() const;
    const ProgressionCondition& SideStoryUnlockCriteria() const;
    bool ShouldShowOffer(int index, int offerIndex) const;
    std::string GetPreRunEquipTrigger() const;
    /// Downloads the event's own bundle, if it has one. The definition has to last until then.
    engine::Routine GetPayload();

    // The journey

    int GetNumStages() const { return static_cast<int>(m_stages.size()); }
    /// None, and a warning, when it has no such stage.
    std::shared_ptr<const EventStageDefinition> GetStage(int stageIndex) const;
    /// Empty for the usual hero.
    std::string GetStageCharacter(int stageIndex) const;
    int GetZombiePointValue(ZombieProxy proxy) const;

    // Prizes

    /// None when it has no ladder.
    const EventPrizeLadderDefinition* PrizeLadderDef() const;
    void SetPrizeLadderJSON(std::string json);
    /// A rank that no tier names counts to the last.
    RewardTier GetRewardTier(int rank) const;
    void EnsurePlayerHasRequiredBlueprints(std::span<const int> weapons) const;
    /// Text key for what its crates hold.
    std::string_view GetContentName(bool forEventReward) const;

    // By tier

    /// None when there is no such tier.
    const EventDifficultyData* GetDifficulty(int index) const;
    int MaxRevivesForDifficulty(int index) const;
    bool HasDifficultySpecificWeaponPrizes(int index) const;
    std::vector<int> GetWeaponPrizesForDifficulty(int index) const;
    bool HasDifficultySpecificCompanionPrizes(int index) const;
    std::vector<int> GetCompanionPrizesForDifficulty(int index) const;
    bool IsLockboxWeaponPrize(int index) const;
    EventPrizes GetDifficultyCompletionPrizes(int index) const;
    const Prize* GetBonusReward(int index) const;

    std::shared_ptr<const LimitedTimeEvent> m_limitedTimeEvent; // none for side stories
    int m_IDOverride = 0;                                       // the id of those
    std::string m_eventHash;
    EventTrackType TrackType = EventTrackType::Common;
    std::string m_minimumAppVersion;
    std::string m_payloadURL;
    engine::Ref<engine::AssetBundle> m_payload;

    // In the menus
    std::string m_eventName; // text key of its title
    std::string m_eventPrefabName;
    std::string m_eventUIPrefabName;
    std::string m_eventTypeDefinitionString = "None";
    bool m_isUpcoming = false;
    bool m_fullscreenEventSelect = false;
    bool m_isShortStory = false;
    int m_campaignLevelUnlockCriteria = -1; // stages of the story
    std::string m_preRunEquipOverrideTrigger;
    std::vector<std::string> m_UIBackgroundNodesToEnable;
    std::vector<std::string> m_UINodeEnableTags;

    // Offers
    std::vector<ProductInfo> m_products;
    std::string m_offerTriggerOverride;
    std::string m_offerIconOverride;
    std::vector<EventOfferData> m_launchOfferLevelIndexs;
    int m_secondaryOfferMinStage = 0;

    // Prizes
    bool m_giveBlueprints = false;
    std::vector<int> m_weaponPrizes;
    std::vector<int> m_companionPrizes;
    int m_goldPrize = 0;
    std::string m_completitionGachaOverride;
    float m_softCurrencyPerPoint = 0.1f;
    int m_softCurrencyPerStageMax = 500;
    bool m_luckBonusAvailable = true;

    // Rules
    std::vector<std::shared_ptr<EventStageDefinition>>
        m_stages; // a journey keeps its stage when the event is corrected
    std::vector<EventDifficultyData> m_difficultyTiers;
    std::vector<EventChallenge> m_challenges;
    std::vector<ZombiePointsValue> m_zombiePointsValueOverrides;
    bool m_companionsAllowed = true;
    std::string m_charcterOverride;

private:
    void ReadValues(const Brenzo::Core::JsonMap& dictionary);
    void ReadLists(const Brenzo::Core::JsonMap& dictionary);
    void BuildPointTable();
    bool CompletionCrateHoldsOnlyTreats() const;

    std::string m_prizeLadderJSON;
    std::map<ZombieProxy, int> m_zombiePointValues;

    // Made when first asked for
    mutable engine::Ref<EventTypeDefinition> m_eventTypeDefinition;
    mutable std::optional<StageCompleteCondition> m_sideStoryUnlockCriteria;
    mutable std::optional<EventPrizeLadderDefinition> m_prizeLadderDef;
};
