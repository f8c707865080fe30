/*
 * Loads the live content from a folder of JSON files into memory, checks it, and later tells which
 * message is shown on a day and which translation fits a language. The constructor does all the
 * reading, and a file that fails a check ends it with an exception. Events and bundles are read
 * first, because calendar.json and config.json are checked against them. After that the lookups
 * work on what is in memory, so changed files count from the next start.
 */
#include "backend/Live.h"

#include "backend/Calendar.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <functional>
#include <set>
#include <sstream>

namespace Backend
{
namespace
{

namespace fs = std::filesystem;

// Failures of the parser and of the callback both get the file's name in front. The reading stays
// outside the try, since ReadWholeFile names the file itself.
void ReadLiveFile(const fs::path& file, const std::function<void(const Json&)>& read)
{
    const std::string text = ReadWholeFile(file);
    try
    {
        read(Json::parse(text));
    }
    catch (const std::exception& failure)
    {
        throw std::runtime_error(file.string() + ": " + failure.what());
    }
}

// A directory is listed in no particular order; the set sorts the paths, so messages are loaded in
// the same order at each start. A folder that is missing counts as empty.
std::set<fs::path> FilesIn(const fs::path& folder, std::string_view ending)
{
    std::set<fs::path> files;
    if (fs::is_directory(folder))
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ending)
                files.insert(entry.path());
    return files;
}

// Days since 1970-01-01, so "2027-01-31" is 20849. Text that does not parse leaves month or day at
// 0, which ok() rejects along with dates such as February 30.
int64_t DayAt(const Json& parent, const std::string& name)
{
    using namespace std::chrono;
    int y = 0;
    unsigned m = 0, d = 0;
    std::sscanf(TextAt(parent, name).c_str(), "%4d-%2u-%2u", &y, &m, &d);
    const year_month_day date{year(y), month(m), day(d)};
    if (!date.ok())
        throw std::runtime_error('"' + name + "\" must be a date such as 2027-01-31");
    return sys_days(date).time_since_epoch().count();
}

/// The highest that is believed; any, where there is none.
int64_t HighestScoreAt(const Json& parent, const std::string& name)
{
    return parent.contains(name) ? WholeAt(parent, name, 1, MaxInt32) : MaxInt32;
}

// Each prize names just its last rank and starts where the one before ended: "to_rank" 1, 10 and
// 100 give the ranks 1 to 1, 2 to 10 and 11 to 100. Prizes must therefore be listed from the best
// rank down, and the last has to reach BoardSize.
Live::Event ReadEvent(const Json& file)
{
    Json rewards = Json::array();
    int64_t covered = 0;
    for (const Json& prize : ListAt(file, "prizes"))
    {
        const int64_t first = covered + 1;
        covered = WholeAt(prize, "to_rank", first, BoardSize);
        const Json gold{{"PremiumCurrency", WholeAt(prize, "gold", 0, MaxInt32)}};
        // "data" holds JSON as a text, not as a nested object, hence the dump().
        const Json item{{"type", 1}, {"amount", 1}, {"data", gold.dump()}};
        rewards.push_back({{"lb_min_rank", first}, {"lb_max_rank", covered}, {"items", Json::array({item})}});
    }
    if (covered != BoardSize)
        throw std::runtime_error("the prizes must cover the ranks 1 to 100");
    return {{{"data", ObjectAt(file, "data")}, {"rewards", rewards}}, HighestScoreAt(file, "highest_score")};
}

Live::Message ReadMessage(const std::string& name, const Json& file)
{
    Live::Message message{name, WholeAt(file, "type", 0, MaxInt32), ObjectAt(file, "data"), DayAt(file, "from")};
    if (file.contains("every_weeks"))
    {
        message.periodDays = WholeAt(file, "every_weeks", 1, MaxInt32) * WeekDays;
        // A showing is at most as long as its period, so two never overlap and ShownSince needs to
        // look at the latest alone.
        message.days = WholeAt(file, "days", 1, message.periodDays);
    }
    else
        message.days = DayAt(file, "until") + 1 - message.firstDay;
    if (message.days < 1)
        throw std::runtime_error("\"until\" lies before \"from\"");
    if (file.contains("user"))
        message.user = WholeAt(file, "user", 1);
    if (file.contains("translations"))
        message.translations = ObjectAt(file, "translations");
    return message;
}

/// "es" for "es-MX", nothing for "es".
std::string_view WithoutRegion(std::string_view language)
{
    // Takes off one part at a time from the end, "zh-Hant-TW" to "zh-Hant" to "zh" to nothing,
    // which is where both In methods stop.
    const size_t region = language.rfind('-');
    return region == std::string_view::npos ? std::string_view() : language.substr(0, region);
}

Live::Question ReadQuestion(const std::string& language, const Json& words)
{
    return {language, TextAt(words, "question"), ListAt(words, "answers").get<std::vector<std::string>>()};
}

Live::Poll ReadPoll(const fs::path& path)
{
    Live::Poll poll{path.stem(), {}};
    ReadLiveFile(path, [&](const Json& file) {
        // English has to be the first question: Poll::In falls back to the front, and the other
        // languages are measured by its number of answers.
        poll.questions = {ReadQuestion("en", file)};
        if (file.contains("translations"))
            for (const auto& [language, words] : ObjectAt(file, "translations").items())
                poll.questions.push_back(ReadQuestion(language, words));
        const size_t answers = poll.questions.front().answers.size();
        if (answers < 2)
            throw std::runtime_error("a poll needs two answers or more");
        for (const Live::Question& question : poll.questions)
            if (question.answers.size() != answers)
                throw std::runtime_error("in \"" + question.language + "\" the poll has other answers");
    });
    return poll;
}

// Checks the names at the start, so that the calendar cannot hold one without an event or with an
// event of another track. An event that has no "TrackType" counts as 0.
std::vector<std::string> ReadTrack(const Json& tracks, int track, const std::map<std::string, Live::Event>& events)
{
    const std::string number = std::to_string(track);
    const auto names = ListAt(tracks, number).get<std::vector<std::string>>();
    if (names.empty())
        throw std::runtime_error("track " + number + " has no event");
    for (const std::string& name : names)
    {
        if (!events.contains(name))
            throw std::runtime_error("there is no events/" + name + ".json");
        if (events.at(name).record.at("data").value("TrackType", 0) != track)
            throw std::runtime_error("the \"TrackType\" of " + name + " is not " + number);
    }
    return names;
}

} // namespace

