// What the SurvivalEventManager knows of the tiers of an event.

#include "base/Format.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/controls/Sprite.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "text/TextKeys.h"

#include <algorithm>

namespace
{

// The pointer to member lets one function read whichever field a getter names. Value is deduced
// from both the field and the fallback, so the two must have exactly the same type: a float field
// needs -1.0f, and -1 would not compile.
template <typename Value>
Value OfTier(const EventDifficultyData* tier, Value EventDifficultyData::* field, Value withoutTier)
{
    return tier ? tier->*field : withoutTier;
}

/// 0 overrides too.
template <typename Value>
Value Overridden(const EventDifficultyData* tier, Value EventDifficultyData::* field, Value usual)
{
    // A negative field means that the tier leaves the usual value alone. With a usual 1.0, a field
    // of 0.5 gives 0.5 and a field of -1 gives 1.0.
    return tier && tier->*field >= 0 ? tier->*field : usual;
}

} // namespace

int SurvivalEventManager::SelectedDifficultyTierIndex() const
{
    // The test for no tiers has to come before the clamp, whose upper bound would be -1, below its
    // lower bound of 0, and std::clamp is undefined for that.
    if (!EventLoaded() || CurrentEvent()->m_difficultyTiers.empty())
        return -1;
    // A difficulty outside the event's tiers is moved to the nearest one: with three tiers 5
    // becomes 2, and -1 becomes 0.
    return std::clamp(EventProgress().CurrentDifficulty(), 0,
                      static_cast<int>(CurrentEvent()->m_difficultyTiers.size()) - 1);
}

const EventDifficultyData* SurvivalEventManager::SelectedDifficultyData() const
{
    // Null without a loaded event. The getters below rely on that to fall back to their own
    // values, so they need no test of their own for the tier.
    return EventLoaded() ? CurrentEvent()->GetDifficulty(SelectedDifficultyTierIndex()) : nullptr;
}

void SurvivalEventManager::EnterEventOnDifficulty(int difficulty)
{
    // The number is stored as it comes, without a range check, under a key made from the active
    // track.
    GameContext::Instance()->PlayerProfile->SetValue(ExtensionMethods::EventDifficultyTierKey(m_activeTrack),
                                                     difficulty);
}

int SurvivalEventManager::GetCurrentDifficultyUnlockRequired(int difficulty) const
{
    const EventDifficultyData* tier = EventLoaded() ? CurrentEvent()->GetDifficulty(difficulty) : nullptr;
    // A locked tier asks for the one before it, so tier 2 gives 1. The result is -1 where nothing
    // is required: for a tier open by default, an unknown one, or no loaded event.
    return tier && tier->LockedByDefault ? difficulty - 1 : -1;
}

bool SurvivalEventManager::IsDifficultyAvaible(int difficulty) const
{
    const int required = GetCurrentDifficultyUnlockRequired(difficulty);
    // A negative requirement passes without a look at the progress. That includes a difficulty the
    // event does not have, so callers must check for themselves that it exists.
    return required < 0 || EventProgress().DifficultyComplete(required);
}

bool SurvivalEventManager::HasChoiceOfDifficulty() const
{
    // The size test also vouches that tier 1 exists, since IsDifficultyAvaible alone would say yes
    // to a missing one.
    return EventLoaded() && CurrentEvent()->m_difficultyTiers.size() > 1 && IsDifficultyAvaible(1);
}

bool SurvivalEventManager::HasDifficultyBeenCompleted(int difficulty) const
{
    // A crate of a higher tier counts for those below it: if only the crate of tier 2 was opened,
    // 0, 1 and 2 are completed and 3 is not.
    return std::ranges::any_of(EventProgress().DifficultyCratesOpened(), [&](int tier) { return tier >= difficulty; });
}

bool SurvivalEventManager::UseForceEquippedSlots() const
{
    return OfTier(SelectedDifficultyData(), &EventDifficultyData::ForcedEquipEnabled, false);
}

float SurvivalEventManager::GetKillPointsMultiplier(const EventStageDefinition& stage) const
{
    return Overridden(SelectedDifficultyData(), &EventDifficultyData::ZombieKillPointMultiplierOverride,
                      stage.m_killPointsMultiplier);
}

float SurvivalEventManager::GetZombieSpawnDelayMultiplier() const
{
    return Overridden(SelectedDifficultyData(), &EventDifficultyData::ZombieSpawnDelayMultiplier, 1.0f);
}

float SurvivalEventManager::GetZombieClumpChanceMultiplier() const
{
    return Overridden(SelectedDifficultyData(), &EventDifficultyData::ZombieClumpChanceMultiplier, 1.0f);
}

float SurvivalEventManager::GetSoftCurrencyPerPoint() const
{
    // Arguments are evaluated before Overridden is entered, even when the tier overrides them. The
    // usual value therefore needs its own EventLoaded test before it touches CurrentEvent.
    return Overridden(SelectedDifficultyData(), &EventDifficultyData::SoftCurrencyPerPointOverride,
                      EventLoaded() ? CurrentEvent()->m_softCurrencyPerPoint : 0.0f);
}

int SurvivalEventManager::GetMaxSoftCurrencyPerStage() const
{
    return Overridden(SelectedDifficultyData(), &EventDifficultyData::SoftCurrencyMaxPerStageOverride,
                      EventLoaded() ? CurrentEvent()->m_softCurrencyPerStageMax : 0);
}

