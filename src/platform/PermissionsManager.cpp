/*
 * Asks the Android activity about permissions over a bridge and hands its answers back to the
 * game. On a desktop the bridge is null, so the methods that reach the phone test it before
 * AskActivity or SdkLevel, which use it unchecked. A request has two halves: RequestPermissions
 * stores a callback and calls the activity, and OnPermissionsRequestReturned takes the callback
 * out and runs it. OnCreate comes before both, as it tells the activity which object to answer.
 */
#include "platform/PermissionsManager.h"

#include "base/Text.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "platform/android/AndroidBridge.h"

#include <algorithm>

namespace
{

// The enumerator's spelling becomes part of the name, as in
// android.permission.READ_EXTERNAL_STORAGE, so renaming one changes what the phone is asked for.
std::string AndroidName(PermissionsManager::Permission permission)
{
    return "android.permission." + base::EnumToText(permission);
}

bool AskActivity(const char* method, PermissionsManager::Permission permission)
{
    return Android::Bridge::Current()->CurrentActivity()->Call(method, AndroidName(permission)).As<bool>();
}

int32_t SdkLevel()
{
    return Android::Bridge::Current()->Class("android.os.Build$VERSION")->Get("SDK_INT").As<int32_t>();
}

} // namespace

void PermissionsManager::Describe(engine::TypeBuilder<PermissionsManager>& type)
{
    type.Method("OnPermissionsRequestReturned", &PermissionsManager::OnPermissionsRequestReturned)
        .Method("SendUserToSettings", &PermissionsManager::SendUserToSettings);
}

void PermissionsManager::OnCreate()
{
    if (Android::Bridge* phone = Android::Bridge::Current())
        phone->CurrentActivity()->Call("SetPermissionsListener", GetObject()->Name());
}

bool PermissionsManager::IsPermissionAllowed(const Permissions& permissions) const
{
    // Stops at the first permission that is refused, so later ones are neither asked about nor
    // logged. An empty list is allowed.
    return !Android::Bridge::Current() || std::ranges::all_of(permissions, [](Permission permission) {
        engine::Log::Plain("Permissions manager checking " + base::EnumToText(permission) + " permission");
        return AskActivity("IsPermissionAllowed", permission);
    });
}

bool PermissionsManager::ShouldShowRequestPermissionRationale(const Permissions& permissions) const
{
    // One permission that needs explaining is enough. An empty list, like a desktop, gives false.
    return Android::Bridge::Current() && std::ranges::any_of(permissions, [](Permission permission) {
               engine::Log::Plain("Permissions manager checking rationale for " + base::EnumToText(permission) +
                                  " permission");
               return AskActivity("ShouldShowRequestPermissionRationale", permission);
           });
}

bool PermissionsManager::NeedsPermissions() const
{
    // Level 28 still needs the permissions, level 29 does not.
    constexpr int32_t FirstWithout = 29;
    return Android::Bridge::Current() && SdkLevel() < FirstWithout;
}

void PermissionsManager::RequestPermissions(std::function<void(bool)> answer, const Permissions& permissions)
{
    // Here the answer comes before this method returns, while on a phone it comes through
    // OnPermissionsRequestReturned.
    if (!Android::Bridge::Current())
        return answer(true);
    // Stored before the activity is called, so that even an immediate answer finds it. There is
    // one slot, so the latest request is the one that gets answered.
    m_permissionsRequestReturned = std::move(answer);
    Android::Texts names;
    std::ranges::transform(permissions, std::back_inserter(names), AndroidName);
    engine::Log::Plain("Permissions platform requesting " + std::to_string(names.size()) + " permissions");
    Android::Bridge::Current()->CurrentActivity()->Call("RequestPermissions", names);
}

void PermissionsManager::OnPermissionsRequestReturned(std::string result)
{
    // The slot is emptied before the callback runs, so the callback may start a new request
    // without losing it, and a repeated return does nothing. " True " counts as yes, and any text
    // but true, even an empty one, as no.
    if (const auto answer = std::exchange(m_permissionsRequestReturned, {}))
        answer(base::EqualsIgnoreCase(base::Trim(result), "true"));
}

void PermissionsManager::SendUserToSettings()
{
    constexpr int32_t FirstWithPage = 23;
    constexpr int32_t FLAG_ACTIVITY_NEW_TASK = 0x10000000;
    Android::Bridge* phone = Android::Bridge::Current();
    if (!phone || SdkLevel() < FirstWithPage)
        return;
    const auto context = phone->CurrentActivity()->Call("getApplicationContext").As<Android::ObjectPtr>();
    const Android::ObjectPtr intent = phone->Create("android.content.Intent", {});
    if (!context || !intent)
        return;
    const std::string package = "package:" + context->Call("getPackageName").As<std::string>();
    intent->Call("setAction", "android.settings.APPLICATION_DETAILS_SETTINGS");
    intent->Call("setData", phone->Class("android.net.Uri")->Call("parse", package));
    // Android wants this flag when a page is started from the application's context and not from
    // an activity.
    intent->Call("addFlags", FLAG_ACTIVITY_NEW_TASK);
    context->Call("startActivity", intent);
}

// The operation is already complete when the caller gets it, and each call makes a new one.
ConsentManager::Authorisation ConsentManager::RequestAuthorisation()
{
    auto request = std::make_shared<Brenzo::Core::Async::AsyncOperation<AuthorisationStatus>>();
    request->CompleteWithData(AuthorisationStatus::Authorized);
    return request;
}
