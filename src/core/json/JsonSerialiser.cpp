/*
 * Turns a tree of JSON values into text, either compact or laid out with tabs and line breaks. The
 * Serialise functions go through SerialiseAs, which sets up a serialiser, lets the Write overloads
 * call each other down the tree, and copies the bytes out. Those bytes gather in a buffer borrowed
 * from the thread, which the destructor hands back for the next document. A text is first tried as
 * one plain copy; if anything in it needs escaping, it is written again run by run.
 */
#include "base/Errors.h"
#include "base/Text.h"
#include "core/collections/ByteArray.h"
#include "core/json/JSON.h"
#include "core/json/PlainText.h"
#include "core/text/CodeUnits.h"
#include "core/text/NumberText.h"
#include "core/text/UTF8StringBuilder.h"

#include <utility>

namespace Brenzo::Core
{

namespace
{

constexpr size_t FirstBufferSize = 65'536;
// A buffer that has grown to 524,288 bytes or more is freed with its serialiser, so that one huge
// document does not tie up memory for the life of the thread.
constexpr size_t LargestKeptBuffer = 524'287;

thread_local ByteArray s_reusableBuffer;

ByteArray TakeBuffer()
{
    ByteArray buffer = std::move(s_reusableBuffer);
    if (buffer.size() == 0)
        buffer.Resize(FirstBufferSize);
    return buffer;
}

} // namespace

/// Writes one tree into the thread's buffer.
class JSON::Serialiser
{
public:
    Serialiser(bool applyFormatting, bool disableCharacterReEncoding)
        : m_builder(TakeBuffer(), 0, true), m_applyFormatting(applyFormatting),
          m_reEncodeCharacters(!disableCharacterReEncoding)
    {}
    // Two copies would each hand a buffer back to the thread.
    Serialiser(const Serialiser&) = delete;
    Serialiser& operator=(const Serialiser&) = delete;
    ~Serialiser()
    {
        // This compares the whole size of the buffer, not the length of the text in it.
        if (m_builder.buffer.size() <= LargestKeptBuffer)
            s_reusableBuffer = std::move(m_builder.buffer);
    }

    void Write(const JsonValue& value)
    {
        // The content arrives in its own type, which picks the overload. A list without one would
        // be converted back to a JsonValue and come here again without end.
        value.Visit([this](const auto& content) { Write(content); });
    }
    void Write(const JsonMap& map);
    void Write(const JsonList& list);

    // The view points into the buffer and holds only until the next write or the end of the
    // serialiser. It stops at the offset because older bytes may follow.
    std::string_view Written() const
    {
        return {reinterpret_cast<const char*>(m_builder.buffer.data()), static_cast<size_t>(m_builder.offset)};
    }

private:
    void Write(std::nullptr_t) { m_builder.AddString("null"); }
    // Being no template, this wins over the one below, which would accept bool as well.
    void Write(bool value) { m_builder.AddString(value ? "true" : "false"); }
    template <typename Number>
        requires std::is_arithmetic_v<Number>
    void Write(Number value)
    {
        Internal::DoubleConversion::AddNumber(m_builder, value);
    }
    void Write(const std::string& text);

    size_t LengthOfUnescaped(std::string_view text) const;
    bool WritePlain(std::string_view text);
    void WriteSpecial(std::string_view& text);
    void WriteCodeUnit(char16_t unit);
    void NewLine();
    void Indent();
    void Separate(bool& isFirst);

