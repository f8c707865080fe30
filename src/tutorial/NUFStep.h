#pragma once

#include "base/Enum.h"

#include <cstdint>

/// The steps of the tutorial, in order. The number stands in the save.
enum class NUFStep : int32_t
{
    PlayFirstStage,
    BuildFirstWeapon,
    FirstPreRunEquip,
    WeaponSwap,
    PlaySecondStage,
    Stage2CurrencyFromLootBag,
    StoreFreeLockBox,
    EnableNotifications,
    UpgradeWeapon,
    FirstTimeOffer,
    UnlockCompanion,
    BuyDogFoodFromFOMO,
    PreRunEquipSelectDog,
    UnlockSideStoryMode,
    ShowSideStoryMode,
    UnlockEventMode,
    ShowEventMode,
    CompleteStage7,
    RateGame,
    BlueprintsInfo,
    CompleteStage18,
    RateGame2,
    FinishStoryMode,
    Complete,
};
ENUM_NAMES(NUFStep, PlayFirstStage, BuildFirstWeapon, FirstPreRunEquip, WeaponSwap, PlaySecondStage,
           Stage2CurrencyFromLootBag, StoreFreeLockBox, EnableNotifications, UpgradeWeapon, FirstTimeOffer,
           UnlockCompanion, BuyDogFoodFromFOMO, PreRunEquipSelectDog, UnlockSideStoryMode, ShowSideStoryMode,
           UnlockEventMode, ShowEventMode, CompleteStage7, RateGame, BlueprintsInfo, CompleteStage18, RateGame2,
           FinishStoryMode, Complete)
