/*
 * Numbers and names the steps of the game's start, which CrashTracking remembers and logs as text.
 */
#pragma once

#include "base/Enum.h"

#include <cstdint>

/// How far the start of the game has come. The numbers are those of crash reports, not the order.
enum class LoadStep : int32_t
{
    // Counting starts at 0 and goes up by one, so ScenesLoading is 27 and the last step 31. A step
    // put in between would shift the numbers of all that follow, and reports with the old numbers
    // would then point to the wrong step; a new one belongs at the end.
    CreateBalancingManager,
    CreateCurrencyHandler,
    CreatePlayerProfile,
    CreateUIManager,
    CreateEventSystem,
    CreateMiddlewareAudio,
    CreateDeviceQualityManager,
    CreateGraphicsManager,
    CreateAssetBundleInterface,
    CreateSocialManager,
    CreateOnlineServiceManager,
    CreateEventManager,
    CreateEnergyManager,
    CreateInMenuAudio,
    CreateGachaManager,
    CreateSalvageManager,
    CreateAttribution,
    CreateAnalytics,
    CreateAdvertising,
    CreateMasterColourList,
    CreatePurchaseManager,
    CreateRewardsManager,
    CreateNUFManager,
    CreateLoadingScreenTipManager,
    CreateNotificationsManager,
    CreateStatsMonitor,
    CrossPromoPreload,
    ScenesLoading,
    ScenesLoaded,
    SystemsInitialised,
    CreateSpritesDefinitionManager,
    CreateStaticBackgroundRenderManager,
};
// Repeats the steps in the order of the enum. Whoever adds or renames a step has to change both
// lists.
ENUM_NAMES(LoadStep, CreateBalancingManager, CreateCurrencyHandler, CreatePlayerProfile, CreateUIManager,
           CreateEventSystem, CreateMiddlewareAudio, CreateDeviceQualityManager, CreateGraphicsManager,
           CreateAssetBundleInterface, CreateSocialManager, CreateOnlineServiceManager, CreateEventManager,
           CreateEnergyManager, CreateInMenuAudio, CreateGachaManager, CreateSalvageManager, CreateAttribution,
           CreateAnalytics, CreateAdvertising, CreateMasterColourList, CreatePurchaseManager, CreateRewardsManager,
           CreateNUFManager, CreateLoadingScreenTipManager, CreateNotificationsManager, CreateStatsMonitor,
           CrossPromoPreload, ScenesLoading, ScenesLoaded, SystemsInitialised, CreateSpritesDefinitionManager,
           CreateStaticBackgroundRenderManager)
