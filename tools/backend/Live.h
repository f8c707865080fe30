#pragma once

#include "backend/Wire.h"

#include <filesystem>
#include <optional>

namespace Backend
{

/// Players who are ranked against each other.
constexpr int64_t BoardSize = 100;
/// By this ending the client knows an address whose download it may cache.
constexpr std::string_view BundleEnding = ".bundle";

/// The content of live/, read once. A broken file is thrown, with its name and the reason.
struct Live
{
    struct Event
    {
        Json record; // "data" and "rewards" as they are sent
        int64_t highestScore = 0;
    };

    struct Message
    {
        /// The first day of its latest showing, if that is still on.
        std::optional<int64_t> ShownSince(int64_t day) const;
        /// Its "title" and "body"; nothing where nobody has translated them.
        const Json* In(std::string_view language) const;

        std::string name;
        int64_t type = 0;
        Json data;
        int64_t firstDay = 0;
        int64_t days = 0;
        int64_t periodDays = 0;             // 0: shown once
        int64_t user = 0;                   // 0: for all
        Json translations = Json::object(); // "title" and "body", by language
    };

    struct Question
    {
        std::string language;
        std::string question;
        std::vector<std::string> answers;
    };

    struct Poll
    {
        const Question& In(std::string_view language) const;

        std::string name;
        std::vector<Question> questions; // the same one in each language, in English first
    };

    using Table = std::map<std::string, std::string>;

    Live(const std::filesystem::path& folder, const std::filesystem::path& bundleFolder);

    std::map<std::string, Event> events;            // by file name
    std::map<int, std::vector<std::string>> tracks; // names of events
    std::vector<Poll> polls;                        // in the calendar's order
    std::vector<Message> messages;
    std::map<std::string, Table> resources;
    std::map<std::string, std::string> bundles; // bytes, by resource
    std::string minimumVersion;
    std::vector<int64_t> bannedUsers;
    int64_t highestDailyScore = 0;
};

std::string ReadWholeFile(const std::filesystem::path& file);

} // namespace Backend