int SurvivalEventManager::NumSquadSavesPerJourney() const
{
    return OfTier(SelectedDifficultyData(), &EventDifficultyData::SquadSavesPerJourney, 0);
}

float SurvivalEventManager::GetSquadAbilityCooldown() const
{
    return OfTier(SelectedDifficultyData(), &EventDifficultyData::SquadAbilityCooldown, -1.0f);
}

float SurvivalEventManager::GetSquadAbilityInitialCooldown() const
{
    return OfTier(SelectedDifficultyData(), &EventDifficultyData::SquadAbilityInitialCooldown, -1.0f);
}

float SurvivalEventManager::GetSquadAbilityDuration() const
{
    return OfTier(SelectedDifficultyData(), &EventDifficultyData::SquadAbilityDuration, -1.0f);
}

int SurvivalEventManager::GetForceEquipWeaponLevelForNextStage() const
{
    const EventStageDefinition* stage = GetNextEventStage();
    const EventDifficultyData* tier = SelectedDifficultyData();
    // The tier counts weapon levels from 1 and the result counts from 0, so 5 gives 4. The result
    // is -1 if the next stage forces no level or no tier is selected.
    return stage && stage->m_forceEquipWeaponLevel && tier ? tier->ForceEquipWeaponLevel - 1 : -1;
}

std::string SurvivalEventManager::GetNextProxyZombieResource(const EventStageDefinition& stage) const
{
    const EventDifficultyData* tier = SelectedDifficultyData();
    const std::vector<std::string>& casts = m_proxyZombieResourceNames;
    // A StartingZombieProxy below 1 keeps the stage's own resource. The test for the tier must
    // stay first: a tier is found only in a loaded event, which makes the later use of
    // CurrentEvent valid.
    if (!tier || tier->StartingZombieProxy < 1 || casts.empty() || CurrentEvent()->m_stages.empty())
        return stage.m_zombieProxyResource;
    const auto stepOf = [&](const EventStageDefinition& any) {
        // Searches from the back, so the last of several equal names counts. With five names, a
        // match on the last gives 5 - 0 - 1 = 4. A name that is not listed gives -1, which is
        // raised to 0.
        const auto found = std::find(casts.rbegin(), casts.rend(), any.m_zombieProxyResource);
        return std::max<int64_t>(casts.rend() - found - 1, 0);
    };
    // Keeps the stage's distance from the event's first stage, but starts at the tier's proxy,
    // counted from 1. With the stage at 3, the first stage at 1 and a start of 4 this is 3 - 1 + 4
    // - 1 = 5, which the clamp brings down to 4 in a list of five.
    const int64_t step = stepOf(stage) - stepOf(*CurrentEvent()->m_stages.front()) + tier->StartingZombieProxy - 1;
    return casts[static_cast<size_t>(std::clamp<int64_t>(step, 0, std::ssize(casts) - 1))];
}

SurvivalEventManager::EventDifficulty SurvivalEventManager::GetEventDifficulty(const EventDefinition& event) const
{
    // Judged by the event's first tier, whichever tier is selected. Without one, -1 is compared
    // with the same limits.
    const int level = OfTier(event.GetDifficulty(0), &EventDifficultyData::RecommendedWeaponLevel, -1);
    if (level <= m_maxRecWepLvlForEasyDifficulty)
        return EventDifficulty::Easy;
    // Both limits are inclusive. If they were 5 and 10, level 5 would be Easy, 10 Medium and 11
    // Hard.
    return level <= m_maxRecWepLvlForMediumDifficulty ? EventDifficulty::Medium : EventDifficulty::Hard;
}

std::string_view SurvivalEventManager::GetDifficultyString(const EventDefinition& event) const
{
    // Indexed by the value of EventDifficulty, so the order must follow that enum.
    constexpr std::string_view Names[] = {Constants::EventDifficultyEasy, Constants::EventDifficultyMedium,
                                          Constants::EventDifficultyHard};
    return Names[static_cast<int>(GetEventDifficulty(event))];
}

engine::Sprite* SurvivalEventManager::GetDifficultyIcon(const EventDefinition& event) const
{
    // Indexed by EventDifficulty as well. The tiers count from 0 and the overload below adds 1, so
    // Easy, Medium and Hard show icons 1, 4 and 5.
    constexpr int TierShown[] = {0, 3, 4};
    return GetDifficultyIcon(TierShown[static_cast<int>(GetEventDifficulty(event))]);
}

engine::Sprite* SurvivalEventManager::GetDifficultyIcon(int difficulty)
{
    // No tier, no icon: a negative number returns before a path is made from it.
    if (difficulty < 0)
        return nullptr;
    return AssetBundleManager::Instance()->LoadAsset<engine::Sprite>(
        base::Format(DIFFICULTY_ICON_PATH_FORMAT, difficulty + 1));
}

std::string SurvivalEventManager::GetGachaCratePrefab(PrizeGraphic graphic)
{
    switch (graphic)
    {
    case PrizeGraphic::VIP:
        return "Lockbox_VIP";
    case PrizeGraphic::Treats:
        return "Lockbox_Companions";
    case PrizeGraphic::Items:
        return "Lockbox_Items";
    default:
        // Graphics without a name of their own are told apart by their enum number, so renumbering
        // PrizeGraphic would point them at other prefabs.
        return base::Format("Lockbox_Event_{0, 2:00}", static_cast<int>(graphic));
    }
}
