/*
 * Reads lines of key, language and quoted words into one sorted multimap per language, from which
 * Tables builds the data assets and AllWords a single string. Both work on what has been added so
 * far, so all files have to be added first. Languages and keys come out sorted, whatever the order
 * of the files.
 */
#include "pack/Texts.h"

#include "base/Errors.h"
#include "engine/data/Json.h"
#include "engine/log/Log.h"

#include <sstream>

using engine::DataNode;

namespace pack
{

namespace
{

/// Nothing, unless it is one text in quotes.
DataNode ReadQuoted(const std::string& text)
{
    try
    {
        const DataNode value = engine::ParseJson(text, {});
        // A number or a list may be proper JSON but is no text. Either way the caller gets an
        // empty node and reports the fault itself, as only it knows file and line.
        return value.IsText() ? value : DataNode();
    }
    catch (const base::FormatError&)
    {
        return {};
    }
}

} // namespace

void StringTables::Add(const std::string& file, const std::string& content)
{
    std::istringstream lines(content);
    uint32_t number = 0;
    for (std::string line; std::getline(lines, line);)
    {
        ++number;
        std::istringstream fields(line);
        std::string key, language, rest;
        if (!(fields >> key) || key.starts_with("//"))
            continue;
        // From `HELLO english "Good day"` the language is "english" and the rest is everything
        // after it, spaces included.
        std::getline(fields >> language, rest);
        DataNode words = ReadQuoted(rest);
        // The place is set even on an empty node, because the message below asks for it.
        words.SetPlace(DataNode::FileNumber(file), number);
        if (!words.IsText())
            throw base::FormatError(words.Place() + ": a line reads KEY language \"Words\"");
        AddText(language, key, std::move(words));
    }
}

/// A merge may bring a key twice. That must not stop everybody's build: both stay, and the tests of the texts object.
void StringTables::AddText(const std::string& language, const std::string& key, DataNode words)
{
    auto& table = m_words[language];
    if (const auto other = table.find(key); other != table.end())
    {
        if (other->second == words)
            return;
        engine::Log::Warning(words.Place() + ": " + other->second.Place() + " has other words for " + key);
    }
    // A multimap, so this adds a second entry beside the first instead of being ignored.
    table.emplace(key, std::move(words));
}

std::map<std::string, DataNode> StringTables::Tables() const
{
    std::map<std::string, DataNode> tables;
    for (const auto& [language, texts] : m_words)
    {
        DataNode& table = tables[language];
        table.Set("type", "StringTableData");
        DataNode& strings = table.Set("Strings", DataNode::List());
        for (const auto& [key, words] : texts)
            strings.Append(DataNode::Map{{"Key", key}, {"Value", words}});
    }
    // Devices in America ask for a Spanish of their own.
    if (const auto spanish = tables.find("spanish"); spanish != tables.end())
        tables.try_emplace("spanish_mexico", spanish->second);
    return tables;
}

// A language without lines gives an empty string. The copy for "spanish_mexico" is made in Tables
// alone and does not count here.
std::string StringTables::AllWords(const std::string& language) const
{
    std::string all;
    if (const auto texts = m_words.find(language); texts != m_words.end())
        for (const auto& [key, words] : texts->second)
            all += words.Text();
    return all;
}

} // namespace pack
