/*
 * Reads, writes and searches the list of weapons that an event stage allows. The static methods
 * ask the event manager for the next stage and tell whether its list applies and at which level
 * its weapons are lent.
 */
#include "liveops/events/EventWeaponLoadout.h"

#include "content/economy/JsonReads.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"

#include <algorithm>
#include <cmath>

Brenzo::Core::JsonMap EventWeaponLoadoutItem::ToDictionary() const
{
    return {{"WeaponID", m_weaponID}, {"AllowTrial", m_allowTrial}};
}

EventWeaponLoadout EventWeaponLoadout::Load(const Brenzo::Core::JsonMap& dictionary, std::string_view key)
{
    EventWeaponLoadout loadout;
    const Brenzo::Core::JsonMap* values = ReadMap(dictionary, key);
    // Without an object under the key the list stays empty, which allows no weapon.
    if (!values)
        return loadout;
    for (const Brenzo::Core::JsonValue& element : ReadList(*values, "LoadoutItems"))
    {
        const auto* item = element.As<Brenzo::Core::JsonMap>();
        const Brenzo::Core::JsonValue* trial = item ? item->Find("AllowTrial") : nullptr;
        // The test is for the presence of a boolean, so an item with AllowTrial false is kept. NAN
        // as the fallback marks a missing WeaponID, which -1 could not tell apart from a stored
        // -1.
        if (trial && trial->As<bool>() && !std::isnan(ReadNumber(*item, "WeaponID", NAN)))
            loadout.m_loadoutItems.push_back({ReadInteger(*item, "WeaponID", -1), *trial->As<bool>()});
    }
    return loadout;
}

Brenzo::Core::JsonMap EventWeaponLoadout::ToDictionary() const
{
    return {{"LoadoutItems", WriteRecords(m_loadoutItems)}};
}

void EventWeaponLoadout::Resize(int size)
{
    // An empty list grows by default items with weapon -1 and no trial. A negative size empties
    // the list.
    const EventWeaponLoadoutItem last = m_loadoutItems.empty() ? EventWeaponLoadoutItem() : m_loadoutItems.back();
    m_loadoutItems.resize(static_cast<size_t>(std::max(size, 0)), last);
}

const EventWeaponLoadoutItem* EventWeaponLoadout::GetDataForWeapon(const WeaponDefinition& weapon) const
{
    // If a weapon is listed twice, the first item counts.
    const auto found = std::ranges::find(m_loadoutItems, weapon.m_weaponIndex, &EventWeaponLoadoutItem::m_weaponID);
    return found != m_loadoutItems.end() ? &*found : nullptr;
}

bool EventWeaponLoadout::IsTrialWeapon(const WeaponDefinition& weapon) const
{
    const EventWeaponLoadoutItem* item = GetDataForWeapon(weapon);
    return item && item->m_allowTrial;
}

bool EventWeaponLoadout::UsingEventWeaponLoadout()
{
    const auto game = GameContext::Instance();
    if (game->PlayerProfile->GetCurrentGameMode() != GameMode::Event)
        return false;
    const EventStageDefinition* stage = game->SurvivalEventManager->GetNextEventStage();
    return stage && stage->m_enableWeaponLoadout;
}

int EventWeaponLoadout::GetWeaponLevel()
{
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    const EventStageDefinition* stage = events.GetNextEventStage();
    if (!stage)
        return -1;
    const EventDifficultyData* tier = events.SelectedDifficultyData();
    // The selected tier's level goes before the stage's own. Recommended levels start at 1 and the
    // result at 0, so 5 becomes 4.
    return (tier ? tier->GetRecommendedWeaponLevel() : stage->m_recommendedWeaponLevel) - 1;
}
