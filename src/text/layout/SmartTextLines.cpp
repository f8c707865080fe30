/*
 * Gathers the characters of a SmartTextReader into a line and hands each finished line to
 * `process`, until the text ends or `process` gives false. PlainBreaker adds characters to the
 * line at once and may cut it when drawing; WordBreaker collects a word first and then decides
 * which line gets it. Both reuse static buffers, so only one walk may run at a time, and a line is
 * valid only during the call that receives it.
 */
#include "text/layout/SmartTextLines.h"

#include "text/bidi/UnicodeData.h"

#include <algorithm>
#include <limits>

namespace
{

using Found = SmartTextReader::Found;

/// What both ways to break lines have in common.
class LineBreaker
{
public:
    LineBreaker(const SmartTextSource& source, int baseSize, SmartTextLayout layout,
                const SmartTextLines::Process& process)
        : m_source(source), m_baseSize(baseSize), m_reader(source, baseSize), m_layout(layout), m_process(process)
    {
        // Measured at a large size so that any rounding hardly matters: 1200 at size 1000 gives
        // 1.2, and a letter of size 20 then asks for a height of 24.
        constexpr int size = 1000;
        m_lineHeightRatio = source.settings.font->LineHeight(size) / static_cast<float>(size);
        Clear(m_line);
    }

protected:
    void Add(SmartTextLine& line, const SmartTextCharacter& character) const
    {
        line.characters.push_back(character);
        line.width += character.advance;
        line.height = std::max(line.height, m_lineHeightRatio * static_cast<float>(character.fontSize));
    }
    static void RemoveLast(SmartTextLine& line)
    {
        // Only the width goes back; the height stays that of the tallest character the line has
        // held.
        line.width -= line.characters.back().advance;
        line.characters.pop_back();
    }
    static void Clear(SmartTextLine& line)
    {
        line.characters.clear();
        line.width = line.height = 0.0f;
    }
    /// Begins the next line. False when nobody wants one.
    bool FinishLine()
    {
        // An empty line has no character to take its height from, so it gets that of the style in
        // force where the reader stands.
        if (m_line.height == 0.0f)
            m_line.height = m_lineHeightRatio * static_cast<float>(m_reader.FontSize());
        const bool goesOn = m_process(m_line);
        Clear(m_line);
        return goesOn;
    }

    const SmartTextSource& m_source;
    const int m_baseSize;
    SmartTextReader m_reader;
    const SmartTextLayout m_layout;
    const SmartTextLines::Process& m_process;
    float m_lineHeightRatio;
    SmartTextLine& m_line = s_line;

private:
    static inline SmartTextLine s_line; // keeps its memory from one text to the next
};

class PlainBreaker : public LineBreaker
{
public:
    using LineBreaker::LineBreaker;

    void Run()
    {
        SmartTextCharacter character;
        for (Found found = m_reader.Read(character); found != Found::End; found = m_reader.Read(character))
        {
            if (found == Found::Character)
                Add(m_line, character);
            const bool isCut = found == Found::Character && IsTooLong();
            if (isCut)
                CutLine();
            // The rest of a cut line is passed over up to its line end. If there is none, this
            // line is the last and is finished behind the loop.
            if (isCut && !m_reader.SkipLine())
                break;
            if ((isCut || found == Found::LineEnd) && !FinishLine())
                return;
        }
        FinishLine();
    }

private:
    bool IsTooLong() const
    {
        const HorizontalWrapMode mode = m_source.settings.horizontalOverflow;
        // Asked after each character, so a line that is too long was still short enough before its
        // last one.
        return m_layout == SmartTextLayout::Drawing && m_line.width > m_source.settings.generationExtents.x &&
               (mode == HorizontalWrapMode::Clip || mode == HorizontalWrapMode::Ellipsis);
    }

