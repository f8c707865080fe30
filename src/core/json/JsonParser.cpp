/*
 * Reads JSON into a tree of values in one forward pass. ReadToken skips blanks and tells what
 * comes next, ReadValue fills in the value for it, and objects and lists lead through ReadLevel
 * back to ReadValue. All of them move the same position in the text. An object or list that is not
 * properly closed becomes null, and reading goes on from where it stopped.
 */
#include "base/Errors.h"
#include "base/Text.h"
#include "core/json/JSON.h"
#include "core/json/PlainText.h"
#include "core/text/CodeUnits.h"
#include "core/text/NumberText.h"
#include "core/text/StringUtils.h"

#include <algorithm>
#include <array>

namespace Brenzo::Core
{

namespace
{

// Each level puts ReadValue, ReadLevel and ReadObject or ReadArray on the stack, so the depth must
// have a bound.
constexpr int32_t MostLevels = 512; // real data has fewer than ten

constexpr auto Delimiters = [] {
    std::array<bool, 256> table{};
    for (const char c : std::string_view("\t\n\r \",:[]{}"))
        table[static_cast<uint8_t>(c)] = true;
    return table;
}();

constexpr bool IsDelimiter(char c)
{
    // Where char is signed, a byte above 0x7F would be a negative index without the cast.
    return Delimiters[static_cast<uint8_t>(c)];
}

} // namespace

/// Reads one value out of UTF-8 bytes. It never looks back, and every step takes at least one byte or ends a level.
class JSON::Parser
{
public:
    // The text is only viewed, not copied, so it must outlive the parser.
    explicit Parser(std::string_view text)
        // The byte 0xFF, which no UTF-8 text has, counts as the end.
        : m_data(text.substr(0, text.find('\xFF'))), m_text(StringUtils::Pop())
    {}
    Parser(const Parser&) = delete;
    Parser& operator=(const Parser&) = delete;
    // Runs as well when a FormatError passes through, so the builder is given back then too.
    ~Parser() { StringUtils::Push(std::move(m_text)); }

    JsonValue Parse()
    {
        JsonValue result;
        // Only the first value is read; what stands behind it is not looked at. Empty text gives
        // null.
        ReadValue(ReadToken(), result);
        return result;
    }

private:
    enum class TOKEN
    {
        // The end of the text, or a word that is not known.
        NONE,
        CURLY_OPEN,
        CURLY_CLOSE,
        SQUARED_OPEN,
        SQUARED_CLOSE,
        COLON,
        COMMA,
        STRING,
        NUMBER,
        TRUE,
        FALSE,
        NULL_VALUE,
    };

    TOKEN ReadToken();
    TOKEN ReadWord();
    void ReadValue(TOKEN first, JsonValue& result);
    void ReadLevel(TOKEN first, JsonValue& result);
    bool ReadObject(JsonMap& map);
    bool ReadArray(JsonList& list);
    void ReadNumber(JsonValue& result);
    bool HasPointBeforeDelimiter(size_t index);
    /// Valid until the next call.
    std::string_view ReadString();
    std::string_view TakeUnescaped();
    void ReadEscape();
    void ReadEncodedCharacter();

    bool AtEnd() const { return m_currentIndex >= m_data.size(); }
    std::string_view Rest() const { return m_data.substr(m_currentIndex); }

    std::string_view m_data;
    size_t m_currentIndex = 0;
    int32_t m_level = 0;
    // Only a hint for reserving. The level can reach MostLevels + 1 before reading stops, hence
    // two more places than levels.
    std::array<uint32_t, MostLevels + 2> m_lastSizes{}; // by level: neighbours are mostly alike
    std::string m_text;                                 // the string being decoded, in a shared builder

