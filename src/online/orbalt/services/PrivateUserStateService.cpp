/*
 * Keeps the local copy of the save and the backend's in step by three revision counters: in
 * memory, on disc and confirmed by the backend. Edits raise the first, WriteToStore brings the
 * second level, and an accepted write the third. Synchronise writes when they differ and reads
 * when they agree or a forced read is due. Replies arrive in OnRead or OnWritten, and Tell sets
 * the state and answers the caller. In a conflict the backend's side waits in m_serverUserState
 * for Resolve. Revisions are given below as memory/disc/confirmed.
 */
#include "online/orbalt/services/PrivateUserStateService.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "core/storage/KeyValueStorage.h"
#include "core/storage/RandomBytes.h"
#include "engine/log/Log.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"
#include "telemetry/CrashTracking.h"

#include <algorithm>

namespace Brenzo::Orbalt::Services
{

using Core::JSON;
using Core::JsonMap;
using Core::JsonValue;
using Core::Storage::KeyValueStorage;

// Copied into the request callbacks and passed on when a refused write is sent again, so one call
// of Synchronise gets one answer even after several requests.
struct PrivateUserStateService::Answer
{
    Operation operation;
    SynchroniseFinished callback;
};

void PrivateUserStateService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    PlayerService::Start(requestManager, serviceManager);
    CurrentSyncState = SyncState::LocalOnly;
    m_localUserState = {};
    m_localUserStateKey.clear();
    m_serverUserState.reset();
    m_serverUserStateKey.clear();
    m_emptiedForRead = false;
    m_startId = Core::Storage::DrawRandomBytes();
    // Must come before the load, which returns early when there is no copy and otherwise leaves
    // the confirmed revision at 0.
    ResetDataRevisions();
    LoadStoredCopy();
    LeaveBreadcrumb("Start");
}

void PrivateUserStateService::LoadStoredCopy()
{
    const auto version = KeyValueStorage::TryGetValue<std::string>(StorageCurrentDataVersionKey);
    const auto synced = KeyValueStorage::TryGetValue<int32_t>(StorageCurrentSyncKey);
    const auto copy = KeyValueStorage::TryGetValue<std::string>(StorageCurrentDataKey);
    if (!copy || copy->empty())
        return;
    m_localUserStateKey = version.value_or("");
    // With the flag at 1 the revisions are 0/0/0, and the next Synchronise reads. With another
    // value or none they are 1/1/0, so the copy counts as unsent and is written first.
    m_dataRevisionInMemory = m_dataRevisionOnDisc = synced == 1 ? 0 : 1;
    m_localUserState = Helpers::ReadMap(*copy);
}

void PrivateUserStateService::WriteToStore()
{
    KeyValueStorage::SetValue(StorageCurrentDataVersionKey, m_localUserStateKey);
    // The data is serialised only when it has changed. After an edit 2/1/1 becomes 2/2/1 and the
    // flag 0; once the backend confirms, 2/2/2 sets the flag to 1 without writing the data again.
    if (m_dataRevisionInMemory != m_dataRevisionOnDisc)
    {
        KeyValueStorage::SetValue(StorageCurrentDataKey, JSON::Serialise(m_localUserState));
        m_dataRevisionOnDisc = m_dataRevisionInMemory;
        LeaveBreadcrumb("WriteToStore");
    }
    KeyValueStorage::SetValue(StorageCurrentSyncKey, m_dataRevisionOnDisc == m_dataRevisionConfirmedServer ? 1 : 0);
    KeyValueStorage::Flush();
}

void PrivateUserStateService::MarkChanged()
{
    // Edits between two stores count as one: the first makes 3/3 into 4/3, the next leaves it.
    // Since Write stores before it sends, an edit during a request always gets a higher revision
    // than the one sent, and is not confirmed along with it.
    if (m_dataRevisionInMemory == m_dataRevisionOnDisc)
        ++m_dataRevisionInMemory;
}

void PrivateUserStateService::SetUserStateData(const std::string& key, JsonValue value)
{
    m_localUserState.Set(key, std::move(value));
    MarkChanged();
}

