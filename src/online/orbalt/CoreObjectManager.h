#pragma once

#include "engine/objects/Ref.h"

namespace Brenzo::Orbalt
{

class IOnlineServiceManager;
class IRequestManager;
class WWWDownloader;

/// The way to the backend for those that nobody hands it to. Empty before the backend's manager is there.
struct CoreObjectManager
{
    static inline engine::Ref<IRequestManager> ServerConnection;
    static inline engine::Ref<IOnlineServiceManager> ServiceManager;
    static inline engine::Ref<WWWDownloader> Downloader;
};

} // namespace Brenzo::Orbalt
