#pragma once

#include "engine/data/DataNode.h"
#include "engine/maths/Colour.h"

#include <map>
#include <string>

namespace pack
{

/// The colours that content may call by name: "Amber", or "Night 60%" for one that lets something shine through.
class Palette
{
public:
    static constexpr const char* File = "resources/MasterColourList.asset.json";

    /// Of that file's content, where a colour may also name one above it.
    explicit Palette(const engine::DataNode& list);

    /// Puts numbers for the names in all colour fields of an asset, template or scene. Faults go to the log.
    void Apply(engine::DataNode& content) const;

private:
    const engine::Colour* Find(const engine::DataNode& text) const;
    bool IsMentionedIn(const engine::DataNode& data) const;
    void ApplyToFields(engine::DataNode& typed) const;
    void SpellOut(engine::DataNode& colour) const;

    std::map<std::string, engine::Colour> m_colours;
};

} // namespace pack