    Internal::DoubleConversion::UTF8StringBuilder m_builder;
    bool m_applyFormatting;
    bool m_reEncodeCharacters;
    int32_t m_indentLevel = 0;
};

void JSON::Serialiser::NewLine()
{
    if (m_applyFormatting)
        m_builder.AddCharacter('\n');
}

void JSON::Serialiser::Indent()
{
    if (m_applyFormatting)
        m_builder.AddPadding('\t', m_indentLevel);
}

// Goes before each child, not after it, so no comma follows the last. The exchange clears the flag
// as it reads it: three children get nothing, a comma and a comma.
void JSON::Serialiser::Separate(bool& isFirst)
{
    if (!std::exchange(isFirst, false))
    {
        m_builder.AddCharacter(',');
        NewLine();
    }
    Indent();
}

void JSON::Serialiser::Write(const JsonMap& map)
{
    // With formatting, an empty map still gets both line breaks, which leaves an empty line
    // between its braces.
    m_builder.AddCharacter('{');
    NewLine();
    ++m_indentLevel;
    bool isFirst = true;
    for (const auto& [key, value] : map)
    {
        Separate(isFirst);
        Write(key);
        m_builder.AddCharacter(':');
        if (m_applyFormatting)
            m_builder.AddCharacter(' ');
        Write(value);
    }
    // Lowered before the indentation, so that the closing brace lines up with the members of the
    // level outside.
    --m_indentLevel;
    NewLine();
    Indent();
    m_builder.AddCharacter('}');
}

void JSON::Serialiser::Write(const JsonList& list)
{
    // Unlike a map, a list starts on a line of its own when formatted, even as the value of a
    // member or as the whole document. Signatures are taken over the text, so this white space
    // counts.
    NewLine();
    Indent();
    m_builder.AddCharacter('[');
    NewLine();
    ++m_indentLevel;
    bool isFirst = true;
    for (const JsonValue& value : list)
    {
        Separate(isFirst);
        Write(value);
    }
    --m_indentLevel;
    NewLine();
    Indent();
    m_builder.AddCharacter(']');
}

void JSON::Serialiser::Write(const std::string& text)
{
    // On success the quotes are written too. On failure the offset has not moved, so there is
    // nothing to undo.
    if (WritePlain(text))
        return;

    m_builder.AddCharacter('"');
    // For a"b the first round writes a, then the escaped quote; the second writes b and ends.
    // WriteSpecial takes at least one byte, so the loop always advances, but it reads the front
    // and must not be given an empty text.
    for (std::string_view rest = text;;)
    {
        const size_t length = LengthOfUnescaped(rest);
        m_builder.AddString(rest.substr(0, length));
        rest.remove_prefix(length);
        if (rest.empty())
            break;
        WriteSpecial(rest);
    }
    m_builder.AddCharacter('"');
}

/// The length of what is written as it is.
size_t JSON::Serialiser::LengthOfUnescaped(std::string_view text) const
{
    // With re-encoding, a run ends at the first byte outside ASCII. Without it, well-formed UTF-8
    // stays in the run and goes out unchanged.
    return m_reEncodeCharacters ? LengthOfPlain<NotPlainToWrite>(text.data(), text.size())
                                : LengthOfPlainUtf8<NotPlainToWrite>(text);
}

/// False, and nothing is written, if there is anything in it to decode or escape.
bool JSON::Serialiser::WritePlain(std::string_view text)
{
    // Two more for the quotes: ab takes 4 bytes, with the text at 1 and 2 and the quotes at 0 and
    // 3. The pointer is taken after room is made, as growing could move the buffer.
    const size_t length = text.size() + 2;
    m_builder.MakeRoom(static_cast<int32_t>(length));
    uint8_t* const out = m_builder.buffer.data() + m_builder.offset;
    if (!CopyPlain<NotPlainToWrite>(text.data(), text.size(), out + 1))
        return false;
    out[0] = out[length - 1] = '"';
    m_builder.offset += static_cast<int32_t>(length);
    return true;
}

/// Takes one character off the front that is not written as the byte it is.
void JSON::Serialiser::WriteSpecial(std::string_view& text)
{
    // The two run in step: a line feed is found at index 4, where the other has n.
    static constexpr std::string_view Characters = "\"\\\b\f\n\r\t";
    static constexpr std::string_view Letters = "\"\\bfnrt";

    if (const size_t known = Characters.find(text.front()); known != std::string_view::npos)
    {
        text.remove_prefix(1);
        m_builder.AddCharacter('\\');
        m_builder.AddCharacter(Letters[known]);
        return;
    }
    char32_t codePoint = TakeCodePoint(text);
    // A pair may come as two halves encoded one by one; D83D and DE00 are joined to U+1F600. A
    // half at the very end is dropped, but one followed by anything that does not complete it
    // throws.
    if (base::IsHighSurrogate(codePoint) || base::IsLowSurrogate(codePoint))
    {
        if (text.empty())
            return; // names are cut to a length without regard to pairs
        const char32_t next = TakeCodePoint(text);
        if (!base::IsHighSurrogate(codePoint) || !base::IsLowSurrogate(next))
            throw base::ArgumentError("A text with half of a surrogate pair cannot be written as JSON.");
        codePoint = base::JoinSurrogates(codePoint, next);
    }
    if (!m_reEncodeCharacters)
        return m_builder.AddCharacter(codePoint);
    // U+1F600 less 0x10000 is 0xF600. Its upper bits, 0x3D, give D83D, and the lower ten, 0x200,
    // give DE00. The subtraction does not touch those ten, so the second line can do without it.
    if (codePoint >= 0x10000)
    {
        WriteCodeUnit(static_cast<char16_t>(0xD800 + ((codePoint - 0x10000) >> 10)));
        codePoint = 0xDC00 + (codePoint & 0x3FF);
    }
    WriteCodeUnit(static_cast<char16_t>(codePoint));
}

void JSON::Serialiser::WriteCodeUnit(char16_t unit)
{
    static constexpr std::string_view HexDigits = "0123456789abcdef";

    m_builder.AddString("\\u");
    // Four bits at a time from the top, so leading zeros are kept: 0xE9 becomes 00e9.
    for (int32_t shift = 12; shift >= 0; shift -= 4)
        m_builder.AddCharacter(HexDigits[unit >> shift & 0xF]);
}

template <typename Result, typename Tree>
Result JSON::SerialiseAs(const Tree& tree, bool applyFormatting, bool disableCharacterReEncoding)
{
    Serialiser serialiser(applyFormatting, disableCharacterReEncoding);
    serialiser.Write(tree);
    const std::string_view written = serialiser.Written();
    // Copies while the serialiser still owns the bytes; a pair of iterators suits both the string
    // and the byte vector.
    return Result(written.begin(), written.end());
}

std::string JSON::Serialise(const JsonValue& value, bool applyFormatting, bool disableCharacterReEncoding)
{
    return SerialiseAs<std::string>(value, applyFormatting, disableCharacterReEncoding);
}

std::string JSON::Serialise(const JsonMap& map, bool applyFormatting, bool disableCharacterReEncoding)
{
    return SerialiseAs<std::string>(map, applyFormatting, disableCharacterReEncoding);
}

std::string JSON::Serialise(const JsonList& list, bool applyFormatting, bool disableCharacterReEncoding)
{
    return SerialiseAs<std::string>(list, applyFormatting, disableCharacterReEncoding);
}

std::vector<uint8_t> JSON::SerialiseToUtf8(const JsonValue& value, bool applyFormatting,
                                           bool disableCharacterReEncoding)
{
    return SerialiseAs<std::vector<uint8_t>>(value, applyFormatting, disableCharacterReEncoding);
}

std::vector<uint8_t> JSON::SerialiseToUtf8(const JsonMap& map, bool applyFormatting, bool disableCharacterReEncoding)
{
    return SerialiseAs<std::vector<uint8_t>>(map, applyFormatting, disableCharacterReEncoding);
}

} // namespace Brenzo::Core
