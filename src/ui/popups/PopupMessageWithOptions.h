#pragma once

#include "ui/UIPopup.h"

#include <functional>
#include <string>
#include <vector>

namespace engine
{
class Graphic;
}

/// Asks the player to choose, with as many buttons as its scene has.
class PopupMessageWithOptions : public UIPopup
{
    ENGINE_TYPE(PopupMessageWithOptions, UIPopup)

public:
    struct PopupButton
    {
        std::string Text; // or its key
        std::function<void()> OnClickCallback;
        bool ButtonClosesPopup = true;
    };

    static constexpr const char* OpenedBy = "LaunchPopupMessageWithOptions";
    static void SetContents(const std::string& message, std::vector<PopupButton> buttons);

    void OnPopupEnter() override;
    /// Of the scene's buttons, from the first.
    void ButtonOnClick(int index);

private:
    engine::Ref<engine::Graphic> m_messageText;
    std::vector<engine::Ref<engine::SceneObject>> m_uiButtons;

    static inline std::string s_message;
    static inline std::vector<PopupButton> s_buttons;
};
