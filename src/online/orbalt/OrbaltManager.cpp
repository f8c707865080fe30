#include "online/orbalt/OrbaltManager.h"

#include "core/config/ConfigManager.h"
#include "core/log/Log2.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/ForceUpgradeHandler.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/SecretMask.h"
#include "online/orbalt/ServiceFactory.h"
#include "online/orbalt/WWWDownloader.h"

#include <algorithm>

namespace Brenzo::Orbalt
{

namespace
{

constexpr const char* MissingText = "APP MUST SET";

float Now()
{
    return static_cast<float>(engine::Time::Real());
}

template <typename Key>
void CallHandlers(const std::map<Key, std::vector<HandleRequestError>>& table, Key key, const Request& request)
{
    const auto handlers = table.find(key);
    if (handlers == table.end())
        return;
    // One may add another to the same list, which is then called, too.
    for (size_t i = 0; i < handlers->second.size(); ++i)
    {
        const HandleRequestError handler = handlers->second[i];
        (*handler)(request);
    }
}

template <typename Key>
void RemoveHandler(std::map<Key, std::vector<HandleRequestError>>& table, Key key, const HandleRequestError& handler)
{
    const auto handlers = table.find(key);
    if (handlers == table.end())
        return;
    if (const auto found = std::ranges::find(handlers->second, handler); found != handlers->second.end())
        handlers->second.erase(found);
}

} // namespace

void OrbaltManager::Describe(engine::TypeBuilder<OrbaltManager>& type)
{
    type.Field("m_connectionConfig", &OrbaltManager::m_connectionConfig)
        .Field("m_logLevel", &OrbaltManager::m_logLevel)
        .Field("m_reconnectRetryWait", &OrbaltManager::m_reconnectRetryWait)
        .Field("m_requestTimeout", &OrbaltManager::m_requestTimeout)
        .Field("m_connectAutomatically", &OrbaltManager::m_connectAutomatically)
        .Field("m_upgradeHandler", &OrbaltManager::m_upgradeHandler)
        .Field("m_servicesUsed", &OrbaltManager::m_servicesUsed);
}

void OrbaltManager::OnEnable()
{
    Initialise();
}

void OrbaltManager::Initialise()
{
    WWWDownloader* downloader = GetComponent<WWWDownloader>();
    CoreObjectManager::ServiceManager = this;
    CoreObjectManager::ServerConnection = this;
    CoreObjectManager::Downloader = downloader ? downloader : GetObject()->AddComponent<WWWDownloader>();
    CreateRequestManager();

    for (const ServiceVersion& wanted :
         m_servicesUsed ? m_servicesUsed->SelectedServices : ServiceVersionConfig::DefaultConfig())
        if (const auto service = ServiceFactory::Instance().ConstructService(wanted.Service, wanted.Version))
            m_services.push_back(service);
        else
            engine::Log::Error("The game has no backend service " + wanted.Service + ' ' + wanted.Version);

    if (!m_upgradeHandler)
    {
        m_upgradeHandler = GetObject()->AddComponent<ForceUpgradeHandler>();
        m_upgradeHandler->SetTitle(MissingText);
        m_upgradeHandler->SetBody(MissingText);
        m_upgradeHandler->SetButton(MissingText);
    }
    AddErrorHandler(Error::OldAppVersion, MakeErrorHandler([handler = m_upgradeHandler](const Request& request) {
                        handler->HandleUpgradeError(request);
                    }));

    Initialised.Raise(*this);
    for (size_t i = 0; i < m_services.size(); ++i) // one may bring another
        m_services[i]->Start(*this, *this);
}

void OrbaltManager::CreateRequestManager()
{
    const std::shared_ptr<WWWRequestManager> before =
        std::exchange(m_requestManager, std::make_shared<WWWRequestManager>(m_connectionConfig, GetHasher(), *this));
    m_requestManager->SetRequestTimeout(m_requestTimeout);
    if (!m_languageAcceptHeader.empty())
        m_requestManager->SetLanguageAcceptHeader(m_languageAcceptHeader);
    if (before)
        before->RefuseAll();
}

Core::Storage::HmacSha1 OrbaltManager::GetHasher() const
{
    return Core::Storage::HmacSha1(m_connectionConfig ? SecretMask::Reveal(m_connectionConfig->AppSecretBytes.Bytes)
                                                      : std::string());
}

void OrbaltManager::OnUpdate()
{
    using enum Core::NetworkState::Status;
    const Core::NetworkState::Status state = Core::NetworkState::CurrentState();
    if (m_networkReachability != Offline && state == Offline)
        SetReady(false);
    m_networkReachability = state;
    if (m_connectAutomatically && state == Online && !m_isReady && !IsShakingHands() && Now() > m_nextReConnectTime)
        Connect();
    // One that hears of a reply may have another manager made.
    const std::shared_ptr<WWWRequestManager> manager = m_requestManager;
    manager->LogLevel = m_logLevel;
    manager->SetRequestTimeout(m_requestTimeout);
    manager->UpdateRequests();
}

void OrbaltManager::Connect()
{
    Connect(NextConfig());
}

ConnectionConfig* OrbaltManager::NextConfig() const
{
    ConnectionConfig* config = Core::ConfigManager::Instance().GetConfig<ConnectionConfig>();
    return config ? config : m_connectionConfig.get();
}

bool OrbaltManager::HasAddress() const
{
    const ConnectionConfig* config = NextConfig();
    return config && !config->ServerURL.empty();
}

void OrbaltManager::Connect(ConnectionConfig* config)
{
    if (!config)
    {
        Log2::Log(LogLevel::Error, Log2::Online, "Attempting to connect with ConnectionConfig of null");
        return;
    }
    Log2::Log(LogLevel::Info, Log2::Online, "Connecting with ConnectionConfig:{0}", config->Name());
    if (m_isReady)
        return;
    m_connectAutomatically = true;
    if (m_connectionConfig != config || !m_requestManager)
    {
        m_connectionConfig = config;
        CreateRequestManager();
    }
    ShakeHands();
}

void OrbaltManager::ShakeHands()
{
    if (m_isReady || IsShakingHands())
        return;
    const auto request = std::make_shared<Request>("/handshake");
    request->RequiresSession = false;
    request->RetryTimer = -1.0f;
    request->SetCompleteCallback([this](const Request& ended) { OnHandshakeComplete(ended); });
    m_handshakeRequest = request;
    m_requestManager->SendRequest(request);
}

void OrbaltManager::OnHandshakeComplete(const Request& request)
{
    m_handshakeRequest = nullptr;
    const Core::JsonMap* reply = request.SuccessfulData();
    const std::string* address = reply ? Helpers::TryGetTypedValue<std::string>(*reply, "address") : nullptr;
    if (!address)
    {
        m_nextReConnectTime = Now() + m_reconnectRetryWait;
        return;
    }
    SetReady(true);
    m_connectionConfig->MoveTo(*address);
}

void OrbaltManager::ForceDisconnect()
{
    m_networkReachability = Core::NetworkState::Status::Offline;
    SetReady(false);
    m_connectAutomatically = !m_connectAutomatically;
}

void OrbaltManager::SetReady(bool isReady)
{
    if (std::exchange(m_isReady, isReady) != isReady)
        ReadyStateChanged.Raise(*this, isReady);
}

void OrbaltManager::SendRequest(const RequestPtr& request)
{
    if (m_isReady)
        m_requestManager->SendRequest(request);
    else
        WWWRequestManager::Refuse(*request, "SERVER NOT READY!");
}

void OrbaltManager::RefuseRequestsOfUsers()
{
    if (m_requestManager)
        m_requestManager->RefuseThoseOfUsers();
}

std::string OrbaltManager::GetServerURL() const
{
    return m_connectionConfig ? m_connectionConfig->ServerURL : std::string();
}

void OrbaltManager::SetLanguageAcceptHeader(std::string_view header)
{
    m_languageAcceptHeader = header;
    if (m_requestManager)
        m_requestManager->SetLanguageAcceptHeader(header);
}

void OrbaltManager::SetLanguageAcceptHeader(Core::SystemLanguage language)
{
    SetLanguageAcceptHeader(Core::SystemLanguageHeaderMappings::GetHeaderStringFromSystemLanguage(language));
}

void OrbaltManager::HandleErrors(const Request& request)
{
    if (!request.Status)
        return;
    CallHandlers(m_errorHandlers, request.Status->OrbaltError, request);
    CallHandlers(m_httpErrorHandlers, request.Status->HttpStatusCode, request);
}

void OrbaltManager::AddErrorHandler(Error error, HandleRequestError handler)
{
    m_errorHandlers[error].push_back(std::move(handler));
}

void OrbaltManager::AddErrorHandler(int httpStatusCode, HandleRequestError handler)
{
    m_httpErrorHandlers[httpStatusCode].push_back(std::move(handler));
}

void OrbaltManager::RemoveErrorHandler(Error error, const HandleRequestError& handler)
{
    RemoveHandler(m_errorHandlers, error, handler);
}

void OrbaltManager::RemoveErrorHandler(int httpStatusCode, const HandleRequestError& handler)
{
    RemoveHandler(m_httpErrorHandlers, int64_t{httpStatusCode}, handler);
}

void OrbaltManager::AddService(std::shared_ptr<OnlineService> service)
{
    const bool othersAreThere = !m_services.empty();
    m_services.push_back(service);
    if (othersAreThere)
        service->Start(*this, *this);
}

} // namespace Brenzo::Orbalt
