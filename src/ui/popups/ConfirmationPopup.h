#pragma once

#include "ui/UIPopup.h"

#include <cstdint>
#include <optional>
#include <string>

class LocaliseText;

/// Asks yes or no, one question at a time.
///
///     co_await ConfirmationPopup::Show("QUALITY_TITLE", "QUALITY_WARNING");
///     if (ConfirmationPopup::UserResponse == ConfirmationPopup::Response::Confirm) …
class ConfirmationPopup : public UIPopup
{
    ENGINE_TYPE(ConfirmationPopup, UIPopup)

public:
    enum class Response : int32_t
    {
        Confirm,
        Cancel,
    };

    static inline std::optional<std::string> TitleKey; // none: the text stays
    static inline std::optional<std::string> MessageKey;
    static inline bool IsOpen = false;
    static inline Response UserResponse = Response::Confirm; // to the last question

    /// Ends when the player has answered.
    static engine::Routine Show(std::optional<std::string> titleKey, std::optional<std::string> messageKey);

    void OnPopupEnter() override;
    void OnBackButtonPressed() override { OnCancelClicked(); }
    void OnConfirmClicked() { Answer(Response::Confirm); }
    void OnCancelClicked() { Answer(Response::Cancel); }

protected:
    void OnDisable() override;

private:
    void Answer(Response response);

    engine::Ref<LocaliseText> m_titleText;
    engine::Ref<LocaliseText> m_messageText;
};
