#include "content/bundles/BundledObject.h"

#include "base/OrderedMap.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/types/ValueSearch.h"

using engine::Object;

namespace
{

base::OrderedMap<std::string, std::shared_ptr<SharedAsset>>& SharedReferences()
{
    static base::OrderedMap<std::string, std::shared_ptr<SharedAsset>> references;
    return references;
}

} // namespace

void BundledObject::Describe(engine::TypeBuilder<BundledObject>& type)
{
    type.Field("m_assetPath", &BundledObject::m_assetPath)
        .Field("m_bundle", &BundledObject::m_bundle)
        .Field("m_assetName", &BundledObject::m_assetName);
}

void BundledObject::ReadContent(const engine::DataNode& data, engine::ReadContext& context)
{
    const std::string& name = data.Text();
    if (data.IsText() && (name.empty() || name.find(':') != std::string::npos))
    {
        if (auto* search = dynamic_cast<engine::ValueSearch*>(&context))
            search->OnAssetForLater(data);
        const engine::AssetName asset(name);
        m_bundle = asset.bundle;
        m_assetPath = asset.path;
        return;
    }
    if (!data.IsMap() && !data.IsNone())
        context.Fault(data, "\"bundle:path\" is needed here");
    for (const engine::DataNode::Entry& entry : data.Entries())
        if (const engine::Field* field = StaticType().FindField(entry.key))
            field->valueType->Read(field->In(this), entry.value, context);
        else
            context.Fault(entry.value, "BundledObject has no field '" + entry.key + "'");
}

bool BundledObject::operator==(const BundledObject& other) const
{
    return m_assetPath == other.m_assetPath && m_bundle == other.m_bundle && m_assetName == other.m_assetName;
}

std::string BundledObject::GetSharedReferenceKey() const
{
    return StringUtils::Format("{0}:{1}:{2}", m_bundle, m_assetPath, m_assetName);
}

SharedAsset& BundledObject::GetRefCount()
{
    if (!m_refCount)
    {
        std::shared_ptr<SharedAsset>& shared = SharedReferences()[GetSharedReferenceKey()];
        if (!shared)
            shared = std::make_shared<SharedAsset>();
        m_refCount = shared;
    }
    return *m_refCount;
}

Object* BundledObject::LoadAsset(bool retain, const engine::Type& type)
{
    if (m_assetPath.empty())
        return nullptr;
    if (!retain && IsLoaded())
        return m_refCount->LoadedAsset.get();
    SharedAsset unshared;
    SharedAsset& asset = retain ? GetRefCount() : unshared;
    ++asset.Count;
    asset.Load({m_bundle, m_assetPath, m_assetName}, type);
    return asset.LoadedAsset.get();
}

engine::Routine BundledObject::LoadAssetAsync(const engine::Type& type)
{
    if (m_assetPath.empty())
        return {};
    ++GetRefCount().Count;
    return SharedAsset::LoadAsync(m_refCount, {m_bundle, m_assetPath, m_assetName}, &type);
}

void BundledObject::Unload(bool force)
{
    if (!m_refCount || (--m_refCount->Count > 0 && !force))
        return;
    Object* asset = m_refCount->LoadedAsset.get();
    if (asset && asset->GetType().IsOrDerivesFrom(engine::Asset::StaticType()))
        engine::Assets::Unload(static_cast<engine::Asset*>(asset));
    m_refCount->LoadedAsset = nullptr;
    m_refCount->Count = 0;
}

void BundledObject::ClearReferences()
{
    SharedReferences().Clear();
}
