/*
 * Loads an event's prize rungs from nested JSON and tells which of them a rise in points passes.
 * InitFromJSON hands the inner tiers text to ReadTiers, which keeps the order of that text, so
 * Sort must run before lookups by points unless it already rises. GetPrizesAchieved takes the
 * rungs between two counts from GetNumPrizesAchieved, and AwardPrizesSecretly adds their prizes to
 * the profile. The prizes are shared pointers: callers get the ladder's own objects, not copies.
 */
#include "liveops/events/EventPrizeLadderDefinition.h"

#include "base/Parse.h"
#include "base/Sort.h"
#include "content/economy/JsonReads.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"

#include <algorithm>

std::string EventPrizeLadderDefinition::PrizeLadderTier::Name() const
{
    return "Score: " + std::to_string(m_score);
}

void EventPrizeLadderDefinition::InitFromJSON(std::string_view json)
{
    if (json.empty())
        return;
    const Brenzo::Core::JsonValue read = ReadJson(json);
    const auto* ladder = read.As<Brenzo::Core::JsonMap>();
    if (!ladder || ladder->begin() == ladder->end())
        return engine::Log::Error("Couldn't read prize ladder JSON definition. Check the event editor- you might need "
                                  "to reload in the prize ladder definition again!");
    ReadTiers(ReadText(*ladder, "tiers", {}));
    m_fileName = ReadText(*ladder, "name", m_fileName);
}

/// A list of pairs of texts: the score, and the prize as JSON once more.
void EventPrizeLadderDefinition::ReadTiers(std::string_view json)
{
    const Brenzo::Core::JsonValue read = ReadJson(json);
    const auto* rungs = read.As<Brenzo::Core::JsonList>();
    if (!rungs || rungs->empty())
        return;
    // Built aside and moved in at the end, so a rung that is not a filled list abandons the read
    // and leaves the previous ladder whole.
    std::vector<PrizeLadderTier> tiers;
    for (const Brenzo::Core::JsonValue& rung : *rungs)
    {
        const auto* pair = rung.As<Brenzo::Core::JsonList>();
        if (!pair || pair->empty())
            return;
        PrizeLadderTier& tier = tiers.emplace_back();
        const auto* score = pair->front().As<std::string>();
        // A rung with an unreadable score stays in the ladder and counts as reached from 0 points.
        if (!score || !base::TryParse(*score, tier.m_score))
            tier.m_score = 0;
        const auto* prizeText = pair->size() > 1 ? (*pair)[1].As<std::string>() : nullptr;
        const Brenzo::Core::JsonValue prize = prizeText ? ReadJson(*prizeText) : nullptr;
        if (const auto* values = prize.As<Brenzo::Core::JsonMap>())
            tier.m_commonPrize->Load(*values);
    }
    m_prizeLadderTiers = std::move(tiers);
}

void EventPrizeLadderDefinition::Sort()
{
    base::StableSort(m_prizeLadderTiers, [](const auto& a, const auto& b) { return a.m_score < b.m_score; });
}

// Counts the rungs before the first one that lies above the points. With scores 100, 250 and 500,
// 250 points give 2, since meeting a score exactly reaches it, and 600 give 3.
int EventPrizeLadderDefinition::GetNumPrizesAchieved(int points) const
{
    const auto next = std::ranges::find_if(m_prizeLadderTiers, [&](const auto& tier) { return tier.m_score > points; });
    return static_cast<int>(next - m_prizeLadderTiers.begin());
}

EventPrizeLadderDefinition::Prizes EventPrizeLadderDefinition::GetPrizesAchieved(int startPoints, int endPoints,
                                                                                 LadderPrizeType prizeType) const
{
    Prizes prizes;
    // With rungs at 100, 250 and 500, going from 100 to 300 turns counts 1 and 2 into index 1
    // alone, the rung at 250. The one at 100 belongs to the span before, so adjoining spans never
    // yield a rung twice.
    if (prizeType == LadderPrizeType::Regular || prizeType == LadderPrizeType::Both)
        for (int rung = GetNumPrizesAchieved(startPoints); rung < GetNumPrizesAchieved(endPoints); ++rung)
            prizes.push_back(m_prizeLadderTiers[rung].m_commonPrize);
    return prizes;
}

EventPrizeLadderDefinition::Prizes EventPrizeLadderDefinition::AwardPrizesSecretly(int startPoints, int endPoints,
                                                                                   LadderPrizeType prizeType) const
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const IncrementContext source =
        events.IsSideStoryEvent() ? IncrementContext::SideStoriesEventLadder : IncrementContext::EventLadder;
    const Prizes prizes = GetPrizesAchieved(startPoints, endPoints, prizeType);
    for (const std::shared_ptr<Prize>& prize : prizes)
        prize->AddToProfile(source, {Utils::ConvertEventNameFormat(events.GetEventName())});
    return prizes;
}

bool EventPrizeLadderDefinition::DoesLadderContainPrize(PrizeType type) const
{
    return std::ranges::any_of(m_prizeLadderTiers, [type](const auto& tier) { return tier.CheckForPrizeType(type); });
}

int EventPrizeLadderDefinition::GetPrizeIndex(const Prize& prize) const
{
    // Compares addresses, so a copy with equal content is not found, while a pointer from
    // GetPrizesAchieved is.
    const auto found =
        std::ranges::find_if(m_prizeLadderTiers, [&](const auto& tier) { return tier.m_commonPrize.get() == &prize; });
    return found != m_prizeLadderTiers.end() ? static_cast<int>(found - m_prizeLadderTiers.begin()) : -1;
}
