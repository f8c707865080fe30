/*
 * Reaches the platform's Java library on Android and builds the service APIs around one shared
 * handle to it. cvgSdk() creates and starts the library at its first call and keeps the handle for
 * later ones. Answers come back in two ways: Ask hands over a callback and returns a pending
 * result, while events arrive unasked at AndroidCallback, which passes their text to the access or
 * social API. Those two APIs also get a Tick from OnUpdate. The crash reporting API needs the
 * reporter that SetupCrashReporter makes, so that call has to come first.
 */
#include "platform/corvane/AndroidSdk.h"

#include "content/economy/JsonReads.h"
#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/ListenerOf.h"

namespace Corvane::Games
{

class AndroidSdk::AndroidCallback final : public ListenerOf<AndroidSdk>
{
public:
    explicit AndroidCallback(AndroidSdk& sdk) : ListenerOf("com.corvane.krell.api.CorvanePluginCallback", sdk) {}

private:
    // The name of the Java method picks the handler, and the message is the first argument, read
    // as text. Other names are ignored.
    void Hear(AndroidSdk& sdk, std::string_view method, const Android::Arguments& arguments) override
    {
        if (method == "onCvEvent")
            OnCvEvent(sdk, arguments.at(0).As<std::string>());
        else if (method == "onSocialEvent")
            OnSocialEvent(sdk, arguments.at(0).As<std::string>());
    }
    static void OnCvEvent(AndroidSdk& sdk, const std::string& eventMessage)
    {
        CvLog::Log("CorvaneAndroidCallback onCvEvent " + eventMessage);
        // The pointer form of the cast gives null for an API of another type instead of throwing;
        // the event is then logged and dropped.
        if (auto* access = dynamic_cast<MobileAccessApi*>(&sdk.AccessApi()))
            access->AddCorvaneEvent(eventMessage);
        else
            CvLog::Log("onCvEvent failed due to null player access client");
    }
    static void OnSocialEvent(AndroidSdk& sdk, const std::string& eventMessage)
    {
        CvLog::Log("CorvaneAndroidCallback onSocialEvent " + eventMessage);
        // Games:: is needed because inside AndroidSdk the plain name SocialApi finds the member
        // function, not the type.
        if (auto* social = dynamic_cast<Games::SocialApi*>(&sdk.SocialApi()))
            social->AddSocialEvent(eventMessage);
        else
            CvLog::Log("onSocialEvent failed due to null social client");
    }
};

namespace
{

// Only the exact text "true" counts as a login; "True" or an empty text gives false. An answer
// with an error does not get here, since toCorvaneResult returns before it asks the parser.
bool ToTestLogin(const Android::Value& data)
{
    return AndroidJavaConverter::ToText(data) == "true";
}

using AndroidDoTestLoginCallback = AndroidResultCallback<bool, &ToTestLogin>;

} // namespace

AndroidSdk::AndroidSdk()
{
    CvLog::Log("AndroidSdk constructor");
}

AndroidSdk::~AndroidSdk()
{
    // The library was given a shared pointer to the callback and may hold it longer than this
    // object lives, so the callback has to let go of the SDK here. It is null when cvgSdk() never
    // got as far as making it.
    if (_gCallback)
        _gCallback->Forget();
}

// The handle is stored only after init has returned. If creating the library or init throws, it
// stays empty and the next call starts from the beginning.
const Android::ObjectPtr& AndroidSdk::cvgSdk()
{
    if (cvgSdkImpl)
        return cvgSdkImpl;
    Android::Bridge& phone = *Android::Bridge::Current();
    const Android::ObjectPtr library = phone.Create(CV_KRELL_SDK_JAVA_OBJECT_NAME, {});
    // The application context lasts as long as the process, while an activity can be destroyed and
    // made again.
    const Android::Value context = phone.CurrentActivity()->Call("getApplicationContext");
    CvLog::Log("SdkBridge calling init");
    library->Call("init", context);
    cvgSdkImpl = library; // events can come before the registration is over, and look for it
    _gCallback = std::make_shared<AndroidCallback>(*this);
    library->Call("registerCorvaneCallback", _gCallback);
    CvLog::Log("SdkBridge init called");
    return cvgSdkImpl;
}

void AndroidSdk::SetupCrashReporter()
{
    CvLog::Log("AndroidSdk SetupCrashReporter");
    // Often the call that starts the library, through cvgSdk(). CreateCrashReportingApi later
    // dereferences the reporter stored here.
    _crashReporter = std::make_unique<AndroidCrashReporter>(cvgSdk());
    _crashReporter->Setup();
}

std::string AndroidSdk::GetNativeSdkVersion()
{
    return cvgSdk()->Call("getCvgSdkVersion").As<std::string>();
}

// Gives at most one entry, whatever else the JSON holds: a check of "true" becomes
// {explicitCheckUserAuth: "true"}. When the message does not parse or the check reads as empty,
// the map is empty.
std::map<std::string, std::string> AndroidSdk::GetTestParams()
{
    const auto json = cvgSdk()->Call("getTestParams").As<std::string>();
    CvLog::Log("GetTestParams() returned " + json);
    constexpr const char* explicitCheckUserAuth = "explicitCheckUserAuth";
    const auto parameters = ParseMessage(json);
    const std::string check = parameters ? ReadText(*parameters, explicitCheckUserAuth, "") : "";
    if (check.empty())
        return {};
    return {{explicitCheckUserAuth, check}};
}

PendingPtr<bool> AndroidSdk::DoTestLogin(const std::string& email, const std::string& password)
{
    CvLog::Log("Running Headless login from Krell Test");
    return Ask<AndroidDoTestLoginCallback>(*cvgSdk(), "doTestLogin", email, password);
}

std::string AndroidSdk::GetHttpLog()
{
    CvLog::Log("Capturing Android HTTP logs");
    auto log = cvgSdk()->Call("getHttpLog").As<std::string>();
    CvLog::Log("HttpLog" + log);
    return log;
}

void AndroidSdk::PublishToEventSink(const std::string& name, const std::string& data)
{
    CvLog::Log("LogToEventSink(" + name + ", " + data + ")");
    cvgSdk()->Call("logToEventSink", name, data);
}

std::unique_ptr<IAccessApi> AndroidSdk::CreateAccessApi()
{
    auto access = std::make_unique<AndroidAccessApi>(cvgSdk());
    // The raw pointer is taken before the unique_ptr moves to the caller; the move changes the
    // owner but not the address, so the pointer stays good.
    OnUpdate.Add([api = access.get()] { api->Tick(); }); // both live as long as this
    return access;
}

std::unique_ptr<ISocialApi> AndroidSdk::CreateSocialApi()
{
    auto social = std::make_unique<AndroidSocialApi>(cvgSdk());
    OnUpdate.Add([api = social.get()] { api->Tick(); });
    return social;
}

std::unique_ptr<IProfilesApi> AndroidSdk::CreateProfilesApi()
{
    return std::make_unique<AndroidProfilesApi>(cvgSdk());
}

std::unique_ptr<IBlobStoreApi> AndroidSdk::CreateBlobStoreApi()
{
    return std::make_unique<AndroidBlobStore>(cvgSdk());
}

std::unique_ptr<IStatsApi> AndroidSdk::CreateStatsApi()
{
    return std::make_unique<AndroidStatsApi>(cvgSdk());
}

std::unique_ptr<ILeaderboardsApi> AndroidSdk::CreateLeaderboardsApi()
{
    return std::make_unique<AndroidLeaderboardsApi>(cvgSdk());
}

std::unique_ptr<IAchievementsApi> AndroidSdk::CreateAchievementsApi()
{
    return std::make_unique<AndroidAchievements>(cvgSdk());
}

std::unique_ptr<INotificationsApi> AndroidSdk::CreateNotificationsApi()
{
    return std::make_unique<AndroidNotificationsApi>(cvgSdk());
}

std::unique_ptr<IDeepLinksApi> AndroidSdk::CreateDeepLinksApi()
{
    return std::make_unique<AndroidDeepLinksApi>(cvgSdk());
}

std::unique_ptr<ICrashReportingApi> AndroidSdk::CreateCrashReportingApi()
{
    // Dereferences the reporter, so SetupCrashReporter must have run. The API keeps a reference to
    // it and must not be used after the reporter is gone.
    return std::make_unique<AndroidCrashReportingApi>(*_crashReporter);
}

std::unique_ptr<ITelemetryApi> AndroidSdk::CreateTelemetryApi()
{
    return std::make_unique<AndroidTelemetryApi>(cvgSdk());
}

} // namespace Corvane::Games
