/*
 * Supplies the values that the base node shows, for a weapon in a slot of the run and for the
 * selected companion. What was gained and what was lent is read from run entries in the player's
 * profile, the rest from the weapon and companion queries. Nothing is kept between calls. Used has
 * to be asked before the other getters, as the base node does in Initialise, because they need a
 * weapon or a companion to exist.
 */
#include "screens/menu/results/XPResultsUINodeKinds.h"

#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/equip/Loadout.h"
#include "weapons/WeaponQueries.h"

namespace
{

int NumberOfRun(std::string_view key)
{
    return GameContext::Instance()->PlayerProfile->GetValue(key).ToInt32();
}

} // namespace

void XPResultsUINodeWeapon::Describe(engine::TypeBuilder<XPResultsUINodeWeapon>& type)
{
    type.Field("m_index", &XPResultsUINodeWeapon::m_index);
}

// Only valid once Used has returned true: an empty slot gives a null pointer, which is
// dereferenced here.
const WeaponDefinition& XPResultsUINodeWeapon::WeaponDefinition() const
{
    return *Utils::GetWeaponsUsedByLevel(m_index);
}

int XPResultsUINodeWeapon::WeaponIndex() const
{
    return WeaponDefinition().m_weaponIndex;
}

bool XPResultsUINodeWeapon::Used() const
{
    return Utils::GetWeaponsUsedByLevel(m_index) != nullptr;
}

std::string XPResultsUINodeWeapon::ItemName() const
{
    return Utils::GetWeaponTitle(WeaponIndex());
}

engine::Sprite* XPResultsUINodeWeapon::Image() const
{
    return Utils::GetWeaponDetailsSprite(WeaponDefinition(), Utils::GetWeaponSpritesDefinition());
}

int XPResultsUINodeWeapon::Level() const
{
    return Utils::GetWeaponCurrentPower(WeaponDefinition(), true);
}

// The kills made with this slot's weapon are its XP, one for one.
int XPResultsUINodeWeapon::XPGained() const
{
    return NumberOfRun(ProfileKeys::RunZombiesKilledByWeapon(m_index));
}

int XPResultsUINodeWeapon::XPCurrent() const
{
    return Utils::GetWeaponProgression(WeaponDefinition(), true);
}

int XPResultsUINodeWeapon::XPTarget() const
{
    return Utils::GetWeaponTarget(WeaponDefinition(), true);
}

bool XPResultsUINodeWeapon::Maxed() const
{
    return Utils::IsWeaponLevelMax(WeaponDefinition(), false);
}

// Either reason is enough: the run forced this very weapon into the slot, or the player does not
// own it. A forced entry that names another weapon does not count.
bool XPResultsUINodeWeapon::Trial() const
{
    return NumberOfRun(ProfileKeys::RunWeaponSlotForced(m_index)) == WeaponIndex() ||
           !Loadout::Owns(WeaponDefinition()); // the event offered it
}

// Needs a selected companion; with an index of −1 there is no definition to refer to.
const CompanionDefinition& XPResultsUINodeCompanion::CompanionDefinition()
{
    return *Utils::GetCompanionDefinition(CompanionIndex());
}

int XPResultsUINodeCompanion::CompanionIndex()
{
    return Utils::GetSelectedCompanionIndex();
}

bool XPResultsUINodeCompanion::Used() const
{
    return CompanionIndex() != -1;
}

std::string XPResultsUINodeCompanion::ItemName() const
{
    return Utils::GetCompanionName(CompanionIndex());
}

engine::Sprite* XPResultsUINodeCompanion::Image() const
{
    return Utils::GetCompanionSprites(CompanionIndex()).BaseSprite();
}

// The query counts levels from 0 and the player from 1, so a stored 2 is shown as 3.
int XPResultsUINodeCompanion::Level() const
{
    return Utils::GetCompanionLevel(CompanionIndex(), false) + 1;
}

int XPResultsUINodeCompanion::XPGained() const
{
    return NumberOfRun(ProfileKeys::RunZombiesKilledByDog);
}

int XPResultsUINodeCompanion::XPCurrent() const
{
    return Utils::GetCompanionLevelProgression(CompanionDefinition(), true);
}

int XPResultsUINodeCompanion::XPTarget() const
{
    return Utils::GetCompanionLevelTarget(CompanionDefinition(), true);
}

bool XPResultsUINodeCompanion::Maxed() const
{
    return Utils::IsCompanionLevelMax(CompanionDefinition());
}

// Compares with the companion selected now, so the selection must not change between the run and
// this screen.
bool XPResultsUINodeCompanion::Trial() const
{
    return NumberOfRun(ProfileKeys::RunCompanionSlotForced) == CompanionIndex();
}
