#pragma once

#include "content/bundles/BundleResourceField.h"

#include <deque>
#include <functional>
#include <vector>

/// Loads assets one after another and lets go of them together, at its own end or before.
class BundleResourceFieldScope
{
public:
    using Loaded = std::function<void()>;

    BundleResourceFieldScope() = default;
    BundleResourceFieldScope(const BundleResourceFieldScope&) = delete;
    BundleResourceFieldScope& operator=(const BundleResourceFieldScope&) = delete;
    ~BundleResourceFieldScope() { Dispose(); }

    /// The field has to live as long as the scope uses it.
    void AddBundleResourceField(const BundleResourceField& field, Loaded onLoaded = {});
    /// Ends when nothing waits any more. The scope has to live as long.
    engine::Routine LoadPendingBundleResourceFields();
    void Dispose();

private:
    struct PendingResource
    {
        const BundleResourceField* field;
        Loaded onLoaded;
    };

    std::vector<const BundleResourceField*> m_loadedBundleResourceFields;
    std::deque<PendingResource> m_pendingBundleResourceFields;
    bool m_loadingResourceFields = false;
};
