#pragma once

#include "base/Enum.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <string>
#include <string_view>

namespace Brenzo::Orbalt::Services
{

/// Keeps one dictionary per player with the backend: the cloud save. A copy lies on the device, so that what could not
/// be sent goes out later. Each accepted write gives the copy a new version; a write on top of another version than the
/// backend has is a conflict, which the caller resolves.
class PrivateUserStateService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"PrivateUserState", "1.0"};

    static constexpr std::string_view LoadURL = "/user/state/load";
    static constexpr std::string_view UpdateURL = "/user/state/update";
    static constexpr std::string_view ResolveURL = "/user/state/resolve";
    static constexpr std::string_view StorageCurrentDataKey = "orbl:us:curr";
    static constexpr std::string_view StorageCurrentDataVersionKey = "orbl:us:ver";
    static constexpr std::string_view StorageCurrentSyncKey = "orbl:us:synced";

    enum class SyncState : int32_t
    {
        LocalOnly,        // no agreement with the backend is known
        UpToDate,         // both have the same
        ConflictedLocal,  // a read found another version
        ConflictedServer, // a write was refused
    };
    ENUM_NAMES_IN_CLASS(SyncState, LocalOnly, UpToDate, ConflictedLocal, ConflictedServer)

    enum class ResolveChoice : int32_t
    {
        Client,
        Server,
    };

    struct SynchroniseResult
    {
        bool Success = false;
        Services::PrivateUserStateService::SyncState SyncState = SyncState::LocalOnly;
        Core::JsonMap LocalData;
        std::optional<Core::JsonMap> ServerData; // in a conflict
    };
    using SynchroniseFinished = std::function<void(const SynchroniseResult&)>;
    using Operation = OrbaltOperation<SynchroniseResult>;

    /// Also when another player's save has been opened.
    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;

    void SetUserStateData(const std::string& key, Core::JsonValue value);
    void ClearUserStateData();

    /// Sends the local copy when it has changed, else reads the backend's. A forced read forgets the local copy first;
    /// with a user it reads theirs.
    Operation Synchronise(SynchroniseFinished callback, bool forceReadFromOrbalt = false,
                          UserPtr overrideUser = nullptr);
    /// Ends a conflict.
    Operation Resolve(ResolveChoice choice, SynchroniseFinished callback);

    void ForceLocalWriteWithConfirmedSync();
    void ResetDataRevisions();
    /// For developers: the next synchronisation conflicts.
    void GenerateProfileConflict(const std::string& newKey);
    /// The player has gone on without the copy that was read last: it is the backend's side of a conflict now.
    void ContestLocalData();

    const Core::JsonMap& LocalData() const { return m_localUserState; }
    const std::string& LocalDataKey() const { return m_localUserStateKey; }
    /// The backend's side of the last conflict.
    const std::optional<Core::JsonMap>& ServerData() const { return m_serverUserState; }
    const std::string& ServerDataKey() const { return m_serverUserStateKey; }
    bool AllDataRevisionsSynced() const
    {
        return m_dataRevisionInMemory == m_dataRevisionOnDisc && m_dataRevisionOnDisc == m_dataRevisionConfirmedServer;
    }
    bool IsLocalUserStateEmpty() const { return m_localUserState.empty(); }
    uint64_t StartId() const { return m_startId; }

    SyncState CurrentSyncState = SyncState::LocalOnly;

private:
    struct Answer; // whom to tell

    void LoadStoredCopy();
    void WriteToStore();
    void MarkChanged();
    void Read(const Answer& answer, const UserPtr& user);
    void OnRead(const Answer& answer, const Request& request);
    void TakeFromBackend(const Core::JsonMap& data, const std::string& version);
    void Write(const Answer& answer, std::string_view path, const std::string& version);
    void OnWritten(const Answer& answer, const Request& request, const Core::JsonMap& sent, int32_t revision);
    void OnRefused(const Answer& answer, const Request& request, const Core::JsonMap& sent);
    void Confirm(int32_t revision, const std::string& version);
    void Tell(const Answer& answer, bool success, SyncState state);
    void LeaveBreadcrumb(std::string_view what) const;
    static void ReportFailedWrite(const Request& request, const Core::JsonMap& sent);

    Core::JsonMap m_localUserState;
    std::string m_localUserStateKey; // the backend's version that the local copy builds on; empty: none
    std::optional<Core::JsonMap> m_serverUserState;
    std::string m_serverUserStateKey; // of the last conflict

    uint64_t m_startId = 0; // another at each start of the game: a device's own would be copied with its data

    // They count changes of the local copy, not writes.
    int32_t m_dataRevisionInMemory = 0;
    int32_t m_dataRevisionOnDisc = 0;
    int32_t m_dataRevisionConfirmedServer = 0;

    static constexpr bool m_autoAcceptRemoteWhenDataSynced = true;
    bool m_emptiedForRead = false; // the local copy is empty because the backend's has not come yet
};

} // namespace Brenzo::Orbalt::Services
