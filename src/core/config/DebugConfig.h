#pragma once

#include "engine/assets/Asset.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Brenzo::Core
{

/// Lets a developer try other settings on a device without building anew: single values of the configuration assets can
/// be overridden by stored preferences, and be listed for a tool that edits them. Players' builds never load them.
class DebugConfig
{
public:
    struct Setting
    {
        std::string Name;
        virtual ~Setting() = default;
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
    };

    struct Group : Setting
    {
        std::vector<std::unique_ptr<Setting>> Settings;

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
    {};

    /// Overrides what the preferences name, in every configuration asset of the project. An absent truth value counts
    /// as false. A text that does not fit ends the load with a FormatError.
    static void Load();

    static void FindValues(engine::DataAsset& root, std::vector<Value>& values);
    /// Sorts the values into screens and groups as the records lie in each other.
    static void FindSettings(engine::DataAsset& root, Group& group);
};

} // namespace Brenzo::Core
