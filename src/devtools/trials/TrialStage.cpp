/*
 * Loads a bundle when enabled, waits in a routine until it is there, and puts an instance of its
 * prefab into the world. Until then, or if the prefab is not found, m_stage is empty and Ask does
 * nothing.
 */
#include "devtools/trials/TrialStage.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/objects/Objects.h"
#include "weapons/models/AnimationEventRegistor.h"

void TrialStage::Describe(engine::TypeBuilder<TrialStage>& type)
{
    type.Field("m_prefab", &TrialStage::m_prefab).Method("Ask", &TrialStage::Ask);
}

void TrialStage::OnEnable()
{
    AssetBundleManager::Instance()->LoadAssetBundle(m_prefab.m_bundle);
    StartRoutine(Open());
}

void TrialStage::OnDisable()
{
    // The instance goes at once, before the bundle that its prefab came from is unloaded.
    if (m_stage)
        engine::DestroyNow(m_stage.get());
    AssetBundleManager::Instance()->UnloadAssetBundle(m_prefab.m_bundle);
}

engine::Routine TrialStage::Open()
{
    const AssetBundleManager& bundles = *AssetBundleManager::Instance();
    co_await engine::Until([&] { return bundles.GetLoadedAssetBundle(m_prefab.m_bundle) != nullptr; });
    if (const auto* prefab = bundles.LoadAsset<engine::SceneObject>(m_prefab.m_bundle, m_prefab.m_assetPath))
        m_stage = engine::Instantiate(*prefab);
}

void TrialStage::Ask(const std::string& event)
{
    if (m_stage)
        m_stage->GetComponent<AnimationEventRegistor>()->PlayEvent(event);
}
