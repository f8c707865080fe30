/*
 * Opens the gauge's fields and some of its methods to content, and switches its counter images
 * together.
 */
#include "ui/widgets/UIImageFillHandler.h"

#include "engine/types/TypeBuilder.h"

void UIImageFillHandler::Describe(engine::TypeBuilder<UIImageFillHandler>& type)
{
    // UpdateFill has two overloads, so the cast has to pick one; stored calls get the version that
    // takes a finished fraction.
    type.Field("m_fillImage", &UIImageFillHandler::m_fillImage)
        .Field("m_image", &UIImageFillHandler::m_image)
        .Field("m_enabledColor", &UIImageFillHandler::m_enabledColor)
        .Field("m_disabledColor", &UIImageFillHandler::m_disabledColor)
        .Field("m_fillComposition", &UIImageFillHandler::m_fillComposition)
        .Method("Init", &UIImageFillHandler::Init)
        .Method("UpdateFill", static_cast<void (UIImageFillHandler::*)(float)>(&UIImageFillHandler::UpdateFill))
        .Method("SetImageEnbledByColor", &UIImageFillHandler::SetImageEnbledByColor)
        .Method("SetCounterEnable", &UIImageFillHandler::SetCounterEnable);
}

// Switches the images themselves rather than their objects.
void UIImageFillHandler::SetCounterEnable(bool enabled)
{
    for (const auto& image : m_fillComposition)
        image->SetEnabled(enabled);
}
