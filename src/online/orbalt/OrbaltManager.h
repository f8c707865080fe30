#pragma once

#include "core/config/SystemLanguageHeaderMappings.h"
#include "core/device/NetworkState.h"
#include "engine/objects/Component.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/WWWRequestManager.h"

#include <limits>
#include <map>

namespace Brenzo::Orbalt
{

class ForceUpgradeHandler;
class ServiceVersionConfig;

/// The connection to the backend. It shakes hands by itself whenever the device is online; until then every request
/// fails at once.
class OrbaltManager : public engine::Component,
                      public IRequestManager,
                      public IRequestErrorHandler,
                      public IOnlineServiceManager
{
    ENGINE_TYPE(OrbaltManager, engine::Component)

public:
    bool IsReady() const override { return m_isReady; }
    float RequestTimeout() const override { return m_requestTimeout; }
    void SetRequestTimeout(float seconds) override { m_requestTimeout = seconds; }
    void SendRequest(const RequestPtr& request) override;
    void UpdateRequests() override {} // happens every frame anyway
    void SetLanguageAcceptHeader(std::string_view header) override;
    void SetLanguageAcceptHeader(Core::SystemLanguage language);

    void HandleErrors(const Request& request) override;
    void AddErrorHandler(Error error, HandleRequestError handler) override;
    void AddErrorHandler(int httpStatusCode, HandleRequestError handler) override;
    void RemoveErrorHandler(Error error, const HandleRequestError& handler) override;
    void RemoveErrorHandler(int httpStatusCode, const HandleRequestError& handler) override;

    void AddService(std::shared_ptr<OnlineService> service) override;

    /// With the settings of the game's configuration, else its own.
    void Connect();
    void Connect(ConnectionConfig* config);
    /// Every second call lets it connect by itself again.
    void ForceDisconnect();
    std::string GetServerURL() const;
    /// Without one it never connects.
    bool HasAddress() const;
    /// Ends requests on their way that belong to the player who leaves.
    void RefuseRequestsOfUsers();

    engine::Event<OrbaltManager&, bool> ReadyStateChanged;
    engine::Event<OrbaltManager&> Initialised;

protected:
    const std::vector<std::shared_ptr<OnlineService>>& Services() const override { return m_services; }
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Initialise();
    void CreateRequestManager();
    ConnectionConfig* NextConfig() const;
    Core::Storage::HmacSha1 GetHasher() const;
    void SetReady(bool isReady);
    bool IsShakingHands() const { return m_handshakeRequest && !m_handshakeRequest->IsComplete(); }
    void ShakeHands();
    void OnHandshakeComplete(const Request& request);

    engine::Ref<ConnectionConfig> m_connectionConfig;
    NetworkLogLevel m_logLevel = NetworkLogLevel::Off;
    float m_reconnectRetryWait = 10.0f; // seconds after a handshake that failed
    float m_requestTimeout = 15.0f;     // seconds
    bool m_connectAutomatically = true;
    engine::Ref<ForceUpgradeHandler> m_upgradeHandler;
    engine::Ref<ServiceVersionConfig> m_servicesUsed; // none: the default ones

    std::shared_ptr<WWWRequestManager> m_requestManager;
    std::vector<std::shared_ptr<OnlineService>> m_services;
    std::map<Error, std::vector<HandleRequestError>> m_errorHandlers;
    std::map<int64_t, std::vector<HandleRequestError>> m_httpErrorHandlers;
    bool m_isReady = false;
    Core::NetworkState::Status m_networkReachability = Core::NetworkState::Status::Offline; // in the last frame
    float m_nextReConnectTime = std::numeric_limits<float>::lowest();                       // real time
    RequestPtr m_handshakeRequest;
    std::string m_languageAcceptHeader;
};

} // namespace Brenzo::Orbalt
