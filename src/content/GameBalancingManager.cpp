/*
 * Puts a balance catalogue into force by cloning its parts into the manager's own references, then
 * tells the listeners. One Apply overload serves single parts, the other whole lists.
 */
#include "content/GameBalancingManager.h"

#include "content/GameBalanceCatalogue.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/GachaDefinitions.h"
#include "content/economy/RewardsDatabase.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/assets/Assets.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"

using engine::Ref;

namespace
{

template <typename T>
void Apply(Ref<T>& live, const Ref<T>& part)
{
    // Cloned, so that the live part is an object apart from the catalogue's.
    if (part)
        live = engine::Assets::Clone(*part);
}

/// The game finds weapons and companions by name, so copies are called like their originals.
template <typename T>
void Apply(std::vector<Ref<T>>& live, const std::vector<Ref<T>>& parts)
{
    if (parts.empty())
        return;
    // Replaces, never merges: with five weapons live and two in the catalogue, two remain. Empty
    // references are skipped, so a list of nothing else leaves none.
    live.clear();
    for (const Ref<T>& part : parts)
        if (part)
        {
            live.push_back(engine::Assets::Clone(*part));
            live.back()->SetName(part->Name());
        }
}

} // namespace

void GameBalancingManager::ApplyNewConfig(const GameBalanceCatalogue& catalogue)
{
    Apply(m_gachaDefinitions, catalogue.m_gachaDefinitions);
    Apply(m_dailyModeDefinitions, catalogue.m_dailyModeDefinitions);
    Apply(m_weaponDefinitions, catalogue.m_weaponDefinitions);
    Apply(m_companionDefinitions, catalogue.m_companionDefinitions);
    Apply(m_companionSkills, catalogue.m_companionSkills);
    Apply(m_rewardsDatabase, catalogue.m_rewardsDatabase);
    Apply(m_recommendedWeaponLevelsDefinitions, catalogue.m_recommendedWeaponLevelDefinitions);
    // Raised last, so that listeners find all parts already exchanged.
    OnNewConfigApplied.Raise();
}
