#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/controls/Graphic.h"
#include "profile/prizes/GachaManager.h"

#include <cstdint>
#include <string_view>

class GachaBox;
class MasterColourItem;
class WeaponDefinition;
class WeaponSprites;

/// What the screens of prizes have in common.
namespace RewardParts
{

inline constexpr std::string_view SmallCrate = "ItemLockboxSmall";

/// The small crate where there is none of that name.
const GachaBox& CrateOrSmall(std::string_view crateName);

/// A prize as if it had been drawn from a crate.
GachaManager::DrawnItemDetails DetailsOf(const Prize& prize, IncrementContext source);
/// The place of that ammunition among those of the crates; −1 where there is none.
int IndexOfAmmo(AmmoType ammo, WeaponClass weaponClass);

/// With the shorthand; less what the player has not seen yet.
void ShowGold(engine::Ref<engine::Graphic> counter, int64_t unseen = 0);
/// Colours by a name of the palette.
void Paint(engine::Ref<MasterColourItem> item, std::string_view colour);
/// None for an unknown weapon, or one without pictures.
const WeaponSprites* SpritesOf(int weaponIndex);
/// What it can do beside shooting, in words; empty for an ordinary weapon.
std::string AbilityOf(const WeaponDefinition& weapon);

} // namespace RewardParts
