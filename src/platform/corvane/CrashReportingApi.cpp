/*
 * Passes breadcrumbs, handled exceptions and attributes to a crash report client, and logs them
 * whether or not there is one. Setup reads the config, turns it into attributes and makes the
 * client from them. The Android reporter takes its config from the Java library, keeps a copy
 * under a mutex and listens for changes, which come on a thread of the platform. Each change
 * replaces the copy and sends the attributes to the client again.
 */
#include "platform/corvane/CrashReportingApi.h"

#include "core/platform/StorageFolders.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/ListenerOf.h"

namespace Corvane::Games
{

void CrashReporter::LeaveBreadcrumb(const std::string& text)
{
    // Without a client the text is only logged; it is not kept for one that is made later.
    if (m_client)
        m_client->AddBreadcrumb(text);
    CvLog::Log("Crash Reporter LeaveBreadcrumb:" + text);
}

void CrashReporter::LogHandledException(const std::string& exception)
{
    if (m_client)
        m_client->Send(exception);
    CvLog::Log("Crash Reporter LogHandledException: " + exception);
}

void CrashReporter::AddAttribute(const std::string& key, const std::string& value)
{
    if (m_client)
        m_client->SetAttributes({{key, value}});
    CvLog::Log("Crash Reporter AddAttribute: { \"" + key + "\" : \"" + value + "\" }");
}

void CrashReporter::Setup()
{
    // A second call must not replace the client, which would lose the attributes added to the
    // first.
    if (m_client)
        return;
    const std::optional<Config> config = GetCrashReporterConfig();
    CrashAttributes attributes = ConfigToAttributesDictionary(config);
    // Added after the conversion, which gives an empty map when there is no config, so the client
    // learns the version in both cases.
    attributes[AttributeKeys::NativeSdkVersion] = GetNativeSdkVersion();
    LogAttributes(attributes);
    // An empty std::function throws when it is called. Returning here leaves m_client null, and
    // the other methods then only log.
    if (!CrashReportClient::Make)
        return;
    // The project becomes a part of the address: "abc" gives one that ends in "corvane/abc/json".
    const std::string project = config ? config->ID.value_or("") : "";
    m_client =
        CrashReportClient::Make({.submissionAddress = CrashReportClient::SubmissionBaseAddress + project + "/json",
                                 .storeFolder = platform::StorageFolders::Current().persistentData + "/CrashReports"},
                                attributes);
}

// Fixed texts for a reporter that has no source of its own; AndroidCrashReporter overrides this
// with what the library says.
std::optional<CrashReporter::Config> CrashReporter::GetCrashReporterConfig()
{
    Config unknown;
    unknown.ID = "projectId";
    unknown.playerID = "playerId";
    return unknown;
}

// Renews only the attributes that come from the config; the client leaves the others, such as the
// native version, as they were. The address was fixed in Setup, so a changed project ID does not
// move the reports.
void CrashReporter::UpdateCrashReporterConfig()
{
    if (m_client)
        m_client->SetAttributes(ConfigToAttributesDictionary(GetCrashReporterConfig()));
}

// Fields without a value stay in the map as attributes without one. The project ID is left out, as
// it serves only for the address.
CrashAttributes CrashReporter::ConfigToAttributesDictionary(const std::optional<Config>& config)
{
    if (!config)
        return {};
    return {{AttributeKeys::ApplicationForeground, config->applicationIsInForeground ? "True" : "False"},
            {AttributeKeys::ApplicationVersion, config->applicationVersion},
            {AttributeKeys::ApplicationBuildVersion, config->applicationBuildVersion},
            {AttributeKeys::ApplicationId, config->applicationID},
            {AttributeKeys::DeviceModel, config->deviceModel},
            {AttributeKeys::DeviceOSVersion, config->deviceOSVersion},
            {AttributeKeys::PlayerID, config->playerID}};
}

void CrashReporter::LogAttributes(const CrashAttributes& attributes)
{
    std::string line = "Crash Reporter attributes: {";
    for (const auto& [key, value] : attributes)
        line += "[\"" + key + "\":\"" + value.value_or("") + "\"],";
    CvLog::Log(line + " }");
}

class AndroidCrashReporter::AndroidConfigChangeListener final : public ListenerOf<AndroidCrashReporter>
{
public:
    explicit AndroidConfigChangeListener(AndroidCrashReporter& reporter)
        : ListenerOf("com.corvane.games.performance.crashreporting.ConfigChangeListener", reporter)
    {}

private:
    void Hear(AndroidCrashReporter& reporter, std::string_view, const Android::Arguments& arguments) override
    {
        reporter.OnConfigChanged(ToCrashReporterConfig(*arguments.at(0).ToObject()));
    }
};

// The listener gets a reference to a reporter that is still being built. That works because it is
// registered only in Setup, so no change can arrive before the mutex and the config exist.
AndroidCrashReporter::AndroidCrashReporter(Android::ObjectPtr library)
    : cvgSdk(std::move(library)), m_listener(std::make_shared<AndroidConfigChangeListener>(*this))
{
    CvLog::Log("Constructing AndroidCrashReporter");
}

AndroidCrashReporter::~AndroidCrashReporter()
{
    // The library shares the listener and can keep it after this object is gone, so the listener
    // has to drop its reference first.
    m_listener->Forget();
}

void AndroidCrashReporter::Setup()
{
    CrashReporter::Setup();
    const auto symbols = cvgSdk->Call("getCvgSymbolicationId").As<std::string>();
    if (m_client)
        m_client->SetSymbolicationId(symbols);
    // Comes last, so that a change reported from now on finds the client already made, if there is
    // to be one.
    cvgSdk->Call("registerCrashReporterConfigChangeListener", m_listener);
}

void AndroidCrashReporter::OnConfigChanged(const Config& changed)
{
    {
        // The lock must end with this block. UpdateCrashReporterConfig calls
        // GetCrashReporterConfig, which takes the same mutex, and a std::mutex cannot be locked
        // twice by one thread.
        const std::lock_guard lock(m_mutex);
        config = changed;
    }
    UpdateCrashReporterConfig();
}

std::optional<CrashReporter::Config> AndroidCrashReporter::GetCrashReporterConfig()
{
    CvLog::Log("AndroidCrashReporter GetCrashReporterConfig");
    const std::lock_guard lock(m_mutex);
    // The library is asked only while there is no copy. If it answers null, the copy stays empty
    // and the next call asks again; a config brought by OnConfigChanged also ends the asking.
    if (!config)
        if (const auto given = cvgSdk->Call("getCrashReporterConfig").As<Android::ObjectPtr>())
            config = ToCrashReporterConfig(*given);
    return config;
}

std::string AndroidCrashReporter::GetNativeSdkVersion()
{
    return cvgSdk->Call("getCvgSdkVersion").As<std::string>();
}

CrashReporter::Config AndroidCrashReporter::ToCrashReporterConfig(Android::Object& config)
{
    Config read{.ID = config.Get("projectId").Text(),
                .playerID = config.Get("playerId").Text(),
                .applicationID = config.Get("applicationId").Text(),
                .applicationVersion = config.Get("applicationVersion").Text(),
                .applicationBuildVersion = config.Get("applicationBuildVersion").Text(),
                .deviceModel = config.Get("deviceModel").Text(),
                .deviceOSVersion = config.Get("deviceOSVersion").Text(),
                .applicationIsInForeground = config.Get("applicationIsInForeground").As<bool>()};
    CvLog::LogF("AndroidCrashReporter playerID={0}, applicationIsInForeground={1}", read.playerID.value_or(""),
                read.applicationIsInForeground);
    return read;
}

} // namespace Corvane::Games