std::optional<int64_t> Live::Message::ShownSince(int64_t day) const
{
    if (day < firstDay)
        return std::nullopt;
    // Goes back to the start of the current period. With first day 100, a period of 14 and 3 days,
    // day 116 gives 116 - 16 % 14 = 114 and is shown, while day 117 also gives 114 but is past the
    // end. The check above keeps the remainder from being negative.
    const int64_t since = periodDays == 0 ? firstDay : day - (day - firstDay) % periodDays;
    return day < since + days ? std::optional(since) : std::nullopt;
}

// Tries the full language, then shorter ones. Null means that there is no translation, and the
// message goes out without one.
const Json* Live::Message::In(std::string_view language) const
{
    if (const auto found = translations.find(language); found != translations.end())
        return &*found;
    return language.empty() ? nullptr : In(WithoutRegion(language));
}

// Unlike a message, a poll always has words to return: a language that it lacks gets the first
// question.
const Live::Question& Live::Poll::In(std::string_view language) const
{
    if (const auto found = std::ranges::find(questions, language, &Question::language); found != questions.end())
        return *found;
    return language.empty() ? questions.front() : In(WithoutRegion(language));
}

Live::Live(const fs::path& folder, const fs::path& bundleFolder)
{
    for (const fs::path& path : FilesIn(folder / "events", ".json"))
        ReadLiveFile(path, [&](const Json& file) { events[path.stem()] = ReadEvent(file); });
    for (const fs::path& path : FilesIn(folder / "messages", ".json"))
        ReadLiveFile(path, [&](const Json& file) { messages.push_back(ReadMessage(path.stem(), file)); });
    for (const fs::path& path : FilesIn(bundleFolder, BundleEnding))
        bundles[path.stem()] = ReadWholeFile(path);

    ReadLiveFile(folder / "calendar.json", [&](const Json& file) {
        for (int track = FirstWeeklyTrack; track <= LastWeeklyTrack; ++track)
            tracks[track] = ReadTrack(ObjectAt(file, "tracks"), track, events);
        // Only polls that the calendar names are read, in its order. A failure in one carries both
        // names, calendar.json and then the poll's file.
        for (const Json& name : ListAt(file, "polls"))
            polls.push_back(ReadPoll(folder / "polls" / (name.get<std::string>() + ".json")));
    });
    ReadLiveFile(folder / "config.json", [&](const Json& file) {
        minimumVersion = TextAt(file, "minimum_version");
        // The list is required, even if it is empty, since at() throws for a missing key.
        file.at("banned_users").get_to(bannedUsers);
        highestDailyScore = HighestScoreAt(file, "highest_daily_score");
        ObjectAt(file, "resources").get_to(resources);
        // Gateway serves a bundle under its file's name without the ending, so that name must be
        // the one used in "resources".
        for (const auto& [name, bytes] : bundles)
            if (ParseId(resources[name]["Version"]) < 1)
                throw std::runtime_error("the resource " + name + " has a bundle, and needs a \"Version\" from 1");
    });
}

std::string ReadWholeFile(const fs::path& file)
{
    // Binary mode matters for bundles: text mode would change line ends on some platforms.
    std::ifstream stream(file, std::ios::binary);
    if (!stream)
        throw std::runtime_error(file.string() + ": cannot be read");
    std::ostringstream bytes;
    bytes << stream.rdbuf();
    return std::move(bytes).str();
}

} // namespace Backend
