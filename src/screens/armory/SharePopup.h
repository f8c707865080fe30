#pragma once

#include "engine/controls/Canvas.h"
#include "ui/UIPopup.h"

#include <string>

/// A card that others get to see.
class SharePopup : public UIPopup
{
    ENGINE_TYPE(SharePopup, UIPopup)

protected:
    /// As it is, without the controls.
    void ShareCard(const std::string& text, const std::string& contentId);

private:
    engine::Routine HideControls();

    engine::Ref<engine::SceneObject> m_shareImage;
    engine::Ref<engine::CanvasGroup> m_controls;
};
