/*
 * Reads requests in two forms. RawMembers cuts the text of an object into views of its members,
 * which hold only as long as that text does. The functions ending in At read one member of parsed
 * Json: they look it up through MemberOrNull, so that a missing member is judged like a null one,
 * and pass what they demand to Expect, which throws the Refusal. The rest checks or measures
 * texts.
 */
#include "backend/Wire.h"

#include <algorithm>
#include <charconv>

namespace Backend
{
namespace
{

constexpr int MaxDepth = 64;

// A backslash takes the next byte with it, so an escaped quote does not end the text. If no quote
// closes it, the result lies at or past the end.
size_t ClosingQuote(std::string_view text, size_t opening)
{
    size_t at = opening + 1;
    while (at < text.size() && text[at] != '"')
        at += text[at] == '\\' ? 2 : 1;
    return at;
}

// The text must hold something other than blanks, or substr throws.
std::string_view Trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n";
    const size_t first = text.find_first_not_of(blanks);
    return text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

// The null is static because a reference to it is returned. In a parent that is no object, find
// gives end(), so this also ends in null.
const Json& MemberOrNull(const Json& parent, const std::string& name)
{
    static const Json null;
    const auto found = parent.find(name);
    return found == parent.end() ? null : *found;
}

void Expect(bool holds, const std::string& name, const std::string& what, Error error = Error::InvalidArgsTypes)
{
    if (!holds)
        throw Refusal(error, '"' + name + "\" must be " + what);
}

// The parser holds numbers without a sign as unsigned. One above MaxInt64, such as
// 9223372036854775808, would turn negative as int64_t, so it is refused here. 2.0 is a float and
// not whole.
bool IsWhole(const Json& value)
{
    return value.is_number_unsigned() ? value.get<uint64_t>() <= uint64_t{MaxInt64} : value.is_number_integer();
}

} // namespace

// Walks the text once and acts on colons, commas and closing braces at depth 1 only. In {"a":
// [1,2], "b": 3} the comma between 1 and 2 is at depth 2, so "a" gets [1,2].
std::map<std::string_view, std::string_view> RawMembers(std::string_view object)
{
    if (!Trimmed(object).starts_with('{'))
        throw Refusal(Error::BadRequest, "Not an object");

    std::map<std::string_view, std::string_view> members;
    std::string_view name;
    size_t valueStart = 0; // 0 before a member's colon
    int depth = 0;
    for (size_t at = 0; at < object.size(); ++at)
    {
        const char letter = object[at];
        if (letter == '"')
        {
            // Texts are skipped as a whole, so brackets and commas inside them do not count. One
            // before the colon is a name; one after it belongs to the value.
            const size_t end = ClosingQuote(object, at);
            if (valueStart == 0)
                name = object.substr(at + 1, end - at - 1);
            at = end;
        }
        else if (depth == 1 && letter == ':')
            valueStart = at + 1;
        else if (depth == 1 && valueStart != 0 && (letter == ',' || letter == '}'))
        {
            // The brace that closes the object also ends its last member. It takes this branch and
            // leaves depth at 1, which does no harm as only blanks follow in valid JSON.
            if (!members.emplace(name, Trimmed(object.substr(valueStart, at - valueStart))).second)
                throw Refusal(Error::BadRequest, "A member is given twice");
            valueStart = 0;
        }
        else if ((letter == '{' || letter == '[') && ++depth > MaxDepth)
            throw Refusal(Error::BadRequest, "Nested too deeply");
        else if (letter == '}' || letter == ']')
            --depth;
    }
    return members;
}

const Json& ObjectAt(const Json& parent, const std::string& name)
{
    const Json& value = MemberOrNull(parent, name);
    Expect(value.is_object(), name, "an object");
    return value;
}

const Json& ListAt(const Json& parent, const std::string& name)
{
    const Json& value = MemberOrNull(parent, name);
    Expect(value.is_array() && std::ssize(value) <= MaxListLength, name, "a list of at most 200");
    return value;
}

std::string TextAt(const Json& parent, const std::string& name)
{
    // get_ptr gives null for a value of another type instead of throwing, so that Expect can
    // refuse it.
    const auto* text = MemberOrNull(parent, name).get_ptr<const std::string*>();
    Expect(text && text->size() <= MaxTextBytes, name, "a text of at most 4 KiB");
    return *text;
}

std::string TextOrEmptyAt(const Json& parent, const std::string& name)
{
    return MemberOrNull(parent, name).is_null() ? "" : TextAt(parent, name);
}

// Only a true itself counts: a missing member, 1 or "true" all read as false.
bool FlagAt(const Json& parent, const std::string& name)
{
    return MemberOrNull(parent, name) == true;
}

int64_t WholeAt(const Json& parent, const std::string& name, int64_t least, int64_t most, Error error)
{
    const Json& value = MemberOrNull(parent, name);
    // IsWhole has to come first, since get would throw its own exception on a text.
    Expect(IsWhole(value) && value.get<int64_t>() >= least && value.get<int64_t>() <= most, name,
           "a whole number from " + std::to_string(least) + " to " + std::to_string(most), error);
    return value.get<int64_t>();
}

std::vector<int64_t> WholesAt(const Json& parent, const std::string& name)
{
    std::vector<int64_t> numbers;
    for (const Json& value : ListAt(parent, name))
    {
        Expect(IsWhole(value), name, "a list of whole numbers");
        // Keeps the first of equal numbers in its place: 3, 1, 3 becomes 3, 1. The linear search
        // stays cheap because ListAt allows at most 200.
        if (const auto number = value.get<int64_t>(); std::ranges::count(numbers, number) == 0)
            numbers.push_back(number);
    }
    return numbers;
}

bool IsPublicText(std::string_view text)
{
    // Bytes from 0x80 up pass, as parts of UTF-8 characters. This needs unsigned char, as a signed
    // one would make them less than 0x20.
    return text.size() <= MaxPublicTextBytes &&
           std::ranges::none_of(text, [](unsigned char byte) { return byte < 0x20 || byte == 0x7f; });
}

std::string PublicText(std::string text)
{
    if (!IsPublicText(text))
        throw Refusal(Error::InvalidArgsTypes, "A text is longer than 1 KiB or has control characters");
    return text;
}

int64_t LengthOf(std::string_view text)
{
    // Counts the bytes that begin a character and leaves out those of the form 10xxxxxx: "é" is c3
    // a9 and counts as 1.
    return std::ranges::count_if(text, [](unsigned char byte) { return (byte & 0xc0) != 0x80; });
}

int64_t ParseId(std::string_view text)
{
    int64_t id = 0;
    const char* end = text.data() + text.size();
    // "12a" stops before the end and gives 0. A number too large is read to its end, but
    // from_chars then leaves id at 0. A minus sign is accepted.
    return std::from_chars(text.data(), end, id).ptr == end ? id : 0;
}

} // namespace Backend
