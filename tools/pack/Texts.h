#pragma once

#include "engine/data/DataNode.h"
#include "pack/Source.h"

#include <map>
#include <string>
#include <string_view>

namespace pack
{

/// The words of one subject in all languages. A line is `KEY language "Words"`, and needs no other, so that the lines
/// of two authors merge.
inline constexpr std::string_view TextsEnding = "texts";

/// Sorts the lines of all such files into a string table for each language.
class StringTables
{
public:
    /// A line that cannot be read is a FormatError with its place.
    void Add(const std::string& file, const std::string& content);
    /// By language.
    std::map<std::string, engine::DataNode> Tables() const;
    /// Of one language, one after another.
    std::string AllWords(const std::string& language) const;

private:
    void AddText(const std::string& language, const std::string& key, engine::DataNode words);

    std::map<std::string, std::multimap<std::string, engine::DataNode>> m_words; // by language, then key
};

} // namespace pack
