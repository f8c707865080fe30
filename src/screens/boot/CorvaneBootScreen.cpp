/*
 * Waits two seconds, starts the profile manager and, once that is ready, loads one of two pre-boot
 * scenes, depending on whether there's a current AssetDelivery.
 */
#include "screens/boot/CorvaneBootScreen.h"

#include "engine/scenes/Scene.h"
#include "platform/MultiProfileManager.h"
#include "platform/packs/AssetDelivery.h"

engine::Routine CorvaneBootScreen::GoOn()
{
    co_await engine::Seconds(2.0f); // for the platform to come up
    MultiProfileManager::Initialise();
    co_await engine::Until(&MultiProfileManager::Initialised);
    engine::Scenes::Load(AssetDelivery::Current() ? "Scenes/PhonePreBoot" : "Scenes/AABPreBoot");
}