void PrivateUserStateService::ClearUserStateData()
{
    m_localUserState = {};
    // Counts as an edit, so the empty dictionary is sent like other data unless a forced read is
    // still due.
    MarkChanged();
}

PrivateUserStateService::Operation PrivateUserStateService::Synchronise(SynchroniseFinished callback,
                                                                        bool forceReadFromOrbalt, UserPtr overrideUser)
{
    CurrentSyncState = SyncState::LocalOnly;
    LeaveBreadcrumb(forceReadFromOrbalt ? "Synchronise, forced" : "Synchronise");
    const Answer answer{std::make_shared<AsyncOrbaltOperation<SynchroniseResult>>(), std::move(callback)};
    if (forceReadFromOrbalt)
    {
        // The revisions and the stored copy stay as they are; the latter is replaced only when a
        // later store writes new data.
        m_localUserState = {};
        m_localUserStateKey.clear();
        m_emptiedForRead = true;
    }
    // After a failed forced read the copy is still empty, and the next call must read again even
    // if not forced; writing would send that emptiness over the player's save. Once a key has been
    // set, the copy is no longer empty and the revisions decide.
    const bool stillToRead = m_emptiedForRead && m_localUserState.empty();
    if (stillToRead || AllDataRevisionsSynced())
        Read(answer, overrideUser ? overrideUser : m_userService->CurrentUser());
    else
        Write(answer, UpdateURL, m_localUserStateKey);
    return answer.operation;
}

void PrivateUserStateService::Read(const Answer& answer, const UserPtr& user)
{
    const auto request = std::make_shared<Request>(std::string(LoadURL), user);
    request->SetArgument("state", "");
    request->SetCompleteCallback([this, answer](const Request& ended) { OnRead(answer, ended); });
    m_requestManager->SendRequest(request);
}

void PrivateUserStateService::OnRead(const Answer& answer, const Request& request)
{
    const JsonMap* reply = request.SuccessfulData();
    const JsonMap* state = reply ? Helpers::TryGetTypedValue<JsonMap>(*reply, "state") : nullptr;
    if (!state)
        return Tell(answer, false, SyncState::LocalOnly);
    m_emptiedForRead = false;
    const auto* version = Helpers::TryGetTypedValue<std::string>(*state, "version");
    const auto* data = Helpers::TryGetTypedValue<JsonMap>(*state, "data");
    if (!version || !data)
    {
        // Neither side has data, which counts as agreement.
        if (m_localUserState.empty())
            return Tell(answer, true, SyncState::UpToDate);
        MarkChanged(); // the backend has lost it
        return Tell(answer, false, SyncState::LocalOnly);
    }

    const KeyValueStorage::OneFlush copyAndNote; // that the profile has yet to take it
    // Another version is a newer one, unless the backend has lost what it had confirmed.
    const bool isKnown = *version == m_localUserStateKey;
    // Equal keys block the silent takeover: ContestLocalData makes them equal on purpose, and both
    // are empty when the copy builds on no version. An edit made while the read was under way
    // blocks it too, as 1/1/1 has become 2/1/1. If the version is then known, the local copy stays
    // and the edit goes out with the next Synchronise; if not, it is a conflict.
    const bool accepts = m_autoAcceptRemoteWhenDataSynced && m_serverUserStateKey != m_localUserStateKey &&
                         AllDataRevisionsSynced() && (isKnown || CloudSaveHelper::MayReplace(*data, m_localUserState));
    if (m_localUserState.empty() || accepts)
        TakeFromBackend(*data, *version);
    else if (!isKnown)
    {
        m_serverUserState = *data;
        m_serverUserStateKey = *version;
        return Tell(answer, false, SyncState::ConflictedLocal);
    }
    Tell(answer, true, SyncState::UpToDate);
}

void PrivateUserStateService::TakeFromBackend(const JsonMap& data, const std::string& version)
{
    m_localUserState = data;
    m_localUserStateKey = version;
    m_serverUserState.reset();
    m_serverUserStateKey.clear();
    // Memory is set ahead of disc so that WriteToStore saves the new data: 1/0/1 becomes 1/1/1
    // with the flag at 1.
    m_dataRevisionInMemory = 1;
    m_dataRevisionOnDisc = 0;
    m_dataRevisionConfirmedServer = 1;
    WriteToStore();
}

