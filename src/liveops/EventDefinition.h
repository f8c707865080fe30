#pragma once

#include "base/DateTime.h"
#include "base/StandIn.h"
#include "content/spawning/ZombieProxy.h"
#include "liveops/EventStageDefinition.h"

#include <cctype>
#include <string>
#include <string_view>
#include <vector>

/// A live event. It only knows its name, its stages and when it began.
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

    /// None when it has no such stage.
    const EventStageDefinition* GetStage(int stageIndex) const
    {
        const auto stage = static_cast<size_t>(stageIndex);
        return stage < m_stages.size() ? &m_stages[stage] : nullptr;
    }
    /// Empty for the usual hero.
    std::string GetStageCharacter(int) const { return {}; }
    int GetZombiePointValue(ZombieProxy) const { return 10; }

    base::DateTime StartTime;
    std::string m_eventName = ""; // text key of its title
    std::vector<EventStageDefinition> m_stages = {};
};
