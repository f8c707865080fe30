// Reads and writes a document like a large save, beside RapidJSON.

#include "core/json/JSON.h"
#include "Target.h"
#include "rapidjson/RapidJson.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <random>

using namespace Brenzo::Core;

namespace
{

/// What a profile holds: single values under longish keys, records in lists, rows of numbers, some sentences.
JsonMap MakeProfile(std::mt19937& random)
{
    // From 0 to end - 1, drawn from the caller's generator, so each call moves the sequence on.
    const auto number = [&random](uint32_t end) { return static_cast<int64_t>(random() % end); };
    JsonMap profile;
    for (int32_t i = 0; i < 40; ++i)
    {
        profile.Set(base::Format("StatTotalKillsByWeapon_{0:00}", i), number(100'000));
        profile.Set(base::Format("WeaponLevel_{0:00}", i), number(20));
        profile.Set(base::Format("SkinSeen_{0:00}", i), number(2) == 0);
        profile.Set(base::Format("BestTime_{0:00}", i), static_cast<double>(number(100'000)) / 1000);
    }
    JsonList messages;
    // The day is 1 to 9, so the fixed 0 before it always makes two digits. The text has letters
    // outside ASCII and a line break, which make the reader and writer handle more than plain
    // characters.
    for (int32_t i = 0; i < 10; ++i)
        messages.push_back(JsonMap{{"guid", base::Format("{0:x8}-{1:x8}", random(), random())},
                                   {"read", number(2) == 0},
                                   {"expires", "2031-04-0" + std::to_string(1 + number(9)) + "T12:00:00Z"},
                                   {"text", "Die Straße nach Süden ist frei.\nHol dir 3 Kisten!"},
                                   {"reward", JsonMap{{"type", "crate"}, {"quantity", number(5)}, {"data", nullptr}}}});
    profile.Set("Inbox", std::move(messages));
    JsonList scores;
    for (int32_t i = 0; i < 100; ++i)
        scores.push_back(number(2'000'000));
    profile.Set("StageScores", std::move(scores));
    // A fraction with many digits, between about -0.67 and 0.76, unlike the short ones above.
    profile.Set("Aim", (random() - 2e9) / 3e9);
    return profile;
}

std::string MakeDocument(size_t size)
{
    // A fixed seed: each run measures the same document.
    std::mt19937 random(7);
    JsonMap document;
    // Adds whole profiles until their texts together reach the size. The keys around them are not
    // counted, so the document comes out somewhat longer than asked.
    for (size_t written = 0, i = 0; written < size; ++i)
    {
        JsonMap profile = MakeProfile(random);
        written += JSON::Serialise(profile, false, true).size();
        document.Set("profile:" + std::to_string(i), std::move(profile));
    }
    return JSON::Serialise(document, false, true);
}

// The shortest of 30 runs, since whatever else the machine does can only make a run longer.
double BestMilliseconds(auto work)
{
    using Clock = std::chrono::steady_clock;
    double best = 1e9;
    for (int32_t i = 0; i < 30; ++i)
    {
        const auto start = Clock::now();
        work();
        best = std::min(best, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
    }
    return best;
}

// Speed is the inverse of time: 10 ms against RapidJSON's 5 gives 0.5, half its speed. Higher is
// better, and `least` is the ratio to reach.
void Compare(const std::string& what, double ours, double theirs, double least)
{
    std::printf("%-8s %6.2f ms, RapidJSON %6.2f ms: %.2f times its speed\n", what.c_str(), ours, theirs, theirs / ours);
    TellTarget(what + " JSON", theirs / ours, AtLeast(least), "times RapidJSON's speed");
}

} // namespace

int main()
{
    const std::string text = MakeDocument(6'000'000);
    std::printf("%.1f MB\n", static_cast<double>(text.size()) / 1e6);

    // The tree is let go inside the measured time on both sides.
    Compare("reading", BestMilliseconds([&] { JSON::Deserialise(text); }),
            BestMilliseconds([&] { RapidJsonTree tree(text); }), 0.5);

    // Both trees are built ahead, so that only the writing is timed below.
    const JsonValue ours = JSON::Deserialise(text);
    const RapidJsonTree theirs(text);
    Compare("writing", BestMilliseconds([&] { JSON::Serialise(ours, false, true); }),
            BestMilliseconds([&] { theirs.Write(); }), 1);
}
