/*
 * Picks a weapon's level by precedence: forced into the slot, on trial in an event loadout,
 * overridden by the endgame mode, and last the player's own. The first two need a slot, so −1 goes
 * straight to the endgame check.
 */
#include "weapons/WeaponLevelChoice.h"

#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

namespace
{

constexpr int NoOverride = -1;

/// A weapon that the level puts into the slot is no worse than the others that the player brings.
int LevelOfForcedWeapon(const WeaponDefinition& weapon, const GameContext& game)
{
    const PlayerProfile& profile = *game.PlayerProfile;
    // A negative level counts as 0 from here on.
    const int level = std::max(0, Utils::GetWeaponCurrentLevel(weapon, false));
    // In an event, a forced level of 0 or more settles it without a look at the other slots: own
    // level 2 and forced 4 give 4.
    if (profile.GetCurrentGameMode() == GameMode::Event)
        if (const int forced = game.SurvivalEventManager->GetForceEquipWeaponLevelForNextStage(); forced >= 0)
            return std::max(level, forced);

    // With an own level of 2 and another weapon at 5, the result is 5. Empty or unknown slots are
    // passed over.
    int best = level;
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
    {
        const std::string name = profile.GetValue(ProfileKeys::RunWeaponSlotContents(slot));
        const WeaponDefinition* other = Utils::GetWeaponDefinitionFromName(name);
        if (other && other != &weapon)
            best = std::max(best, Utils::GetWeaponCurrentLevel(*other, false));
    }
    return best;
}

} // namespace

int ChooseWeaponLevel(const WeaponDefinition& weapon, int slot)
{
    const GameContext& game = *GameContext::Instance();
    const PlayerProfile& profile = *game.PlayerProfile;
    const auto isNamedBy = [&](std::string_view key) {
        return static_cast<int>(profile.GetValue(key)) == weapon.m_weaponIndex;
    };
    if (slot >= 0 && isNamedBy(ProfileKeys::RunWeaponSlotForced(slot)))
        return LevelOfForcedWeapon(weapon, game);
    if (slot >= 0 && EventWeaponLoadout::UsingEventWeaponLoadout() && isNamedBy(ProfileKeys::RunWeaponSlotTrial(slot)))
        return EventWeaponLoadout::GetWeaponLevel();

    const bool isEndgame = CompetitiveEndgameModeManager::IsEnabled();
    // An override of −1 means none, and the lookup below then decides here too.
    if (isEndgame)
        if (const int level = CompetitiveEndgameModeManager::Instance()->GetWeaponLevelOverride(weapon);
            level != NoOverride)
            return level;
    return Utils::GetWeaponCurrentLevel(weapon, !isEndgame);
}
