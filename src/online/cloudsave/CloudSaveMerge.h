#pragma once

class CompanionDefinition;
class WeaponDefinition;

/// How levels from a cloud save meet those of the profile.
namespace CloudSaveMerge
{

/// What a save without the weapon or companion says of it.
int DefaultLevelOf(const WeaponDefinition& weapon);
int DefaultLevelOf(const CompanionDefinition& companion);

} // namespace CloudSaveMerge
