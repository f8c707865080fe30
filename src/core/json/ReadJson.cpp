/*
 * Parses JSON from outside and gives a null value when the parser reports a format error. If the
 * raw text hints at half a surrogate pair, the whole tree is rebuilt with its texts and keys
 * decoded and encoded afresh; otherwise it is returned as parsed.
 */
#include "core/json/ReadJson.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "core/json/JSON.h"
#include "core/text/CodeUnits.h"

namespace Brenzo::Core
{

namespace
{

/// Most texts hold neither of what can begin a half.
bool MayHoldHalves(std::string_view json)
{
    const auto holds = [json](auto what) { return json.find(what) != std::string_view::npos; };
    // In UTF-8 the surrogates begin with the byte ED, but so do ordinary characters such as
    // U+D55C. A false hit costs only the rebuilding.
    return holds('\xED') || holds("\\ud") || holds("\\uD");
}

std::string MendText(std::string_view text)
{
    std::string whole;
    while (!text.empty())
        base::AppendUtf8(whole, TakeCodePoint(text));
    return whole;
}

JsonValue MendTexts(const JsonValue& value)
{
    if (const auto* text = value.As<std::string>())
        return MendText(*text);
    if (const auto* list = value.As<JsonList>())
    {
        JsonList whole;
        for (const JsonValue& item : *list)
            whole.push_back(MendTexts(item));
        return whole;
    }
    // Numbers, truth values and null hold no text and are returned as they are.
    const auto* map = value.As<JsonMap>();
    if (!map)
        return value;
    JsonMap whole;
    for (const auto& [key, member] : *map)
        whole.Set(MendText(key), MendTexts(member));
    return whole;
}

} // namespace

JsonValue ReadJson(std::string_view text)
{
    try
    {
        JsonValue value = JSON::Deserialise(text);
        if (MayHoldHalves(text))
            value = MendTexts(value);
        return value;
    }
    catch (const base::FormatError&) // of a broken \u escape
    {
        return {};
    }
}

} // namespace Brenzo::Core
