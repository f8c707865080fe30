#include "profile/prizes/Unlocks.h"

#include "base/Sort.h"
#include "companions/CompanionQueries.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

using Utils::Unlock;
using Ladder = std::vector<Unlock>;
using ProgressType = ProgressionConditionData::ProgressType;

namespace
{

Ladder MakeLadder(ProgressType type)
{
    Ladder ladder;
    const auto add = [&](Unlock::Type kind, int index, const ProgressionCondition* condition) {
        if (condition)
            ladder.push_back({type, kind, index, condition});
    };
    for (const auto& weapon : Utils::GetWeaponList())
        if (weapon->UnlockCondition() == type)
            add(Unlock::Type::Weapon, weapon->m_weaponIndex, weapon->GetWeaponLevel(0).UnlockCriteria());
    for (const auto& companion : Utils::GetCompanionList())
        if (companion->UnlockCondition() == type)
            add(Unlock::Type::Companion, companion->m_companionIndex, companion->GetLevelData(0).UnlockCriteria());
    if (const GachaDefinitions* crates = GameContext::Instance()->BalancingManager->GachaDefinitions())
        for (size_t index = 0; index < crates->m_AmmoDefinitions.size(); ++index)
            if (const GachaAmmoDefinition& ammo = crates->m_AmmoDefinitions[index]; ammo.ProgressType() == type)
                add(Unlock::Type::Boost, static_cast<int>(index), ammo.UnlockCriteria());
    base::StableSort(ladder, [](const Unlock& a, const Unlock& b) {
        return a.ProgressionCondition->Target < b.ProgressionCondition->Target;
    });
    return ladder;
}

Ladder::const_iterator FirstOpen(const Ladder& ladder, int stars)
{
    return std::ranges::find_if(ladder,
                                [stars](const Unlock& rung) { return !rung.HasEnough(stars) || !rung.IsUnlocked(); });
}

} // namespace

bool Unlock::HasEnough(int progress) const
{
    return progress == -1 ? ProgressionCondition->IsComplete() : progress >= ProgressionCondition->Target;
}

bool Unlock::IsUnlocked() const
{
    switch (UnlockType)
    {
    case Type::Weapon:
        return GetWeaponCurrentLevel(Index, false, Game::Profile()) >= 0;
    case Type::Companion:
        return GetCompanionLevel(Index, false) >= 0;
    case Type::Boost:
        return Game::Profile().GetValue(ProfileKeys::AmmoUnlockSeen(Index));
    }
    return true;
}

Utils::RewardType Utils::GetRewardType(GameMode mode)
{
    return mode == GameMode::Daily ? RewardType::Daily : RewardType::Story;
}

const Ladder& Utils::GetUnlocksOrdered(RewardType type)
{
    return GetUnlocksOrdered(type == RewardType::Daily ? ProgressType::DailyGoals : ProgressType::StoryChallenges);
}

const Ladder& Utils::GetUnlocksOrdered(ProgressType type)
{
    struct Ladders
    {
        engine::Ref<GameBalancingManager> source;
        Ladder story;
        Ladder daily;
    };
    static Ladders ladders;
    const auto source = GameContext::Instance()->BalancingManager;
    if (!ladders.source || ladders.source != source)
        ladders = {source, MakeLadder(ProgressType::StoryChallenges), MakeLadder(ProgressType::DailyGoals)};
    return type == ProgressType::DailyGoals ? ladders.daily : ladders.story;
}

const Unlock* Utils::NextUnlock(const Ladder& ladder, int stars)
{
    const auto open = FirstOpen(ladder, stars);
    return open != ladder.end() ? &*open : nullptr;
}

const Unlock* Utils::PreviousUnlock(const Ladder& ladder, int stars)
{
    const auto open = FirstOpen(ladder, stars);
    return open != ladder.end() && open != ladder.begin() ? &*std::prev(open) : nullptr;
}

int Utils::GetStarsEarnt()
{
    int stars = 0;
    for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
        stars += Game::Profile().GetValue(ProfileKeys::RunChallengeComplete(challenge)).ToSingle() >= 1.0f ? 1 : 0;
    return stars;
}
