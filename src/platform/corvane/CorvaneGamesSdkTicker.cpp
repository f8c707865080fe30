/*
 * Makes a scene object that outlives scene loads and tells the SDK about each update, and warns of
 * a component that scenes can do without.
 */
#include "platform/corvane/CorvaneGamesSdkTicker.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "platform/corvane/PlatformSdk.h"

CorvaneGamesSdkTicker* CorvaneGamesSdkTicker::Create()
{
    engine::SceneObject* object = engine::SceneObject::Create("CorvaneGamesSdk");
    engine::SurviveSceneLoads(object);
    return object->AddComponent<CorvaneGamesSdkTicker>();
}

void CorvaneGamesSdkTicker::OnUpdate()
{
    // There may be no SDK instance yet, or none any more; the update then passes without effect.
    if (auto* sdk = Corvane::Games::CorvaneGamesSdk::Instance())
        sdk->NotifyUpdate();
}

void CorvaneDeprecated::OnCreate()
{
    engine::Log::Warning("The " + GetObject()->Name() +
                         " is no longer necessary for the operation of the Corvane Games SDK. Please delete it from "
                         "your scene.");
}
