#pragma once

#include "base/Enum.h"
#include "engine/routines/Routine.h"

#include <memory>
#include <string>
#include <vector>

class AssetBundleDownloadOperation;

/// Bundles that are loaded and released together: those of the menus, of a run, of the whole game.
class AssetBundlePreloadScope
{
public:
    enum class State
    {
        None,
        Loading,
        Loaded, // also when some of them failed; who needs those will hear of it
    };
    ENUM_NAMES_IN_CLASS(State, None, Loading, Loaded)

    explicit AssetBundlePreloadScope(std::string scopeName) : m_scopeName(std::move(scopeName)) {}

    /// Only before they are loaded.
    void AddAssetBundle(const std::string& bundleName);
    void ClearAssetBundles() { m_usedAssetBundles.clear(); }

    /// Ends when all bundles, and what they depend on, have come. The scope has to live as long.
    engine::Routine LoadAssetBundles();
    void UnloadAssetBundles();

    State ScopeState() const { return m_state; }
    /// Once loaded: the first that failed, itself or through one that it depends on; empty when all have come.
    std::string MissingBundle() const;
    float Progress() const; // 0 to 1
    const std::string& Name() const { return m_scopeName; }

private:
    std::string m_scopeName;
    State m_state = State::None;
    std::vector<std::string> m_usedAssetBundles;
    std::vector<std::shared_ptr<AssetBundleDownloadOperation>> m_uniqueDownloads; // while loading
};
