/*
 * Turns a post's key into a picture, and passes that on to the share sheet on a phone or to
 * SocialSharing elsewhere. Share() looks the key up in m_postTypes, encodes the picture as PNG,
 * hands it over and starts a timer, whose end raises OnTimeoutAfterShareExpired.
 */
#include "platform/SharingManager.h"

#include "base/Guid.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "online/RemoteKeyValueConfig.h"
#include "platform/SocialSharing.h"
#include "platform/android/ShareSheet.h"

#include <algorithm>

using Brenzo::Core::Links;

namespace
{

constexpr const char* localStorageName = "screenshots";
constexpr float timeoutAfterShareDuration = 3.0f; // seconds

// Without a game or its remote configuration there is no link, and the picture is shared all the
// same.
std::optional<std::string> AddressOf(SharingManager::PostKey post)
{
    const auto game = GameContext::Instance();
    if (!game || !game->RemoteKeyValueConfig)
        return std::nullopt;
    return game->RemoteKeyValueConfig->GetValue(
        StringUtils::Format(Links::ExternalPromoURLKeyFormat, static_cast<int>(post)));
}

} // namespace

void SharingManager::PostData::Describe(engine::TypeBuilder<PostData>& type)
{
    type.Field("PostKey", &PostData::PostKey).Field("ImageResourcePath", &PostData::ImageResourcePath);
}

void SharingManager::Describe(engine::TypeBuilder<SharingManager>& type)
{
    type.Field("m_postTypes", &SharingManager::m_postTypes).Method("Share", &SharingManager::Share);
}

void SharingManager::Share(PostKey post)
{
    m_sharingPost = post;
    // If a key is listed twice, the first entry counts.
    const auto data = std::ranges::find(m_postTypes, post, &PostData::PostKey);
    if (data == m_postTypes.end() || data->ImageResourcePath.empty())
        return;
    auto* picture = engine::Resources::Load<engine::Texture>(data->ImageResourcePath);
    if (!picture)
        return;
    // Encoded before the texture is unloaded, as the pixels are gone afterwards.
    const std::vector<uint8_t> png = picture->Pixels().ToPng();
    engine::Assets::Unload(picture);

    // The new id gives each share its own file name.
    const std::string fileName = std::string(localStorageName) + "_ScreenShot_" + base::NewGuid() + ".png";
    if (Android::Bridge::Current())
        Android::ShareSheet::SharePicture(png, fileName, AddressOf(post), "android.support.v4.content.FileProvider",
                                          "com.brenzo.zq2.play.provider");
    else
        SocialSharing::Instance()->TellWhereItLies(png, fileName);
    // Reached only after a handover, so the early returns above never lead to the event. The key
    // travels with the routine: two shares within three seconds each report their own.
    StartRoutine(WaitAfterShare(post));
}

engine::Routine SharingManager::WaitAfterShare(PostKey post)
{
    co_await engine::Seconds(timeoutAfterShareDuration);
    OnTimeoutAfterShareExpired.Raise(post);
}