    // What the last search for a decimal point found: without it a long row of signs would be searched for each sign.
    size_t m_searchedUpTo = 0;
    size_t m_afterLastPoint = 0;
};

JSON::Parser::TOKEN JSON::Parser::ReadToken()
{
    const char* const data = m_data.data();
    size_t index = m_currentIndex;
    while (index < m_data.size() &&
           (data[index] == ' ' || data[index] == '\n' || data[index] == '\t' || data[index] == '\r'))
        ++index;
    m_currentIndex = index;
    if (AtEnd())
        return TOKEN::NONE;

    const char first = data[index];
    if (base::IsDigit(first) || first == '-')
        return TOKEN::NUMBER; // left for ReadNumber
    if (!IsDelimiter(first))
        return ReadWord();
    ++m_currentIndex;
    switch (first)
    {
    case '{':
        return TOKEN::CURLY_OPEN;
    case '}':
        return TOKEN::CURLY_CLOSE;
    case '[':
        return TOKEN::SQUARED_OPEN;
    case ']':
        return TOKEN::SQUARED_CLOSE;
    case ':':
        return TOKEN::COLON;
    case ',':
        return TOKEN::COMMA;
    // Blanks were skipped above, so the only delimiter left is the quote.
    default:
        return TOKEN::STRING;
    }
}

JSON::Parser::TOKEN JSON::Parser::ReadWord()
{
    const std::string_view rest = Rest();
    // The word runs up to the next delimiter, so "truex" is one unknown word and not "true" with a
    // rest.
    const std::string_view word(rest.begin(), std::find_if(rest.begin(), rest.end(), IsDelimiter));
    m_currentIndex += word.size();
    if (word == "false")
        return TOKEN::FALSE;
    if (word == "true")
        return TOKEN::TRUE;
    return word == "null" ? TOKEN::NULL_VALUE : TOKEN::NONE;
}

void JSON::Parser::ReadValue(TOKEN first, JsonValue& result)
{
    switch (first)
    {
    case TOKEN::CURLY_OPEN:
    case TOKEN::SQUARED_OPEN:
        return ReadLevel(first, result);
    case TOKEN::STRING:
        result = ReadString();
        return;
    case TOKEN::NUMBER:
        return ReadNumber(result);
    case TOKEN::TRUE:
    case TOKEN::FALSE:
        result = first == TOKEN::TRUE;
        return;
    // Takes null, unknown words, the end of the text and misplaced marks. In {"a":} the brace is
    // used up as the value, so the object never closes and becomes null itself.
    default:
        result = nullptr;
    }
}

void JSON::Parser::ReadLevel(TOKEN first, JsonValue& result)
{
    // With the position at the end, every open level gets NONE from its next token and gives up,
    // which makes the whole result null.
    if (++m_level > MostLevels)
        m_currentIndex = m_data.size(); // all open levels end as nothing
    uint32_t& expectedSize = m_lastSizes[static_cast<size_t>(m_level)];
    bool complete = false;
    if (first == TOKEN::CURLY_OPEN)
    {
        result = JsonMap();
        // The map is filled in place inside result, so result must not be assigned again before
        // the reading is done.
        JsonMap& map = *result.As<JsonMap>();
        map.Reserve(expectedSize);
        complete = ReadObject(map);
        map.Settle();
        expectedSize = static_cast<uint32_t>(map.size());
    }
    else
    {
        result = JsonList();
        JsonList& list = *result.As<JsonList>();
        list.reserve(expectedSize);
        complete = ReadArray(list);
        expectedSize = static_cast<uint32_t>(list.size());
    }
    if (!complete)
        result = nullptr;
    --m_level;
}

bool JSON::Parser::ReadObject(JsonMap& map)
{
    for (;;)
    {
        const TOKEN token = ReadToken();
        // Commas are skipped wherever they stand: {,"a":1,,} reads like {"a":1}.
        if (token == TOKEN::COMMA)
            continue;
        if (token == TOKEN::NONE)
            return false;
        if (token == TOKEN::CURLY_CLOSE)
            return true;
        // The key is handed over before the value is read, since a string in the value may
        // overwrite the text that ReadString returned.
        JsonValue& value = map.Append(ReadString());
        if (ReadToken() != TOKEN::COLON)
            return false;
        ReadValue(ReadToken(), value);
    }
}

bool JSON::Parser::ReadArray(JsonList& list)
{
    for (;;)
    {
        const TOKEN token = ReadToken();
        if (token == TOKEN::COMMA)
            continue;
        // An unknown word ends the list too: [1,foo] becomes null as a whole, whereas in {"a":foo}
        // only the member does.
        if (token == TOKEN::NONE)
            return false;
        if (token == TOKEN::SQUARED_CLOSE)
            return true;
        ReadValue(token, list.emplace_back());
    }
}

void JSON::Parser::ReadNumber(JsonValue& result)
{
    const size_t start = m_currentIndex;
    const bool negative = m_data[start] == '-';
    size_t index = start + negative;
    uint64_t value = 0; // too many digits wrap around
    for (; index < m_data.size() && base::IsDigit(m_data[index]); ++index)
        value = 10 * value + static_cast<uint64_t>(m_data[index] - '0');

    // The point decides the type: 12 becomes an integer, 12.0 a double.
    if (HasPointBeforeDelimiter(index))
    {
        size_t used = 0;
        // The search has left m_searchedUpTo at the delimiter behind the number, so the text
        // handed over ends there.
        result = Internal::DoubleConversion::ReadDouble(m_data.substr(start, m_searchedUpTo - start), used);
        m_currentIndex = start + std::max<size_t>(used, 1); // a sign alone is passed over, as it is below
        return;
    }
    // Negating while still unsigned cannot overflow, so even -9223372036854775808 comes out exact.
    result = static_cast<int64_t>(negative ? -value : value);
    m_currentIndex = index;
}

bool JSON::Parser::HasPointBeforeDelimiter(size_t index)
{
    // In "1-2.5," the search from index 1 stops at the comma, 5, and notes 4 as the place after
    // the point. The number that starts at the sign asks with index 3 and is answered from that.
    // Points of earlier stretches lie before index, so nothing needs resetting.
    if (index >= m_searchedUpTo)
    {
        m_searchedUpTo = index;
        for (; m_searchedUpTo < m_data.size() && !IsDelimiter(m_data[m_searchedUpTo]); ++m_searchedUpTo)
            if (m_data[m_searchedUpTo] == '.')
                m_afterLastPoint = m_searchedUpTo + 1;
    }
    return index < m_afterLastPoint;
}

std::string_view JSON::Parser::ReadString()
{
    // A string with nothing to decode is returned as a view of the input, without a copy.
    const std::string_view start = TakeUnescaped();
    if (!AtEnd() && m_data[m_currentIndex] == '"')
    {
        ++m_currentIndex;
        return start;
    }

    // From here on the text is built up in m_text, beginning with the plain part already taken. A
    // string without a closing quote ends with the input.
    m_text = start;
    while (!AtEnd())
    {
        const char next = m_data[m_currentIndex];
        if (next == '"')
        {
            ++m_currentIndex;
            break;
        }
        if (next == '\\')
            ReadEscape();
        else
            ReadEncodedCharacter();
        // The call above took at least one byte, so the loop moves on even when no plain text
        // follows.
        m_text += TakeUnescaped();
    }
    return m_text;
}

std::string_view JSON::Parser::TakeUnescaped()
{
    const std::string_view taken = Rest().substr(0, LengthOfPlainUtf8<NotPlainToRead>(Rest()));
    m_currentIndex += taken.size();
    return taken;
}

void JSON::Parser::ReadEscape()
{
    // The two texts match by position: n is sixth in the first, the line feed sixth in the second.
    // An unknown letter is dropped together with its backslash.
    static constexpr std::string_view Letters = "\"/\\bfnrt";
    static constexpr std::string_view Characters = "\"/\\\b\f\n\r\t";

    ++m_currentIndex;
    if (AtEnd())
        return;
    const char letter = m_data[m_currentIndex++];
    if (const size_t known = Letters.find(letter); known != std::string_view::npos)
        m_text += Characters[known];
    if (letter != 'u')
        return;

    char16_t unit = 0;
    for (int32_t i = 0; i < 4; ++i)
    {
        // The end of the text counts as a wrong digit, so an escape that is cut off throws as
        // well.
        const int32_t digit = AtEnd() ? -1 : base::HexDigit(m_data[m_currentIndex++]);
        if (digit < 0)
            throw base::FormatError("A \\u escape in JSON needs four hexadecimal digits.");
        // Each digit moves the earlier ones up by four bits: 00e9 goes through 0, 0 and 0x0E to
        // 0xE9.
        unit = static_cast<char16_t>(unit << 4 | digit);
    }
    AppendCodeUnit(m_text, unit);
}

/// Outside ASCII only the first byte is looked at; whatever follows counts with its low six bits.
void JSON::Parser::ReadEncodedCharacter()
{
    const auto first = static_cast<uint8_t>(m_data[m_currentIndex]);
    // A first byte of 0xC3 means two bytes, 0xE2 three and 0xF0 four. A stray 0x80 counts as a
    // character of its own.
    const size_t length = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    // A character cut off by the end of the text is left out, and the string ends there.
    if (length > m_data.size() - m_currentIndex)
    {
        m_currentIndex = m_data.size();
        return;
    }
    // For the bytes C3 A9 the mask is 0xFF >> 3 = 0x1F, which leaves 3; then 3 << 6 | 0x29 gives
    // 0xE9.
    char32_t codePoint = length == 1 ? first : first & (0xFFu >> (length + 1));
    for (size_t i = 1; i < length; ++i)
        codePoint = codePoint << 6 | (static_cast<uint8_t>(m_data[m_currentIndex + i]) & 0x3Fu);
    m_currentIndex += length;

    // Up to three bytes hold at most 0xFFFF, which fits one UTF-16 unit; only four can go beyond.
    if (length < 4)
        AppendCodeUnit(m_text, static_cast<char16_t>(codePoint));
    else
        base::AppendUtf8(m_text, codePoint);
}

JsonValue JSON::Deserialise(std::string_view text)
{
    return Parser(text).Parse();
}

JsonValue JSON::Deserialise(std::span<const uint8_t> utf8)
{
    // The bytes are viewed as characters in place, without a copy.
    return Deserialise(std::string_view(reinterpret_cast<const char*>(utf8.data()), utf8.size()));
}

} // namespace Brenzo::Core
