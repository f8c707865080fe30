// The templates that companions are made of.

#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/objects/Objects.h"

using engine::SceneObject;

SceneObject* CompanionDefinition::InstantiateCompanionPrefab()
{
    if (!m_prefabResource)
        m_prefabResource = AssetBundleManager::Instance()->LoadAsset<SceneObject>(
            Constants::LevelCompanionsAssetBundle,
            StringUtils::Format("Assets/NotResources/Companions/Prefabs/{0}.prefab", m_prefabName));
    if (!m_prefabResource)
        return nullptr;
    m_loadedPrefab = engine::Instantiate(*m_prefabResource);
    m_loadedPrefab->SetName(m_prefabResource->Name());
    return m_loadedPrefab.get();
}

void CompanionDefinition::UnloadCompanionPrefab()
{
    if (m_loadedPrefab)
        engine::Destroy(m_loadedPrefab.get());
    m_loadedPrefab = nullptr;
    m_prefabResource = nullptr;
}

SceneObject* CompanionDefinition::GetAudioPrefab(ProxyZombiesType zombies) const
{
    const AssetBundleManager& bundles = *AssetBundleManager::Instance();
    const engine::AssetBundle* const bundle = bundles.GetLoadedAssetBundle(Constants::LevelAudioAssetBundle);
    const std::string path =
        StringUtils::Format("Assets/NotResources/Prefabs/Audio/SFX/Companions/{0}.prefab", m_audioPrefabName);
    const std::string variant = base::Replace(path, ".prefab", StringUtils::Format("_{0}.prefab", zombies));
    for (const std::string& name : {variant, path})
        if (bundle && bundle->Contains(name))
            return bundles.LoadAsset<SceneObject>(Constants::LevelAudioAssetBundle, name);
    return nullptr; // some are never heard
}
