#include "content/bundles/BundleResourceFieldScope.h"

#include "utils/timing/RaisedFlag.h"

void BundleResourceFieldScope::AddBundleResourceField(const BundleResourceField& field, Loaded onLoaded)
{
    m_pendingBundleResourceFields.push_back({&field, std::move(onLoaded)});
}

engine::Routine BundleResourceFieldScope::LoadPendingBundleResourceFields()
{
    if (m_loadingResourceFields)
    {
        co_await engine::Until([this] { return !m_loadingResourceFields; });
        co_return;
    }
    const RaisedFlag loading(m_loadingResourceFields);
    while (!m_pendingBundleResourceFields.empty())
    {
        const PendingResource pending = std::move(m_pendingBundleResourceFields.front());
        m_pendingBundleResourceFields.pop_front();
        m_loadedBundleResourceFields.push_back(pending.field);
        co_await pending.field->LoadAsync();
        if (pending.onLoaded)
            pending.onLoaded();
    }
}

void BundleResourceFieldScope::Dispose()
{
    for (const BundleResourceField* field : m_loadedBundleResourceFields)
        field->Unload();
    m_loadedBundleResourceFields.clear();
    m_pendingBundleResourceFields.clear();
}
