/*
 * Turns a melody written as text into notes timed in beats. ReadNotes cuts the text at blanks and
 * hands the words in order to a Reading, which carries the bar number, the beats since the bar
 * line and the last length given. Bars outside the wanted range are still parsed and measured, so
 * a mistake there is reported too, but they add neither notes nor beats. Finish has to come last,
 * as it closes a bar with no line behind it.
 */
#include "pack/sounds/Notes.h"

#include "base/Errors.h"

#include <charconv>
#include <cmath>
#include <string>

namespace pack
{
namespace
{

constexpr float LongestNote = 64.0f; // beats
constexpr float Rounding = 0.001f;   // beats; thirds do not add up

[[noreturn]] void Refuse(std::string_view word, std::string_view complaint)
{
    throw base::FormatError("\"" + std::string(word) + "\": " + std::string(complaint));
}

float ReadBeats(std::string_view word, std::string_view number)
{
    float beats = 0.0f;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), beats);
    // The number has to reach to the end of the word: "2x" stops short and is refused, as are 0
    // and 65.
    if (error != std::errc() || end != number.data() + number.size() || beats <= 0.0f || beats > LongestNote)
        Refuse(word, "behind the colon stands the number of beats");
    return beats;
}

/// "f#4" or "bb3".
int ReadKey(std::string_view word, std::string_view name)
{
    // The place of a letter is its distance from c in half tones, so the blanks stand for the
    // black keys: d is 2, f is 5, b is 11.
    constexpr std::string_view Letters = "c d ef g a b";
    const size_t step = name.size() < 2 || name[0] == ' ' ? std::string_view::npos : Letters.find(name[0]);
    const int change = step == std::string_view::npos ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    // Only the second character can be a sign, so "b3" is the note b and "bb3" is b flat. The
    // std::min keeps substr from throwing on an empty name.
    const std::string_view octave = name.substr(std::min<size_t>(change == 0 ? 1 : 2, name.size()));
    if (step == std::string_view::npos || octave.size() != 1 || octave[0] < '0' || octave[0] > '8')
        Refuse(word, "a note is a letter from a to g, perhaps # or b, and its octave, as in \"f#4\"");
    // "f#4" gives 12 * 5 + 5 + 1 = 66, and "a4" gives 69.
    return 12 * (octave[0] - '0' + 1) + static_cast<int>(step) + change;
}

/// Reads word by word, and keeps what holds from one to the next.
class Reading
{
public:
    Reading(int firstBar, int lastBar) : m_firstBar(firstBar), m_lastBar(lastBar) {}

    void Take(std::string_view word)
    {
        if (word == "|")
            return EndBar();
        std::string_view names = word;
        if (const size_t colon = word.find(':'); colon != std::string_view::npos)
        {
            m_beats = ReadBeats(word, word.substr(colon + 1));
            names = word.substr(0, colon);
        }
        const bool accented = names.ends_with('!');
        if (accented)
            names.remove_suffix(1);
        if (names != "-")
            TakeKeys(word, names, accented);
        m_inBar += m_beats;
    }

    Melody Finish()
    {
        // A text that ends in "|" has nothing left here, so no empty bar is added.
        if (m_inBar > 0.0f)
            EndBar();
        if (m_melody.beats <= 0.0f)
            throw base::FormatError("there are no notes in these bars");
        return std::move(m_melody);
    }

private:
    bool IsWanted() const { return m_bar >= m_firstBar && m_bar <= m_lastBar; }

    void TakeKeys(std::string_view word, std::string_view names, bool accented)
    {
        // With <= a name is also read behind a trailing plus: "c4+" leads to an empty one, which
        // ReadKey refuses.
        for (size_t begin = 0; begin <= names.size();)
        {
            const size_t end = std::min(names.find('+', begin), names.size());
            const int key = ReadKey(word, names.substr(begin, end - begin));
            // Only wanted bars count in m_melody.beats, so the first of them begins at beat 0
            // whatever its number.
            if (IsWanted())
                m_melody.notes.push_back({m_melody.beats + m_inBar, m_beats, key, accented});
            begin = end + 1;
        }
    }

    void EndBar()
    {
        // The first bar has nothing to be compared with. Three notes of 0.3333 beats make 0.9999
        // and still match a bar of 1.
        if (m_barLength > 0.0f && std::abs(m_inBar - m_barLength) > Rounding)
            throw base::FormatError("bar " + std::to_string(m_bar) + " has " + std::to_string(m_inBar) +
                                    " beats, the first " + std::to_string(m_barLength));
        m_barLength = m_inBar;
        if (IsWanted())
            m_melody.beats += m_inBar;
        m_inBar = 0.0f;
        ++m_bar;
    }

    int m_firstBar;
    int m_lastBar;
    int m_bar = 1;
    float m_beats = 1.0f; // of the last length given
    float m_inBar = 0.0f; // beats since the bar line
    float m_barLength = 0.0f;
    Melody m_melody;
};

} // namespace

Melody ReadNotes(std::string_view text, int firstBar, int lastBar)
{
    constexpr std::string_view Blanks = " \n\t";
    Reading reading(firstBar, lastBar);
    for (size_t begin = text.find_first_not_of(Blanks); begin != std::string_view::npos;)
    {
        const size_t end = std::min(text.find_first_of(Blanks, begin), text.size());
        reading.Take(text.substr(begin, end - begin));
        begin = text.find_first_not_of(Blanks, end);
    }
    return reading.Finish();
}

} // namespace pack
