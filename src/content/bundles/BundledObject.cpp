#include "content/bundles/BundledObject.h"

#include "base/OrderedMap.h"
#include "engine/assets/Assets.h"
#include "utils/StringUtils.h"

using engine::Object;
using engine::Routine;
using engine::Type;
using engine::TypeBuilder;

namespace
{

using Entries = base::OrderedMap<std::string, std::shared_ptr<BundledObject::AssetRefCount>>;

Entries& SharedReferences()
{
    static Entries entries;
    return entries;
}

} // namespace

void BundledObject::Describe(TypeBuilder<BundledObject>& type)
{
    type.Field("m_assetPath", &BundledObject::m_assetPath)
        .Field("m_bundle", &BundledObject::m_bundle)
        .Field("m_assetName", &BundledObject::m_assetName);
}

void BundledObject::AssetRefCount::RemoveRef()
{
    if (--Count > 0)
        return;
    Object* asset = LoadedAsset.get();
    if (asset && asset->GetType().IsOrDerivesFrom(engine::Asset::StaticType()))
        engine::Assets::Unload(static_cast<engine::Asset*>(asset));
    LoadedAsset = nullptr;
    Count = 0;
}

void BundledObject::AssetRefCount::ClearRef()
{
    Count = 0;
    RemoveRef();
}

bool BundledObject::operator==(const BundledObject& other) const
{
    return m_assetPath == other.m_assetPath && m_bundle == other.m_bundle && m_assetName == other.m_assetName;
}

std::string BundledObject::GetSharedReferenceKey() const
{
    return StringUtils::Format("{0}:{1}:{2}", m_bundle, m_assetPath, m_assetName);
}

BundledObject::AssetRefCount& BundledObject::GetRefCount()
{
    if (!m_refCount)
    {
        std::shared_ptr<AssetRefCount>& shared = SharedReferences()[GetSharedReferenceKey()];
        if (!shared)
        {
            shared = std::make_shared<AssetRefCount>();
            shared->Key = GetSharedReferenceKey();
        }
        m_refCount = shared;
    }
    return *m_refCount;
}

void BundledObject::Unload(bool force)
{
    if (m_refCount)
        force ? m_refCount->ClearRef() : m_refCount->RemoveRef();
}

void BundledObject::ClearReferences()
{
    SharedReferences().Clear();
}
