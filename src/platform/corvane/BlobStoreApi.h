/*
 * Declares the store for a player's blobs, the types its answers are made of, and two
 * implementations: one over the Android library and one that does nothing. Every operation returns
 * a pending result, so a caller waits for it, checks its error and then looks for a conflict in
 * the data. After a conflict, ResolveConflict is called with the same name and the side to keep.
 */
#pragma once

#include "platform/android/AndroidBridge.h"
#include "platform/corvane/CorvaneResult.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Bytes that the platform keeps for a player, under names.

namespace Corvane::Games
{

using Bytes = std::vector<uint8_t>;

struct BlobContainer
{
    // No value and an empty vector differ: AndroidBlobStore sends the first as a default Value and
    // the second as an empty text.
    std::optional<Bytes> Blob;
    // Filled from the library's answers; AndroidBlobStore does not send it back when writing.
    std::optional<std::string> ServerSyncTimestamp = std::nullopt;
};

/// The copies of this device and of the server are both newer than their common past.
struct Conflict
{
    // Either side may have no value, when the library gave null for it.
    std::optional<BlobContainer> Local;
    std::optional<BlobContainer> Remote;
};

// The numbers go to the Java library as they are, 0 and 1, so the order of the enumerators must
// not change.
enum class ConflictResolution : int32_t
{
    KeepLocal,
    KeepRemote,
};

/// One of the two.
struct ReadPlayerBlobResult
{
    std::optional<Games::BlobContainer> BlobContainer;
    std::optional<Games::Conflict> Conflict;
};

// Without a conflict it went through.
struct WritePlayerBlobResult
{
    std::optional<Games::Conflict> Conflict;
};
struct DeletePlayerBlobResult
{
    std::optional<Games::Conflict> Conflict;
};

class IBlobStoreApi
{
public:
    virtual ~IBlobStoreApi() = default;
    virtual PendingPtr<std::vector<std::string>> GetPlayerBlobs() = 0;
    virtual PendingPtr<WritePlayerBlobResult> WritePlayerBlob(const std::string& name, const BlobContainer& blob) = 0;
    virtual PendingPtr<ReadPlayerBlobResult> ReadPlayerBlob(const std::string& name) = 0;
    virtual PendingPtr<DeletePlayerBlobResult> DeletePlayerBlob(const std::string& name) = 0;
    virtual PendingPtr<> ResolveConflict(const std::string& name, ConflictResolution resolution) = 0;
};

class AndroidBlobStore final : public IBlobStoreApi
{
public:
    explicit AndroidBlobStore(Android::ObjectPtr library) : cvgSdk(std::move(library)) {}
    PendingPtr<std::vector<std::string>> GetPlayerBlobs() override;
    PendingPtr<WritePlayerBlobResult> WritePlayerBlob(const std::string& name, const BlobContainer& blob) override;
    PendingPtr<ReadPlayerBlobResult> ReadPlayerBlob(const std::string& name) override;
    PendingPtr<DeletePlayerBlobResult> DeletePlayerBlob(const std::string& name) override;
    PendingPtr<> ResolveConflict(const std::string& name, ConflictResolution resolution) override;

private:
    // Shared with the SDK and the other APIs; every method dereferences it, so it must not be
    // null.
    Android::ObjectPtr cvgSdk;
};

class NoOpBlobStoreApi final : public IBlobStoreApi
{
public:
    PendingPtr<std::vector<std::string>> GetPlayerBlobs() override;
    PendingPtr<WritePlayerBlobResult> WritePlayerBlob(const std::string& name, const BlobContainer& blob) override;
    PendingPtr<ReadPlayerBlobResult> ReadPlayerBlob(const std::string& name) override;
    PendingPtr<DeletePlayerBlobResult> DeletePlayerBlob(const std::string& name) override;
    PendingPtr<> ResolveConflict(const std::string& name, ConflictResolution resolution) override;
};

} // namespace Corvane::Games
