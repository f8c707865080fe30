/*
 * Small stateless helpers that turn event and stage data into level headers, text keys and
 * finished texts for the event screens.
 */
#include "screens/events/EventParts.h"

#include "base/Text.h"
#include "content/Definitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "core/device/Parameters.h"
#include "core/text/StringUtils.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "text/Localisation.h"
#include "text/TextExtensions.h"

const LevelDefinitionHeader* EventParts::HeaderOf(const EventStageDefinition& stage)
{
    return Utils::GetLevelHeader(stage.m_stageHeaderName);
}

// The result refers to a string inside the event, so it must not outlive that event.
const std::string& EventParts::TitleKey(const EventDefinition& event)
{
    return event.m_eventPrefabName.empty() ? event.m_eventName : event.m_eventPrefabName;
}

// Zero counts as over, just like a negative span.
std::string EventParts::TimeLeft(base::TimeSpan remaining)
{
    return remaining > base::TimeSpan() ? ExtensionMethods::GetTimeRemaining(remaining)
                                        : Localisation::Translate("TIMER_EXPIRED");
}

std::string EventParts::Number(int64_t number)
{
    return StringUtils::FormatThousandSeperator(number);
}

std::string EventParts::WrongVersion(const std::string& requiredVersion)
{
    // The translation carries both placeholders; each is filled in turn, first this game's version
    // and then the required one.
    std::string text = Localisation::Translate("EVENT_WRONG_VERSION");
    text = base::Replace(text, "[CURRENT_VERSION]", Brenzo::Core::Parameters::AppVersion());
    return base::Replace(text, "[REQUIRED_VERSION]", requiredVersion);
}
