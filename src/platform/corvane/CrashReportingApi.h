#pragma once

#include "base/OrderedMap.h"
#include "platform/android/AndroidBridge.h"
#include "platform/corvane/SharedEvent.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace Corvane::Games
{

class ICrashReportingApi
{
public:
    virtual ~ICrashReportingApi() = default;
    /// What the player did last, in the next report.
    virtual void LeaveBreadcrumb(const std::string& text) = 0;
    /// An error that the game has dealt with.
    virtual void LogHandledException(const std::string& exception) = 0;
    virtual void AddAttribute(const std::string& key, const std::string& value) = 0;
};

/// Goes with every report; a missing value is none.
using CrashAttributes = base::OrderedMap<std::string, std::optional<std::string>>;

struct AttributeKeys
{
    static constexpr const char* NativeSdkVersion = "corvane.native_sdk_version";
    static constexpr const char* PlayerID = "corvane.player.id";
    static constexpr const char* ApplicationForeground = "corvane.application.foreground";
    static constexpr const char* ApplicationVersion = "corvane.application.version";
    static constexpr const char* ApplicationBuildVersion = "corvane.application.build_version";
    static constexpr const char* ApplicationId = "corvane.application.id";
    static constexpr const char* DeviceModel = "corvane.device.model";
    static constexpr const char* DeviceOSVersion = "corvane.device.os_version";
};

/// What writes the reports and sends them. Only a phone's build has one.
class CrashReportClient
{
public:
    struct Settings
    {
        std::string submissionAddress;
        std::string storeFolder; // for what cannot be sent at once; made when missing
        bool keepsBreadcrumbs = true;
    };

    virtual ~CrashReportClient() = default;
    virtual void SetAttributes(const CrashAttributes& attributes) = 0; // leaves the others
    virtual void Send(const std::string& handledException) = 0;
    virtual void AddBreadcrumb(const std::string& text) = 0;
    virtual void SetSymbolicationId(const std::string& id) = 0;

    using Maker = std::function<std::unique_ptr<CrashReportClient>(const Settings&, const CrashAttributes&)>;
    static inline Maker Make;
    /// Ends in "corvane/". Without one nothing is ever sent.
    static inline std::string SubmissionBaseAddress;
};

/// Tells the client who plays what on which device.
class CrashReporter : public ICrashReportingApi
{
public:
    struct Config
    {
        std::optional<std::string> ID; // of the project
        std::optional<std::string> playerID;
        std::optional<std::string> applicationID;
        std::optional<std::string> applicationVersion;
        std::optional<std::string> applicationBuildVersion;
        std::optional<std::string> deviceModel;
        std::optional<std::string> deviceOSVersion;
        bool applicationIsInForeground = false;
    };

    void LeaveBreadcrumb(const std::string& text) override;
    void LogHandledException(const std::string& exception) override;
    void AddAttribute(const std::string& key, const std::string& value) override;

    /// Once is enough.
    virtual void Setup();
    virtual std::optional<Config> GetCrashReporterConfig();
    virtual std::string GetNativeSdkVersion() { return "unknown"; }

protected:
    void UpdateCrashReporterConfig();

    std::unique_ptr<CrashReportClient> m_client; // none before the set-up

private:
    static CrashAttributes ConfigToAttributesDictionary(const std::optional<Config>& config);
    static void LogAttributes(const CrashAttributes& attributes);
};

class AndroidCrashReporter final : public CrashReporter
{
public:
    explicit AndroidCrashReporter(Android::ObjectPtr library);
    ~AndroidCrashReporter() override;
    void Setup() override;
    std::optional<Config> GetCrashReporterConfig() override;
    std::string GetNativeSdkVersion() override;

private:
    void OnConfigChanged(const Config& changed);
    static Config ToCrashReporterConfig(Android::Object& config);

    Android::ObjectPtr cvgSdk;
    class AndroidConfigChangeListener;
    std::shared_ptr<AndroidConfigChangeListener> m_listener;
    std::mutex m_mutex; // the platform changes the config from its own thread
    std::optional<Config> config;
};

/// Hands all to the reporter of the SDK.
class AndroidCrashReportingApi final : public ICrashReportingApi
{
public:
    explicit AndroidCrashReportingApi(CrashReporter& reporter) : m_reporter(reporter) {}
    void LeaveBreadcrumb(const std::string& text) override { m_reporter.LeaveBreadcrumb(text); }
    void LogHandledException(const std::string& exception) override { m_reporter.LogHandledException(exception); }
    void AddAttribute(const std::string& key, const std::string& value) override
    {
        m_reporter.AddAttribute(key, value);
    }

private:
    CrashReporter& m_reporter;
};

class NoOpCrashReportingApi final : public ICrashReportingApi
{
public:
    void LeaveBreadcrumb(const std::string&) override {}
    void LogHandledException(const std::string&) override {}
    void AddAttribute(const std::string&, const std::string&) override {}
};

} // namespace Corvane::Games
