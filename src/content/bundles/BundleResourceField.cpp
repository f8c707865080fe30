/*
 * Lets fields that name the same asset share one loaded copy, with a count of those that asked for
 * it. Loading raises the count and fills the SharedAsset, and unloading lowers it and drops the
 * reference at 0. Fields without a bundle name are skipped throughout, so each load of a valid
 * field needs one unload.
 */
#include "content/bundles/BundleResourceField.h"

#include "base/OrderedMap.h"
#include "content/bundles/BundleLog.h"
#include "core/text/StringUtils.h"

namespace
{

void LogIfMissing(const SharedAsset& shared, const std::string& name)
{
    // With a count of 0 everyone has let go while the load was running, and a missing asset is
    // then no error.
    if (!shared.LoadedAsset && shared.Count > 0)
        BundleLog::Error("Unable to load asset from asset bundle! {0}", name);
}

/// Goes on without the field that asked for it.
engine::Routine LoadShared(std::shared_ptr<SharedAsset> shared, AssetPlace place, const engine::Type* type,
                           std::string name)
{
    co_await SharedAsset::LoadAsync(shared, std::move(place), type);
    LogIfMissing(*shared, name);
}

} // namespace

void BundleResourceField::Describe(engine::TypeBuilder<BundleResourceField>& type)
{
    type.Field("m_assetBundle", &BundleResourceField::m_assetBundle)
        .Field("m_assetName", &BundleResourceField::m_assetName)
        .Field("m_subAssetName", &BundleResourceField::m_subAssetName);
}

const std::shared_ptr<SharedAsset>& BundleResourceField::Shared() const
{
    static base::OrderedMap<std::string, std::shared_ptr<SharedAsset>> references;
    // The type is part of the key, so one asset asked for as a sprite and as a texture has two
    // entries. Entries are never removed, and a later load finds the same object again.
    std::shared_ptr<SharedAsset>& shared = references[StringUtils::Format("{0}:{1}:{2}:{3}", ResourceType().Name(),
                                                                          m_assetBundle, m_assetName, m_subAssetName)];
    if (!shared)
        shared = std::make_shared<SharedAsset>();
    return shared;
}

void BundleResourceField::Load() const
{
    if (!IsValid())
        return;
    ++Shared()->Count;
    Shared()->Load({m_assetBundle, m_assetName, m_subAssetName}, ResourceType());
    LogIfMissing(*Shared(), NameForErrors());
}

engine::Routine BundleResourceField::LoadAsync() const
{
    if (!IsValid())
        return {};
    // Counted at the call, before the load has finished, so an Unload in the meantime finds
    // something to lower. The routine gets copies of the names and does not need the field
    // afterwards.
    ++Shared()->Count;
    return LoadShared(Shared(), {m_assetBundle, m_assetName, m_subAssetName}, &ResourceType(), NameForErrors());
}

void BundleResourceField::Unload() const
{
    if (!IsValid())
        return;
    // Checked first so that the count cannot turn negative. With two users it goes from 2 to 1 to
    // 0, and only the second release clears the asset.
    if (Shared()->Count == 0)
        BundleLog::Error("Attempted to unload an asset that below 0 references! {0}", NameForErrors());
    else if (--Shared()->Count == 0)
        Shared()->LoadedAsset = nullptr;
}

bool BundleResourceField::operator==(const BundleResourceField& other) const
{
    return &ResourceType() == &other.ResourceType() && m_assetBundle == other.m_assetBundle &&
           m_assetName == other.m_assetName && m_subAssetName == other.m_subAssetName;
}

std::string BundleResourceField::ToString() const
{
    return IsValid() ? StringUtils::Format("Resource Target: {0}:{1} from assetbundle: {2}", m_subAssetName,
                                           m_assetName, m_assetBundle)
                     : "Invalid Resource Target";
}

std::string BundleResourceField::NameForErrors() const
{
    return StringUtils::Format("{0}.{1}.{2}", m_subAssetName, m_assetName, m_assetBundle);
}
