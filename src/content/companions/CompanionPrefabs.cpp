// The templates that companions are made of.

#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"

using engine::SceneObject;

SceneObject* CompanionDefinition::InstantiateCompanionPrefab()
{
    // The template is kept after the first load, so later calls go straight to making a copy.
    if (!m_prefabResource)
        m_prefabResource = AssetBundleManager::Instance()->LoadAsset<SceneObject>(
            StringUtils::Format("level_companions:Companions/Prefabs/{0}", m_prefabName));
    // After a failed load the reference is still null, so the next call tries to load again.
    if (!m_prefabResource)
        return nullptr;
    m_loadedPrefab = engine::Instantiate(*m_prefabResource);
    m_loadedPrefab->SetName(m_prefabResource->Name());
    return m_loadedPrefab.get();
}

void CompanionDefinition::UnloadCompanionPrefab()
{
    // The copy has to be destroyed before its reference is cleared, as the pointer comes from
    // there. Dropping the template as well makes the next InstantiateCompanionPrefab load it
    // afresh.
    if (m_loadedPrefab)
        engine::Destroy(m_loadedPrefab.get());
    m_loadedPrefab = nullptr;
    m_prefabResource = nullptr;
}

SceneObject* CompanionDefinition::GetAudioPrefab(ProxyZombiesType zombies) const
{
    const std::string name = "level_audio:Prefabs/Audio/SFX/Companions/" + m_audioPrefabName;
    // The variant's name is the usual one, an underscore and the zombie type. Without a variant
    // the usual name is looked up, and that may give null too.
    auto* variant = engine::Assets::Find<SceneObject>(StringUtils::Format("{0}_{1}", name, zombies));
    return variant ? variant : engine::Assets::Find<SceneObject>(name); // some are never heard
}
