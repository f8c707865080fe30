/*
 * Takes asset bundles from the backend and holds them until the game asks for them to be applied.
 * A bundle comes from the stored copy or from a fresh configuration; both ways meet in OnLoaded(),
 * which marks it as waiting only if its version is higher than the last one taken. The derived
 * classes then fetch it through WaitingBundle(), hand its content to the manager concerned, unload
 * it and clear the mark.
 */
#include "online/RemotePayloads.h"

#include "base/Parse.h"
#include "content/EventDefinitions.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "core/log/Log2.h"
#include "engine/assets/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "text/Localisation.h"
#include "text/LocalisedAssetManager.h"

using Brenzo::Orbalt::Download;
using Brenzo::Orbalt::Services::RemoteConfigService;

void RemotePayload::Describe(engine::TypeBuilder<RemotePayload>& type)
{
    type.Field("m_enabledInBuilds", &RemotePayload::m_enabledInBuilds);
}

void RemotePayload::OnStart()
{
    // The field set in content decides once, at start; a disabled payload does not subscribe and
    // refuses to load or apply.
    m_enabled = m_enabledInBuilds;
    auto* online = GetComponent<OnlineServiceManager>();
    if (m_enabled && online)
        online->OnConfigsLoaded.Add(this, &RemotePayload::LoadFromRemoteConfig);
}

void RemotePayload::LoadOfflineResource()
{
    const auto* online = GetComponent<OnlineServiceManager>();
    const auto* configs = online ? online->GetService<RemoteConfigService>() : nullptr;
    const auto resource = m_enabled && configs ? configs->GetResource(ResourceName()) : nullptr;
    if (resource)
        m_remoteConfigResource = resource;
    // The waiting flag starts as true, so each way out has to clear it, or whoever polls
    // WaitingForOfflineConfig() would wait forever. Here there is nothing stored to load.
    if (!resource || resource->State() != Resource::ResourceState::LoadedOffline || !resource->Description())
    {
        m_waitingForOfflineConfig = false;
        return;
    }
    // The callback may run after this component is gone, hence the reference that is tested before
    // use.
    resource->DownloadPayload(false, [self = engine::Ref(this)](Resource& loaded, const Download& download) {
        if (!self)
            return;
        // Cleared before the result is looked at, so a failed load ends the waiting too.
        self->m_waitingForOfflineConfig = false;
        self->OnLoaded(loaded, download, "Loaded offline");
    });
}

void RemotePayload::LoadFromRemoteConfig(const Resources& resources)
{
    const auto* resource = resources.Find(ResourceName());
    if (!resource)
        return;
    // Kept even if its download failed; WaitingBundle() then finds no bundle in it and complains.
    m_remoteConfigResource = *resource;
    // All payloads were tried before the configuration was handed out.
    if ((*resource)->PayloadLoadedState() == Resource::PayloadState::Downloaded)
        OnLoaded(**resource, (*resource)->Payload, "Downloaded");
    else if ((*resource)->PayloadLoadedState() == Resource::PayloadState::Error)
        engine::Log::Warning("Failed to download " + What() + " payload");
}

void RemotePayload::OnLoaded(Resource& resource, const Download&, std::string_view origin)
{
    if (resource.PayloadLoadedState() != Resource::PayloadState::Downloaded)
    {
        engine::Log::Warning("Failed to load " + What() + " payload");
        return;
    }
    engine::Log::Plain(std::string(origin) + " " + What() + ", ready to apply at next phase change");
    int version = 0;
    // The version starts at -1, so 0 is accepted as a first one. If version 3 was loaded offline,
    // a downloaded 3 changes nothing and a 4 is marked as waiting.
    if (!base::TryParse(resource.GetResourceValue("Version", ""), version))
        engine::Log::Warning("The " + What() + " payload has no version, and is left aside");
    else if (version > m_version)
    {
        m_newConfigWaiting = true;
        m_version = version;
    }
}

engine::AssetBundle* RemotePayload::WaitingBundle(std::string_view complaint) const
{
    const auto state =
        m_remoteConfigResource ? m_remoteConfigResource->PayloadLoadedState() : Resource::PayloadState::None;
    if (state == Resource::PayloadState::Pending)
        return nullptr; // the same from another address, on its way
    // The payload is touched only in the Downloaded state; any other state gives null and logs the
    // caller's complaint.
    engine::AssetBundle* bundle =
        state == Resource::PayloadState::Downloaded ? m_remoteConfigResource->Payload->Bundle() : nullptr;
    if (!bundle)
        engine::Log::Warning(complaint);
    return bundle;
}

engine::Routine RemotePayload::UnloadBundle(engine::Ref<engine::AssetBundle> bundle, bool destroyObjects)
{
    // The bundle stays for one more frame after its content was handed over. It may be destroyed
    // in that time, so the reference is tested again.
    co_await engine::NextFrame();
    if (bundle)
        bundle->Unload(destroyObjects);
}

bool RemoteGameConfig::HasNewConfig() const
{
    Log2::Log(LogLevel::Info, Log2::Online, "Checking for new remote config: {0}", m_newConfigWaiting);
    return m_newConfigWaiting && m_enabled;
}

void RemoteGameConfig::ApplyNewConfig()
{
    engine::AssetBundle* bundle = m_enabled ? WaitingBundle("Trying to apply a null config") : nullptr;
    // Returning here leaves the mark set, so a bundle still on its way can be applied at a later
    // call.
    if (!bundle)
        return;
    if (const auto* catalogue = bundle->Load<GameBalanceCatalogue>("RemoteConfigCatalogue"))
        GameContext::Instance()->BalancingManager->ApplyNewConfig(*catalogue);
    bundle->Unload(false); // the manager copies its parts, but not what they refer to: rotations, skins, pictures
    m_newConfigWaiting = false;
}

bool RemoteEventConfig::HasNewCatalogue() const
{
    engine::Log::Plain(std::string("Checking for new remote events: ") + (m_newConfigWaiting ? "True" : "False"));
    return m_newConfigWaiting && m_enabled;
}

void RemoteEventConfig::ApplyNewCatalogue()
{
    engine::AssetBundle* bundle = m_enabled ? WaitingBundle("Trying to apply a null config") : nullptr;
    if (!bundle)
        return;
    GameContext::Instance()->SurvivalEventManager->ApplyNewCatalogue(
        bundle->Load<RemoteEventCatalogue>("RemoteEventCatalogue"));
    // False keeps the objects already loaded from the bundle, which the catalogue's new owner may
    // still use.
    StartRoutine(UnloadBundle(bundle, false));
    m_newConfigWaiting = false;
}

void RemoteLocalisation::ApplyNewStrings()
{
    engine::AssetBundle* bundle = m_enabled ? WaitingBundle("Trying to apply null localisation") : nullptr;
    if (!bundle)
        return;
    // A bundle may hold several tables, one diff for each.
    for (const StringTableDiff* diff : bundle->LoadAll<StringTableDiff>())
    {
        engine::Log::Plain("---- [=] " + diff->Language + " [=] ---- Changes made to String Table");
        GameContext::Instance()->LocalisedAssetManager->AddStringTableDiff(*diff);
    }
    // Only after the last diff is added, so that the texts are reloaded once and with all changes
    // in place.
    Localisation::Instance()->ReloadAfterPayload();
    StartRoutine(UnloadBundle(bundle, false));
    m_newConfigWaiting = false;
}
