#pragma once

#include "base/DateTime.h"
#include "engine/assets/Asset.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

/// One text of the game in one language.
struct StringTableEntry
{
    ENGINE_RECORD(StringTableEntry)

    StringTableEntry() = default;
    StringTableEntry(std::string key, std::string value, std::string category = {})
        : Key(std::move(key)), Value(std::move(value)), Category(std::move(category))
    {}

    std::string Key;   // in capitals
    std::string Value; // "\n" in two characters stands for a line break
    std::string Category;
};

/// All texts of one language.
class StringTableData : public engine::DataAsset
{
    ENGINE_TYPE(StringTableData, engine::DataAsset)

public:
    const StringTableEntry* GetEntryAtKey(std::string_view key) const;

    std::vector<StringTableEntry> Strings; // sorted by key
};

/// Changes to one language's texts that came after the game was shipped.
class StringTableDiff : public engine::DataAsset
{
    ENGINE_TYPE(StringTableDiff, engine::DataAsset)

public:
    std::string Language; // as translators write it: "Portuguese - Brazil"
    base::DateTime Date;
    std::vector<StringTableEntry> NewEntries;
    std::vector<StringTableEntry> RemEntries;
    std::vector<StringTableEntry> DifEntries;
};

/// The same changes by key. Of entries with one key the last counts.
struct StringTableDiffCatalogue
{
    explicit StringTableDiffCatalogue(const StringTableDiff& diff);

    using Entries = std::map<std::string, StringTableEntry, std::less<>>;
    Entries NewEntries;
    Entries RemEntries;
    Entries DifEntries;
};
