#pragma once

#include "core/json/JSON.h"
#include "engine/assets/Folders.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <string>
#include <vector>

/// What depends on the clock, the machine or chance.
inline const std::set<std::string> Measured = {"LoadTime", "Seconds",     "Frames",   "PlayTime", "AverageFPS",
                                               "Platform", "OS",          "Language", "Locale",   "Device",
                                               "Carrier",  "publisherID", "Crates"};

/// The events that the game has written since the last call, as "Name: key=value, …", with "#" for what is measured or
/// drawn.
inline std::vector<std::string> TakeEvents()
{
    using Brenzo::Core::JsonMap;
    const std::filesystem::path path = engine::CacheFolder() / "analytics.jsonl";
    std::vector<std::string> events;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);)
    {
        const auto event = Brenzo::Core::Json::Deserialize(line);
        std::string text = event.As<JsonMap>()->At("event").ToString() + ":";
        for (const auto& [name, value] : *event.As<JsonMap>()->At("parameters").As<JsonMap>())
            text += " " + name + "=" + (Measured.contains(name) ? "#" : value.ToString()) + ",";
        text.pop_back();
        events.push_back(std::move(text));
    }
    std::filesystem::remove(path);
    return events;
}
