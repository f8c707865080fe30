#pragma once

#include <string>
#include <vector>

// What ships, read from its folders: whoever adds to it need not know which tests go through all of it.

/// The levels of the story, from first to last.
std::vector<std::string> ShippedStory();
/// Whatever can be run along: also those of days, events, side stories and trials.
std::vector<std::string> ShippedRoads();
/// By the names of their files in live/events.
std::vector<std::string> ShippedEvents();
/// The first three are long, short and from right to left; the others rarely show more.
const std::vector<std::string>& ShippedLanguages();
