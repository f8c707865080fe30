/*
 * Shares a picture of a card on the screen, leaving out the popup's controls. ShareCard starts
 * HideControls, turns the card's screen corners into a viewport rectangle and hands that to the
 * screenshot call with the text and the content id.
 */
#include "screens/armory/SharePopup.h"

#include "engine/controls/ScreenBox.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/SocialSharing.h"
#include "ui/UIManager.h"
#include "utils/apps/GameLinks.h"

#include <string>

void SharePopup::Describe(engine::TypeBuilder<SharePopup>& type)
{
    type.Field("m_shareImage", &SharePopup::m_shareImage).Field("m_controls", &SharePopup::m_controls);
}

void SharePopup::ShareCard(const std::string& text, const std::string& contentId)
{
    // Started before the screenshot is asked for, so that the controls are transparent in the
    // frame that gets captured.
    StartRoutine(HideControls());
    const engine::ScreenBox box(*m_shareImage);
    const engine::Camera& camera = *GameContext::Instance()->UIManager->UIPopupCamera();
    const engine::Vector3 low = camera.ScreenToViewport({box.corner.x, box.corner.y, 0.0f});
    const engine::Vector3 high = camera.ScreenToViewport({box.opposite.x, box.opposite.y, 0.0f});
    // The rectangle wants a corner and a size: corners at x 0.25 and 0.75 give a width of 0.5.
    SocialSharing::DoSocialScreenshot(engine::Camera::Main(), {low.x, low.y, high.x - low.x, high.y - low.y}, 0.0f, "",
                                      text, Constants::URLForSharing, "screenshots", contentId);
}

engine::Routine SharePopup::HideControls()
{
    m_controls->SetAlpha(0.0f);
    co_await engine::NextFrame(); // the picture is taken at the end of this one
    m_controls->SetAlpha(1.0f);
}
