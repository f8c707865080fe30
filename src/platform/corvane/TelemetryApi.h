/*
 * Defines the events the game can report and the interface that takes them. An event is built with
 * its name and fields and passed by reference to LogEvent, which on Android obtains the text
 * through the virtual ToJson. Most kinds only supply fields through Write, whereas Custom replaces
 * ToJson altogether. The no-op implementation drops events, so callers can log without asking
 * where they run.
 */
#pragma once

#include "core/json/JsonValue.h"
#include "platform/android/AndroidBridge.h"

#include <optional>
#include <string>

// What happens in the game, told to the platform.

namespace Corvane::Games
{

class InGameEvent
{
public:
    explicit InGameEvent(std::string name) : name(std::move(name)) {}
    virtual ~InGameEvent() = default;
    /// None only where the caller's own text is none.
    virtual std::optional<std::string> ToJson() const;

    // Android receives the name twice, as an argument of its own and inside the JSON that the base
    // class builds. Being const, it cannot change between the two.
    const std::string name;

protected:
    using OptionalText = std::optional<std::string>; // left out when there is none; an empty one is kept

    // Events without fields keep this empty body, so NewGameStart yields an object with nothing
    // but "name" in it.
    virtual void Write(Brenzo::Core::JsonMap&) const {}
};

struct NewGameStart : InGameEvent
{
    NewGameStart() : InGameEvent("game.inGame.NewGameStart") {}
};

struct FirstTimeUserExperienceStart : InGameEvent
{
    FirstTimeUserExperienceStart() : InGameEvent("game.inGame.FTUEStart") {}
};

struct FirstTimeUserExperienceComplete : InGameEvent
{
    FirstTimeUserExperienceComplete() : InGameEvent("game.inGame.FTUEComplete") {}
};

class FirstTimeUserExperienceStepComplete : public InGameEvent
{
public:
    FirstTimeUserExperienceStepComplete(double number, OptionalText name, OptionalText description = std::nullopt)
        : InGameEvent("game.inGame.FTUEStepComplete"), stepNumber(number), stepName(std::move(name)),
          stepDesc(std::move(description))
    {}

    const double stepNumber;
    const OptionalText stepName;
    // Unlike the number and the name, this can still be set after construction. ToJson reads it
    // when the event is logged, so later changes have no effect on what was sent.
    OptionalText stepDesc;

protected:
    void Write(Brenzo::Core::JsonMap& json) const override;
};

class ProgressCheckpointComplete : public InGameEvent
{
public:
    // Name and type have the same type and no default: a caller without one must pass nullopt, and
    // swapping the two still compiles.
    ProgressCheckpointComplete(double number, OptionalText name, OptionalText type,
                               OptionalText description = std::nullopt)
        : InGameEvent("game.inGame.ProgressCheckpointComplete"), checkpointNumber(number),
          checkpointName(std::move(name)), checkpointType(std::move(type)), checkpointDesc(std::move(description))
    {}

    const double checkpointNumber;
    const OptionalText checkpointName;
    const OptionalText checkpointType;
    OptionalText checkpointDesc;

protected:
    void Write(Brenzo::Core::JsonMap& json) const override;
};

struct GameComplete : InGameEvent
{
    GameComplete() : InGameEvent("game.inGame.GameComplete") {}
};

/// Its text is the caller's, whatever it is.
class Custom : public InGameEvent
{
public:
    Custom(std::string name, OptionalText json) : InGameEvent(std::move(name)), json(std::move(json)) {}
    // Bypasses the base class, so neither Write nor the "name" entry takes part. The name still
    // reaches the platform as the separate argument of LogEvent.
    OptionalText ToJson() const override { return json; }

    OptionalText json;
};

class ITelemetryApi
{
public:
    virtual ~ITelemetryApi() = default;
    virtual void LogEvent(const InGameEvent& event) = 0;
    virtual bool ShouldEnablePlayerAttribution() = 0;
};

class AndroidTelemetryApi final : public ITelemetryApi
{
public:
    explicit AndroidTelemetryApi(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    void LogEvent(const InGameEvent& event) override;
    bool ShouldEnablePlayerAttribution() override;

private:
    Android::ObjectPtr cvgSdk;
};

class NoOpTelemetryApi final : public ITelemetryApi
{
public:
    void LogEvent(const InGameEvent&) override {}
    bool ShouldEnablePlayerAttribution() override { return false; }
};

} // namespace Corvane::Games
