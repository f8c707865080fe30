/*
 * Keeps the question and its answer in static members, so that code without an instance can set
 * the one and read the other. All instances therefore share one question at a time.
 */
#pragma once

#include "ui/UIPopup.h"

#include <cstdint>
#include <optional>
#include <string>

class LocaliseText;

/// Asks yes or no, one question at a time; see Popups::Open.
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
    // Reads Confirm before anything was asked, so only Answer() tells whether there is an answer
    // yet.
    static inline Response UserResponse = Response::Confirm; // to the last question

    static constexpr const char* OpenedBy = "ConfirmationPopup";
    static void SetContents(std::optional<std::string> titleKey = {}, std::optional<std::string> messageKey = {});
    // Empty from SetContents until the player answers or the open popup is disabled.
    static std::optional<Response> Answer() { return s_answer; }

    void OnPopupEnter() override;
    // Going back counts as a no.
    void OnBackButtonPressed() override { OnCancelClicked(); }
    void OnConfirmClicked() { Give(Response::Confirm); }
    void OnCancelClicked() { Give(Response::Cancel); }

protected:
    void OnDisable() override;

private:
    void Give(Response response);

    static inline std::optional<Response> s_answer;

    engine::Ref<LocaliseText> m_titleText;
    engine::Ref<LocaliseText> m_messageText;
};
