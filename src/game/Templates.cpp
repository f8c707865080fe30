/*
 * Loads a template from the resources or an asset bundle, waits for it and hands the caller a
 * fresh copy of it.
 */
#include "game/Templates.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"

using engine::SceneObject;

// The strings come by value because the routine outlives the call. `copy` is a reference, so the
// caller's pointer must live until the routine ends.
engine::Routine InstantiateFromResources(std::string path, SceneObject*& copy)
{
    const auto load = engine::Resources::LoadAsync(path, SceneObject::StaticType());
    co_await load;
    const SceneObject* original = load->Result<SceneObject>();
    if (!original)
        throw base::Error("there is no template " + path);
    copy = engine::Instantiate(*original);
}

engine::Routine InstantiateFromBundle(std::string bundle, std::string name, SceneObject*& copy)
{
    const auto load = AssetBundleManager::Instance()->LoadAssetAsync(bundle, name, {}, SceneObject::StaticType());
    if (load)
        co_await load;
    const SceneObject* original = load ? load->GetAsset<SceneObject>() : nullptr;
    if (!original)
        throw base::Error("there is no template " + name + " in " + bundle);
    copy = engine::Instantiate(*original);
}
