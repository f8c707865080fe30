/*
 * Packs a DataNode tree into bytes and rebuilds it from them. Writer walks the tree twice: first
 * to number the distinct texts, then to write the nodes, which refer to texts by those numbers.
 * Reader takes the same layout from the front of a shrinking span, so its table of texts is filled
 * before the nodes that index it. Sizes and counts are checked against the bytes left, and a
 * mismatch leaves through Fail as a FormatError.
 */
#include "engine/data/Binary.h"

#include "base/Errors.h"
#include "base/OrderedMap.h"
#include "engine/data/Json.h"

#include <cstring>

namespace engine
{

// "CMD1", the texts (their count, then length and bytes of each), then the tree: a tag for each value and what it
// holds. Counts, lengths and whole numbers are written seven bits a byte, the lowest first.
namespace
{

// Four characters without a closing zero, so sizeof gives exactly the bytes to write and compare.
constexpr char Signature[4] = {'C', 'M', 'D', '1'};
/// A list of nothing takes a byte a value, which grows to a whole node in memory.
constexpr size_t MostNodes = 4'000'000;

// The values themselves are stored, so reordering them or inserting one changes the meaning of
// data that is already packed. A new kind belongs at the end, with a case in ReadNode.
enum class Tag : uint8_t
{
    None,
    False,
    True,
    Integer, // with its sign in the lowest bit
    Float,   // a number that 32 bits hold
    Number,
    Text, // by its place among the texts
    List,
    Map, // each key by its place among the texts
};

class Writer
{
public:
    std::vector<std::byte> Write(const DataNode& data)
    {
        // Must run before any node is written, since AppendNode looks up every key and text in the
        // table that this fills.
        Collect(data);
        Append(Signature, sizeof(Signature));
        AppendCount(m_texts.size());
        // The reader numbers texts by their position, so they have to come out here in the order
        // in which Collect numbered them.
        for (const auto& [text, index] : m_texts)
        {
            AppendCount(text.size());
            Append(text.data(), text.size());
        }
        AppendNode(data);
        return std::move(m_bytes);
    }

private:
    void Collect(const DataNode& data)
    {
        if (data.IsText())
            Collect(data.Text());
        // Items and Entries are empty for other kinds, so neither loop needs a test of the kind.
        for (const DataNode& item : data.Items())
            Collect(item);
        for (const DataNode::Entry& entry : data.Entries())
        {
            Collect(entry.key);
            Collect(entry.value);
        }
    }
    void Collect(const std::string& text)
    {
        // The size before the insertion is the next free number: the first text gets 0, the second
        // 1, and a repeated one keeps what it has.
        if (!m_texts.Contains(text))
            m_texts.Set(text, m_texts.size());
    }

    void AppendNode(const DataNode& data)
    {
        // Whole numbers are tested before other numbers, because IsNumber holds for both and would
        // send them to AppendNumber.
        if (data.IsMap())
        {
            AppendTag(Tag::Map);
            AppendCount(data.Entries().size());
            for (const DataNode::Entry& entry : data.Entries())
            {
                AppendCount(m_texts.At(entry.key));
                AppendNode(entry.value);
            }
        }
        else if (data.IsList())
        {
            AppendTag(Tag::List);
            AppendCount(data.Items().size());
            for (const DataNode& item : data.Items())
                AppendNode(item);
        }
        else if (data.IsText())
        {
            AppendTag(Tag::Text);
            AppendCount(m_texts.At(data.Text()));
        }
        else if (data.IsInteger())
        {
            AppendTag(Tag::Integer);
            const int64_t value = *data.AsInteger();
            // The shift by 63 gives all ones for a negative value and zero otherwise, so small
            // values of either sign stay short: 3 becomes 6 and -3 becomes 5.
            AppendCount(static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63));
        }
        else if (data.IsNumber())
            AppendNumber(*data.AsNumber());
        else
            AppendTag(data.IsNone() ? Tag::None : *data.AsBool() ? Tag::True : Tag::False);
    }
    // Numbers of content are nearly all meant for floats, and come out of one unchanged.
    void AppendNumber(double value)
    {
        const float narrow = static_cast<float>(value);
        // A float becomes a node here just as it does in ReadNode, so this compares with what
        // would be read back. 0.1 passes and takes four bytes; 0.123456789 comes back as
        // 0.12345679 and needs the double. NaN equals nothing and is written as a double too.
        if (DataNode(narrow).AsNumber() == value)
        {
            AppendTag(Tag::Float);
            Append(&narrow, sizeof(narrow));
        }
        else
        {
            AppendTag(Tag::Number);
            Append(&value, sizeof(value));
        }
    }
    void AppendTag(Tag tag) { m_bytes.push_back(static_cast<std::byte>(tag)); }
    void AppendCount(uint64_t count)
    {
        // A set top bit says that another byte follows, and the cast drops the bits above the
        // lowest eight: 300 is written as 0xAC, 0x02.
        for (; count >= 0x80; count >>= 7)
            m_bytes.push_back(static_cast<std::byte>(count | 0x80));
        m_bytes.push_back(static_cast<std::byte>(count));
    }
    void Append(const void* from, size_t size)
    {
        const std::byte* bytes = static_cast<const std::byte*>(from);
        m_bytes.insert(m_bytes.end(), bytes, bytes + size);
    }

