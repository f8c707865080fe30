/*
 * Names the fields of the text assets for the engine, finds a text by its key and turns a list of
 * changes into maps. The lookup in StringTableData works on the sorted list itself, while
 * StringTableDiffCatalogue copies the entries of a StringTableDiff and so does not depend on it
 * afterwards.
 */
#include "text/StringTable.h"

#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void StringTableEntry::Describe(TypeBuilder<StringTableEntry>& type)
{
    type.Field("Key", &StringTableEntry::Key)
        .Field("Value", &StringTableEntry::Value)
        .Field("Category", &StringTableEntry::Category);
}

void StringTableData::Describe(TypeBuilder<StringTableData>& type)
{
    type.Field("Strings", &StringTableData::Strings);
}

const StringTableEntry* StringTableData::GetEntryAtKey(std::string_view key) const
{
    // A binary search, so an unsorted list would hide keys. It stops at the first key that is not
    // smaller, which may be another one, hence the comparison below. The pointer returned goes
    // stale when Strings changes its storage.
    const auto found = std::ranges::lower_bound(Strings, key, {}, &StringTableEntry::Key);
    return found != Strings.end() && found->Key == key ? &*found : nullptr;
}

void StringTableDiff::Describe(TypeBuilder<StringTableDiff>& type)
{
    type.Field("Language", &StringTableDiff::Language)
        .Field("Date", &StringTableDiff::Date)
        .Field("NewEntries", &StringTableDiff::NewEntries)
        .Field("RemEntries", &StringTableDiff::RemEntries)
        .Field("DifEntries", &StringTableDiff::DifEntries);
}

StringTableDiffCatalogue::StringTableDiffCatalogue(const StringTableDiff& diff)
{
    const auto fill = [](Entries& catalogue, const std::vector<StringTableEntry>& entries) {
        // Going in list order lets a later entry overwrite an earlier one with the same key, so
        // the sizes logged below can be smaller than the lists.
        for (const StringTableEntry& entry : entries)
            catalogue.insert_or_assign(entry.Key, entry);
    };
    fill(NewEntries, diff.NewEntries);
    fill(RemEntries, diff.RemEntries);
    fill(DifEntries, diff.DifEntries);
    engine::Log::Plain(base::Format("DiffCatalogue[{0}] made - {1}:{2}:{3}", diff.Language, NewEntries.size(),
                                    RemEntries.size(), DifEntries.size()));
}
