#include "liveops/events/EventDefinition.h"

#include "base/Format.h"
#include "content/AssetNames.h"
#include "content/EventDefinitions.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/economy/GachaBox.h"
#include "engine/assets/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "online/GameClock.h"
#include "online/orbalt/WWWDownloader.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/ItemKinds.h"
#include "text/TextKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <cctype>

std::string EventDefinition::ToString() const
{
    return m_limitedTimeEvent ? base::Format("{0} - {1}", m_eventName, StartTime()) : "EventDefinition";
}

int EventDefinition::ID() const
{
    return m_limitedTimeEvent ? m_limitedTimeEvent->ID : m_IDOverride;
}

base::DateTime EventDefinition::StartTime() const
{
    // For a side story the time is worked out anew at each call, so it moves along with the clock
    // and two calls can differ slightly.
    return m_limitedTimeEvent ? m_limitedTimeEvent->StartTime() : engine::Time::Now().AddDays(-1.0);
}

base::DateTime EventDefinition::EndTime() const
{
    return m_limitedTimeEvent ? m_limitedTimeEvent->EndTime() : engine::Time::Now().AddDays(7.0);
}

base::TimeSpan EventDefinition::TimeEventRunning() const
{
    // Measured with the server's clock. A side story's start comes from engine::Time, so its
    // result is one day plus whatever gap lies between the two clocks.
    return TimeService::Current().ComputedCurrentServerTime() - StartTime();
}

std::string EventDefinition::EventNameNoPart() const
{
    constexpr std::string_view Part = "_PART";
    size_t cut = m_eventName.find(Part);
    // Only "_PART" followed by a digit is a part number. In "OLD_PARTY_PART2" the first find is
    // followed by "Y", so the search goes on and the result is "OLD_PARTY". A name that ends in
    // "_PART" reads the string's terminating null, which is no digit. If nothing fits, cut is npos
    // and substr returns the whole name.
    while (cut != std::string::npos && !std::isdigit(static_cast<unsigned char>(m_eventName[cut + Part.size()])))
        cut = m_eventName.find(Part, cut + 1);
    return m_eventName.substr(0, cut);
}

EventTypeDefinition* EventDefinition::EventTypeDef() const
{
    return m_eventTypeDefinition ? m_eventTypeDefinition.get() : LoadEventTypeDefinition();
}

EventTypeDefinition* EventDefinition::LoadEventTypeDefinition() const
{
    // An empty name and the "none" constant both mean that the event has no type, which is not an
    // error.
    if (m_eventTypeDefinitionString.empty() || m_eventTypeDefinitionString == Constants::EventOverrideNone)
        return nullptr;
    auto* type = AssetBundleManager::Instance()->LoadAsset<EventTypeDefinition>(
        base::Format(Constants::EventTypeDefinitionFilePath, m_eventTypeDefinitionString));
    // Only a success is kept. After a failure EventTypeDef tries to load again, and logs again, at
    // its next call.
    if (type)
        m_eventTypeDefinition = type;
    else
        engine::Log::Error("Event type definition not found: " + m_eventTypeDefinitionString);
    return type;
}

const ProgressionCondition& EventDefinition::SideStoryUnlockCriteria() const
{
    // The criterion is copied from m_campaignLevelUnlockCriteria at the first call, so that value
    // has to be in place before anyone asks.
    if (!m_sideStoryUnlockCriteria)
        m_sideStoryUnlockCriteria.emplace().Target = m_campaignLevelUnlockCriteria;
    return *m_sideStoryUnlockCriteria;
}

bool EventDefinition::ShouldShowOffer(int index, int offerIndex) const
{
    // Stage and offer must match within the same entry. With the entries (2, 7) and (3, 8), stage
    // 2 doesn't show offer 8.
    return std::ranges::any_of(m_launchOfferLevelIndexs, [&](const EventOfferData& offer) {
        return offer.m_stageIndex == index && offer.m_offerID == offerIndex;
    });
}

std::string EventDefinition::GetPreRunEquipTrigger() const
{
    return m_preRunEquipOverrideTrigger.empty() ? "StartRun" : m_preRunEquipOverrideTrigger;
}

