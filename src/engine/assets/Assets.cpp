/*
 * Gives access to assets by name on top of AssetBundle. Assets looks only into bundles that are
 * already loaded, while Resources opens the built-in one itself when needed. Unloading differs by
 * kind: a bulk asset stays and drops its bulk, any other is forgotten by its bundle.
 */
#include "engine/assets/Assets.h"

#include "base/Format.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/Folders.h"
#include "engine/log/Log.h"

#include <malloc.h>

namespace engine
{

namespace
{

/// The built-in resources, opened when they are first needed.
AssetBundle* BuiltIn()
{
    if (AssetBundle* loaded = AssetBundle::Find(AssetBundle::BuiltIn))
        return loaded;
    // A failed opening is not remembered here, so the next request tries again.
    return AssetBundle::LoadFromFile(ContentFolder() / AssetBundle::BuiltIn);
}

} // namespace

Object* Assets::Load(std::string_view bundle, std::string_view path, const Type& type)
{
    if (AssetBundle* loaded = AssetBundle::Find(bundle))
        return loaded->Load(path, type);
    Log::Error(base::Format("\"{0}\" cannot be loaded: the bundle {1} is not.", path, bundle));
    return nullptr;
}

DataAsset* Assets::CloneAsset(const DataAsset& original)
{
    const Type& type = original.GetType();
    auto* clone = static_cast<DataAsset*>(static_cast<Object*>(type.Create()));
    clone->SetName(original.Name() + "(Clone)");
    // Fields are copied before OnCreate, which thus sees the original's values and the clone's own
    // name.
    type.CopyFields(clone, &original);
    clone->Tell(&DataAsset::OnCreate);
    return clone;
}

void Assets::Destroy(DataAsset* clone)
{
    if (clone && !clone->IsDestroyed())
        AssetBundle::End(*clone);
}

void Assets::Unload(Asset* asset)
{
    if (!asset || asset->IsDestroyed())
        return;
    // The bundle is the source up to the colon: "level_weapons:Weapons/Pistol01" gives
    // "level_weapons". If it is no longer loaded, nothing happens.
    if (asset->GetType().IsOrDerivesFrom(BulkAsset::StaticType()))
        static_cast<BulkAsset*>(asset)->Drop();
    else if (AssetBundle* bundle = AssetBundle::Find(asset->Source().substr(0, asset->Source().find(':'))))
        bundle->Forget(*asset);
}

std::shared_ptr<Operation> Assets::UnloadUnused()
{
    for (AssetBundle* bundle : AssetBundle::All())
        bundle->DropScenes();
    // An asset needed since the last call survives this one but loses its mark; unless needed
    // again, it is dropped by the next.
    BulkAsset::DropUnused();
    auto operation = std::make_shared<Operation>();
    operation->Finish();
    return operation;
}

void Assets::ReturnMemory()
{
    malloc_trim(0);
}

Object* Resources::Load(std::string_view path, const Type& type)
{
    AssetBundle* resources = BuiltIn();
    return resources ? resources->Load(path, type) : nullptr;
}

std::vector<Object*> Resources::LoadAll(std::string_view folder, const Type& type)
{
    AssetBundle* resources = BuiltIn();
    return resources ? resources->LoadAll(type, folder) : std::vector<Object*>();
}

std::shared_ptr<AssetOperation> Resources::LoadAsync(std::string_view path, const Type& type)
{
    if (AssetBundle* resources = BuiltIn())
        return resources->LoadAsync(path, type);
    // Without the bundle the caller still gets an operation, finished and without results, and
    // need not check for null.
    auto operation = std::make_shared<AssetOperation>();
    operation->Finish();
    return operation;
}

} // namespace engine
