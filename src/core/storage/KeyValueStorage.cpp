/*
 * Keeps the open save in memory and mirrors each change into its journal. Most static functions go
 * through Instance(), which opens the save while the state is Unread: the journal is replayed, the
 * previous one steps in if the present one is empty or breaks off in its compacted part, and the
 * journal is renewed. The state steers all writing here: WriteJournal() acts only while Writing,
 * and a FileError turns that into MemoryOnly, from which a flush, a pause or leaving the save
 * tries RenewJournal().
 */
#include "core/storage/KeyValueStorage.h"

#include "core/application/Application.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/Command.h"
#include "core/storage/DebugJournal.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace Brenzo::Core::Storage
{

using engine::Log;

namespace
{

// Lies outside the instance, so it can be set before the save is first used and outlasts
// Dispose().
std::function<std::string()> s_profileFilePath;

} // namespace

static_assert(std::string_view(SAVE_RECORD_KEY).size() == 11);
const std::string_view KeyValueStorage::RecordKey = SAVE_RECORD_KEY;

KeyValueStorage::KeyValueStorage()
    : m_pauseSubscription(
          Application::ApplicationPaused().Add([this](bool isPaused) { OnApplicationPaused(isPaused); }))
{}

KeyValueStorage::~KeyValueStorage()
{
    LeaveJournal();
}

KeyValueStorage& KeyValueStorage::Instance()
{
    // The instance is kept even if opening it throws; its state is then still Unread, and the next
    // call tries again.
    if (!s_instance)
        s_instance = new KeyValueStorage;
    if (s_instance->m_state == State::Unread)
        s_instance->CreateAndInitialiseJournal();
    return *s_instance;
}

bool KeyValueStorage::IsOpen()
{
    return s_instance && s_instance->m_state != State::Unread;
}

std::optional<std::string> KeyValueStorage::WriteFailure()
{
    if (!s_instance || s_instance->m_state != State::MemoryOnly)
        return std::nullopt;
    return s_instance->m_lastRefusal;
}

bool KeyValueStorage::WasFoundDamaged()
{
    return IsOpen() && s_instance->m_wasFoundDamaged;
}

void KeyValueStorage::Dispose()
{
    delete std::exchange(s_instance, nullptr);
}

Value KeyValueStorage::GetValue(std::string_view key, Value defaultValue)
{
    const auto holder = TryGetKeyValue<SingleValue>(key);
    return holder ? holder->Get() : defaultValue;
}

bool KeyValueStorage::Contains(std::string_view key)
{
    return Instance().m_collection.ContainsKey(key);
}

const KeyValueStorageCollection& KeyValueStorage::GetKeySpace()
{
    return Instance().m_collection;
}

std::shared_ptr<SingleValue> KeyValueStorage::SetValue(std::string_view key, Value value)
{
    KeyValueStorage& storage = Instance();
    const std::shared_ptr<KeyValue>* present = storage.m_collection.Find(key);
    // A count of one means that only the collection holds it. If a caller holds it too, it is
    // replaced below instead, and the caller keeps a detached object with the old value.
    if (present && present->use_count() == 1)
        if (const auto single = std::dynamic_pointer_cast<SingleValue>(*present))
        {
            // Nobody can tell this holder from a new one, and most changes come this way.
            single->Set(std::move(value));
            return single;
        }
    return storage.Put<SingleValue>(key, std::move(value));
}

std::shared_ptr<ListValue> KeyValueStorage::SetList(std::string_view key, std::vector<Value> values)
{
    return Instance().Put<ListValue>(key, std::move(values));
}

std::shared_ptr<DictionaryValue> KeyValueStorage::SetDictionary(std::string_view key,
                                                                const DictionaryValue::Entries& entries)
{
    return Instance().Put<DictionaryValue>(key, entries);
}

template <typename Holder, typename Content>
std::shared_ptr<Holder> KeyValueStorage::Put(std::string_view key, Content&& content)
{
    // The constructor records the new content, so replacing needs no command to remove the old. It
    // also copies the key, which may be the text of the very holder that Set() is about to drop.
    const auto holder = std::make_shared<Holder>(std::string(key), this, std::forward<Content>(content));
    m_collection.Set(holder);
    return holder;
}

void KeyValueStorage::Remove(std::string_view key)
{
    Instance().RemoveKey(key);
}

bool KeyValueStorage::RemoveKey(std::string_view key)
{
    if (!m_collection.ContainsKey(key))
        return false;
    // Recorded while the holder is still in place, since the key may be its own text, as
    // KeyValue::Remove() passes it. A missing key writes nothing.
    Record(Command::Generic::Remove, key, {});
    return m_collection.Remove(key);
}

void KeyValueStorage::Clear()
{
    KeyValueStorage& storage = Instance();
    storage.Record(Command::Generic::Clear, {}, {});
    storage.m_collection.Clear();
}

bool KeyValueStorage::Flush()
{
    KeyValueStorage& storage = Instance();
    if (OneFlush::s_number > 0)
    {
        // The outermost OneFlush does the work when it ends. Until then true means only that the
        // journal still takes changes, not that they are on the disk.
        OneFlush::s_isAwaited = true;
        return storage.m_state == State::Writing;
    }
    // Raised before the writing, so that what the listeners change is part of this flush.
    OnBeforeFlushed.Raise();
    storage.WriteJournal([&] { storage.m_journal->Flush(); });
    // Either the flush has just failed or an earlier write did. Only a journal written anew can
    // hold what was missed, so the state after the attempt is the answer.
    if (storage.m_state == State::MemoryOnly)
        storage.RenewJournal();
    return storage.m_state == State::Writing;
}

void KeyValueStorage::Record(std::string_view command, std::string_view key, std::span<const CommandArgument> arguments)
{
    // The frame is noted at each record, so only the first one in a frame can cause a flush: of
    // three changes in frame 7 that follow one in frame 6, the second and third just add their
    // commands.
    WriteJournal([&] {
        // Only between two frames: what one of them changes may belong together.
        if (const int frame = engine::Time::Frame(); std::exchange(m_frameOfRecord, frame) != frame)
            m_journal->FlushIfFull();
        m_journal->AddCommand(command, key, arguments);
    });
}

/// A journal that failed once misses what it was told, so it gets nothing more until it is written anew.
template <typename Action>
void KeyValueStorage::WriteJournal(Action action)
{
    // This also keeps a replay from writing its own commands back into the journal.
    if (m_state != State::Writing)
        return;
    try
    {
        action();
    }
    catch (const FileError& error)
    {
        // Has to come before the change of state: while that is still Writing, the refusal is
        // logged even if its text is the same as the last one.
        ReportRefusal(error);
        m_state = State::MemoryOnly;
    }
}

void KeyValueStorage::ReportRefusal(const base::Error& error)
{
    // Every flush tries again, and mostly hears the same.
    const bool isNew = std::exchange(m_lastRefusal, error.what()) != error.what();
    if (isNew || m_state == State::Writing)
        Log::Error("KeyValueStorage: " + m_lastRefusal);
}

void KeyValueStorage::SetProfileFilePath(std::function<std::string()> profileFilePath)
{
    s_profileFilePath = std::move(profileFilePath);
}

// Asks for the profile at each call, which lets IsOfCurrentProfile() notice a change while the
// save is open.
std::string KeyValueStorage::FileName()
{
    const std::string profile = s_profileFilePath ? s_profileFilePath() : std::string();
    if (profile.empty())
        return "shared.storage";
    // It holds an id that another party made up, and must not lead out of our folder.
    std::string fileName;
    // The profile a/b\c becomes a%2Fb%5Cc.storage, a single name without separators.
    for (const char letter : profile)
        fileName += letter == '/' ? "%2F" : letter == '\\' ? "%5C" : std::string(1, letter);
    return fileName + ".storage";
}

bool KeyValueStorage::IsOfCurrentProfile()
{
    return !s_instance || s_instance->m_fileName == FileName();
}

void KeyValueStorage::CreateAndInitialiseJournal()
{
    // Must come first, while the path, the journal and the collection still belong to the old
    // save. At the first opening the state is Unread, and this does nothing.
    LeaveJournal();
    m_state = State::Unread;
    // Detaches the old save's holders, so that whoever still has one cannot write into the new
    // journal.
    m_collection.Clear();

    m_fileName = FileName();
    Log::Plain("KeyValueStorage: CreateJournal " + m_fileName);
    m_journalPath = MediateFilePathForAndroidPermissions(m_fileName);
    Log::Plain("KeyValueStorage: journal changed to " + m_journalPath);
    m_journal = std::make_unique<Journal>(m_journalPath, RecordKey);
    CheckForPreviousOrBackupIfMissing();
    Initialise();
}

void KeyValueStorage::Initialise()
{
    bool isFromPrevious = false;
    try
    {
        const Journal::ReplayReport report = Replay(*m_journal);
        // Three outcomes count: no marker, false for a compacted part that was begun, and true for
        // one that was finished.
        const std::optional<bool> wasCompacted = TryGetValue<bool>(JournalFinishedCompaction);
        DebugJournal::ContainsFinishedCompacting = wasCompacted.has_value();
        DebugJournal::SawTotalCompactedData = wasCompacted.value_or(false);
        const std::string summary = DebugJournal::FinishedReadingCommands(report);

        // Worked out before the fallback, which may replace the collection that
        // EndedInCompactedPart() looks into.
        m_isJournalDamaged = m_journal->IsDamaged() || EndedInCompactedPart();
        if (m_isJournalDamaged)
            Log::Error("KeyValueStorage: the save could not be read to its end. " + summary);
        isFromPrevious = FallBackOnPrevious();
        // A journal file that is merely absent, with the previous one loaded for it, is not
        // damage.
        m_wasFoundDamaged = m_isJournalDamaged || (isFromPrevious && File::Exists(m_journalPath));
    }
    catch (...)
    {
        // Drops what was half read and leaves the save unopened, so that the next use reads it
        // again and nothing is written over it.
        m_state = State::Unread;
        m_collection.Clear();
        throw;
    }
    // What came from the previous journal is not in the present file, so single changes must not
    // be added there before it is renewed.
    m_state = isFromPrevious ? State::MemoryOnly : State::Writing;
    RenewJournal();
}

Journal::ReplayReport KeyValueStorage::Replay(Journal& journal)
{
    // Set before anything is read back: TryGetValue() goes through Instance(), which would start
    // opening the save again if the state were Unread.
    m_state = State::Replaying;
    m_collection.Clear();
    return journal.ExecuteCommands();
}

/// The compacted part is in the order of the keys, not of time: half of it is no state that the game was ever in.
bool KeyValueStorage::EndedInCompactedPart() const
{
    // A missing marker gives an empty optional, which is not equal to false, so only a marker that
    // is there and false counts.
    return TryGetValue<bool>(JournalFinishedCompaction) == false;
}

/// Replays the previous journal where that has more to give, and tells whether it did. It ends where the present one
/// began, so what followed the compacted part of that goes on from there. No file is touched, so this works on a disk
/// that takes nothing.
bool KeyValueStorage::FallBackOnPrevious()
{
    const bool isEmpty = m_journal->CommandNumber() == 0;
    if (!isEmpty && !EndedInCompactedPart())
        return false;
    Journal previous(m_journalPath + Previous, RecordKey);
    if (!previous.HasCommands())
        return false;
    Replay(previous);
    // Both broke off in their compacted part, so the present one is loaded again. If it is empty,
    // even a part of the previous one is more, and is kept.
    if (!isEmpty && EndedInCompactedPart())
    {
        Replay(*m_journal);
        return false;
    }
    // Taken out before the count below, so that Count() + 1 comes out the same whether the
    // previous journal had the marker or not: 40 other keys give 41.
    m_collection.Remove(JournalFinishedCompaction);
    m_journal->ExecuteCommandsBehind(JournalFinishedCompaction, true, static_cast<int32_t>(m_collection.Count()) + 1);
    Log::Warning("KeyValueStorage: the journal is not whole; the previous one is loaded in its place");
    return true;
}

void KeyValueStorage::OnApplicationPaused(bool isPaused)
{
    // Coming back from a pause needs nothing. An unread save is left alone, as Flush() would open
    // it.
    if (!isPaused || m_state == State::Unread)
        return;
    Flush();
    CloseJournal();
    RenewJournal();
}

void KeyValueStorage::OpenJournal()
{
    WriteJournal([this] { m_journal->OpenWrite(); });
}

void KeyValueStorage::CloseJournal()
{
    WriteJournal([this] { m_journal->Close(); });
}

/// The last chance to save what this journal was told, or should have been.
void KeyValueStorage::LeaveJournal()
{
    // Closing may itself fail and turn the state into MemoryOnly, so that is looked at only
    // afterwards.
    CloseJournal();
    if (m_state == State::MemoryOnly)
        RenewJournal();
}

} // namespace Brenzo::Core::Storage
