#pragma once

#include "engine/objects/Object.h"
#include "engine/routines/Routine.h"

#include <vector>

namespace engine
{

class AssetBundle;

/// Assets on their way from a bundle.
class AssetOperation : public Operation
{
public:
    /// The asset asked for, once done; none when it is missing or of another type.
    template <typename T>
    T* Result() const
    {
        Object* first = m_results.empty() ? nullptr : m_results.front().get();
        return first && first->GetType().IsOrDerivesFrom(T::StaticType()) ? static_cast<T*>(first) : nullptr;
    }
    /// All of them: the asset with its sub-assets, or a whole folder.
    const std::vector<Ref<Object>>& Results() const { return m_results; }

private:
    friend class AsyncLoad;
    std::vector<Ref<Object>> m_results;
};

/// A bundle that is being opened or fetched.
class BundleOperation : public Operation
{
public:
    AssetBundle* Bundle() const { return m_bundle.get(); } // none when it failed
    /// What went wrong on the way to it; empty when nothing did.
    const std::string& Error() const { return m_error; }

private:
    friend class AssetBundle;
    friend class BundleFetch;
    Ref<AssetBundle> m_bundle;
    std::string m_error;
};

} // namespace engine
