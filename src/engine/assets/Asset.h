#pragma once

#include "engine/objects/Object.h"

#include <string>

namespace engine
{

/// Something loaded by name and shared by all who use it: data, pictures, meshes, sounds, templates.
class Asset : public Object
{
public:
    static const Type& StaticType();

    const std::string& Name() const override { return m_name; }
    void SetName(std::string name) override { m_name = std::move(name); }
    /// "bundle/path" of the file it came from; empty for one made by code.
    const std::string& Source() const { return m_source; }
    std::string Path() const override { return m_source.empty() ? m_name : m_source; }

protected:
    Asset() = default;

private:
    friend class AssetLoader;
    std::string m_name;
    std::string m_source;
};

/// Values that designers write and the game reads. One object for all who load it: what the game changes at run time is
/// seen by all, until it is unloaded and loaded again.
class DataAsset : public Asset
{
    ENGINE_TYPE_PLAIN(DataAsset, Asset)

public:
    /// Inner records first.
    virtual void OnBeforeSave() {}
    virtual void OnAfterLoad() {}
    /// After OnAfterLoad, for loaded ones and clones.
    virtual void OnCreate() {}
    virtual void OnDestroy() {}

    /// Calls OnCreate or OnDestroy inside the error barrier.
    void Tell(void (DataAsset::*callback)());

protected:
    DataAsset() = default;
};

} // namespace engine
