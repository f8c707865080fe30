/*
 * Turns JSON text into a DataNode tree and back, with nlohmann's library doing the grammar and the
 * printing. For reading, the library pulls characters through CountingIterator, which keeps the
 * current line in a Progress, and reports events to TreeBuilder, which adds nodes stamped with
 * that line. For writing, ToLibrary copies the tree into the library's ordered form, which is then
 * dumped.
 */
#include "engine/data/Json.h"

#include "base/Errors.h"

#include <nlohmann/json.hpp>

namespace engine
{

namespace
{

// Stands outside the iterator because iterators are copied: every copy must count into the same
// place, where the builder reads it.
struct Progress
{
    uint32_t line = 1;
    char last = 0;
};

/// Hands out the characters of a text and counts its lines on the way.
class CountingIterator
{
public:
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    CountingIterator(const char* at, Progress* progress) : m_at(at), m_progress(progress) {}
    reference operator*() const { return *m_at; }
    CountingIterator& operator++()
    {
        m_progress->last = *m_at++;
        // The line goes up once its newline has been passed, so the newline itself still belongs
        // to the line it ends.
        m_progress->line += m_progress->last == '\n';
        return *this;
    }
    bool operator==(const CountingIterator& other) const { return m_at == other.m_at; }
    bool operator!=(const CountingIterator& other) const { return m_at != other.m_at; }

private:
    const char* m_at;
    Progress* m_progress;
};

// Each event returns true to let the parser go on; errors leave as exceptions through Fail. The
// innermost open list or map is at the back of m_open and receives the next value.
class TreeBuilder : public nlohmann::json_sax<nlohmann::json>
{
public:
    TreeBuilder(std::string_view file, const Progress& progress)
        : m_file(DataNode::FileNumber(file)), m_progress(progress)
    {}

    DataNode Take() { return std::move(m_root); }

    bool null() override { return Add(DataNode()); }
    bool boolean(bool value) override { return Add(value); }
    bool number_integer(number_integer_t value) override { return AddNumber(int64_t(value)); }
    bool number_unsigned(number_unsigned_t value) override
    {
        // Values above the largest int64_t become doubles, which hold them only approximately.
        return AddNumber(value <= INT64_MAX ? DataNode(int64_t(value)) : DataNode(double(value)));
    }
    bool number_float(number_float_t value, const string_t&) override { return AddNumber(value); }
    bool string(string_t& value) override { return Add(std::move(value)); }
    // JSON text has no binary values.
    bool binary(binary_t&) override { return false; }

    bool start_object(std::size_t) override { return Open(DataNode(DataNode::Map())); }
    bool key(string_t& name) override
    {
        // Checked here because Append takes a key to be new and does not look for it.
        if (m_open.back()->Find(name))
            Fail("'" + name + "' stands here twice");
        // Waits for the event of its value. A map inside may overwrite it, since by then Append
        // has copied it into the entry.
        m_key = std::move(name);
        return true;
    }
    bool end_object() override { return Close(); }
    bool start_array(std::size_t) override { return Open(DataNode(DataNode::List())); }
    bool end_array() override { return Close(); }

    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override
    {
        // "[json.exception.parse_error.101] parse error at line 3, column 5: syntax error …": the last part matters.
        const std::string_view whole = error.what();
        // Cuts after the first colon and space, so later ones stay in the reason. A message
        // without them is kept whole.
        const size_t reason = whole.find(": ");
        Fail(std::string(reason == std::string_view::npos ? whole : whole.substr(reason + 2)));
    }

private:
    [[noreturn]] void Fail(const std::string& why) const
    {
        DataNode here;
        here.SetPlace(m_file, m_progress.line);
        throw base::FormatError(here.Place() + ": " + why);
    }

    // Stores the value as the root, under the waiting key or at the end of the open list, and
    // returns the stored node so that Open and AddNumber can work on it.
    DataNode& Place(DataNode value)
    {
        value.SetPlace(m_file, m_progress.line);
        if (m_open.empty())
            return m_root = std::move(value);
        if (m_open.back()->IsMap())
            return m_open.back()->Append(m_key, std::move(value));
        return m_open.back()->Append(std::move(value));
    }
    bool Add(DataNode value)
    {
        Place(std::move(value));
        return true;
    }
    // A number ends at the character after it, which may be the end of its line.
    bool AddNumber(DataNode value)
    {
        Place(std::move(value)).SetPlace(m_file, m_progress.line - (m_progress.last == '\n'));
        return true;
    }
    // A node that is open keeps its address: only the innermost one grows.
    bool Open(DataNode value)
    {
        // Counts the lists and maps open around this one: with 200 open, another is refused.
        if (m_open.size() >= DeepestData)
            Fail("this is nested too deeply");
        m_open.push_back(&Place(std::move(value)));
        return true;
    }
    bool Close()
    {
        m_open.pop_back();
        return true;
    }

    DataNode m_root;
    std::vector<DataNode*> m_open; // from the outermost in
    std::string m_key;
    uint16_t m_file;
    const Progress& m_progress;
};

nlohmann::ordered_json ToLibrary(const DataNode& data)
{
    if (data.IsMap())
    {
        nlohmann::ordered_json::object_t map;
        // Appends without looking for the key, so the order is kept and the keys must already be
        // unique.
        for (const DataNode::Entry& entry : data.Entries())
            map.emplace_back(entry.key, ToLibrary(entry.value));
        return map;
    }
    if (data.IsList())
    {
        nlohmann::ordered_json::array_t list;
        for (const DataNode& item : data.Items())
            list.push_back(ToLibrary(item));
        return list;
    }
    if (data.IsText())
        return data.Text();
    // Before the test for numbers, so that a whole 5 is printed as 5 and not as 5.0.
    if (data.IsInteger())
        return *data.AsInteger();
    if (data.IsNumber())
        return *data.AsNumber();
    return data.IsNone() ? nlohmann::ordered_json() : nlohmann::ordered_json(*data.AsBool());
}

} // namespace

DataNode ParseJson(std::string_view text, std::string_view file)
{
    Progress progress;
    // The end iterator needs a Progress too, but must not share the one that counts.
    Progress unused;
    TreeBuilder builder(file, progress);
    constexpr bool isWhole = true;
    constexpr bool allowsComments = true;
    // The result is not needed to notice a syntax error, since parse_error throws. As the text
    // must be whole, anything but blanks and comments after the first value is an error.
    nlohmann::json::sax_parse(CountingIterator(text.data(), &progress),
                              CountingIterator(text.data() + text.size(), &unused), &builder,
                              nlohmann::json::input_format_t::json, isWhole, allowsComments);
    return builder.Take();
}

std::string ToJson(const DataNode& data, JsonLayout layout)
{
    // An indent of -1 puts everything on one line. Characters beyond ASCII are written as they
    // are, and invalid UTF-8 is replaced where the library would otherwise throw.
    return ToLibrary(data).dump(layout == JsonLayout::Indented ? 4 : -1, ' ', false,
                                nlohmann::ordered_json::error_handler_t::replace);
}

} // namespace engine