    void CutLine()
    {
        int32_t position = m_line.characters.back().position;
        RemoveLast(m_line);
        const SmartTextGenerationSettings& settings = m_source.settings;
        const engine::Font::Glyph* glyph =
            settings.horizontalOverflow == HorizontalWrapMode::Ellipsis
                ? settings.font->Find(SmartTextLines::Ellipsis, m_baseSize, settings.fontStyle)
                : nullptr;
        if (!glyph)
            return;
        while (!m_line.characters.empty() && m_line.width + glyph->advance > settings.generationExtents.x)
        {
            position = m_line.characters.back().position;
            RemoveLast(m_line);
        }
        Add(m_line, {.glyph = glyph,
                     .unit = SmartTextLines::Ellipsis,
                     .position = position,
                     .advance = glyph->advance,
                     .fontSize = m_baseSize,
                     .colour = settings.color.Packed()});
    }
};

/// Words wait until it is known whether they fit. Each but a line's first begins with the blank before it, which is
/// dropped when the line ends there.
class WordBreaker : public LineBreaker
{
public:
    WordBreaker(const SmartTextSource& source, int baseSize, float width, SmartTextLayout layout,
                const SmartTextLines::Process& process)
        : LineBreaker(source, baseSize, layout, process), m_width(width)
    {
        // A walk that ended early may have left a word in the shared buffer.
        Clear(m_word);
    }

    void Run()
    {
        SmartTextCharacter character;
        for (Found found = m_reader.Read(character); found != Found::End; found = m_reader.Read(character))
        {
            if (found == Found::Nothing)
                continue;
            const bool endsWord = found == Found::LineEnd || SmartTextReader::MayBreakAt(character.unit);
            // At a line end `character` still holds an earlier one, but then `endsWord` decides
            // below and this result is not used.
            const bool isTooLong = !m_word.characters.empty() && m_word.width + character.advance > m_width;
            if (endsWord ? !FinishWord() : isTooLong && !BreakWord(character.unit))
                return;
            if (found == Found::Character)
                Add(m_word, character);
            else if (!FinishLine())
                return;
        }
        if (FinishWord())
            FinishLine();
    }

private:
    /// Puts the word into the line, or into the next one where it does not fit.
    bool FinishWord() { return PlaceWord(!m_line.characters.empty() && m_line.width + m_word.width > m_width); }

    bool PlaceWord(bool inNextLine)
    {
        if (inNextLine && !FinishLine())
            return false;
        // With a width of 100, a line of 70 and a word of 35 that includes a blank of 5, the word
        // moves and starts the next line with 30. A blank that begins a text or follows a line end
        // stays, since an empty line makes no word move.
        for (const SmartTextCharacter& character : m_word.characters)
            if (!inNextLine || &character != &m_word.characters.front() || !SmartTextReader::MayBreakAt(character.unit))
                Add(m_line, character);
        Clear(m_word);
        return true;
    }

    /// For a word that has no room even in a line of its own.
    bool BreakWord(char16_t next)
    {
        if (!PlaceWord(m_line.width > 0.0f))
            return false;
        if (m_line.characters.empty())
            return true;
        // Goes back from the end to the last place that allows a break, with `next` as what
        // follows the end. If "abcd" may be broken only behind "b", then "cd" becomes the waiting
        // word and the line ends as "ab".
        const auto end = m_line.characters.end();
        auto nextLine = end;
        while (nextLine != m_line.characters.begin() &&
               !UnicodeData::MayBreakBetween(std::prev(nextLine)->unit, nextLine == end ? next : nextLine->unit))
            --nextLine;
        if (nextLine == m_line.characters.begin())
        {
            if (m_layout == SmartTextLayout::BestFit && UnicodeData::IsWordSpacingCharacter(next))
            {
                // No box is high enough for this line, which tells `process` that the size does
                // not fit. The walk ends here whatever it answers.
                m_line.height = std::numeric_limits<float>::infinity();
                FinishLine();
                return false;
            }
            nextLine = end; // it has no better place to be cut
        }
        // Copied before anything is removed, since removing makes these iterators invalid.
        // PlaceWord has emptied the word, so its size is now the number of characters to take off
        // the line.
        for (auto character = nextLine; character != end; ++character)
            Add(m_word, *character);
        for (size_t moved = m_word.characters.size(); moved > 0; --moved)
            RemoveLast(m_line);
        return FinishLine();
    }

    const float m_width;
    SmartTextLine& m_word = s_word;
    static inline SmartTextLine s_word;
};

} // namespace

void SmartTextLines::Unwrapped(const SmartTextSource& source, int baseSize, SmartTextLayout layout,
                               const Process& process)
{
    // Asked before a breaker is made, since its constructor already measures the font. Without
    // one, `process` is not called.
    if (source.settings.font)
        PlainBreaker(source, baseSize, layout, process).Run();
}

void SmartTextLines::Wrapped(const SmartTextSource& source, int baseSize, float width, SmartTextLayout layout,
                             const Process& process)
{
    if (source.settings.font)
        WordBreaker(source, baseSize, width, layout, process).Run();
}
