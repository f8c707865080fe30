#pragma once

#include "base/Enum.h"
#include "core/json/ReadJson.h"

#include <string>
#include <string_view>
#include <vector>

using Brenzo::Core::ReadJson;

// Values of a JSON object from the web: whatever is missing or of another kind gives the default.

std::string ReadText(const Brenzo::Core::JsonMap& map, std::string_view key, std::string_view defaultValue);
double ReadNumber(const Brenzo::Core::JsonMap& map, std::string_view key, double defaultValue);
/// The nearest whole number, halves to the even one; what an int cannot hold gives the default.
int ReadInteger(const Brenzo::Core::JsonMap& map, std::string_view key, int defaultValue);
bool ReadBool(const Brenzo::Core::JsonMap& map, std::string_view key, bool defaultValue);
float ReadFloat(const Brenzo::Core::JsonMap& map, std::string_view key, float defaultValue);
/// Empty by default.
const Brenzo::Core::JsonList& ReadList(const Brenzo::Core::JsonMap& map, std::string_view key);
/// None by default.
const Brenzo::Core::JsonMap* ReadMap(const Brenzo::Core::JsonMap& map, std::string_view key);

/// By the exact name of one of its values.
template <base::NamedEnum T>
T ReadEnum(const Brenzo::Core::JsonMap& map, std::string_view key, T defaultValue)
{
    return base::EnumFromName<T>(ReadText(map, key, {})).value_or(defaultValue);
}

/// An element of a list, read like ReadInteger.
int ToInteger(const Brenzo::Core::JsonValue& value, int defaultValue);

/// One record for each element of a list; an element that is no object leaves its record as it was made.
template <typename Record>
std::vector<Record> ReadRecords(const Brenzo::Core::JsonMap& map, std::string_view key)
{
    std::vector<Record> records;
    for (const Brenzo::Core::JsonValue& element : ReadList(map, key))
    {
        Record& record = records.emplace_back();
        if (const auto* values = element.As<Brenzo::Core::JsonMap>())
            record.Load(*values);
    }
    return records;
}

template <typename Record>
Brenzo::Core::JsonList WriteRecords(const std::vector<Record>& records)
{
    Brenzo::Core::JsonList list;
    for (const Record& record : records)
        list.emplace_back(record.ToDictionary());
    return list;
}
