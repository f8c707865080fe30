/*
 * Declares the poll models and the template that builds them from JSON. A model needs a default
 * constructor and an Initialise that takes a JsonMap; CreateFromDataTree supplies the fresh object
 * and turns a base::Error into an empty optional. PollAndEvent joins an Event with a Poll, which
 * holds its questions, while QuestionAndResult adds the counts to a Question.
 */
#pragma once

#include "base/DateTime.h"
#include "core/json/JsonValue.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// What polls are made of. Reading throws a base::Error with the reason; CreateFromDataTree logs it and gives none.
namespace Brenzo::Orbalt::Services::PollServiceModel
{

/// When a poll runs. Times are UTC.
struct Event
{
    void Initialise(const Core::JsonMap& record);
    std::string ToString() const;

    int32_t Id = 0;
    std::string Name;
    base::DateTime StartTime;
    base::DateTime EndTime;
    std::string Data;
    std::string Meta;
};

struct Question
{
    virtual ~Question() = default;
    virtual std::string ToString() const;
    virtual void Initialise(const Core::JsonMap& record);
    virtual std::string ResonsesString() const;

    std::string Language;
    std::string Name;
    std::vector<std::string> Responses; // to choose from
};

struct QuestionAndResult : Question
{
    std::string ToString() const override;
    void Initialise(const Core::JsonMap& record) override;

    std::vector<int32_t> Results; // of each response
};

struct Poll
{
    void Initialise(const Core::JsonMap& record);
    std::string ToString() const;

    int32_t Id = 0;
    std::string Name;
    // Held by value, so a QuestionAndResult put in here would be cut down to its Question part.
    std::vector<Question> Questions;
    std::optional<base::DateTime> CompletionDate;
};

struct PollAndEvent
{
    void Initialise(const Core::JsonMap& record);
    std::string ToString() const;

    // The qualified type is needed, since the member takes over the name Event within this class.
    PollServiceModel::Event Event;
    PollServiceModel::Poll Poll;
};

void LogUnreadable(const std::string& reason, const Core::JsonValue& element);

template <typename Model>
std::optional<Model> CreateFromDataTree(const Core::JsonValue& element)
{
    try
    {
        const auto* record = element.As<Core::JsonMap>();
        if (!record)
            throw base::ArgumentError("Data not given.");
        // A model that fails halfway is dropped with this scope, so callers see a complete one or
        // none. Exceptions not derived from base::Error pass through.
        Model model;
        model.Initialise(*record);
        return model;
    }
    catch (const base::Error& error)
    {
        LogUnreadable(error.what(), element);
        return std::nullopt;
    }
}

} // namespace Brenzo::Orbalt::Services::PollServiceModel
