/*
 * Looks up other apps through the platform and picks between an app link and a web page. The
 * Facebook and Instagram checks build on the general ones, and the two Open functions choose by
 * those checks.
 */
#include "utils/apps/OtherApps.h"

#include "core/platform/Platform.h"
#include "engine/device/Device.h"
#include "utils/apps/GameLinks.h"

namespace
{

const std::string Facebook(Constants::FacebookPackageName);
const std::string Instagram(Constants::InstagramPackageName);

void Open(std::string_view link)
{
    engine::Device::OpenLink(std::string(link));
}

} // namespace

bool Utils::IsPackageAvailable(const std::string& package, int minVersion)
{
    const auto app = platform::Platform::Current().FindApp(package);
    // A negative minimum is never met, even by an installed app.
    return app && minVersion >= 0 && app->versionCode >= minVersion;
}

bool Utils::IsAppInstalled(const std::string& package, bool checkEnabled)
{
    const auto app = platform::Platform::Current().FindApp(package);
    // Without `checkEnabled`, an app that is installed but switched off counts too.
    return app && (app->enabled || !checkEnabled);
}

bool Utils::IsFacebookInstalled()
{
    // Both are needed: the version check alone would accept a disabled app. Version code 3002849
    // is one too low.
    return IsAppInstalled(Facebook, true) && IsPackageAvailable(Facebook, Constants::FacebookAppOpenVersion);
}

bool Utils::IsInstagramInstalled()
{
    return IsAppInstalled(Instagram, true);
}

bool Utils::HasFacebookPage()
{
    return !Constants::URLFacebook.empty();
}

void Utils::OpenFacebookPage()
{
    Open(IsFacebookInstalled() ? Constants::URLFacebookAppOpenAndroid : Constants::URLFacebook);
}

void Utils::OpenInstagram()
{
    Open(IsInstagramInstalled() ? Constants::URLInstagramAppOpenAndroid : Constants::URLInstagram);
}
