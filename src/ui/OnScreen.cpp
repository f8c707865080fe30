/*
 * Answers what the player has in view or in front, and fills images that may have no sprite.
 * Places are worked out with the UI manager's camera, so the game context, its manager and that
 * camera must exist before a place is asked for.
 */
#include "ui/OnScreen.h"

#include "engine/controls/Images.h"
#include "engine/controls/RectTransform.h"
#include "game/GameContext.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

namespace
{

/// As shares of the picture.
engine::Vector3 PlaceOnScreen(const engine::RectTransform& control)
{
    const engine::Camera& camera = *GameContext::Instance()->UIManager->m_uiCamera;
    return camera.WorldToViewport(control.Transform().Position());
}

bool IsInside(float share, float space)
{
    // Both ends are exclusive: with a space of 0.1, a share of 0.5 passes and 0.1 itself fails.
    // From a space of 0.5 upwards nothing passes.
    return space < share && share < 1.0f - space;
}

} // namespace

bool Utils::IsUIOnScreenX(const engine::RectTransform& control, float space)
{
    return IsInside(PlaceOnScreen(control).x, space);
}

bool Utils::IsUIOnScreenY(const engine::RectTransform& control, float space)
{
    return IsInside(PlaceOnScreen(control).y, space);
}

bool Utils::IsOnTop(std::string_view name)
{
    const engine::SceneObject* current = GameContext::Instance()->UIManager->CurrentScreenOrPopup();
    return current && current->Name() == name;
}

bool Utils::IsLoadingCheck()
{
    const auto ui = GameContext::Instance()->UIManager;
    const engine::SceneObject* current = ui->CurrentScreenOrPopup();
    // Having no current object counts as waiting, whereas IsOnTop answers false to it.
    return !current || current->Name() == Constants::LoadingSceneName || ui->IsLoadingScene();
}

bool Utils::LoadImageIfValid(SpriteResource* sprite, engine::SpriteImage& image)
{
    // A null or invalid resource is not loaded at all, and ends as a hidden image like one whose
    // load gives nothing.
    const engine::Sprite* loaded = sprite && sprite->IsValid() ? sprite->Load(true) : nullptr;
    image.GetObject()->SetActive(loaded != nullptr);
    if (loaded)
        image.SetSprite(loaded);
    return loaded != nullptr;
}
