/*
 * Passes fill and colour on to two images: m_fillImage takes the fill and a free colour, m_image
 * one of two fixed colours.
 */
#pragma once

#include "engine/controls/Images.h"

#include <vector>

/// The fill, colour and counters of a gauge, for stored calls.
class UIImageFillHandler : public engine::Component
{
    ENGINE_TYPE(UIImageFillHandler, engine::Component)

public:
    // Replaces whatever content had set as m_image with the image on this same object.
    void Init() { m_image = GetComponent<engine::SpriteImage>(); }
    void UpdateFill(float fill) { m_fillImage->SetFillAmount(fill); }
    // 3 of 4 gives 0.75; a maximum of zero counts as full instead of dividing by zero.
    void UpdateFill(float fill, float max) { UpdateFill(max == 0.0f ? 1.0f : fill / max); }
    void UpdateColor(const engine::Colour& colour) { m_fillImage->SetColour(colour); }
    engine::Colour GetColorvalue() const { return m_fillImage->GetColour(); }
    void SetImageEnbledByColor(bool enabled) { m_image->SetColour(enabled ? m_enabledColor : m_disabledColor); }
    void SetCounterEnable(bool enabled);

private:
    engine::Ref<engine::SpriteImage> m_fillImage;
    engine::Ref<engine::SpriteImage> m_image;
    engine::Colour m_enabledColor;
    engine::Colour m_disabledColor;
    std::vector<engine::Ref<engine::SpriteImage>> m_fillComposition;
};
