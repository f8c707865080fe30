#pragma once

#include "base/DateTime.h"
#include "base/StandIn.h"

#include <cctype>
#include <string>
#include <string_view>

/// A live event. It only knows its name and when it began.
STAND_IN struct EventDefinition
{
    /// The event of which this is a part: "EVENTS_TITLE_MILL" for "EVENTS_TITLE_MILL_PART2".
    std::string EventNameNoPart() const
    {
        constexpr std::string_view Part = "_PART";
        size_t cut = m_eventName.find(Part);
        while (cut != std::string::npos && !std::isdigit(static_cast<unsigned char>(m_eventName[cut + Part.size()])))
            cut = m_eventName.find(Part, cut + 1);
        return m_eventName.substr(0, cut);
    }

    base::DateTime StartTime;
    std::string m_eventName = ""; // text key of its title
};
