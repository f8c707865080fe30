#pragma once

#include "core/collections/ReadOnlyDictionary.h"
#include "core/storage/DictionaryValue.h"
#include "core/storage/Journal.h"
#include "core/storage/KeyValueStorageCollection.h"
#include "core/storage/ListValue.h"
#include "core/storage/SingleValue.h"
#include "engine/events/Event.h"

#include <functional>
#include <memory>
#include <optional>
#include <ranges>
#include <string>
#include <string_view>
#include <utility>

namespace Brenzo::Core::Storage
{

/// Everything the game remembers from one start to the next: under each key a value, a list or a dictionary. It all
/// lies in memory; each change is also written into a journal file, which is done again at the next start and rewritten
/// in its shortest form at every start and pause.
///
/// A change is safe once it was flushed. While the disk refuses to take more, the game goes on in memory, and each
/// flush and pause tries to save everything anew.
///
/// For the main thread only.
class KeyValueStorage
{
public:
    static const std::string_view RecordKey; // signs every record

    /// Opens the save at its first use. One that is there but cannot be read raises a FileError at every use, until it
    /// can: playing on without it would be to lose it. One that cannot be written opens like any other.
    static KeyValueStorage& Instance();

    // None of these opens the save.
    static bool IsOpen();
    /// Why changes are kept in memory only; none while the disk takes them.
    static std::optional<std::string> WriteFailure();
    /// Whether the save was damaged when it was opened, so that something may be missing from it.
    static bool WasFoundDamaged();

    /// The default where the key has no single value.
    static Value GetValue(std::string_view key, Value defaultValue);
    /// None where the key has no single value of that very kind.
    template <Storable T>
    static std::optional<T> TryGetValue(std::string_view key);
    /// The `SingleValue`, `ListValue` or `DictionaryValue` under the key; none where there is none of that class.
    template <std::derived_from<KeyValue> Holder>
    static std::shared_ptr<Holder> TryGetKeyValue(std::string_view key);
    static bool Contains(std::string_view key);
    /// Follows later changes.
    static Collections::ReadOnlyDictionary<KeyValueStorageCollection> GetKeySpace();

    // Whatever the key had before is replaced.
    static std::shared_ptr<SingleValue> SetValue(std::string_view key, Value value);
    static std::shared_ptr<ListValue> SetList(std::string_view key, std::vector<Value> values);
    static std::shared_ptr<DictionaryValue> SetDictionary(std::string_view key,
                                                          const DictionaryValue::Entries& entries);
    /// Any map from texts to values or storable scalars.
    template <std::ranges::input_range Map>
    static std::shared_ptr<DictionaryValue> SetDictionary(std::string_view key, const Map& map)
    {
        return SetDictionary(key, DictionaryValue::Entries(map.begin(), map.end()));
    }

    static void Remove(std::string_view key);
    static void Clear();

    /// Everything changed so far outlives the program from now on. False when the disk refuses.
    static bool Flush();
    static inline engine::Event<> OnBeforeFlushed;

    /// While one lives, flushes wait for its end: a prize, and the note that it was given, reach the disk together,
    /// whatever else is saved on the way.
    class OneFlush
    {
    public:
        OneFlush() { ++s_number; }
        OneFlush(const OneFlush&) = delete;
        OneFlush& operator=(const OneFlush&) = delete;
        ~OneFlush()
        {
            if (--s_number == 0 && std::exchange(s_isAwaited, false))
                Flush();
        }

    private:
        friend class KeyValueStorage;
        static inline int s_number = 0;
        static inline bool s_isAwaited = false;
    };

    /// Tells whose save is open: the platform profile's file path, or an empty one without a profile. Asked whenever a
    /// save is opened.
    static void SetProfileFilePath(std::function<std::string()> profileFilePath);
    /// False while the player before has left, but their save is still open.
    static bool IsOfCurrentProfile();
    /// Leaves the open save and opens that of the current profile.
    void CreateAndInitialiseJournal();

    bool RemoveKey(std::string_view key);
    /// Closes the save; the next use opens it again.
    static void Dispose();

private:
    friend class KeyValue;

    static constexpr std::string_view JournalFinishedCompaction = "JournalWasCompactedKey";
    // Files beside the journal, whose path they continue.
    static constexpr const char* Backup = "backup";     // the next journal while it is being written
    static constexpr const char* Previous = "previous"; // the journal before the last compaction
    static constexpr const char* Damaged = "damaged";   // the latest journal that was not whole

    enum class State
    {
        Unread,     // nothing may be written over what could not be read
        Replaying,  // changes come from the journal
        Writing,    // the journal gets every change
        MemoryOnly, // the journal misses changes, and must not get later ones
    };

    KeyValueStorage();
    ~KeyValueStorage();

    static std::string FileName();
    void Initialise();
    Journal::ReplayReport Replay(Journal& journal);
    bool EndedInCompactedPart() const;
    bool FallBackOnPrevious();
    void OnApplicationPaused(bool isPaused);
    void OpenJournal();
    void CloseJournal();
    void LeaveJournal();

    template <typename Holder, typename Content>
    std::shared_ptr<Holder> Put(std::string_view key, Content&& content);
    void Record(std::string_view command, std::string_view key, std::span<const CommandArgument> arguments);
    template <typename Action>
    void WriteJournal(Action action);
    void ReportRefusal(const base::Error& error);

    // In Compaction.cpp: which files there are, and how they take each other's place.
    static std::string MediateFilePathForAndroidPermissions(const std::string& fileName);
    void CheckForPreviousOrBackupIfMissing();
    void RenewJournal();
    bool Compact(const char* oldJournalName);
    bool WriteToJournal(Journal& target);
    bool MoveIntoPlace(const std::string& backupPath, const char* oldJournalName);

    // Lives until the process ends, so that whatever ends before it can still save.
    static inline KeyValueStorage* s_instance = nullptr;

    std::string m_fileName;
    std::string m_journalPath;
    std::unique_ptr<Journal> m_journal;
    KeyValueStorageCollection m_collection;
    State m_state = State::Unread;
    int m_frameOfRecord = 0;
    bool m_wasFoundDamaged = false;
    bool m_isJournalDamaged = false; // until a whole one has taken its place
    std::string m_lastRefusal;       // of the disk
    engine::Subscription m_pauseSubscription;
};

template <Storable T>
std::optional<T> KeyValueStorage::TryGetValue(std::string_view key)
{
    const auto holder = TryGetKeyValue<SingleValue>(key);
    const T* scalar = holder ? holder->Get().template ToType<T>() : nullptr;
    return scalar ? std::optional<T>(*scalar) : std::nullopt;
}

template <std::derived_from<KeyValue> Holder>
std::shared_ptr<Holder> KeyValueStorage::TryGetKeyValue(std::string_view key)
{
    const std::shared_ptr<KeyValue>* holder = Instance().m_collection.Find(key);
    return holder ? std::dynamic_pointer_cast<Holder>(*holder) : nullptr;
}

} // namespace Brenzo::Core::Storage
