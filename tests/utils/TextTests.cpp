/*
 * Checks how numbers, encoded strings and remaining times become text, and how texts are searched
 * and compared. The Texts tests call plain functions with tables of expected values. The countdown
 * test uses the engine fixture and sets the engine's clock, so that the real time has no
 * influence. Its expected strings hold no numbers: it tells which units are shown, not their
 * values.
 */
#include "engine/Probe.h"
#include "engine/time/Time.h"
#include "text/TextExtensions.h"
#include "utils/values/Texts.h"

namespace
{

TEST(Texts, FormatDistancesBehindWhatIsThere)
{
    const std::pair<int, const char*> cases[] = {
        {0, "0"}, {999, "999"}, {1000, "1,000"}, {1234567, "1,234,567"}, {1000000000, "1,000,000,000"}};
    for (const auto& [distance, text] : cases)
    {
        std::string builder = "> ";
        Utils::FormatDistance(builder, distance);
        EXPECT_EQ(builder, std::string("> ") + text);
    }
}

TEST(Texts, AreTakenApart)
{
    EXPECT_EQ(Utils::GetResourceName("Zombies/Fast/Walker.asset"), "Walker");
    EXPECT_EQ(Utils::GetResourceName("Walker"), "Walker");
    EXPECT_EQ(Utils::FindEntryInString("a=1;b=2;", "b=", ";"), "2");
    // An entry needs its closing mark; without one the answer is the same empty text as for a
    // missing entry.
    EXPECT_EQ(Utils::FindEntryInString("a=1;b=2", "b=", ";"), "");
    EXPECT_EQ(Utils::FindEntryInString("a=1;", "c=", ";"), "");
    EXPECT_TRUE(Utils::StringContainsIgnoreCase("Mali-G72", "mali"));
    // Capital sigma must also match the form used at the end of a word, which plain lowercasing
    // would miss.
    EXPECT_TRUE(Utils::StringContainsIgnoreCase("Die MÜHLE, ΟΔΟΣ", "mühle, οδος"));
    EXPECT_FALSE(Utils::StringContainsIgnoreCase("Mali", "Mali-G72"));
}

TEST(Texts, AreDecoded)
{
    const std::pair<const char*, const char*> cases[] = {{"", ""}, {"QQ==", "A"}, {"QUI=", "AB"}, {"QUL/QQ==", "AB?A"}};
    for (const auto& [encoded, text] : cases)
        EXPECT_EQ(Utils::DecodeString(encoded), text);
    // Padding is required: QUI fails where QUI= passes above.
    for (const char* broken : {"Q", "QUI", "Q===", "Q*I=", "Q=I="})
        EXPECT_THROW(Utils::DecodeString(broken), base::FormatError) << broken;
}

TEST(Texts, AreMoreOrLessAlike)
{
    using namespace ExtensionMethods;
    // Similarity is 1 - distance / length of the longer text: abcd and abce give 1 - 1/4 = 0.75.
    // Two empty texts give 0, not 1. An accented letter counts as one character, whatever its
    // number of bytes.
    const std::tuple<const char*, const char*, int, double> cases[] = {
        {"flaw", "lawn", 2, 0.5}, {"book", "back", 2, 0.5}, {"abc", "abc", 0, 1.0},    {"", "abc", 3, 0.0},
        {"abc", "ABC", 3, 0.0},   {"", "", 0, 0.0},         {"abcd", "abce", 1, 0.75}, {"é", "e", 1, 0.0}};
    for (const auto& [source, target, distance, similarity] : cases)
    {
        EXPECT_EQ(ComputeLevenshteinDistanceTo(source, target), distance) << source << " " << target;
        EXPECT_EQ(CalculateSimilarity(source, target), similarity) << source << " " << target;
    }
}

class Countdowns : public engine::test::EngineTest
{};

TEST_F(Countdowns, ShowTheTwoLargestUnits)
{
    using base::TimeSpan;
    using ExtensionMethods::GetTimeRemaining;
    EXPECT_EQ(GetTimeRemaining(TimeSpan(1, 3, 59, 0)), "#TIME_FORMATTED_DAYS_HOURS_SHORT");
    EXPECT_EQ(GetTimeRemaining(TimeSpan(1, 0, 0)), "#TIME_FORMATTED_HOURS_MINUTES_SHORT");
    EXPECT_EQ(GetTimeRemaining(TimeSpan(0, 59, 59)), "#TIME_FORMATTED_MINUTES_SECONDS_SHORT");
    EXPECT_EQ(GetTimeRemaining(TimeSpan(0, 0, -5)), "#TIME_FORMATTED_SECONDS_SHORT");

    const base::DateTime now(2023, 10, 31);
    engine::Time::SetUtcNow(now);
    EXPECT_EQ(GetTimeRemaining(now), "#TIME_FORMATTED_SECONDS_SHORT");
    // A date has expired only once it lies before the clock; the very same moment still shows
    // seconds.
    EXPECT_EQ(GetTimeRemaining(now - TimeSpan(1)), "#TIMER_EXPIRED");
}

} // namespace
