// The files of the save, and how they take each other's place so that at every moment a whole journal lies under one of
// two names:
//
//   interrupted while…             left on the disk                       read at the next start
//   the backup is written          journal, half a backup                 the journal
//   between the two moves          previous, backup                       the previous, which is moved back
//   after both moves               journal (compacted), previous          the journal
//
// Only a whole journal becomes the previous one; in the place of another, a copy of the compacted one does. A damaged
// one is kept under a name of its own, and never read again.

#include "base/Format.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/Command.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"

#include <filesystem>

namespace Brenzo::Core::Storage
{

using engine::Log;

namespace
{

/// For steps that the save can do without. Tells whether the disk allowed it.
template <typename Action>
bool Try(Action action)
{
    try
    {
        action();
        return true;
    }
    catch (const FileError& error)
    {
        Log::Error(std::string("KeyValueStorage: ") + error.what());
        return false;
    }
}

} // namespace

std::string KeyValueStorage::MediateFilePathForAndroidPermissions(const std::string& fileName)
{
    const platform::StorageFolders folders = platform::StorageFolders::Current();
    const std::string persistent = folders.persistentData + "/" + fileName;
    const std::string internal = folders.internal.empty() ? persistent : folders.internal + "/" + fileName;
    const std::string external = folders.external + "/" + fileName;
    bool isInternal = false;
    bool isExternal = false;
    const auto look = [](const std::string& name, const std::string& path) {
        const bool isFound = File::Exists(path) || File::Exists(path + Backup) || File::Exists(path + Previous);
        Log::Plain(base::Format("KVS {0} [{1}] found: {2}", name, path, isFound));
        return isFound;
    };
    const auto lookInBoth = [&] {
        isExternal = !folders.external.empty() && look("External", external);
        isInternal = !folders.internal.empty() && look("Internal", internal);
    };
    if (!Try(lookInBoth))
        return persistent;

    if (isExternal && !isInternal)
    {
        Log::Plain("KVS external found. Continue using it.");
        return external;
    }
    if (isExternal)
        Log::Plain("KVS External and Internal found. Always prefer Internal.");
    else if (!isInternal && !folders.internal.empty())
        Log::Plain("KVS no save file found. Create one in internal.");
    return internal;
}

void KeyValueStorage::CheckForPreviousOrBackupIfMissing()
{
    const std::string previousPath = m_journalPath + Previous;
    if (File::Exists(m_journalPath) || !File::Exists(previousPath))
        return;
    Log::Warning("KeyValueStorage: the journal is missing; the previous one takes its place");
    Try([&] { File::Move(previousPath, m_journalPath); }); // else it is read where it lies
}

/// Puts a compacted journal in the place of the present one, or, if the disk doesn't allow it, goes on in that one.
void KeyValueStorage::RenewJournal()
{
    // A copy leaves no moment without a journal; where there is no room for one, the file itself moves.
    const bool isOnlyCopy = m_isJournalDamaged && !Try([&] { File::Copy(m_journalPath, m_journalPath + Damaged); });
    const bool isWhole = !m_isJournalDamaged && m_state == State::Writing;
    if (Compact(isWhole ? Previous : isOnlyCopy ? Damaged : nullptr))
    {
        if (!isWhole) // the previous one has to end where this one begins
            Try([&] { File::Copy(m_journalPath, m_journalPath + Previous); });
        m_state = State::Writing;
        m_isJournalDamaged = false;
    }
    else if (isOnlyCopy)
        m_state = State::MemoryOnly; // to go on in this journal, its end would have to be cut off
    OpenJournal();
    if (m_state == State::Writing)
        m_isJournalDamaged = false;
}

/// The old journal stays under that name beside the new one; without a name it goes.
bool KeyValueStorage::Compact(const char* oldJournalName)
{
    Log::Plain("KeyValueStorage: Compact");
    std::error_code ignored; // writing will tell
    std::filesystem::create_directories(std::filesystem::path(m_journalPath).parent_path(), ignored);
    Journal backup(m_journalPath + Backup, RecordKey, Journal::LargeWriteBufferSize);
    if (!WriteToJournal(backup))
    {
        Log::Plain("KeyValueStorage: failed to write to backup journal");
        Try([&] { File::Delete(backup.FilePath()); });
        return false;
    }
    if (!MoveIntoPlace(backup.FilePath(), oldJournalName))
        return false;
    m_journal->SetCommandNumber(backup.CommandNumber());
    return true;
}

bool KeyValueStorage::WriteToJournal(Journal& target)
{
    m_collection.Remove(JournalFinishedCompaction);
    const auto mark = [&](bool isFinished) {
        SingleValue(std::string(JournalFinishedCompaction), nullptr, isFinished).WriteTo(target);
    };
    try
    {
        target.Create();
        mark(false);
        for (const auto& [key, holder] : m_collection)
        {
            holder->WriteTo(target);
            target.FlushIfFull();
        }
        mark(true);
        // After a power loss a moved file must not turn out empty.
        target.Sync();
        target.Close();
        return true;
    }
    catch (const base::Error& error)
    {
        ReportRefusal(error);
        return false;
    }
}

bool KeyValueStorage::MoveIntoPlace(const std::string& backupPath, const char* oldJournalName)
{
    bool isJournalMoved = false;
    try
    {
        if (oldJournalName && File::Exists(m_journalPath))
        {
            File::Move(m_journalPath, m_journalPath + oldJournalName);
            isJournalMoved = true;
            Log::Plain("KeyValueStorage: Move");
        }
        File::Move(backupPath, m_journalPath);
        Log::Plain("KeyValueStorage: success");
        return true;
    }
    catch (const FileError& error)
    {
        m_lastRefusal = error.what();
        Log::Plain("KeyValueStorage: excep " + m_lastRefusal);
        Log::Plain("KeyValueStorage: no success");
    }
    if (isJournalMoved && !Try([&] { File::Move(m_journalPath + oldJournalName, m_journalPath); }))
    {
        m_state = State::MemoryOnly; // a new journal now would hide the one that the next start looks for
        m_isJournalDamaged = false;  // there is none
    }
    return false;
}

} // namespace Brenzo::Core::Storage
