#pragma once

#include "engine/data/DataNode.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{

/// Reads a value of content that must have a certain form, and refuses any other with a base::FormatError that begins
/// with the place: "Steps.sound.json:12: events/SFX/Jump/volume: a number is needed". The data outlives its readers.
class DataReader
{
public:
    explicit DataReader(const DataNode& data) : m_data(&data) {}

    [[noreturn]] void Fail(std::string_view complaint) const;

    bool IsText() const { return m_data->IsText(); }
    bool IsNumber() const { return m_data->IsNumber(); }
    bool IsList() const { return m_data->IsList(); }
    bool IsMap() const { return m_data->IsMap(); }

    const std::string& Text() const;
    float Number(float least, float most) const;
    bool Flag() const;
    std::vector<DataReader> Items() const;

    /// In the order of the file.
    std::vector<std::pair<std::string, DataReader>> Entries() const;
    bool Has(std::string_view key) const { return m_data->Find(key) != nullptr; }
    DataReader operator[](std::string_view key) const; // a missing one is refused
    /// Refuses a misspelt key before it is silently ignored.
    void AllowOnly(std::initializer_list<std::string_view> keys) const;

private:
    DataReader(const DataNode& data, std::string path) : m_data(&data), m_path(std::move(path)) {}
    DataReader Below(std::string_view step, const DataNode& data) const;

    const DataNode* m_data;
    std::string m_path; // within the file
};

} // namespace engine
