/*
 * Turns a game event into JSON and hands it to the platform's Android library. LogEvent asks the
 * event for its text; the base ToJson has the derived class fill a map through Write, adds the
 * name and serialises the result.
 */
#include "platform/corvane/TelemetryApi.h"

#include "core/json/JSON.h"
#include "platform/corvane/CvLog.h"

namespace Corvane::Games
{

namespace
{

void WriteText(Brenzo::Core::JsonMap& json, const char* key, const std::optional<std::string>& text)
{
    if (text)
        json[key] = *text;
}

} // namespace

std::optional<std::string> InGameEvent::ToJson() const
{
    Brenzo::Core::JsonMap json;
    Write(json);
    // Set after Write, so the event's own name wins over a field "name" that a derived class may
    // have written.
    json["name"] = name;
    return Brenzo::Core::Json::Serialize(json);
}

void FirstTimeUserExperienceStepComplete::Write(Brenzo::Core::JsonMap& json) const
{
    json["stepNumber"] = stepNumber;
    WriteText(json, "stepName", stepName);
    WriteText(json, "stepDesc", stepDesc);
}

void ProgressCheckpointComplete::Write(Brenzo::Core::JsonMap& json) const
{
    json["checkpointNumber"] = checkpointNumber;
    WriteText(json, "checkpointName", checkpointName);
    WriteText(json, "checkpointType", checkpointType);
    WriteText(json, "checkpointDesc", checkpointDesc);
}

void AndroidTelemetryApi::LogEvent(const InGameEvent& event)
{
    CvLog::Log("CorvaneSdkAndroidImpl LogInGameEvent");
    const auto json = event.ToJson();
    // An event without text passes a default Android::Value, which keeps it apart from one whose
    // text is empty.
    cvgSdk->Call("sendCLEvent", event.name, json ? Android::Value(*json) : Android::Value());
}

bool AndroidTelemetryApi::ShouldEnablePlayerAttribution()
{
    CvLog::Log("CorvaneSdkAndroidImpl ShouldEnablePlayerAttribution");
    return cvgSdk->Call("shouldEnablePlayerAttribution").As<bool>();
}

} // namespace Corvane::Games
