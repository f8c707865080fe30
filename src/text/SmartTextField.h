#pragma once

#include "engine/controls/TextField.h"
#include "text/layout/SmartTextReader.h"

class SmartText;

/// A line to write on in any script: Arabic letters join, and a line that begins with one runs from the right.
class SmartTextField final : public engine::TextField
{
    ENGINE_TYPE(SmartTextField, engine::TextField)

protected:
    float ShowLine(size_t caretPlace) override;
    bool RunsRightToLeft() const override;

private:
    /// In pixels from the side where the line begins.
    float MeasureUpTo(size_t caretPlace) const;

    engine::Ref<SmartText> m_line; // without markup
    SmartTextSource m_source;
};