    base::OrderedMap<std::string, size_t> m_texts;
    std::vector<std::byte> m_bytes;
};

// The span and the views in m_texts point into the caller's bytes, which must stay alive until
// Read returns. The finished tree holds copies. Reading consumes the span, so a Reader serves for
// one call.
class Reader
{
public:
    explicit Reader(std::span<const std::byte> bytes) : m_rest(bytes) {}

    DataNode Read()
    {
        const std::span<const std::byte> signature = Take(sizeof(Signature));
        if (std::memcmp(signature.data(), Signature, sizeof(Signature)) != 0)
            Fail("no packed data");
        // A text takes at least the byte of its length, so the count is bounded by the input
        // before the table is allocated.
        m_texts.resize(TakeCountOf(1));
        for (std::string_view& text : m_texts)
        {
            const std::span<const std::byte> bytes = Take(TakeCountOf(1));
            text = {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
        }
        DataNode data = ReadNode(0);
        if (!m_rest.empty())
            Fail("something follows its end");
        return data;
    }

private:
    [[noreturn]] static void Fail(const char* why) { throw base::FormatError(std::string("damaged data: ") + why); }

    std::span<const std::byte> Take(size_t size)
    {
        if (size > m_rest.size())
            Fail("it ends too early");
        const std::span<const std::byte> taken = m_rest.first(size);
        m_rest = m_rest.subspan(size);
        return taken;
    }
    uint64_t TakeNumber()
    {
        uint64_t number = 0;
        // Shifts run from 0 to 63, which makes ten bytes at most, enough for 64 bits.
        for (int shift = 0; shift < 64; shift += 7)
        {
            const uint64_t byte = static_cast<uint64_t>(Take(1)[0]);
            number |= (byte & 0x7f) << shift;
            if (byte < 0x80)
                return number;
        }
        Fail("a number is too long");
    }
    /// A count of things that take at least so many bytes each.
    size_t TakeCountOf(size_t leastBytes)
    {
        const uint64_t count = TakeNumber();
        // Dividing the rest avoids the overflow that multiplying the count could bring. With 10
        // bytes left and 2 for each thing, 5 is the largest count accepted.
        if (count > m_rest.size() / leastBytes)
            Fail("a count is larger than the rest");
        return count;
    }
    size_t TakeNodeCount(size_t leastBytes)
    {
        const size_t count = TakeCountOf(leastBytes);
        // The sum runs over the whole tree, so many nested lists share one limit. It is checked
        // before the caller reserves memory.
        m_nodes += count;
        if (m_nodes > MostNodes)
            Fail("it holds too much");
        return count;
    }
    template <typename T>
    T TakeRaw()
    {
        // Copied byte by byte, because a value may start at an address that does not suit its
        // type.
        T value;
        std::memcpy(&value, Take(sizeof(value)).data(), sizeof(value));
        return value;
    }
    std::string_view TakeText()
    {
        const uint64_t index = TakeNumber();
        if (index >= m_texts.size())
            Fail("a text is missing");
        return m_texts[index];
    }

    DataNode ReadNode(int depth)
    {
        // The root has depth 0 and each list or map adds one. The limit keeps the recursion from
        // using up the stack.
        if (depth > DeepestData)
            Fail("it is nested too deeply");
        switch (static_cast<Tag>(Take(1)[0]))
        {
        case Tag::None:
            return {};
        case Tag::False:
            return false;
        case Tag::True:
            return true;
        case Tag::Integer:
        {
            const uint64_t folded = TakeNumber();
            // Undoes the folding in AppendNode: the right side is all ones when the lowest bit is
            // set, so 5 gives 2 with all bits flipped, which is -3.
            return static_cast<int64_t>(folded >> 1 ^ (~(folded & 1) + 1));
        }
        case Tag::Float:
            return TakeRaw<float>();
        case Tag::Number:
            return TakeRaw<double>();
        case Tag::Text:
            return TakeText();
        case Tag::List:
            return ReadList(depth);
        case Tag::Map:
            return ReadMap(depth);
        }
        // A byte that is no Tag matches no case and arrives here.
        Fail("an unknown kind of value");
    }
    DataNode ReadList(int depth)
    {
        DataNode::List items;
        const size_t count = TakeNodeCount(1);
        items.reserve(count);
        for (size_t i = 0; i < count; ++i)
            items.push_back(ReadNode(depth + 1));
        return DataNode(std::move(items));
    }
    DataNode ReadMap(int depth)
    {
        DataNode::Map entries;
        // An entry takes at least two bytes, one for the key's number and one for the value's tag.
        const size_t count = TakeNodeCount(2);
        entries.reserve(count);
        for (size_t i = 0; i < count; ++i)
        {
            std::string key(TakeText());
            entries.push_back({std::move(key), ReadNode(depth + 1)});
        }
        return DataNode(std::move(entries));
    }

    std::span<const std::byte> m_rest;
    std::vector<std::string_view> m_texts;
    size_t m_nodes = 0;
};

} // namespace

std::vector<std::byte> ToBinary(const DataNode& data)
{
    return Writer().Write(data);
}

DataNode ParseBinary(std::span<const std::byte> bytes)
{
    return Reader(bytes).Read();
}

} // namespace engine
