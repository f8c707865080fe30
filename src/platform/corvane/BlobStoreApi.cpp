/*
 * Stores, reads and deletes a player's named blobs through the Java library, with bytes crossing
 * the bridge as Base64 text. Each method of AndroidBlobStore asks with a callback type, and that
 * type names the parser which later turns the library's answer into a result. The parsers share
 * ParseConflict and ParseBlobContainer, which also log what came in. A conflict is not an error:
 * it arrives as data, and ResolveConflict then tells the library which side to keep.
 * NoOpBlobStoreApi answers the same calls without a library and keeps nothing.
 */
#include "platform/corvane/BlobStoreApi.h"

#include "base/Base64.h"
#include "base/Errors.h"
#include "base/Hex.h"
#include "base/Text.h"
#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/Deferred.h"

namespace Corvane::Games
{

namespace
{

constexpr size_t TEST_LOG_PAYLOAD_LEN = 100; // letters of a blob

// The full length is logged with a shortened text: 250 letters give "(250)" and the first 100 of
// them. A missing text and an empty one look alike here.
void LogBase64String(const std::string& tag, const std::optional<std::string>& text)
{
    if (!text || text->empty())
        CvLog::Log("\n " + tag + "   : ");
    else
        CvLog::Log("\n " + tag + ": (" + std::to_string(text->size()) + ") " + text->substr(0, TEST_LOG_PAYLOAD_LEN));
}

// The bytes 0x0A and 0xFF become "0A-FF". The dash is left out only while the text is still empty,
// which is before the first byte.
std::string BytesAsString(const std::optional<Bytes>& bytes)
{
    if (!bytes)
        return "null";
    std::string text;
    for (const uint8_t byte : *bytes)
        (text += text.empty() ? "" : "-") += base::ToHex({&byte, 1});
    return base::ToUpperAscii(text);
}

void LogDecoded(const std::string& tag, const std::optional<BlobContainer>& container)
{
    if (!container)
        return CvLog::Log(tag + " slotInfo null");
    // The length logged below counts letters of this text, not bytes: 4 bytes give 8 digits and 3
    // dashes, so 11. A container without a blob shows as "null".
    const std::string text = BytesAsString(container->Blob);
    CvLog::Log("\n " + tag + ":: timestamp: " + container->ServerSyncTimestamp.value_or("") + ", (" +
               std::to_string(text.size()) + ") " + text.substr(0, TEST_LOG_PAYLOAD_LEN));
}

// Tells two kinds of absence apart: a null object gives no container at all, while an object
// without base64String gives a container whose Blob is empty of a value. Callers rely on the first
// to see that nothing was sent.
std::optional<BlobContainer> ParseBlobContainer(const Android::Value& value, const std::string& tag)
{
    const auto object = value.As<Android::ObjectPtr>();
    const std::optional<std::string> text = object ? object->Get("base64String").Text() : std::nullopt;
    LogBase64String(tag, text);
    if (!object)
        return std::nullopt;
    BlobContainer container{std::nullopt, object->Get("serverSyncTimestamp").Text()};
    if (text)
        container.Blob = base::FromBase64(*text);
    return container;
}

// A null object means that there is no conflict. Either side can be missing by itself, since each
// is parsed on its own.
std::optional<Conflict> ParseConflict(const Android::Value& value)
{
    const auto object = value.As<Android::ObjectPtr>();
    if (!object)
        return std::nullopt;
    Conflict conflict{ParseBlobContainer(object->Get("local"), "local_data"),
                      ParseBlobContainer(object->Get("remote"), "remote_data")};
    LogDecoded("Local", conflict.Local);
    LogDecoded("Remote", conflict.Remote);
    return conflict;
}

ReadPlayerBlobResult ToReadBlob(const Android::Value& data)
{
    const Android::ObjectPtr answer = data.ToObject();
    auto conflict = ParseConflict(answer->Get("conflict"));
    auto container = ParseBlobContainer(answer->Get("blobContainer"), "blob_container");
    // The conflict wins when both are present. Both were parsed above all the same, so the log
    // shows the two of them.
    if (conflict)
        return {.BlobContainer = {}, .Conflict = std::move(conflict)};
    // An answer with neither part must not pass for a read blob. The exception goes up to
    // AndroidResultCallback::Invoke, which completes the result with an internal error.
    if (!container)
        throw base::Error("Failed to parse ReadslotResult");
    return {.BlobContainer = std::move(container), .Conflict = {}};
}

// One template serves writing and deleting, because both results hold just an optional conflict.
// An answer whose conflict is null gives a result without one, which stands for success.
template <typename Result>
Result ToChange(const Android::Value& data)
{
    return {ParseConflict(data.ToObject()->Get("conflict"))};
}

std::vector<std::string> ToBlobNames(const Android::Value& data)
{
    std::vector<std::string> names;
    // A null list gives no names. A Java list cannot be iterated from here, so it is read by size
    // and index, with one call over the bridge for each name.
    if (const auto list = data.As<Android::ObjectPtr>())
        for (int32_t index = 0, count = list->Call("size").As<int32_t>(); index < count; ++index)
            names.push_back(list->Call("get", index).As<std::string>());
    std::string line = "slotIds: ";
    for (const std::string& name : names)
        line += name + ", ";
    CvLog::Log(line);
    return names;
}

using AndroidGetBlobsCallback = AndroidResultCallback<std::vector<std::string>, &ToBlobNames>;
using AndroidWriteBlobCallback = AndroidResultCallback<WritePlayerBlobResult, &ToChange<WritePlayerBlobResult>>;
using AndroidReadBlobCallback = AndroidResultCallback<ReadPlayerBlobResult, &ToReadBlob>;
using AndroidDeleteBlobCallback = AndroidResultCallback<DeletePlayerBlobResult, &ToChange<DeletePlayerBlobResult>>;
using AndroidResolveConflictCallback = AndroidResultCallback<void>;

} // namespace

PendingPtr<std::vector<std::string>> AndroidBlobStore::GetPlayerBlobs()
{
    CvLog::Log("GetBlobs:");
    return Ask<AndroidGetBlobsCallback>(*cvgSdk, "getBlobs");
}

PendingPtr<WritePlayerBlobResult> AndroidBlobStore::WritePlayerBlob(const std::string& name, const BlobContainer& blob)
{
    CvLog::Log("WriteBlob name: " + name);
    // A missing blob is still sent, as a default Value in place of the text. A blob that is
    // present but has no bytes goes the other way and is sent as an empty text. The container's
    // timestamp is not passed on in either case.
    if (!blob.Blob)
        return Ask<AndroidWriteBlobCallback>(*cvgSdk, "writeBlob", name, Android::Value());
    const std::string text = base::ToBase64(*blob.Blob);
    CvLog::Log("  base64String :" + text);
    return Ask<AndroidWriteBlobCallback>(*cvgSdk, "writeBlob", name, text);
}

PendingPtr<ReadPlayerBlobResult> AndroidBlobStore::ReadPlayerBlob(const std::string& name)
{
    CvLog::Log("ReadBlob name: " + name);
    return Ask<AndroidReadBlobCallback>(*cvgSdk, "readBlob", name);
}

PendingPtr<DeletePlayerBlobResult> AndroidBlobStore::DeletePlayerBlob(const std::string& name)
{
    CvLog::Log("DeleteBlob name: " + name);
    return Ask<AndroidDeleteBlobCallback>(*cvgSdk, "deleteBlob", name);
}

PendingPtr<> AndroidBlobStore::ResolveConflict(const std::string& name, ConflictResolution resolution)
{
    // These words are for the log only; the library gets the number of the enumerator, 0 for
    // KeepLocal and 1 for KeepRemote.
    const char* choice = resolution == ConflictResolution::KeepLocal ? "KeepLocal" : "KeepRemote";
    CvLog::Log("ResolveConflict name: " + name + ", resolution: " + choice);
    return Ask<AndroidResolveConflictCallback>(*cvgSdk, "resolveConflict", name, static_cast<int32_t>(resolution));
}

PendingPtr<std::vector<std::string>> NoOpBlobStoreApi::GetPlayerBlobs()
{
    return DeferredData(std::vector<std::string>());
}

PendingPtr<WritePlayerBlobResult> NoOpBlobStoreApi::WritePlayerBlob(const std::string&, const BlobContainer&)
{
    return DeferredData(WritePlayerBlobResult());
}

PendingPtr<ReadPlayerBlobResult> NoOpBlobStoreApi::ReadPlayerBlob(const std::string&)
{
    // A container with no bytes rather than no container, so that callers still find one of the
    // two parts filled.
    return DeferredData(ReadPlayerBlobResult{.BlobContainer = BlobContainer{Bytes()}, .Conflict = {}});
}

PendingPtr<DeletePlayerBlobResult> NoOpBlobStoreApi::DeletePlayerBlob(const std::string&)
{
    return DeferredData(DeletePlayerBlobResult());
}

PendingPtr<> NoOpBlobStoreApi::ResolveConflict(const std::string&, ConflictResolution)
{
    return Deferred<void>([] { return CorvaneResult<>(); });
}

} // namespace Corvane::Games