engine::Routine EventDefinition::GetPayload()
{
    if (m_payloadURL.empty())
        co_return;
    const auto download = Brenzo::Orbalt::WWWDownloader::Fetch(m_payloadURL, m_eventName, {});
    co_await download;
    // The routine resumes here and writes to this object. A failed download leaves m_payload as it
    // was.
    if (download->Error().empty())
        m_payload = download->Bundle();
    else
        engine::Log::Warning("Event payload download error: " + download->Error());
}

// The journey

std::shared_ptr<const EventStageDefinition> EventDefinition::GetStage(int stageIndex) const
{
    // The caller shares ownership, so the stage it holds stays alive when a reload replaces
    // m_stages.
    if (stageIndex >= 0 && stageIndex < GetNumStages())
        return m_stages[stageIndex];
    engine::Log::Warning("Trying to access an invalid level index");
    return nullptr;
}

std::string EventDefinition::GetStageCharacter(int stageIndex) const
{
    // Must come before the clamp, whose upper bound would be -1 without stages, below its lower
    // bound.
    if (m_stages.empty())
        return m_charcterOverride;
    // An index past either end takes the nearest stage: with five stages, 7 reads stage 4 and -1
    // reads stage 0.
    const std::string& own = m_stages[std::clamp(stageIndex, 0, GetNumStages() - 1)]->m_characterOverride;
    return own.empty() ? m_charcterOverride : own;
}

int EventDefinition::GetZombiePointValue(ZombieProxy proxy) const
{
    auto found = m_zombiePointValues.find(proxy);
    if (found == m_zombiePointValues.end())
    {
        // A proxy without a value counts as Trivial, and as 0 points if the table lacks that as
        // well.
        engine::Log::Error(base::Format("No Event point value found for proxy: {0}", proxy));
        found = m_zombiePointValues.find(ZombieProxy::Trivial);
    }
    return found != m_zombiePointValues.end() ? found->second : 0;
}

// Prizes

const EventPrizeLadderDefinition* EventDefinition::PrizeLadderDef() const
{
    if (m_prizeLadderJSON.empty())
        return nullptr;
    if (!m_prizeLadderDef)
        m_prizeLadderDef.emplace().InitFromJSON(m_prizeLadderJSON);
    return &*m_prizeLadderDef;
}

void EventDefinition::SetPrizeLadderJSON(std::string json)
{
    // Dropping the parsed ladder makes PrizeLadderDef parse the new text at its next call.
    // Pointers it returned earlier are invalid from here on.
    m_prizeLadderJSON = std::move(json);
    m_prizeLadderDef.reset();
}

EventDefinition::RewardTier EventDefinition::GetRewardTier(int rank) const
{
    if (!m_limitedTimeEvent || !m_limitedTimeEvent->Rewards || m_limitedTimeEvent->Rewards->empty())
        return {};
    const auto& rewards = *m_limitedTimeEvent->Rewards;
    const auto last = rewards.end() - 1;
    // The search stops before the last tier, so finding nothing yields the last one. With tiers
    // for ranks 1–10, 11–50 and 51–100, rank 30 gives index 1, while rank 500 gives index 2 with
    // bottomTier set. Tiers above the last that lack either bound are passed over.
    const auto tier = std::find_if(rewards.begin(), last, [rank](const auto& reward) {
        return reward.MinRank && reward.MaxRank && *reward.MinRank <= rank && rank <= *reward.MaxRank;
    });
    return {static_cast<int>(tier - rewards.begin()), tier == last};
}

void EventDefinition::EnsurePlayerHasRequiredBlueprints(std::span<const int> weapons) const
{
    if (m_giveBlueprints)
        Utils::EnsurePlayerHasBlueprints(weapons);
}

