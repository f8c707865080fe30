/*
 * Shares screenshots and messages through the phone's share sheet, or saves the picture and shows
 * an alert where there is no Android bridge. A screenshot is asked for with a callback, which
 * passes the encoded picture to Share, and Share picks one of the two ways. Content is set before
 * the capture and is handed to listeners when the phone reports through OnPostSent.
 */
#include "platform/SocialSharing.h"

#include "base/Guid.h"
#include "core/capture/Screenshot.h"
#include "core/device/Parameters.h"
#include "core/views/AlertView.h"
#include "engine/assets/Folders.h"
#include "engine/log/Log.h"
#include "engine/picture/Image.h"
#include "engine/types/TypeBuilder.h"
#include "platform/android/ShareSheet.h"
#include "text/Localisation.h"

#include <filesystem>
#include <fstream>

using Brenzo::Core::Screenshot;

// Constructor and destructor are defined here because the header only forward-declares AlertView,
// and the unique_ptr needs the full type to delete it.
SocialSharing::SocialSharing() = default;
SocialSharing::~SocialSharing() = default;

void SocialSharing::Describe(engine::TypeBuilder<SocialSharing>& type)
{
    type.Method("OnPostSent", &SocialSharing::OnPostSent).Method("OnPostFailed", &SocialSharing::OnPostFailed);
}

void SocialSharing::DoSocialScreenshot(engine::Camera*, const engine::Rect& area, float aspectConstraint,
                                       const std::string&, const std::string& twitterText, std::string_view shareLink,
                                       const std::string& localStorageName, const std::string& contentId)
{
    Content = contentId;
    // The new guid gives each picture its own file, so an earlier one is not overwritten.
    const std::string fileName = localStorageName + "_ScreenShot_" + base::NewGuid() + ".png";
    const std::string text = shareLink.empty() ? twitterText : twitterText + " " + std::string(shareLink);
    // The callback holds copies of the name and text, as the locals may be gone by the time it
    // runs.
    Screenshot::Instance()->GetScreenShot(area, aspectConstraint, [fileName, text](const engine::Image& picture) {
        if (picture.width > 0) // not without a display
            Instance()->Share(picture.ToPng(engine::Image::Channels::Colour), fileName, text);
    });
}

void SocialSharing::Share(const std::vector<uint8_t>& png, const std::string& fileName, const std::string& text)
{
    const std::string package = Brenzo::Core::Parameters::BundleIdentifier();
    engine::Log::Plain("PackageName = " + package);
    if (Android::Bridge::Current())
        Android::ShareSheet::SharePicture(png, fileName, text, "androidx.core.content.FileProvider",
                                          package + ".provider");
    else
        TellWhereItLies(png, fileName);
}

void SocialSharing::TellWhereItLies(const std::vector<uint8_t>& png, const std::string& fileName)
{
    const std::filesystem::path path = engine::CacheFolder() / fileName;
    std::error_code ignored; // writing will tell
    std::filesystem::create_directories(path.parent_path(), ignored);
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    // Closed before the check below, because buffered bytes may fail to reach the disk only now,
    // and the player would be told of a picture that was not saved.
    file.close();
    const char* message = file ? "SHARE_SAVED_MESSAGE" : "SHARE_FAILED_MESSAGE";
    // The member keeps the alert alive after this method returns; a new one destroys the one
    // before.
    m_alert = std::make_unique<Brenzo::Core::AlertView>(GetObject());
    m_alert->ShowAlways(Localisation::Translate("SHARE_TITLE"),
                        Localisation::TranslateWithParameter(message, path.string()),
                        Localisation::Translate("GENERAL_DONE"));
}

void SocialSharing::ShareMessage(const std::string&, const std::string& twitterMessage,
                                 const std::string& applicationLink)
{
    if (Android::Bridge::Current())
        Android::ShareSheet::ShareText(twitterMessage + " " + applicationLink);
}