void PrivateUserStateService::Write(const Answer& answer, std::string_view path, const std::string& version)
{
    // Storing first makes the disc revision that of the data being sent. The callback keeps copies
    // of both, because the player may edit the save before the answer comes.
    WriteToStore();
    const auto request = std::make_shared<Request>(std::string(path), m_userService->CurrentUser());
    request->SetArgument("state", JsonMap{{"version", version}, {"data", m_localUserState}});
    request->SetCompleteCallback([this, answer, sent = m_localUserState, revision = m_dataRevisionOnDisc](
                                     const Request& ended) { OnWritten(answer, ended, sent, revision); });
    m_requestManager->SendRequest(request);
}

// An answer without a version is no failure for an update whose revision another write has
// confirmed meanwhile. A resolve is excluded from this: a conflict found by a read can stand at
// 1/1/1, where the comparison would hold although the resolve did not go through.
void PrivateUserStateService::OnWritten(const Answer& answer, const Request& request, const JsonMap& sent,
                                        int32_t revision)
{
    const JsonMap* reply = request.SuccessfulData();
    const JsonMap* state = reply ? Helpers::TryGetTypedValue<JsonMap>(*reply, "state") : nullptr;
    const auto* version = state ? Helpers::TryGetTypedValue<std::string>(*state, "version") : nullptr;
    if (version)
    {
        Confirm(revision, *version);
        Tell(answer, true, SyncState::UpToDate);
    }
    else if (m_dataRevisionConfirmedServer >= revision && request.URL == UpdateURL) // by another write
        Tell(answer, true, SyncState::UpToDate);
    else if (request.IsSuccessful())
        OnRefused(answer, request, sent);
    else
    {
        // The revisions stay apart, so the next Synchronise tries the write again.
        ReportFailedWrite(request, sent);
        Tell(answer, false, SyncState::LocalOnly);
    }
}

void PrivateUserStateService::OnRefused(const Answer& answer, const Request& request, const JsonMap& sent)
{
    static const JsonMap none;
    const JsonMap* reply = request.SuccessfulData();
    const JsonMap* conflict = reply ? Helpers::TryGetTypedValue<JsonMap>(*reply, "conflict") : nullptr;
    const JsonMap* data = conflict ? Helpers::TryGetTypedValue<JsonMap>(*conflict, "data") : nullptr;
    const std::string version = conflict ? Helpers::TextOf(*conflict, "version") : std::string();
    // The backend had taken this one or one before, and its answer was lost, perhaps to a game that has ended since.
    if (data && version != m_localUserStateKey && CloudSaveHelper::Follows(sent, *data).value_or(false))
    {
        // Taking over the version before writing again also stops a loop: a second refusal that
        // names the same version fails the test above and becomes a conflict. The new write sends
        // the present local data, with edits made since.
        m_localUserStateKey = version;
        return Write(answer, UpdateURL, version);
    }
    // Without data from the backend its side is an empty dictionary, not an absent one.
    m_serverUserState = data ? *data : none;
    m_serverUserStateKey = version;
    Tell(answer, false, SyncState::ConflictedServer);
}

void PrivateUserStateService::Confirm(int32_t revision, const std::string& version)
{
    // Answers may come out of order: when revision 3 is confirmed, a late answer for 2 must not
    // lower it.
    m_dataRevisionConfirmedServer = std::max(m_dataRevisionConfirmedServer, revision);
    m_localUserStateKey = version;
    WriteToStore();
}

PrivateUserStateService::Operation PrivateUserStateService::Resolve(ResolveChoice choice, SynchroniseFinished callback)
{
    const Answer answer{std::make_shared<AsyncOrbaltOperation<SynchroniseResult>>(), std::move(callback)};
    if (choice == ResolveChoice::Client)
    {
        // Sends the local data under the backend's version, so that it builds on what the backend
        // has.
        Write(answer, ResolveURL, m_serverUserStateKey);
        return answer.operation;
    }
    // Needs no request, so the callback runs before Resolve returns. With no backend side kept,
    // the local copy becomes empty.
    m_localUserState = std::exchange(m_serverUserState, std::nullopt).value_or(JsonMap());
    m_localUserStateKey = std::exchange(m_serverUserStateKey, {});
    ForceLocalWriteWithConfirmedSync();
    Tell(answer, true, SyncState::UpToDate);
    return answer.operation;
}

