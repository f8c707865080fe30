#include "utils/apps/GameLinks.h"

namespace Constants
{

const std::string_view URLDetect = LINKS_ADDRESS "/store";
const std::string_view URLForSharing = LINKS_ADDRESS "/share";
const std::string_view URLGooglePlayStore = LINKS_ADDRESS "/store/android";
const std::string_view URLiTunesStore = LINKS_ADDRESS "/store/ios";
const std::string_view URLRateGame = LINKS_ADDRESS "/rate";
const std::string_view URLFAQ = LINKS_ADDRESS "/faq";
const std::string_view URLFacebook = LINKS_ADDRESS "/facebook";
const std::string_view URLInstagram = LINKS_ADDRESS "/instagram";
const std::string_view URLTwitter = LINKS_ADDRESS "/twitter";
const std::string_view URLSubscribe = LINKS_ADDRESS "/newsletter";
const std::string_view URLPrivacyPolicy = LINKS_ADDRESS "/privacy";
const std::string_view URLTermsAndServices = LINKS_ADDRESS "/terms";
const std::string_view URLIOSManageSubscriptions = LINKS_ADDRESS "/subscriptions/ios";
const std::string_view URLWraithBaneRecap = LINKS_ADDRESS "/wraithbane";
const std::string_view URLWraithBaneRecapChinese = LINKS_ADDRESS "/wraithbane/zh";
const std::string_view URLFeedBack = LINKS_ADDRESS "/feedback";

const std::string_view URLFacebookAppOpenAndroid = "fb://facewebmodal/f?href=" LINKS_ADDRESS "/facebook";
const std::string_view URLFacebookAppOpenIos = "fb://profile/" SOCIAL_ACCOUNT;
const std::string_view URLInstagramAppOpenAndroid = "instagram://user?username=" SOCIAL_ACCOUNT;
const std::string_view URLInstagramAppOpenIos = "instagram://user?username=" SOCIAL_ACCOUNT;

} // namespace Constants
