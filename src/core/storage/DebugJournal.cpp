/*
 * Gathers figures while the save is loaded and puts them into one text. ResetStats starts afresh,
 * AddReadKey and WentPastFailurePoint count commands and failure points, and
 * FinishedReadingCommands builds the text. The byte counts of what was read come from the
 * destructor of CommandSequence, so the sequence must be gone before that text is built.
 */
#include "core/storage/DebugJournal.h"

#include "base/Format.h"
#include "core/storage/KeyValueStorage.h"

namespace Brenzo::Core::Storage
{

void DebugJournal::ResetStats()
{
    AfterPotentialFailurePoint = 0;
    PreFailReadCount = 0;
    PostFailReadCount = 0;
    BytesToReadFromFile = -1;
    BytesThatWereReadFromFile = -1;
    SawTotalCompactedData = false;
    ContainsFinishedCompacting = false;
    PreFailureString.clear();
    PostFailureString.clear();
    CompactOnPause = true;
}

void DebugJournal::AddReadKey()
{
    ++(AfterPotentialFailurePoint == 0 ? PreFailReadCount : PostFailReadCount);
}

void DebugJournal::WentPastFailurePoint()
{
    // Only the first point takes this snapshot, so it shows the weapon levels before any later
    // command changes them.
    if (AfterPotentialFailurePoint == 0)
        PreFailureString = GetWeaponIdsInProfile();
    ++AfterPotentialFailurePoint;
}

std::string DebugJournal::GetWeaponIdsInProfile()
{
    constexpr int32_t NoSingleValue = -17;
    std::string summary;
    for (const int32_t id : WeaponIds)
    {
        // An entry reads "[id: 6, lvl: 3], " or, without a stored level, "[id: 6, N/A], ".
        summary += base::Format("[id: {0}", id);
        const std::string key = base::Format("WeaponLevel_{0,2:00}", id);
        if (KeyValueStorage::Contains(key))
            summary += base::Format(", lvl: {0}], ", KeyValueStorage::GetValue(key, NoSingleValue).ToInt32());
        else
            summary += ", N/A], ";
    }
    return summary;
}

std::string DebugJournal::FinishedReadingCommands(const Journal::ReplayReport& report)
{
    // Stays empty when no such point was met, as there is then no earlier snapshot to compare
    // with.
    if (AfterPotentialFailurePoint > 0)
        PostFailureString = GetWeaponIdsInProfile();
    // GenerateInfo reads both strings, so they may be cleared only after this.
    const std::string summary =
        base::Format(
            "Load ended with state {0} {1}at key \"{2}\", after {3} commands and {4} unknown ones. Bytes: {5} of "
            "{6} in the file, {7} of {8} in the buffer. ",
            static_cast<int32_t>(report.endState), report.error.empty() ? "" : "(" + report.error + ") ",
            report.lastReadKey, report.handledCount, report.unhandledCount, BytesThatWereReadFromFile,
            BytesToReadFromFile, BytesThatWereReadFromBuffer, BytesToReadFromBuffer) +
        GenerateInfo();
    PreFailureString.clear();
    PostFailureString.clear();
    return summary;
}

std::string DebugJournal::GenerateInfo()
{
    return base::Format("Fail count: {0}. Number of commands read count pre/post first failure: {1}/{2} Pre failure "
                        "weapons: {3} Post failure weapons: {4}",
                        AfterPotentialFailurePoint, PreFailReadCount, PostFailReadCount, PreFailureString,
                        PostFailureString);
}

} // namespace Brenzo::Core::Storage
