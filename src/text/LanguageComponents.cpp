/*
 * Keeps alignment, mirroring, visibility and fonts in step with the language. Each component joins
 * the handler list of `Localisation`, reads the current language or direction from there when
 * called, and leaves the list again. Those built on `LanguageFollower` listen only while enabled,
 * so they apply the state once before joining; the other two listen from creation to destruction.
 */
#include "engine/types/TypeBuilder.h"
#include "text/GlobalFontList.h"
#include "text/JustifyByLanguageDirection.h"
#include "text/LanguageFollower.h"
#include "text/LanguageGlobalFontSwitcher.h"
#include "text/Localisation.h"
#include "text/MirrorForRtl.h"
#include "text/ShowForSpecificLanguage.h"

#include <algorithm>
#include <cmath>

using engine::TextAnchor;

// LanguageFollower

void LanguageFollower::OnEnable()
{
    Localisation::AddLanguageChangeHandler(*this);
}

void LanguageFollower::OnDisable()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

// JustifyByLanguageDirection

void JustifyByLanguageDirection::Describe(engine::TypeBuilder<JustifyByLanguageDirection>& type)
{
    type.Field("m_justifyMode", &JustifyByLanguageDirection::m_justifyMode)
        .Field("m_text", &JustifyByLanguageDirection::m_text);
}

void JustifyByLanguageDirection::OnEnable()
{
    // The text must be found first, as the next call works on it.
    if (!m_text)
        m_text = GetComponent<SmartText>();
    OnLanguageChanged();
    LanguageFollower::OnEnable();
}

void JustifyByLanguageDirection::OnLanguageChanged()
{
    // In `LeftAlignedInEnglish`, left to right gives false != true, so left; right to left gives
    // true != true, so right. The other mode swaps both.
    const bool isRightToLeft = Localisation::GlobalBidiMode() == BidiMode::RightToLeft;
    if (m_text)
        m_text->SetAlignment(
            SwitchSide(m_text->Alignment(), isRightToLeft != (m_justifyMode == JustifyModes::LeftAlignedInEnglish)));
}

TextAnchor JustifyByLanguageDirection::SwitchSide(TextAnchor current, bool getLeft)
{
    // Anchors come in rows of three: 4 is row 1 and becomes 3 or 5. The height stays, but a
    // centred text moves to a side as well.
    const int row = static_cast<int>(current) / 3;
    return static_cast<TextAnchor>(row * 3 + (getLeft ? 0 : 2));
}

// MirrorForRtl

void MirrorForRtl::OnEnable()
{
    OnLanguageChanged();
    LanguageFollower::OnEnable();
}

void MirrorForRtl::OnLanguageChanged()
{
    engine::Vector3 scale = Transform().LocalScale();
    // The absolute value makes repeated calls harmless: -1.5 gives 1.5 or -1.5 by direction, not
    // by what it was before.
    scale.x = std::abs(scale.x) * (Localisation::GlobalBidiMode() == BidiMode::RightToLeft ? -1.0f : 1.0f);
    Transform().SetLocalScale(scale);
}

// ShowForSpecificLanguage

void ShowForSpecificLanguage::Describe(engine::TypeBuilder<ShowForSpecificLanguage>& type)
{
    type.Field("m_whichLanguages", &ShowForSpecificLanguage::m_whichLanguages);
}

void ShowForSpecificLanguage::OnCreate()
{
    if (Localisation::Exists())
        OnLanguageChanged();
    else // the title must not open the save to ask for the language: it hears of it once the game has one
        GetObject()->SetActive(false);
    // Joined here and not on enabling, because this component switches off its own object and must
    // still hear of the language that brings it back.
    Localisation::AddLanguageChangeHandler(*this);
}

void ShowForSpecificLanguage::OnDestroy()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

void ShowForSpecificLanguage::OnLanguageChanged()
{
    if (const Localisation* texts = Localisation::Instance())
        GetObject()->SetActive(std::ranges::find(m_whichLanguages, texts->CurrentLanguage()) != m_whichLanguages.end());
}

// LanguageGlobalFontSwitcher

void LanguageGlobalFontSwitcher::OnCreate()
{
    Localisation::AddLanguageChangeHandler(*this);
}

void LanguageGlobalFontSwitcher::OnDestroy()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

void LanguageGlobalFontSwitcher::OnLanguageChanged()
{
    GlobalFontList* fonts = GlobalFontList::Instance();
    const Localisation* texts = Localisation::Instance();
    // The order of the tests is the order of preference: each later call runs only if the one
    // before it returned false.
    if (fonts && texts && !fonts->SetActiveOverride(texts->CurrentLanguage() + "_android") &&
        !fonts->SetActiveOverride(texts->CurrentLanguage()))
        fonts->UnsetActiveOverride();
}
