/*
 * Fills the poll models from parsed JSON and prints them as text. The Initialise methods go
 * through the small readers at the top, which convert single values and throw on a wrong shape.
 * Nested models are built with CreateFromDataTree, whose empty result is turned into a new
 * exception, so a bad part fails its owner too. One bad question is thus logged three times: as
 * Question, as Poll and as PollAndEvent.
 */
#include "online/orbalt/services/PollServiceModel.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "core/storage/Value.h"

namespace Brenzo::Orbalt::Services::PollServiceModel
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;

namespace
{

/// Out of whatever stands there; nothing gives the type's default.
template <typename T>
T Convert(const JsonValue& value)
{
    // The visitor is compiled for each kind of content, so the branches must be if constexpr. A
    // null read as int32_t gives 0; a nested list or object throws.
    return value.Visit([]<typename Content>(const Content& content) -> T {
        if constexpr (std::same_as<Content, std::nullptr_t>)
            return T();
        else if constexpr (Core::Storage::Storable<Content>)
            return static_cast<T>(Core::Storage::Value(content));
        else
            throw base::InvalidCastError("A list or an object stands where a single value belongs.");
    });
}

template <typename T>
T Read(const JsonMap& record, std::string_view name)
{
    return Convert<T>(record.At(name));
}

base::DateTime ReadTime(const JsonMap& record, std::string_view name)
{
    const auto time = Read<base::DateTime>(record, name);
    // Only a Local time is shifted. One of another kind passes unchanged and is taken as UTC
    // already.
    return time.Kind() == base::DateTimeKind::Local ? time.ToUniversalTime() : time;
}

const JsonList& ReadList(const JsonMap& record, std::string_view name)
{
    // An empty list is accepted; null or a single value is not. The reference points into the
    // record, which must outlive it.
    if (const auto* list = record.At(name).As<JsonList>())
        return *list;
    throw base::InvalidCastError("\"" + std::string(name) + "\" is no list.");
}

template <typename Model>
Model ReadPart(const JsonMap& record, std::string_view name, const char* failure)
{
    // The inner reason has been logged by now, so the exception only needs to name the part that
    // failed.
    if (auto part = CreateFromDataTree<Model>(record.At(name)))
        return *std::move(part);
    throw base::ArgumentError(failure);
}

template <typename Items, typename ToText>
std::string Joined(const Items& items, const ToText& toText)
{
    std::string text;
    for (const auto& item : items)
        text += toText(item) + ", ";
    // Cuts the last separator: 3 and 5 give "3, 5, ", whose last other character is at 3, so
    // erasing starts at 4. Without items the search gives npos, and npos + 1 wraps to 0, which is
    // valid for an empty text.
    text.erase(text.find_last_not_of(", ") + 1);
    return text;
}

} // namespace

void LogUnreadable(const std::string& reason, const JsonValue& element)
{
    using Core::Logging::Log;
    Log::Verbose(Core::LogID::CORE(), reason);
    // Serialising a large element costs time, so it happens only when the line will be written.
    if (Log::CanLog(Core::Logging::LogLevel::Verbose, Core::LogID::CORE()))
        Log::Verbose(Core::LogID::CORE(), Core::Json::Serialize(element));
}

void Event::Initialise(const JsonMap& record)
{
    Id = Read<int32_t>(record, "id");
    Name = Read<std::string>(record, "name");
    StartTime = ReadTime(record, "start_time");
    EndTime = ReadTime(record, "end_time");
    Data = Read<std::string>(record, "data");
    Meta = Read<std::string>(record, "meta");
}

std::string Event::ToString() const
{
    return base::Format("[Event: Id={0}, Name={1}, StartTime={2}, EndTime={3}, Data={4}, Meta={5}]", Id, Name,
                        StartTime, EndTime, Data, Meta);
}

void Question::Initialise(const JsonMap& record)
{
    Language = Read<std::string>(record, "language");
    Name = Read<std::string>(record, "name");
    // Appends without clearing, so it expects a fresh model, as CreateFromDataTree makes one for
    // each element.
    for (const JsonValue& response : ReadList(record, "responses"))
        Responses.push_back(Convert<std::string>(response));
}

std::string Question::ResonsesString() const
{
    return Joined(Responses, [](const std::string& response) { return response; });
}

std::string Question::ToString() const
{
    return base::Format("[Question: Language={0}, Name={1}, Responses=[{2}]]", Language, Name, ResonsesString());
}

void QuestionAndResult::Initialise(const JsonMap& record)
{
    Question::Initialise(record);
    // Results belong to Responses by position. The two lists are read independently, so their
    // lengths may differ.
    for (const JsonValue& result : ReadList(record, "results"))
        Results.push_back(Convert<int32_t>(result));
}

std::string QuestionAndResult::ToString() const
{
    return base::Format("[QuestionAndResult: Language={0}, Name={1}, Responses=[{2}], Results=[{3}]]", Language, Name,
                        ResonsesString(), Joined(Results, [](int32_t result) { return std::to_string(result); }));
}

void Poll::Initialise(const JsonMap& record)
{
    Id = Read<int32_t>(record, "id");
    Name = Read<std::string>(record, "name");
    for (const JsonValue& element : ReadList(record, "data"))
    {
        auto question = CreateFromDataTree<Question>(element);
        // A poll is read whole or not at all: skipping a question would shift the positions of
        // those after it.
        if (!question)
            throw base::ArgumentError("Question initiation failed.");
        Questions.push_back(*std::move(question));
    }
    // An absent date leaves the optional empty. One that is present but null still sets it, from a
    // default DateTime.
    if (record.Contains("completion_date"))
        CompletionDate = ReadTime(record, "completion_date");
}

std::string Poll::ToString() const
{
    return base::Format("[Poll: Id={0}, Name={1}, Questions={2}, CompletionDate={3}]", Id, Name,
                        Joined(Questions, [](const Question& question) { return question.ToString(); }),
                        CompletionDate ? CompletionDate->ToString() : std::string());
}

void PollAndEvent::Initialise(const JsonMap& record)
{
    // The type needs its namespace here, because inside this class Event and Poll name the
    // members.
    Event = ReadPart<PollServiceModel::Event>(record, "event", "Event initiation failed.");
    Poll = ReadPart<PollServiceModel::Poll>(record, "poll", "Poll initiation failed.");
}

std::string PollAndEvent::ToString() const
{
    return base::Format("[PollAndEvent: Event={0}, Poll={1}]", Event.ToString(), Poll.ToString());
}

} // namespace Brenzo::Orbalt::Services::PollServiceModel
