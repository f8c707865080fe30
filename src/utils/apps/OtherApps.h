#pragma once

#include <string>

/// Other apps of the device, and the game's pages in them.
namespace Utils
{

/// `minVersion` is a version code; 0 takes any.
bool IsPackageAvailable(const std::string& package, int minVersion);
bool IsAppInstalled(const std::string& package, bool checkEnabled);
bool IsFacebookInstalled();
bool IsInstagramInstalled();

/// Whether there is one.
bool HasFacebookPage();

// In the app where it can show the page, else in the browser.

void OpenFacebookPage();
void OpenInstagram();

} // namespace Utils
