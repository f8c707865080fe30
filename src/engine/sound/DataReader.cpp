/*
 * Turns parsed data into checked values. Items, Entries and operator[] go through Below, which
 * gives the new reader the path to its node, so a refusal deep inside can still name its place. A
 * failed check ends in Fail, which throws, so callers get either a value in the demanded form or
 * an exception.
 */
#include "engine/sound/DataReader.h"

#include "base/Errors.h"
#include "base/Format.h"

#include <algorithm>

namespace engine
{

void DataReader::Fail(std::string_view complaint) const
{
    std::string message;
    for (const std::string& place : {m_data->Place(), m_path})
        if (!place.empty())
            message += place + ": ";
    throw base::FormatError(message + std::string(complaint));
}

const std::string& DataReader::Text() const
{
    if (!IsText())
        Fail("a text is needed");
    return m_data->Text();
}

float DataReader::Number(float least, float most) const
{
    const auto number = m_data->AsNumber();
    if (!number)
        Fail("a number is needed");
    // Written as a negation so that a NaN, which fails both comparisons, is refused too.
    if (!(*number >= least && *number <= most))
        Fail(base::Format("the number must lie between {0} and {1}", least, most));
    return static_cast<float>(*number);
}

bool DataReader::Flag() const
{
    const auto flag = m_data->AsBool();
    if (!flag)
        Fail("true or false is needed");
    return *flag;
}

std::vector<DataReader> DataReader::Items() const
{
    if (!IsList())
        Fail("a list is needed");
    std::vector<DataReader> items;
    // The step in the path is the index from 0: the size before the item is added.
    for (const DataNode& item : m_data->Items())
        items.push_back(Below(std::to_string(items.size()), item));
    return items;
}

std::vector<std::pair<std::string, DataReader>> DataReader::Entries() const
{
    if (!IsMap())
        Fail("a map is needed");
    std::vector<std::pair<std::string, DataReader>> entries;
    for (const DataNode::Entry& entry : m_data->Entries())
        entries.emplace_back(entry.key, Below(entry.key, entry.value));
    return entries;
}

DataReader DataReader::operator[](std::string_view key) const
{
    const DataNode* const value = m_data->Find(key);
    if (!value)
        Fail("\"" + std::string(key) + "\" is missing");
    return Below(key, *value);
}

void DataReader::AllowOnly(std::initializer_list<std::string_view> keys) const
{
    // The entry's own reader refuses, so the message names the unknown key and not just the map
    // around it.
    for (const auto& [key, value] : Entries())
        if (std::ranges::find(keys, key) == keys.end())
            value.Fail("nothing here is named so");
}

DataReader DataReader::Below(std::string_view step, const DataNode& data) const
{
    // The root's path is empty, so no slash leads: "events" first, then "events/0".
    return {data, m_path.empty() ? std::string(step) : m_path + "/" + std::string(step)};
}

} // namespace engine
