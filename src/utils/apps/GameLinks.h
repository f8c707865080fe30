#pragma once

#include <string_view>

/// The game's pages, all through our own link service, which knows where they live today. Empty in a build that was not
/// given its address.
namespace Constants
{

extern const std::string_view URLDetect; // the game's page in the store of this device
extern const std::string_view URLForSharing;
extern const std::string_view URLGooglePlayStore;
extern const std::string_view URLiTunesStore;
extern const std::string_view URLRateGame;
extern const std::string_view URLFAQ;
extern const std::string_view URLFacebook;
extern const std::string_view URLInstagram;
extern const std::string_view URLTwitter;
extern const std::string_view URLSubscribe; // to the newsletter
extern const std::string_view URLPrivacyPolicy;
extern const std::string_view URLTermsAndServices;
extern const std::string_view URLIOSManageSubscriptions;
extern const std::string_view URLWraithBaneRecap;
extern const std::string_view URLWraithBaneRecapChinese;
extern const std::string_view URLFeedBack;

// Links that open the game's pages inside other apps
extern const std::string_view URLFacebookAppOpenAndroid;
extern const std::string_view URLFacebookAppOpenIos;
extern const std::string_view URLInstagramAppOpenAndroid;
extern const std::string_view URLInstagramAppOpenIos;
inline constexpr std::string_view FacebookURLScheme = "fb://";
inline constexpr std::string_view InstagramURLScheme = "instagram://";
inline constexpr std::string_view FacebookPackageName = "com.facebook.katana";
inline constexpr std::string_view InstagramPackageName = "com.instagram.android";
inline constexpr int FacebookAppOpenVersion = 3002850; // the first that knows the link above

} // namespace Constants
