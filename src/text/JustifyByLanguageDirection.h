#pragma once

#include "base/Enum.h"
#include "text/LanguageFollower.h"
#include "text/SmartText.h"

/// Moves a text to the other side of its box in languages that run from right to left.
class JustifyByLanguageDirection final : public LanguageFollower
{
    ENGINE_TYPE(JustifyByLanguageDirection, LanguageFollower)

public:
    enum class JustifyModes
    {
        LeftAlignedInEnglish,
        RightAlignedInEnglish,
    };
    ENUM_NAMES_IN_CLASS(JustifyModes, LeftAlignedInEnglish, RightAlignedInEnglish)

    void OnLanguageChanged() override;

protected:
    void OnEnable() override;

private:
    static engine::TextAnchor SwitchSide(engine::TextAnchor current, bool getLeft);

    JustifyModes m_justifyMode = JustifyModes::LeftAlignedInEnglish;
    engine::Ref<SmartText> m_text; // none: the one beside it
};
