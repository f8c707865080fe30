#pragma once

#include "engine/assets/Asset.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Core
{

class IDebugConfigWriter;

/// A configuration asset that derives from this too has a screen of its own among the settings, in the group it names.
struct ConfigMetaData
{
    ConfigMetaData(std::string name, std::string group) : Name(std::move(name)), Group(std::move(group)) {}
    virtual ~ConfigMetaData() = default;

    const std::string Name;
    const std::string Group;
};

/// Lets a developer try other settings on a device without building anew: single values of the configuration assets can
/// be overridden by stored preferences, and be listed for a tool that edits them. Players' builds never load them.
class DebugConfig
{
public:
    struct Setting
    {
        std::string Name;
        virtual ~Setting() = default;
        virtual void Save(IDebugConfigWriter& writer) const = 0;
    };

    /// One number, text, truth value or choice.
    struct Value : Setting
    {
        const engine::Type* Owner = nullptr; // the asset's class
        const engine::Field* Variable = nullptr;
        std::vector<const engine::Field*> Parents; // from the asset to the record that holds it
        void* CurrentValue = nullptr;              // that record

        /// The preference that overrides it: "Brenzo.Core.CrossPromoConfig/UrlBase".
        std::string Key() const;
        void Save(IDebugConfigWriter& writer) const override;
    };

    struct Group : Setting
    {
        std::vector<std::unique_ptr<Setting>> Settings;

        void Save(IDebugConfigWriter& writer) const override;
        /// The group or screen of that name, made as a T when there is none.
        template <std::derived_from<Group> T>
        Group& GetCreateGroup(std::string_view name)
        {
            if (Group* present = FindGroup(name))
                return *present;
            return Add(std::make_unique<T>(), name);
        }

    private:
        Group* FindGroup(std::string_view name) const;
        Group& Add(std::unique_ptr<Group> group, std::string_view name);
    };
    struct Screen : Group
    {
        void Save(IDebugConfigWriter& writer) const override;
    };

    /// Overrides what the preferences name, in every configuration asset of the project. An absent truth value counts
    /// as false. A text that does not fit ends the load with a FormatError.
    static void Load();

    static void FindValues(engine::DataAsset& root, std::vector<Value>& values);
    /// Sorts the values into screens and groups as the records lie in each other.
    static void FindSettings(engine::DataAsset& root, Group& group);
};

/// How a tool keeps the settings; each tells it which of the three it is.
class IDebugConfigWriter
{
public:
    virtual ~IDebugConfigWriter() = default;
    virtual void Save(const DebugConfig::Screen& screen) = 0;
    virtual void Save(const DebugConfig::Group& group) = 0;
    virtual void Save(const DebugConfig::Value& value) = 0;
};

} // namespace Brenzo::Core
