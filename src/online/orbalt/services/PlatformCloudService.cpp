#include "online/orbalt/services/PlatformCloudService.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "core/json/ReadJson.h"
#include "core/log/Log2.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/IOnlineServiceManager.h"
#include "online/orbalt/services/PrivateUserStateService.h"
#include "online/orbalt/services/UserService.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;

namespace
{

void LogPlatform(LogLevel level, const std::string& text)
{
    Log2::Log(level, Log2::Platform, text);
}

} // namespace

void PlatformCloudService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    PlayerService::Start(requestManager, serviceManager);
    m_privateUserStateService = serviceManager.GetService<PrivateUserStateService>();
    RegisterForNotifications();
}

void PlatformCloudService::WriteToCloud()
{
    WriteToCloud(m_privateUserStateService->LocalDataKey(), m_privateUserStateService->LocalData());
}

void PlatformCloudService::WriteToCloud(const std::string& key, const JsonMap& data)
{
    WriteToCloud(FinalJsonStringForData(key, data));
}

void PlatformCloudService::WriteAuthToCloud()
{
    WriteToCloud(FinalJsonStringForData("Key", std::nullopt));
}

void PlatformCloudService::ResolveWithCloud()
{
    if (m_cloudProfile)
        WriteToCloud(FinalJsonStringForData(m_cloudProfile->Key, m_cloudProfile->Data));
}

JsonList PlatformCloudService::AuthRecords() const
{
    JsonList records;
    const UserPtr user = m_userService ? m_userService->CurrentUser() : nullptr;
    if (user)
        for (const UserAuthService& service : user->AllAuthServices())
            records.push_back(JsonMap{{"type", service.Type},
                                      {"id", service.ID},
                                      {"token", service.Token},
                                      {"isprimary", &service == user->PrimaryAuthService() ? 1 : 0}});
    return records;
}

std::string PlatformCloudService::FinalJsonStringForData(const std::string& key,
                                                         const std::optional<JsonMap>& data) const
{
    JsonMap record{{"key", key}, {"version", Version}, {"data", data ? JsonValue(*data) : JsonValue()}};
    if (m_userService && m_userService->CurrentUser())
        record.Set("pid", m_userService->CurrentUser()->OrbaltID);
    record.Set("auth", AuthRecords());
    return Core::Json::Serialize(record);
}

void PlatformCloudService::OnCloudDataChanged(const std::string& key, const std::string& json)
{
    LogPlatform(LogLevel::Info, "Cloud data changed: " + key);
    if (key != ProfileKey)
        return LogPlatform(LogLevel::Info, "Another record than the profile changed");
    if (json.empty())
        return LogPlatform(LogLevel::Warning, "The cloud profile is empty");
    const JsonValue value = Core::ReadJson(json);
    const auto* record = value.As<JsonMap>();
    if (!record)
        return LogPlatform(LogLevel::Info, "The cloud profile is no object");

    const auto* saveKey = Helpers::TryGetTypedValue<std::string>(*record, "key");
    const auto version = Helpers::TryGetTypedValue<int32_t>(*record, "version");
    const auto orbaltId = Helpers::TryGetTypedValue<int64_t>(*record, "pid");
    const auto* data = Helpers::TryGetTypedValue<JsonMap>(*record, "data");
    if (!saveKey || !version || !orbaltId)
        LogPlatform(LogLevel::Info, "The user data of the cloud profile cannot be read");
    else if (*orbaltId != -1)
        m_cloudProfile =
            std::make_shared<CloudProfile>(CloudProfile{*saveKey, *version, static_cast<int32_t>(*orbaltId),
                                                        data ? std::optional(*data) : std::nullopt, std::nullopt});

    const auto* auth = Helpers::TryGetTypedValue<JsonList>(*record, "auth");
    if (auth && m_cloudProfile)
        m_cloudProfile->AuthData = *auth;
    else
        LogPlatform(LogLevel::Info, "The cloud profile does not tell how to sign in");
    OnCloudDataChangedEvent.Raise(m_cloudProfile);
}

UserPtr PlatformCloudService::GetUserFromCloudProfile() const
{
    if (!m_cloudProfile || !m_cloudProfile->AuthData)
    {
        LogPlatform(LogLevel::Info, "There is no cloud profile to sign in with");
        return nullptr;
    }
    LogPlatform(LogLevel::Info, UserDataDictionaryToString(m_cloudProfile->Data.value_or(JsonMap())));
    std::vector<UserAuthService> services;
    size_t primary = 0;
    for (const JsonValue& element : *m_cloudProfile->AuthData)
    {
        const auto* record = element.As<JsonMap>();
        const JsonValue* type = record ? record->Find("type") : nullptr;
        const JsonValue* id = record ? record->Find("id") : nullptr;
        const JsonValue* token = record ? record->Find("token") : nullptr;
        const JsonValue* isPrimary = record ? record->Find("isprimary") : nullptr;
        LogPlatform(LogLevel::Info,
                    base::Format("Sign-in with type: {0}, id: {1}, token: {2}, primary: {3}", type != nullptr,
                                 id != nullptr, token != nullptr, isPrimary != nullptr));
        if (!type || !id || !token)
            continue;
        if (isPrimary && isPrimary->ToString() == "1")
            primary = services.size();
        services.push_back({type->ToString(), id->ToString(), token->ToString()});
    }
    if (services.empty())
    {
        LogPlatform(LogLevel::Warning, "The cloud profile has no usable way to sign in");
        return nullptr;
    }
    const auto user = std::make_shared<User>(services[primary].Type, services[primary].ID, services[primary].Token);
    for (size_t i = 0; i < services.size(); ++i)
        if (i != primary)
            user->AddAuthService(services[i]);
    LogPlatform(LogLevel::Info, "The cloud profile has a user of type " + services[primary].Type);
    return user;
}

std::string PlatformCloudService::UserDataDictionaryToString(const JsonMap& data)
{
    std::string text;
    for (const auto& [key, value] : data)
        text += base::Format("{0}={1}\n", key, value.ToString());
    return text;
}

} // namespace Brenzo::Orbalt::Services
