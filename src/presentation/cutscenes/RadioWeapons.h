#pragma once

#include <string_view>

/// What the player holds while one of these calls.
namespace Constants
{

inline constexpr std::string_view RadioWeaponGarciaName = "UnarmedRadioGarcia";
inline constexpr std::string_view RadioWeaponBenName = "UnarmedRadioBen";
inline constexpr std::string_view RadioWeaponRookieName = "UnarmedRadioRookie";
inline constexpr std::string_view RadioWeaponHectorName = "UnarmedRadioHector";
inline constexpr std::string_view RadioWeaponKaylaName = "UnarmedRadioKayla";
inline constexpr std::string_view RadioWeaponIssacName = "UnarmedRadioIssac";
inline constexpr std::string_view RadioWeaponFrostyZorozName = "UnarmedRadioFrostyZoroz";
inline constexpr std::string_view RadioWeaponWetZorozName = "UnarmedRadioWetZoroz";
inline constexpr std::string_view RadioWeaponMasonName = "UnarmedRadioMason";
inline constexpr std::string_view RadioWeaponKathyName = "UnarmedRadioKathy";
inline constexpr std::string_view RadioWeaponKathyInfection1Name = "UnarmedRadioKathyInfection1";
inline constexpr std::string_view RadioWeaponKathyInfection2Name = "UnarmedRadioKathyInfection2";
inline constexpr std::string_view RadioWeaponKathyInfection3Name = "UnarmedRadioKathyInfection3";
inline constexpr std::string_view RadioWeaponKathyInfection4Name = "UnarmedRadioKathyInfection4";

} // namespace Constants
