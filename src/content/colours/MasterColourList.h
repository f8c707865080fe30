#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"

#include <string>
#include <string_view>
#include <vector>

/// The palette of the interface and of effects: a colour is changed here, and everywhere.
class MasterColourList : public engine::DataAsset
{
    ENGINE_TYPE(MasterColourList, engine::DataAsset)

public:
    struct MasterColour
    {
        ENGINE_RECORD(MasterColour)

        MasterColour() = default;
        MasterColour(std::string key, const engine::Colour& colour)
            : m_key(std::move(key)), m_colour(colour), m_overrideAlpha(true)
        {}

        std::string m_key;
        engine::Colour m_colour;
        bool m_overrideAlpha = false; // otherwise what it is given to keeps its own
    };

    const std::vector<MasterColour>& MasterColours() const { return m_masterColours; }
    /// A bright magenta, and a line in the log, when there is none of that name.
    MasterColour GetColour(std::string_view key) const;

private:
    std::vector<MasterColour> m_masterColours;
};