std::string_view EventDefinition::GetContentName(bool forEventReward) const
{
    if (!forEventReward)
        return m_companionPrizes.empty() ? Constants::EventRewardContentParts : Constants::EventRewardContentTreats;
    // Weapon prizes decide the name before treats do, so an event with both is said to hold parts.
    if (!m_weaponPrizes.empty())
        return Constants::EventCrateRewardsParts;
    const bool holdsTreats = !m_companionPrizes.empty() || CompletionCrateHoldsOnlyTreats();
    return holdsTreats ? Constants::EventCrateRewardsTreats : Constants::EventCrateRewardsItems;
}

bool EventDefinition::CompletionCrateHoldsOnlyTreats() const
{
    if (m_completitionGachaOverride.empty())
        return false;
    const GachaBox* box = GameContext::Instance()->GachaManager->FindGachaBox(m_completitionGachaOverride);
    // A missing table doesn't spoil the answer, and all_of is true for an empty range, so a box
    // without tables or options counts as treats only. A box that isn't found does not.
    return box && std::ranges::all_of(box->Gachas(), [](const GachaDefinition* table) {
               return !table || std::ranges::all_of(table->m_options, [](const GachaOption& option) {
                   return ExtensionMethods::IsCompanionTreat(option.m_item);
               });
           });
}

// By tier

const EventDifficultyData* EventDefinition::GetDifficulty(int index) const
{
    // A negative index becomes a huge unsigned number, so the single comparison below rejects both
    // ends. The pointer is good until m_difficultyTiers changes.
    const auto tier = static_cast<size_t>(index);
    return tier < m_difficultyTiers.size() ? &m_difficultyTiers[tier] : nullptr;
}

int EventDefinition::MaxRevivesForDifficulty(int index) const
{
    if (const EventDifficultyData* tier = GetDifficulty(index))
        return tier->MaxRevives;
    // A negative index quietly gets the single revive. Only an index past the last tier is logged
    // as an error.
    if (index >= 0)
        engine::Log::Error("Selected event difficulty does not exist.");
    return 1;
}

bool EventDefinition::HasDifficultySpecificWeaponPrizes(int index) const
{
    const EventDifficultyData* tier = GetDifficulty(index);
    return tier && tier->WeaponPrize >= 0;
}

std::vector<int> EventDefinition::GetWeaponPrizesForDifficulty(int index) const
{
    if (HasDifficultySpecificWeaponPrizes(index))
        return {GetDifficulty(index)->WeaponPrize};
    return {};
}

bool EventDefinition::HasDifficultySpecificCompanionPrizes(int index) const
{
    const EventDifficultyData* tier = GetDifficulty(index);
    return tier && tier->CompanionPrize >= 0;
}

std::vector<int> EventDefinition::GetCompanionPrizesForDifficulty(int index) const
{
    if (HasDifficultySpecificCompanionPrizes(index))
        return {GetDifficulty(index)->CompanionPrize};
    return {};
}

bool EventDefinition::IsLockboxWeaponPrize(int index) const
{
    const EventDifficultyData* tier = GetDifficulty(index);
    return tier && tier->WeaponPrize == EventDifficultyData::LockboxPrize;
}

EventPrizes EventDefinition::GetDifficultyCompletionPrizes(int index) const
{
    // The first match wins: the tier's own weapon, then its own companion, then the lockbox, and
    // last the prizes all tiers share. The lockbox case returns empty lists so that such a tier
    // doesn't fall through to the shared prizes.
    if (HasDifficultySpecificWeaponPrizes(index))
        return {.m_weaponPrizes = GetWeaponPrizesForDifficulty(index)};
    if (HasDifficultySpecificCompanionPrizes(index))
        return {.m_companionPrizes = GetCompanionPrizesForDifficulty(index)};
    if (IsLockboxWeaponPrize(index))
        return {};
    return {m_weaponPrizes, m_companionPrizes};
}

const Prize* EventDefinition::GetBonusReward(int index) const
{
    const EventDifficultyData* tier = GetDifficulty(index);
    // A quantity of 0 marks a tier without a bonus. The pointer leads into m_difficultyTiers and
    // lasts no longer than that entry.
    return tier && tier->BonusPrize.m_quantity != 0 ? &tier->BonusPrize : nullptr;
}
