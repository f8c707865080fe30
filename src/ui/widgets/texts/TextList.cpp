/*
 * Builds the credits once and then scrolls their container. OnStart depends on its order: the
 * loader supplies the entries, PopulateTextList stacks them downwards and notes where they end in
 * m_maxYOffset, PlaceLogo moves that end further down, and ResetTextList sets the start position.
 * From then on only the container moves, until it has risen past the noted end and wraps round.
 */
#include "ui/widgets/texts/TextList.h"

#include "engine/controls/Font.h"
#include "engine/controls/RectTransform.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"

namespace
{

constexpr float LogoGap = 150.0f;

void SetLocalY(engine::Transform& transform, float y)
{
    engine::Vector3 position = transform.LocalPosition();
    position.y = y;
    transform.SetLocalPosition(position);
}

} // namespace

void TextList::Describe(engine::TypeBuilder<TextList>& type)
{
    type.Field("m_scrollSpeed", &TextList::m_scrollSpeed)
        .Field("m_yGapOffset", &TextList::m_yGapOffset)
        .Field("m_yStartOffset", &TextList::m_yStartOffset)
        .Field("m_autoScroll", &TextList::m_autoScroll)
        .Field("m_filePrefix", &TextList::m_filePrefix)
        .Field("m_fileName", &TextList::m_fileName)
        .Field("m_translated", &TextList::m_translated)
        .Field("m_entryPrefab", &TextList::m_entryPrefab)
        .Field("m_container", &TextList::m_container)
        .Field("m_fonts", &TextList::m_fonts)
        .Field("m_logo", &TextList::m_logo);
}

engine::Font* TextList::GetFont(std::string_view name) const
{
    for (const auto& font : m_fonts)
        if (font && font->Name() == name)
            return font.get();
    return nullptr;
}

void TextList::OnStart()
{
    m_textData = std::make_unique<TextDataLoader>(m_filePrefix, m_fileName, m_translated);
    PopulateTextList();
    PlaceLogo();
    ResetTextList();
}

void TextList::PopulateTextList()
{
    // Down is negative. With a gap of 500, the first line starts at -500, and another 500 is left
    // free below the last.
    float y = -m_yGapOffset;
    for (const TextDataLoader::TextEntry& entry : m_textData->TextEntries)
        y = AddLine(entry, y);
    m_maxYOffset = y - m_yGapOffset;
}

float TextList::AddLine(const TextDataLoader::TextEntry& entry, float y)
{
    engine::SceneObject* line = engine::Instantiate(*m_entryPrefab, m_container->GetObject());
    auto* text = line->GetComponent<SmartText>();
    text->SetText(entry.m_textString);
    // A name that no font has leaves the prefab's font as it is.
    if (engine::Font* font = GetFont(entry.m_fontName))
        text->SetFont(font);
    text->SetColour(entry.m_colour);
    text->SetFontSize(entry.m_fontSize);
    y -= entry.m_spacingPrefix;
    // The prefab's own height is kept as an offset to y.
    SetLocalY(line->Transform(), line->Transform().LocalPosition().y + y);
    // The height is asked for after text, font and size are set, since it depends on them. From y
    // -500, a spacing of 10 before, a height of 50 and a spacing of 24 after put the line at -510
    // and the next at -584.
    return y - text->GetLayoutSize(engine::Axis::Vertical).preferred - entry.m_spacingSuffix;
}

void TextList::PlaceLogo()
{
    if (!m_logo)
        return;
    // An end of -1084 puts the logo at -1234; if it is 200 high and the gap 500, the new end is
    // -1934.
    const float y = m_maxYOffset - LogoGap;
    m_logo->Transform().SetLocalPosition({0, y, 0});
    m_maxYOffset = y - m_logo->Size().y - m_yGapOffset;
}

void TextList::ResetTextList()
{
    SetLocalY(m_container->Transform(), m_yStartOffset);
}

void TextList::OnUpdate()
{
    if (m_autoScroll)
        UpdateScrolling(engine::Time::Scale());
}

void TextList::UpdateScrolling(float timeScale)
{
    float y = m_container->Transform().LocalPosition().y + engine::Time::Delta() * m_scrollSpeed * timeScale;
    const bool looped = y > -m_maxYOffset;
    // The overshoot is kept so that the movement stays even: with an end of -1934, a height of
    // 1940 becomes 6.
    if (looped)
        y += m_maxYOffset;
    SetLocalY(m_container->Transform(), y);
    // Raised after the move, so a listener that calls ResetTextList has the last word on the
    // position.
    if (looped)
        OnTextLooped.Raise();
}
