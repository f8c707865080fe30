/*
 * Turns the typed text of an input line into drawn text and a caret place. ShowLine runs the text
 * through BidiEmbedding into m_source, sets the label's side and text, and has MeasureUpTo tell
 * how far the caret stands from where the line begins. RunsRightToLeft and MeasureUpTo read what
 * m_source holds, so ShowLine refills it before it calls them.
 */
#include "text/SmartTextField.h"

#include "base/Text.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"
#include "text/bidi/BidiEmbedding.h"
#include "text/bidi/BidiLineReordering.h"

void SmartTextField::Describe(engine::TypeBuilder<SmartTextField>& type)
{
    type.Field("line", &SmartTextField::m_line);
}

bool SmartTextField::RunsRightToLeft() const
{
    // An empty text has no paragraph to take a level from, so the global mode decides. Otherwise
    // paragraph 0 decides for the whole line.
    if (m_source.text.empty())
        return s_globalBidiMode == BidiMode::RightToLeft;
    return m_source.context.IsBidi && m_source.context.GetParagraphLevel(0) % 2 == 1;
}

float SmartTextField::ShowLine(size_t caretPlace)
{
    if (!m_line)
        return 0.0f;
    const engine::Rect box = m_line->Rect().GetRect();
    m_source.text = base::ToUtf16(GetText());
    BidiEmbedding::ProcessRTL(m_source.text, BidiMode::DetectFromText, true, m_source.context);
    m_line->SetBidiSetting(SmartText::BidiSetting::DetectFromText);
    m_line->SetAlignment(RunsRightToLeft() ? engine::TextAnchor::MiddleRight : engine::TextAnchor::MiddleLeft);
    m_line->SetText(GetText());

    float way = 0.0f;
    if (IsEditing() && m_line->ActiveFont())
    {
        m_source.settings = m_line->GetGenerationSettings({box.width, box.height});
        m_line->ActiveFont()->Request(m_source.context.Text, m_source.settings.fontSize, m_line->GetFontStyle());
        way = MeasureUpTo(caretPlace) / m_line->PixelsPerUnit();
    }
    // The result counts from the left: in a box 200 wide, a way of 30 from the right gives 170.
    return RunsRightToLeft() ? box.width - way : way;
}

float SmartTextField::MeasureUpTo(size_t caretPlace) const
{
    std::vector<int32_t> positions, displayOrder;
    std::vector<float> advances;
    SmartTextReader reader(m_source, m_source.settings.fontSize);
    SmartTextCharacter character;
    for (auto found = reader.Read(character); found != SmartTextReader::Found::End; found = reader.Read(character))
        if (found == SmartTextReader::Found::Character)
        {
            positions.push_back(character.position);
            advances.push_back(character.advance);
        }
    // How many of the characters read stand before the caret. The search needs their positions in
    // rising order.
    const auto before = std::ranges::lower_bound(positions, static_cast<int32_t>(caretPlace)) - positions.begin();
    if (before == 0)
        return 0.0f;

    // The caret follows the letter before it, on the side to which that letter runs.
    const BidiContext& context = m_source.context;
    BidiLineReordering::ResolveDisplayOrder(context, positions, RunsRightToLeft() ? 1 : 0, displayOrder);
    // Turned round, the walk starts at the right edge. For a Hebrew letter and then "ab", each 10
    // wide, it visits 0, 2, 1. With the caret behind the "a", index 1 is reached at 20, and as "a"
    // runs against the line, its own width is not added.
    if (RunsRightToLeft())
        std::ranges::reverse(displayOrder);
    float way = 0.0f;
    for (const int32_t index : displayOrder)
    {
        const auto letter = static_cast<size_t>(index);
        if (index == before - 1)
        {
            const bool runsLeft =
                context.IsBidi && context.EmbeddingLevels[static_cast<size_t>(positions[letter])] % 2 == 1;
            return runsLeft == RunsRightToLeft() ? way + advances[letter] : way;
        }
        way += advances[letter];
    }
    return way;
}
