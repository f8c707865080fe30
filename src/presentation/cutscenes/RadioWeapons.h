/*
 * Gives the radio weapons' names one shared spelling, so that code which asks for a weapon by name
 * needn't repeat the text.
 */
#pragma once

/// What the player holds while one of these calls.
namespace Constants
{

// Being inline, these can be included from many sources and still be one object each.
inline constexpr const char* RadioWeaponGarciaName = "UnarmedRadioGarcia";
inline constexpr const char* RadioWeaponBenName = "UnarmedRadioBen";
inline constexpr const char* RadioWeaponRookieName = "UnarmedRadioRookie";
inline constexpr const char* RadioWeaponHectorName = "UnarmedRadioHector";
inline constexpr const char* RadioWeaponKaylaName = "UnarmedRadioKayla";
inline constexpr const char* RadioWeaponIssacName = "UnarmedRadioIssac";
inline constexpr const char* RadioWeaponFrostyZorozName = "UnarmedRadioFrostyZoroz";
inline constexpr const char* RadioWeaponWetZorozName = "UnarmedRadioWetZoroz";
inline constexpr const char* RadioWeaponMasonName = "UnarmedRadioMason";
inline constexpr const char* RadioWeaponKathyName = "UnarmedRadioKathy";
// Four numbered variants beside the plain name above. Each number is part of the text, so another
// variant needs a constant of its own.
inline constexpr const char* RadioWeaponKathyInfection1Name = "UnarmedRadioKathyInfection1";
inline constexpr const char* RadioWeaponKathyInfection2Name = "UnarmedRadioKathyInfection2";
inline constexpr const char* RadioWeaponKathyInfection3Name = "UnarmedRadioKathyInfection3";
inline constexpr const char* RadioWeaponKathyInfection4Name = "UnarmedRadioKathyInfection4";

} // namespace Constants
