#pragma once

#include "online/orbalt/services/AWSServicesService.h"
#include "online/orbalt/services/PlayerService.h"

#include <functional>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// A place in the file storage.
struct BlobDescription
{
    /// None without both members.
    static std::optional<BlobDescription> CreateFromDataTree(const Core::JsonMap& record);
    std::string ToString() const;

    std::string Path;
    int32_t ID = 0;
};

/// Places where a player keeps files. Nothing is sent, and none returned, while nobody is signed in.
class BlobService final : public PlayerService
{
public:
    static constexpr ServiceName Name{"Blob", "1.0"};

    using Blob = std::optional<BlobDescription>;
    using Blobs = std::optional<std::vector<BlobDescription>>; // none when the request failed

    OrbaltOperation<Blob> GetNewBlob(const std::string& type, const AWSServicesService::CognitoAuthDetails& details,
                                     std::function<void(const Blob&)> callback = {});
    /// Of all types when it is empty.
    OrbaltOperation<Blobs> GetBlobs(const std::string& type, std::function<void(const Blobs&)> callback = {});
    OrbaltOperation<bool> DeleteBlobs(const std::string& type, const std::optional<std::vector<int32_t>>& ids,
                                      const std::optional<std::vector<int32_t>>& idsToKeep,
                                      std::function<void(const bool&)> callback = {});

private:
    template <typename Result>
    OrbaltOperation<Result> Send(const std::string& path, Core::JsonMap arguments, Result (*read)(const Request&),
                                 std::function<void(const Result&)> callback);
};

} // namespace Brenzo::Orbalt::Services
