/*
 * Pins down the journal's bytes and signatures, and checks that values come back from it
 * unchanged. The first two cases work on Journal and HmacSha1 directly; the others go through
 * KeyValueStorage, where Restart makes it read again from the files what was set. One of the time
 * zone cases also changes TZ between writing and reading. The last case looks at static counters
 * that loading fills.
 */
#include "core/storage/Journal.h"

#include "SaveFolder.h"
#include "base/Format.h"
#include "core/storage/DebugJournal.h"

#include <gtest/gtest.h>

#include <cmath>
#include <ctime>

namespace Brenzo::Core::Storage
{

TEST(Journal, WritesItsFormatByteForByte)
{
    const SaveFolder folder;
    Journal journal(folder.Journal(), "elevenbytes");
    journal.Create();
    const Value five = 5;
    journal.AddCommand("SSET", "a", std::vector<CommandArgument>{five});
    journal.AddCommand(std::string(127, 'n'), std::string(300, 'k'));
    journal.Close();

    const std::string file = ReadFile(folder.Journal());
    using namespace std::string_literals;
    // The s suffix keeps the zeros inside the literal. A text is '$', its length and its bytes;
    // the value 5 is '%', a length of 5, the kind 9 and four bytes, lowest first.
    EXPECT_EQ(file.substr(0, 23), "KV\1\0&\3$\4SSET$\1a%\5\x09\5\0\0\0@"s);
    EXPECT_EQ(file[31], '#');
    EXPECT_EQ(file.substr(52, 6), "\n&\2$\x7Fn"s);
    // Lengths take seven bits per byte, lowest first, with the top bit set while more follow: 127
    // fits in 7F, while 300 = 2 * 128 + 44 becomes AC 02.
    EXPECT_EQ(file.substr(184, 4), "$\xAC\x02k"s);

    HmacSha1 hmac("elevenbytes");
    const auto* bytes = reinterpret_cast<const uint8_t*>(file.data());
    // Signed are the 27 bytes between the four at the head of the file and the '#', together with
    // four zero bytes.
    const HmacSha1::Hash hash = hmac.Sign({bytes + 4, 27}, std::array<uint8_t, 4>{0, 0, 0, 0});
    EXPECT_EQ(file.substr(32, 20), std::string(hash.begin(), hash.end()));
}

/// The second of the published test cases, and one with a key longer than a block.
TEST(Journal, SignsAsOthersDo)
{
    const auto sign = [](std::string_view key, std::string_view text) {
        std::string digits;
        for (const uint8_t byte : HmacSha1(key).Sign({reinterpret_cast<const uint8_t*>(text.data()), text.size()}))
            digits += base::Format("{0:x2}", byte);
        return digits;
    };
    EXPECT_EQ(sign("Jefe", "what do ya want for nothing?"), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_EQ(sign(std::string(80, '\xAA'), "Test Using Larger Than Block-Size Key - Hash Key First"),
              "aa4ae5e15272d00e95705637ce8a3b55ed402112");
}

std::vector<Value> OneOfEachKind()
{
    // The order counts: KeepsEveryKind expects the UTC date at index 13. The NaN entry needs a
    // Value equality that takes two NaNs as equal.
    return {Value(),
            true,
            u'é',
            int8_t{-5},
            int16_t{-300},
            uint16_t{60000},
            -70000,
            uint32_t{4000000000},
            INT64_MIN,
            UINT64_MAX,
            1.5f,
            std::nan(""),
            base::Decimal::Parse("-12345678901234567890.12345"),
            base::DateTime(2024, 2, 29, 13, 7, 9, 12, base::DateTimeKind::Utc),
            base::DateTime::MaxValue(),
            "",
            "Žluťoučký kůň 🐎",
            std::string(300'000, 'x')}; // longer than the reader's chunks
}

TEST(Journal, KeepsEveryKind)
{
    const SaveFolder folder;
    KeyValueStorage::SetList("all", OneOfEachKind());
    for (int restart = 0; restart < 2; ++restart) // the second reads what the first compacted
    {
        Restart();
        const auto list = KeyValueStorage::TryGetKeyValue<ListValue>("all");
        ASSERT_TRUE(list);
        const std::vector<Value> expected = OneOfEachKind();
        ASSERT_EQ(list->Count(), expected.size());
        for (size_t i = 0; i < expected.size(); ++i)
        {
            EXPECT_EQ((*list)[i], expected[i]) << i;
            // A number that returned with the same value but another width would be caught here.
            EXPECT_EQ((*list)[i].GetTypeCode(), expected[i].GetTypeCode()) << i;
        }
        EXPECT_EQ((*list)[13].ToDateTime().Kind(), base::DateTimeKind::Utc);
    }
}

class TimeZone
{
public:
    explicit TimeZone(const char* name) { Set(name); }
    // TZ is left unset afterwards, whatever it held before; tzset makes the C library take notice
    // of the change.
    ~TimeZone() { unsetenv("TZ"), tzset(); }
    void Set(const char* name) const { setenv("TZ", name, 1), tzset(); }
};

TEST(Journal, KeepsTheMomentOfALocalTime)
{
    const SaveFolder folder;
    const TimeZone zone("UTC-9"); // nine hours ahead
    const base::DateTime evening(2024, 5, 1, 20, 0, 0, 0, base::DateTimeKind::Local);
    const base::DateTime first(0, base::DateTimeKind::Local);
    KeyValueStorage::SetValue("evening", evening);
    KeyValueStorage::SetValue("first", first);
    Restart();
    EXPECT_EQ(KeyValueStorage::GetValue("first", 0), first); // its UTC moment lies before the first day
    zone.Set("UTC+3");
    Restart();
    // 20:00 at nine hours ahead is 11:00 UTC, which is 08:00 at three hours behind.
    EXPECT_EQ(KeyValueStorage::GetValue("evening", 0).ToDateTime(), base::DateTime(2024, 5, 1, 8));
}

/// When summer time ends, the clocks show the same hour twice.
TEST(Journal, TellsTheRepeatedHourApart)
{
    const SaveFolder folder;
    const TimeZone zone("CET-1CEST,M3.5.0,M10.5.0/3");
    for (const int hour : {0, 1})
    {
        // 00:30 UTC is 02:30 in summer time and 01:30 UTC is 02:30 again in winter time, so the
        // clock reading alone cannot bring back both.
        const base::DateTime moment(2024, 10, 27, hour, 30, 0, 0, base::DateTimeKind::Utc);
        KeyValueStorage::SetValue("moment", moment.ToLocalTime());
        Restart();
        EXPECT_EQ(KeyValueStorage::GetValue("moment", 0).ToDateTime().ToUniversalTime(), moment);
    }
}

TEST(Journal, CountsWhatItReads)
{
    const SaveFolder folder;
    KeyValueStorage::SetValue("WeaponLevel_06", 3);
    KeyValueStorage::SetList("WeaponLevel_07", {1});
    // The counters are static, so they are cleared here for the restart alone to be counted.
    DebugJournal::ResetStats();
    Restart();
    EXPECT_EQ(DebugJournal::PreFailReadCount, 4); // with the first compaction's two marks
    EXPECT_EQ(DebugJournal::PostFailReadCount, 0);
    EXPECT_EQ(DebugJournal::BytesThatWereReadFromFile, DebugJournal::BytesToReadFromFile);
    EXPECT_TRUE(DebugJournal::ContainsFinishedCompacting && DebugJournal::SawTotalCompactedData);
    EXPECT_TRUE(DebugJournal::GetWeaponIdsInProfile().starts_with(
        "[id: 1, N/A], [id: 2, N/A], [id: 6, lvl: 3], [id: 7, lvl: -17], "));
}

} // namespace Brenzo::Core::Storage
