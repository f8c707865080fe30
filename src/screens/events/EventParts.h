#pragma once

#include "base/DateTime.h"

#include <string>

class EventDefinition;
class LevelDefinitionHeader;
struct EventStageDefinition;

/// What the screens of events have in common.
namespace EventParts
{

/// Of the stage's level. None, and a log line, where there is none.
const LevelDefinitionHeader* HeaderOf(const EventStageDefinition& stage);

/// The text key of its name.
const std::string& TitleKey(const EventDefinition& event);
/// "2d 3h", in the player's language; "expired" when it is over.
std::string TimeLeft(base::TimeSpan remaining);
/// "1,250", for the points of a text key.
std::string Number(int64_t number);
/// That this game is too old for the event.
std::string WrongVersion(const std::string& requiredVersion);

} // namespace EventParts
