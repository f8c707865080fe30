/*
 * Joins the address and account macros with fixed paths at compile time, giving views of literals
 * that last as long as the program and need no freeing.
 */
#include "utils/apps/GameLinks.h"

namespace
{

/// None in a build that was not given an address.
constexpr std::string_view Page(std::string_view address)
{
    // With an empty address the joined literal is just its path, such as "/faq", so a leading
    // slash shows that there is no page.
    return address.starts_with('/') ? std::string_view() : address;
}

} // namespace

namespace Constants
{

// A const at namespace scope is private to its file by default; the extern declarations in the
// header are what let other files link to these.
const std::string_view URLDetect = Page(PAGES_ADDRESS "/store");
const std::string_view URLForSharing = Page(PAGES_ADDRESS "/share");
const std::string_view URLGooglePlayStore = Page(PAGES_ADDRESS "/store/android");
const std::string_view URLiTunesStore = Page(PAGES_ADDRESS "/store/ios");
const std::string_view URLRateGame = Page(PAGES_ADDRESS "/rate");
const std::string_view URLFAQ = Page(PAGES_ADDRESS "/faq");
const std::string_view URLFacebook = Page(PAGES_ADDRESS "/facebook");
const std::string_view URLInstagram = Page(PAGES_ADDRESS "/instagram");
const std::string_view URLTwitter = Page(PAGES_ADDRESS "/twitter");
const std::string_view URLSubscribe = Page(PAGES_ADDRESS "/newsletter");
const std::string_view URLPrivacyPolicy = Page(PAGES_ADDRESS "/privacy");
const std::string_view URLTermsAndServices = Page(PAGES_ADDRESS "/terms");
const std::string_view URLIOSManageSubscriptions = Page(PAGES_ADDRESS "/subscriptions/ios");
const std::string_view URLWraithBaneRecap = Page(PAGES_ADDRESS "/wraithbane");
const std::string_view URLWraithBaneRecapChinese = Page(PAGES_ADDRESS "/wraithbane/zh");
const std::string_view URLFeedBack = Page(PAGES_ADDRESS "/feedback");

// These begin with an app's scheme, never a slash, so Page could not tell whether an address was
// given.
const std::string_view URLFacebookAppOpenAndroid = "fb://facewebmodal/f?href=" PAGES_ADDRESS "/facebook";
const std::string_view URLFacebookAppOpenIos = "fb://profile/" SOCIAL_ACCOUNT;
const std::string_view URLInstagramAppOpenAndroid = "instagram://user?username=" SOCIAL_ACCOUNT;
const std::string_view URLInstagramAppOpenIos = "instagram://user?username=" SOCIAL_ACCOUNT;

} // namespace Constants
