/*
 * Wraps parsed JSON in small values that check their kind when read and carry their path for
 * complaints. Parse makes the root with an empty path; Items, Members and operator[] go down
 * through Below, which lengthens the path by one step. All nodes share the one document, so a node
 * may outlive the one it came from.
 */
#include "engine/sound/TextNode.h"

#include "base/Errors.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>

namespace engine
{

using Json = nlohmann::ordered_json;

/// One value of a document, which stays alive as long as any of its values is in use.
struct TextNode::Value
{
    std::shared_ptr<const Json> document;
    const Json* json;
};

TextNode::TextNode(std::shared_ptr<const Value> value, std::string place)
    : m_value(std::move(value)), m_place(std::move(place))
{}

TextNode TextNode::Parse(std::string_view text)
{
    try
    {
        // The last two arguments make errors throw and allow comments in the text.
        auto document = std::make_shared<const Json>(Json::parse(text, nullptr, true, true));
        // Fetched before the move below empties `document`.
        const Json* json = document.get();
        return {std::make_shared<Value>(Value{std::move(document), json}), ""};
    }
    catch (const Json::parse_error& error)
    {
        const auto end = text.begin() + static_cast<ptrdiff_t>(std::min(error.byte, text.size()));
        const auto line = 1 + std::count(text.begin(), end, '\n');
        throw base::FormatError("line " + std::to_string(line) + ": " + error.what());
    }
    catch (const Json::exception& error) // a number too large for any type
    {
        throw base::FormatError(error.what());
    }
}

void TextNode::Fail(std::string_view complaint) const
{
    throw base::FormatError((m_place.empty() ? std::string() : m_place + ": ") + std::string(complaint));
}

bool TextNode::IsText() const
{
    return m_value->json->is_string();
}

bool TextNode::IsNumber() const
{
    return m_value->json->is_number();
}

bool TextNode::IsList() const
{
    return m_value->json->is_array();
}

bool TextNode::IsRecord() const
{
    return m_value->json->is_object();
}

std::string TextNode::Text() const
{
    if (!IsText())
        Fail("a text is needed");
    return m_value->json->get<std::string>();
}

float TextNode::Number() const
{
    if (!IsNumber())
        Fail("a number is needed");
    const float number = m_value->json->get<float>();
    // 1e39 fits a double but becomes infinite as a float.
    if (!std::isfinite(number))
        Fail("the number is too large");
    return number;
}

// Both ends are allowed.
float TextNode::Number(float least, float most) const
{
    const float number = Number();
    // dump() writes 0.5 where std::to_string would write 0.500000.
    if (number < least || number > most)
        Fail("the number must lie between " + Json(least).dump() + " and " + Json(most).dump());
    return number;
}

bool TextNode::Flag() const
{
    if (!m_value->json->is_boolean())
        Fail("true or false is needed");
    return m_value->json->get<bool>();
}

std::vector<TextNode> TextNode::Items() const
{
    if (!IsList())
        Fail("a list is needed");
    std::vector<TextNode> items;
    // The size before the push is the item's index, so places count from 0: "clips/0".
    for (const Json& item : *m_value->json)
        items.push_back(Below(std::to_string(items.size()), &item));
    return items;
}

std::vector<std::pair<std::string, TextNode>> TextNode::Members() const
{
    if (!IsRecord())
        Fail("a record is needed");
    std::vector<std::pair<std::string, TextNode>> members;
    // `value` refers into the document, not to a copy, so its address stays good.
    for (const auto& [key, value] : m_value->json->items())
        members.emplace_back(key, Below(key, &value));
    return members;
}

// False, not a complaint, for anything but a record; operator[] then reports the member as
// missing.
bool TextNode::Has(std::string_view key) const
{
    return IsRecord() && m_value->json->contains(key);
}

TextNode TextNode::operator[](std::string_view key) const
{
    if (!Has(key))
        Fail("\"" + std::string(key) + "\" is missing");
    return Below(key, &m_value->json->at(std::string(key)));
}

void TextNode::AllowOnly(std::initializer_list<std::string_view> keys) const
{
    for (const auto& [key, value] : Members())
        if (std::ranges::find(keys, key) == keys.end())
            value.Fail("nothing here is named so");
}

// `json` must point to a Json inside this node's document, which the new node keeps alive. It is a
// void pointer because the header does not know the type.
TextNode TextNode::Below(std::string_view step, const void* json) const
{
    return {std::make_shared<Value>(Value{m_value->document, static_cast<const Json*>(json)}),
            m_place.empty() ? std::string(step) : m_place + "/" + std::string(step)};
}

} // namespace engine
