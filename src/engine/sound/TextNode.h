#pragma once

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// A value in a content text that knows its place there, so that a mistake is reported where its author finds it.
/// Every complaint is a base::FormatError that begins with the place: "events/SFX/Jump/volume: a number is needed".
class TextNode
{
public:
    static TextNode Parse(std::string_view text);

    const std::string& Place() const { return m_place; }
    [[noreturn]] void Fail(std::string_view complaint) const;

    bool IsText() const;
    bool IsNumber() const;
    bool IsList() const;
    bool IsRecord() const;

    std::string Text() const;
    float Number() const; // always finite
    float Number(float least, float most) const;
    bool Flag() const;
    std::vector<TextNode> Items() const;

    /// A record's members in the order of the text.
    std::vector<std::pair<std::string, TextNode>> Members() const;
    bool Has(std::string_view key) const;
    TextNode operator[](std::string_view key) const; // a missing one is a complaint
    /// Refuses a misspelt member before it is silently ignored.
    void AllowOnly(std::initializer_list<std::string_view> keys) const;

private:
    struct Value;
    TextNode(std::shared_ptr<const Value> value, std::string place);
    TextNode Below(std::string_view step, const void* json) const;

    std::shared_ptr<const Value> m_value;
    std::string m_place;
};

} // namespace engine
