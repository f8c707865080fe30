/*
 * Writes colours out as numbers where content calls them by name. The list is read from top to
 * bottom, which lets an entry use a name above it. Apply then walks through the typed parts of the
 * content, and where one mentions a name, a survey of its fields tells which of them are colours.
 */
#include "pack/Palette.h"

#include "engine/log/Log.h"
#include "engine/types/ValueTypes.h"
#include "pack/FieldSurvey.h"
#include "pack/Overrides.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

using engine::Colour;
using engine::DataNode;

namespace pack
{

namespace
{

/// "60%" is 0.6, to the nearest of the 256 steps that a colour is written in.
std::optional<float> ParseOpacity(std::string_view text)
{
    double percent = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), percent);
    // Exactly "%" must follow the number, so "60" and "60 %" are refused. The range is asked for
    // in this negated form so that "nan" fails too.
    if (error != std::errc() || text.substr(end - text.data()) != "%" || !(percent >= 0 && percent <= 100))
        return std::nullopt;
    // For 50% this is 127.5, rounded to 128, and 128 / 255 is about 0.502.
    return static_cast<float>(std::round(percent * 255 / 100) / 255);
}

} // namespace

Palette::Palette(const DataNode& list)
{
    for (const DataNode& entry : list["m_masterColours"].Items())
    {
        // A copy, since the list itself must stay as it was written.
        DataNode written = entry["m_colour"];
        SpellOut(written);
        FieldSurvey quiet; // what is no colour is reported when the list itself is checked
        engine::ValueTypeOf<Colour>().Read(&m_colours[entry["m_key"].Text()], written, quiet);
    }
}

void Palette::Apply(DataNode& content) const
{
    // Only a field's type tells whether "Rare" is a colour, a rarity or a word.
    if (content["type"].IsText() && IsMentionedIn(content))
        ApplyToFields(content);
    for (const char* key : {"objects", "components", "children"})
        if (content.Find(key))
            for (DataNode& item : ItemsToChange(content.At(key)))
                Apply(item);
    for (const DataNode::Entry& inner : content["subAssets"].Entries())
        Apply(content.At("subAssets").At(inner.key));
}

const Colour* Palette::Find(const DataNode& text) const
{
    // "Night 60%" is looked up as "Night", so a name with a space in it would never be found.
    const auto found = m_colours.find(text.Text().substr(0, text.Text().find(' ')));
    return text.IsText() && found != m_colours.end() ? &found->second : nullptr;
}

// Looks at all text, whatever its field. A word that only happens to match costs a survey and
// changes nothing.
bool Palette::IsMentionedIn(const DataNode& data) const
{
    const auto mentions = [this](const DataNode& part) { return IsMentionedIn(part); };
    return Find(data) || std::ranges::any_of(data.Items(), mentions) ||
           std::ranges::any_of(data.Entries(), mentions, &DataNode::Entry::value);
}

void Palette::ApplyToFields(DataNode& typed) const
{
    for (DataNode* colour : FieldSurvey::Of(typed).colours)
        SpellOut(*colour);
}

void Palette::SpellOut(DataNode& colour) const
{
    const Colour* named = Find(colour);
    if (!named)
        return;
    Colour value = *named;
    const std::string& text = colour.Text();
    if (const size_t space = text.find(' '); space != std::string::npos)
    {
        // With a faulty opacity the colour keeps the one from the list.
        if (const std::optional<float> opacity = ParseOpacity(std::string_view(text).substr(space + 1)))
            value.a = *opacity;
        else
            engine::Log::Error(colour.Place() + ": '" + text + "' needs an opacity from 0% to 100% after the name");
    }
    // This comes last, because the text read above belongs to the node that is changed here.
    colour.SetText('#' + value.ToHtmlRgba());
}

} // namespace pack
