#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine
{

/// A value of content as it was written: nothing, a boolean, a number, a text, a list, or a map in the order of its
/// file. It knows its place there, for whoever finds a fault in it.
class DataNode
{
public:
    struct Entry;
    using List = std::vector<DataNode>;
    using Map = std::vector<Entry>;

    DataNode();
    DataNode(bool value);
    DataNode(int value);
    DataNode(int64_t value);
    DataNode(float value);
    DataNode(double value);
    DataNode(const char* text);
    DataNode(std::string_view text);
    DataNode(std::string text);
    DataNode(List items);
    DataNode(Map entries);
    DataNode(const DataNode& other);
    DataNode(DataNode&& other) noexcept;
    DataNode& operator=(const DataNode& other);
    DataNode& operator=(DataNode&& other) noexcept;
    ~DataNode();

    bool IsNone() const { return std::holds_alternative<std::monostate>(m_value); }
    bool IsText() const { return std::holds_alternative<std::string>(m_value); }
    bool IsInteger() const { return std::holds_alternative<int64_t>(m_value); }
    bool IsNumber() const { return IsInteger() || std::holds_alternative<double>(m_value); }
    bool IsList() const { return std::holds_alternative<List>(m_value); }
    bool IsMap() const { return std::holds_alternative<Map>(m_value); }
    /// "a text", "a list", …: for messages.
    std::string_view KindName() const;

    std::optional<bool> AsBool() const;
    std::optional<int64_t> AsInteger() const; // also a number without fraction
    std::optional<double> AsNumber() const;
    const std::string& Text() const; // empty when it is no text

    const List& Items() const;  // empty when it is no list
    const Map& Entries() const; // empty when it is no map
    const DataNode* Find(std::string_view key) const;
    /// The value under a key; a shared empty one when missing.
    const DataNode& operator[](std::string_view key) const;

    DataNode& Append(DataNode item); // makes a list of nothing
    /// Adds a key that is known to be new; makes a map of nothing.
    DataNode& Append(std::string key, DataNode value);
    DataNode& Set(std::string_view key, DataNode value);
    DataNode& At(std::string_view key); // added when missing
    void Remove(std::string_view key);

    void SetText(std::string text); // keeps its place
    /// "file:line", as far as known.
    std::string Place() const;
    void SetPlace(uint16_t file, uint32_t line);
    /// A number that stands for the file's name in SetPlace.
    static uint16_t FileNumber(std::string_view name);

    bool operator==(const DataNode& other) const; // places do not count

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> m_value;
    uint32_t m_line = 0;
    uint16_t m_file = 0;
};

struct DataNode::Entry
{
    std::string key;
    DataNode value;

    bool operator==(const Entry&) const = default;
};

} // namespace engine
