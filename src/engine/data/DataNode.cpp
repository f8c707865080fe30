/*
 * Holds one value of content in a variant and changes or searches it. Accessors answer a wrong
 * kind with an empty optional or a shared empty object, so callers can chain lookups without
 * testing each step. Append, At and Set turn the node into the list or map they need, dropping a
 * value of another kind. A place is kept as a line and a file number, whose name stands in one
 * table for the whole process, guarded by a mutex.
 */
#include "engine/data/DataNode.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <mutex>

namespace engine
{

namespace
{

std::mutex g_filesMutex;
std::vector<std::string>& Files()
{
    // Names are only ever added, because nodes keep their positions in this table.
    static std::vector<std::string> files(1); // 0 is "unknown"
    return files;
}

} // namespace

// Defaulted here, where Entry is complete; inside the class the variant still refers to an
// incomplete type.
DataNode::DataNode() = default;
DataNode::DataNode(const DataNode& other) = default;
DataNode::DataNode(DataNode&& other) noexcept = default;
DataNode& DataNode::operator=(const DataNode& other) = default;
DataNode& DataNode::operator=(DataNode&& other) noexcept = default;
DataNode::~DataNode() = default;

DataNode::DataNode(bool value) : m_value(value) {}
DataNode::DataNode(int value) : m_value(int64_t(value)) {}
DataNode::DataNode(int64_t value) : m_value(value) {}
DataNode::DataNode(double value) : m_value(value) {}
DataNode::DataNode(const char* text) : m_value(std::string(text)) {}
DataNode::DataNode(std::string_view text) : m_value(std::string(text)) {}
DataNode::DataNode(std::string text) : m_value(std::move(text)) {}

// A float is written with its own shortest digits, so 0.1f stays 0.1 in files.
DataNode::DataNode(float value) : m_value(double(value))
{
    // Infinities and NaN keep the plain conversion made above, since they have no digits to go
    // through.
    if (!std::isfinite(value))
        return;
    char digits[32];
    // Widening 0.1f directly gives 0.10000000149…; its shortest digits are "0.1", which read back
    // as the double 0.1.
    const auto written = std::to_chars(digits, digits + sizeof(digits), value);
    double exact = value;
    std::from_chars(digits, written.ptr, exact);
    m_value = exact;
}

DataNode::DataNode(List items) : m_value(std::move(items)) {}

DataNode::DataNode(Map entries) : m_value(std::move(entries)) {}

std::string_view DataNode::KindName() const
{
    // In the order of the variant's alternatives, whose index picks the name.
    static constexpr std::string_view names[] = {"nothing", "a boolean", "a whole number", "a number",
                                                 "a text",  "a list",    "a map"};
    return names[m_value.index()];
}

std::optional<bool> DataNode::AsBool() const
{
    const bool* value = std::get_if<bool>(&m_value);
    return value ? std::optional(*value) : std::nullopt;
}

std::optional<int64_t> DataNode::AsInteger() const
{
    if (const int64_t* value = std::get_if<int64_t>(&m_value))
        return *value;
    const double* number = std::get_if<double>(&m_value);
    constexpr double beyond = 9223372036854775808.0;
    // The bound is 2^63, which a double holds exactly while the largest int64_t does not, hence
    // the strict comparison above. NaN fails the comparisons. 3.0 gives 3, and 3.5 gives nothing.
    if (number && *number >= -beyond && *number < beyond && std::trunc(*number) == *number)
        return static_cast<int64_t>(*number);
    return std::nullopt;
}

std::optional<double> DataNode::AsNumber() const
{
    if (const int64_t* value = std::get_if<int64_t>(&m_value))
        return static_cast<double>(*value);
    const double* number = std::get_if<double>(&m_value);
    return number ? std::optional(*number) : std::nullopt;
}

const std::string& DataNode::Text() const
{
    static const std::string empty;
    const std::string* text = std::get_if<std::string>(&m_value);
    return text ? *text : empty;
}

const DataNode::List& DataNode::Items() const
{
    static const List empty;
    const List* items = std::get_if<List>(&m_value);
    return items ? *items : empty;
}

const DataNode::Map& DataNode::Entries() const
{
    static const Map empty;
    const Map* entries = std::get_if<Map>(&m_value);
    return entries ? *entries : empty;
}

const DataNode* DataNode::Find(std::string_view key) const
{
    // A search from the front, so its cost grows with the map.
    for (const Entry& entry : Entries())
        if (entry.key == key)
            return &entry.value;
    return nullptr;
}

const DataNode& DataNode::operator[](std::string_view key) const
{
    static const DataNode none;
    const DataNode* found = Find(key);
    return found ? *found : none;
}

DataNode& DataNode::Append(DataNode item)
{
    if (!IsList())
        m_value = List();
    // The reference holds until the list grows again, which may move its items.
    return std::get<List>(m_value).emplace_back(std::move(item));
}

DataNode& DataNode::Append(std::string key, DataNode value)
{
    if (!IsMap())
        m_value = Map();
    return std::get<Map>(m_value).emplace_back(Entry{std::move(key), std::move(value)}).value;
}

DataNode& DataNode::At(std::string_view key)
{
    if (Map* entries = std::get_if<Map>(&m_value))
        for (Entry& entry : *entries)
            if (entry.key == key)
                return entry.value;
    return Append(std::string(key), {});
}

DataNode& DataNode::Set(std::string_view key, DataNode value)
{
    // The assignment brings the place of the new value along, unlike SetText.
    return At(key) = std::move(value);
}

void DataNode::Remove(std::string_view key)
{
    if (Map* entries = std::get_if<Map>(&m_value))
        std::erase_if(*entries, [key](const Entry& entry) { return entry.key == key; });
}

void DataNode::SetText(std::string text)
{
    m_value = std::move(text);
}

std::string DataNode::Place() const
{
    // Held until the name is copied into the result, as another thread may add a file and move the
    // strings.
    const std::scoped_lock lock(g_filesMutex);
    const std::string& file = Files()[m_file];
    if (m_line == 0)
        return file;
    return file + ":" + std::to_string(m_line);
}

void DataNode::SetPlace(uint16_t file, uint32_t line)
{
    m_file = file;
    m_line = line;
}

uint16_t DataNode::FileNumber(std::string_view name)
{
    const std::scoped_lock lock(g_filesMutex);
    std::vector<std::string>& files = Files();
    const auto known = std::find(files.begin(), files.end(), name);
    if (known != files.end())
        return static_cast<uint16_t>(known - files.begin());
    // Numbers have 16 bits, so the table ends at 65536 names. Later new ones share 0, the unknown
    // file.
    if (files.size() > UINT16_MAX)
        return 0;
    files.emplace_back(name);
    return static_cast<uint16_t>(files.size() - 1);
}

bool DataNode::operator==(const DataNode& other) const
{
    // Kinds must match as well, so the whole number 1 differs from the number 1.0, and maps with
    // the same entries in another order differ.
    return m_value == other.m_value;
}

} // namespace engine
