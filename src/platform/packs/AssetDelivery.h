#pragma once

#include "base/Enum.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

/// How far a pack of the store has come.
enum class PackStatus : int32_t
{
    Unknown,
    Pending,
    Downloading,
    Transferring,
    Completed,
    Failed,
    Canceled,
    WaitingForWifi,
    NotInstalled,
};
ENUM_NAMES(PackStatus, Unknown, Pending, Downloading, Transferring, Completed, Failed, Canceled, WaitingForWifi,
           NotInstalled)

enum class PackError : int32_t
{
    None = 0,
    AppUnavailable = -1,
    PackUnavailable = -2,
    InvalidRequest = -3,
    DownloadNotFound = -4,
    ApiNotAvailable = -5,
    NetworkError = -6,
    AccessDenied = -7,
    InsufficientStorage = -10,
    InternalError = -100,
};
ENUM_NAMES(PackError, None, AppUnavailable, PackUnavailable, InvalidRequest, DownloadNotFound, ApiNotAvailable,
           NetworkError, AccessDenied, InsufficientStorage, InternalError)

struct PackState
{
    std::string name;
    PackStatus status = PackStatus::Unknown;
    PackError error = PackError::None;
};

/// Fetches the large parts of the game that the store keeps apart. Its answers are asked for in every frame.
class AssetDelivery
{
public:
    using Names = std::vector<std::string>;

    struct States
    {
        bool isDone = false;
        std::vector<PackState> packs;
    };
    struct MobileData
    {
        bool isDone = false;
        bool isAllowed = false;
    };
    struct Download
    {
        bool isDone = false;
        float progress = 0.0f; // 0 to 1
        Names downloaded;
    };

    virtual ~AssetDelivery() = default;
    virtual std::shared_ptr<const States> QueryStates(const Names& packs) = 0;
    /// Asks the player whether it may cost them something.
    virtual std::shared_ptr<const MobileData> RequestMobileData() = 0;
    virtual std::shared_ptr<const Download> Start(const Names& packs) = 0;

    /// None on a desktop, where all lies beside the program.
    static AssetDelivery* Current() { return s_current; }
    static void Use(AssetDelivery* deliveryOrNone) { s_current = deliveryOrNone; }

private:
    static inline AssetDelivery* s_current = nullptr;
};
