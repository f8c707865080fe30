// Live events, as the backend tells of them.

#include "Quiet.h"
#include "base/Errors.h"
#include "content/economy/JsonReads.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/EventLeaderboard.h"
#include "online/orbalt/services/LimitedTimeEvent.h"

#include <cstdlib>
#include <string_view>

namespace
{

/// What screens and runs ask, but for what needs the rest of the game.
void AskAll(const EventDefinition& event)
{
    for (const int number : {-1, 0, 1, INT32_MAX})
    {
        event.GetRewardTier(number);
        event.GetStageCharacter(number);
        event.MaxRevivesForDifficulty(number);
        event.GetDifficultyCompletionPrizes(number);
        event.GetBonusReward(number);
        event.ShouldShowOffer(number, number);
        if (const EventDifficultyData* tier = event.GetDifficulty(number))
            tier->GetRecommendedWeaponLevel();
        if (const EventPrizeLadderDefinition* ladder = event.PrizeLadderDef())
            ladder->GetPrizesAchieved(0, number, EventPrizeLadderDefinition::LadderPrizeType::Both);
    }
    event.GetZombiePointValue(ZombieProxy::Hard);
    event.EventNameNoPart();
    event.GetContentName(false);
    event.ToString();
    for (const auto& stage : event.m_stages)
        if (stage->TypeOfStageLockbox != EventStageDefinition::StageLockboxType::GachaBox)
            stage->PrizesTotalQuantity();
}

std::string Rewrite(const std::string& json)
{
    EventDefinition event;
    event.Load(json);
    return event.ToJSON();
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::shared_ptr<LimitedTimeEvent> record =
        LimitedTimeEvent::CreateFromDataTree(ReadJson(std::string_view(reinterpret_cast<const char*>(data), size)));
    if (!record)
        return 0;
    const EventLeaderboard board(record, 50);
    for (const int rank : {0, 1, 100})
    {
        board.GetTargetRank(rank);
        board.GetTierMinMaxString(rank);
    }
    EventDefinition event;
    try
    {
        event.Load(record);
        AskAll(event);
        const std::string written = Rewrite(event.ToJSON());
        if (Rewrite(written) != written)
            std::abort();
    }
    catch (const base::FormatError&)
    {
        // a version that is none
    }
    catch (const base::ArgumentError&)
    {
        // a version of too many parts
    }
    return 0;
}
