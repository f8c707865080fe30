/*
 * Turns a current and a target value into a bar's fill and a text, skipping whichever part is not
 * set.
 */
#include "ui/widgets/ProgressBar.h"

#include "base/Format.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

#include <algorithm>

void ProgressBar::Describe(engine::TypeBuilder<ProgressBar>& type)
{
    type.Field("m_headNode", &ProgressBar::m_headNode)
        .Field("m_barImage", &ProgressBar::m_barImage)
        .Field("m_text", &ProgressBar::m_text);
}

void ProgressBar::SetProgress(float current, float target, bool clamp) const
{
    // For 12 of 10 the bar is full and the text reads "12/10", or "10/10" when clamped. Fractions
    // are cut off in the text.
    const float reached = std::min(std::max(current, 0.0f), target);
    // A target of zero counts as reached, which also avoids dividing by zero.
    if (m_barImage)
        m_barImage->SetFillAmount(target == 0.0f ? 1.0f : reached / target);
    if (m_text)
        m_text->SetText(base::Format("{0}/{1}", static_cast<int>(clamp ? reached : current), static_cast<int>(target)));
}

void ProgressBar::SetActive(bool active) const
{
    if (m_headNode)
        m_headNode->SetActive(active);
    if (m_barImage)
        m_barImage->GetObject()->SetActive(active);
    if (m_text)
        m_text->GetObject()->SetActive(active);
}
