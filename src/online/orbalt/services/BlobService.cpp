/*
 * Asks the backend for a new storage place, lists the existing ones and deletes them, on behalf of
 * the signed-in user. The public calls build their arguments and pick a reader function; Send
 * makes the request, and when it ends the reader turns the reply into the result for the operation
 * and then the callback. Blob results are optional, so a caller can tell a reply that couldn't be
 * read from an empty list.
 */
#include "online/orbalt/services/BlobService.h"

#include "base/Format.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

namespace
{

BlobService::Blob ReadNewBlob(const Request& request)
{
    const Core::JsonMap* reply = request.SuccessfulData();
    return reply ? BlobDescription::CreateFromDataTree(*reply) : std::nullopt;
}

BlobService::Blobs ReadBlobs(const Request& request)
{
    const Core::JsonMap* reply = request.SuccessfulData();
    const auto* list = reply ? Helpers::TryGetTypedValue<Core::JsonList>(*reply, "blobs") : nullptr;
    // A reply with an empty "blobs" list gives an engaged, empty vector; a failed request or a
    // missing list gives none.
    if (!list)
        return std::nullopt;
    std::vector<BlobDescription> blobs;
    // Elements that are no objects, or lack a path or an id, are skipped, so the result can be
    // shorter than the list in the reply.
    for (const Core::JsonValue& element : *list)
        if (const auto* record = element.As<Core::JsonMap>())
            if (const auto blob = BlobDescription::CreateFromDataTree(*record))
                blobs.push_back(*blob);
    return blobs;
}

bool ReadSuccess(const Request& request)
{
    return request.IsSuccessful();
}

} // namespace

std::optional<BlobDescription> BlobDescription::CreateFromDataTree(const Core::JsonMap& record)
{
    const auto* path = Helpers::TryGetTypedValue<std::string>(record, "path");
    const auto id = Helpers::TryGetTypedValue<int32_t>(record, "id");
    return path && id ? std::optional(BlobDescription{*path, *id}) : std::nullopt;
}

std::string BlobDescription::ToString() const
{
    return base::Format("[BlobDescription: Path={0}, ID={1}]", Path, ID);
}

template <typename Result>
OrbaltOperation<Result> BlobService::Send(const std::string& path, Core::JsonMap arguments,
                                          Result (*read)(const Request&), std::function<void(const Result&)> callback)
{
    // With nobody signed in the callback is dropped uncalled, so callers must be ready for a null
    // operation.
    if (!m_userService || !m_userService->IsCurrentUserAuthenticated())
        return nullptr;
    const auto request = std::make_shared<Request>(path, m_userService->CurrentUser());
    request->RequestData = std::move(arguments);
    const auto operation = std::make_shared<AsyncOrbaltOperation<Result>>(request);
    request->SetCompleteCallback([=](const Request& ended) {
        const Result result = read(ended);
        // The operation completes first, so a callback that looks at it finds it finished.
        operation->Complete(result);
        if (callback)
            callback(result);
    });
    m_requestManager->SendRequest(request);
    return operation;
}

OrbaltOperation<BlobService::Blob> BlobService::GetNewBlob(const std::string& type,
                                                           const AWSServicesService::CognitoAuthDetails& details,
                                                           std::function<void(const Blob&)> callback)
{
    return Send("/blob/get_new", {{"type", type}, {"aws_identity", details.IdentityID}}, ReadNewBlob,
                std::move(callback));
}

OrbaltOperation<BlobService::Blobs> BlobService::GetBlobs(const std::string& type,
                                                          std::function<void(const Blobs&)> callback)
{
    Core::JsonMap arguments;
    if (!type.empty())
        arguments.Set("type", type);
    return Send("/blob/get", std::move(arguments), ReadBlobs, std::move(callback));
}

OrbaltOperation<bool> BlobService::DeleteBlobs(const std::string& type, const std::optional<std::vector<int32_t>>& ids,
                                               const std::optional<std::vector<int32_t>>& idsToKeep,
                                               std::function<void(const bool&)> callback)
{
    Core::JsonMap arguments{{"type", type}};
    // None leaves the key out, while an empty vector is still sent as an empty list, so the two
    // make different requests. The type is sent even when it is empty, unlike in GetBlobs.
    if (ids)
        arguments.Set("ids", *ids);
    if (idsToKeep)
        arguments.Set("excluded_ids", *idsToKeep);
    return Send("/blob/delete", std::move(arguments), ReadSuccess, std::move(callback));
}

} // namespace Brenzo::Orbalt::Services
