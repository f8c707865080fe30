/*
 * Shows a message by filling in the text and activating its own object, and closes by deactivating
 * it.
 */
#include "ui/hud/InGameMessagePopup.h"

#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

void InGameMessagePopup::Describe(engine::TypeBuilder<InGameMessagePopup>& type)
{
    type.Field("m_text", &InGameMessagePopup::m_text).Method("ClosePopup", &InGameMessagePopup::ClosePopup);
}

void InGameMessagePopup::LaunchPopup(const std::string& message)
{
    // Set before activation, so no earlier message shows.
    m_text->SetText(message);
    GetObject()->SetActive(true);
}

void InGameMessagePopup::ClosePopup()
{
    GetObject()->SetActive(false);
}