void PrivateUserStateService::Tell(const Answer& answer, bool success, SyncState state)
{
    CurrentSyncState = state;
    // The result holds its own copies, so a callback may edit the save or synchronise again
    // without changing what it was given.
    const SynchroniseResult result{success, state, m_localUserState, m_serverUserState};
    answer.operation->Complete(result);
    if (success)
        LeaveBreadcrumb(base::EnumToText(state));
    if (answer.callback)
        answer.callback(result);
}

void PrivateUserStateService::ForceLocalWriteWithConfirmedSync()
{
    // One above disc forces the data to be stored, and the equal confirmed revision marks it as
    // synced: 3/3/2 becomes 4/3/4, then 4/4/4.
    m_dataRevisionInMemory = m_dataRevisionConfirmedServer = m_dataRevisionOnDisc + 1;
    WriteToStore();
}

void PrivateUserStateService::ResetDataRevisions()
{
    // Equal counters mean synced, so edits not yet sent no longer count as such and the next
    // Synchronise reads.
    m_dataRevisionInMemory = m_dataRevisionOnDisc = m_dataRevisionConfirmedServer = 0;
}

void PrivateUserStateService::GenerateProfileConflict(const std::string& newKey)
{
    // The confirmed revision stays behind, 2/2/2 becoming 3/3/2, so the next Synchronise writes,
    // and does so under the given version.
    m_localUserStateKey = newKey;
    ++m_dataRevisionInMemory;
    WriteToStore();
}

void PrivateUserStateService::ContestLocalData()
{
    // Both sides are the same until the caller edits the local one. Resolve with Server then
    // brings this copy back.
    m_serverUserState = m_localUserState;
    m_serverUserStateKey = m_localUserStateKey;
    CurrentSyncState = SyncState::ConflictedLocal;
}

void PrivateUserStateService::LeaveBreadcrumb(std::string_view what) const
{
    CrashTracking::LogMessage(base::Format("PrivateUserState {0}: version {1}, {2} entries, revisions {3} {4} {5}",
                                           what, m_localUserStateKey, static_cast<int64_t>(m_localUserState.size()),
                                           m_dataRevisionInMemory, m_dataRevisionOnDisc,
                                           m_dataRevisionConfirmedServer));
}

void PrivateUserStateService::ReportFailedWrite(const Request& request, const JsonMap& sent)
{
    if (request.Status->OrbaltError == Error::OrbaltTimeOut)
        return;
    if (request.Status->OrbaltError == Error::UserStateTooBig) // and it will be when asked again
        engine::Log::Warning("The save is too large for the backend, and stays on this device alone");
    // An empty save is reported by this word, so a length of 12 can stand for no data.
    const std::string text = sent.empty() ? "data_missing" : JSON::Serialise(sent);
    // The version comes from the request itself, as the service's own key may have changed since
    // it was sent.
    const JsonMap* state = Helpers::TryGetTypedValue<JsonMap>(request.RequestData, "state");
    const std::string version = state ? Helpers::TextOf(*state, "version") : std::string();
    const std::string prefix = "LogPrivateUserStateWriteFailed ";
    CrashTracking::LogMessage(prefix + "version: " + (version.empty() ? "version_missing" : version));
    CrashTracking::LogMessage(prefix + "dataJSONLength: " + std::to_string(text.size()));
    CrashTracking::LogMessage(prefix + "dataJSON: " + text);
    CrashTracking::LogMessage(prefix + "HttpStatusCode: " + std::to_string(request.Status->HttpStatusCode));
    CrashTracking::LogCustomException(CrashTracking::WritePrivateUserStateFailed(request.Status->ToString()));
}

} // namespace Brenzo::Orbalt::Services
