/*
 * Takes down which texts are visible, and judges their layout. The constructor goes through the
 * surfaces from the top and through each one's graphics from last to first, so that whatever hides
 * a text is met before the text. It keeps each text with its visible letters as rectangles in
 * screen pixels. The other methods read that snapshot but ask the SmartText objects for their
 * words and settings, so those objects must still exist and be unchanged. Checks of a text's own
 * box work in the text's space, those of overlap and screen edges in pixels.
 */
#include "support/ShownTexts.h"

#include "base/Text.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/ScreenBox.h"
#include "engine/device/Screen.h"
#include "engine/picture/Camera.h"
#include "screens/menu/CreditsPopup.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "text/bidi/UnicodeData.h"

#include <algorithm>
#include <ranges>
#include <regex>

using engine::Rect;
using engine::Vector2;
using engine::Vector3;

namespace
{

constexpr float Faintest = 0.3f;    // opacity of a text that counts
constexpr float LeastCover = 0.75f; // opacity of what hides the texts below
constexpr float LetterRim = 2.0f;   // pixels of a letter's rectangle without ink
constexpr float Overhang = 0.3f;    // of the font size, by which accents and tails may leave the box

// Multiplies the graphic's own alpha by that of the groups above it: 0.5 in a group of 0.5 gives
// 0.25, too faint to count as a text.
float Opacity(const engine::Graphic& graphic)
{
    return graphic.GetColour().a * engine::CanvasGroup::Above(*graphic.GetObject()).alpha;
}

// The corners may come in either order, so that a mirrored or turned axis still gives a width and
// height that are not negative.
Rect Between(Vector2 a, Vector2 b)
{
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

Vector2 MiddleOf(const Rect& box)
{
    return {box.x + box.width / 2, box.y + box.height / 2};
}

// Each of the two rectangles may have an empty rim, so they must share more than 4 pixels in both
// directions. Spans from 0 to 10 and from 7 to 20 share 3 and do not meet.
bool Meet(const Rect& a, const Rect& b)
{
    return std::min(a.MaxX(), b.MaxX()) - std::max(a.x, b.x) > 2 * LetterRim &&
           std::min(a.MaxY(), b.MaxY()) - std::max(a.y, b.y) > 2 * LetterRim;
}

// The furthest that one side passes its counterpart, and not above zero when inner lies within
// outer. A span from 5 to 12 in one from 0 to 10 gives 2, if the other direction fits.
float HowFarOutside(const Rect& inner, const Rect& outer)
{
    return std::max({outer.x - inner.x, outer.y - inner.y, inner.MaxX() - outer.MaxX(), inner.MaxY() - outer.MaxY()});
}

/// In the text's own space.
std::vector<Rect> LettersOf(const SmartText& text)
{
    // The generator gives four corners for each letter, of which the first and third lie opposite
    // each other. They are in pixels of the font, hence the scale.
    const auto& corners = text.CachedSmartTextGenerator().Verts();
    const float units = 1.0f / text.PixelsPerUnit();
    std::vector<Rect> letters;
    for (size_t first = 0; first < corners.size(); first += 4)
        letters.push_back(Between(corners[first].position.XY() * units, corners[first + 2].position.XY() * units));
    return letters;
}

// Letters go from the text's space to the canvas's, where the mask's clip is measured, and from
// there through the world to the screen. A surface without a camera has its world positions taken
// as pixels.
std::vector<Rect> LettersOnScreen(const SmartText& text, const engine::Canvas& surface)
{
    const engine::Matrix4 toCanvas = surface.Transform().WorldToLocal();
    const std::optional<Rect> clip = engine::Mask::Above(*text.GetObject(), toCanvas).clip;
    const auto onCanvas = [&](Vector2 point) {
        return surface.Transform().InverseTransformPoint(text.Transform().TransformPoint(Vector3(point)));
    };
    const auto onScreen = [&, camera = surface.SeenBy()](Vector2 point) {
        Vector3 shown = onCanvas(point);
        if (clip) // a list cuts letters where it ends
        {
            shown.x = std::clamp(shown.x, clip->x, clip->MaxX());
            shown.y = std::clamp(shown.y, clip->y, clip->MaxY());
        }
        const Vector3 world = surface.Transform().TransformPoint(shown);
        return (camera ? camera->WorldToScreen(world) : world).XY();
    };
    std::vector<Rect> letters;
    // With a clip, a letter counts if its middle is inside. What sticks out is then trimmed by
    // onScreen, so that a half cut line at the end of a list does not seem to lie on what is
    // beside the list.
    for (const Rect& letter : LettersOf(text))
        if (!clip || clip->Contains(onCanvas(MiddleOf(letter)).XY()))
            letters.push_back(Between(onScreen({letter.x, letter.y}), onScreen({letter.MaxX(), letter.MaxY()})));
    return letters;
}

bool LeavesItsBox(const SmartText& text)
{
    const Rect box = text.Rect().GetRect();
    const float allowed = Overhang * static_cast<float>(text.FontSize());
    return std::ranges::any_of(LettersOf(text),
                               [&](const Rect& letter) { return HowFarOutside(letter, box) > allowed; });
}

// Lays the same text out again with almost endless room. If that gives more corners than the text
// has now, letters were dropped for want of space.
bool IsCutShort(const SmartText& text)
{
    SmartTextGenerator whole;
    whole.Populate(text.GetText(), text.GetGenerationSettings({1e5f, 1e5f}), text.ImageSet());
    return whole.Verts().size() > text.CachedSmartTextGenerator().Verts().size();
}

/// What no line should break.
std::vector<std::string> WordsOf(const std::string& text)
{
    static const std::regex markup("<[^>]*>");
    const std::u16string plain = base::ToUtf16(std::regex_replace(text, markup, ""));
    const auto isBetweenWords = [](char16_t unit) { return unit == u' ' || unit == u'\n' || unit == u'-'; };
    std::vector<std::string> words;
    // A piece ends at the end of the text, on either side of a separator, or where a break is
    // allowed. Separators become pieces of their own: "a b" gives "a", " " and "b". Since end
    // stays ahead of start, no piece is empty.
    for (size_t start = 0, end = 1; start < plain.size(); ++end)
        if (end == plain.size() || isBetweenWords(plain[end - 1]) || isBetweenWords(plain[end]) ||
            UnicodeData::MayBreakBetween(plain[end - 1], plain[end]))
        {
            words.push_back(base::ToUtf8(plain.substr(start, end - start)));
            start = end;
        }
    return words;
}

bool BreaksAWord(const SmartText& text)
{
    if (text.HorizontalOverflow() != HorizontalWrapMode::Wrap)
        return false;
    SmartTextGenerationSettings settings = text.GetGenerationSettings(text.Rect().Size());
    // A text that fits itself to its box may shrink to its smallest size, so only a word too wide
    // even then is a fault. The exchange also turns the fitting off, to have the ruler measure at
    // just that size.
    if (std::exchange(settings.resizeTextForBestFit, false))
        settings.fontSize = settings.resizeTextMinSize;
    SmartTextGenerator ruler;
    return std::ranges::any_of(WordsOf(text.GetText()), [&](const std::string& word) {
        // One unit to spare keeps a word that only just fits from being reported.
        return ruler.GetPreferredWidth(word, settings, nullptr) > settings.generationExtents.x + 1.0f;
    });
}

// Nothing counts unless the whole game runs from right to left. Then a text either follows that,
// or is judged by its letters, where one of type AL is enough.
bool RunsRightToLeft(const SmartText& text)
{
    using enum SmartText::BidiSetting;
    if (Localisation::GlobalBidiMode() != BidiMode::RightToLeft)
        return false;
    const auto isArabic = [](char16_t unit) { return UnicodeData::GetBidiType(unit) == BidiType::AL; };
    return text.GetBidiSetting() == UseGlobalFlag ||
           (text.GetBidiSetting() == DetectFromText && std::ranges::any_of(base::ToUtf16(text.GetText()), isArabic));
}

/// From right to left, a text of several lines has to begin at the right, or be centred.
bool BeginsAtTheWrongSide(const SmartText& text)
{
    // A new line shows as a jump between neighbouring letters, down by more than half the font
    // size and sideways by more than three times it: at size 20, over 10 down and over 60 across.
    // A short step down, as to an accent, is none.
    const auto isNextLine = [size = static_cast<float>(text.FontSize())](const Rect& letter, const Rect& next) {
        const Vector2 way = MiddleOf(next) - MiddleOf(letter);
        return way.y < -0.5f * size && std::abs(way.x) > 3.0f * size;
    };
    const std::vector<Rect> letters = LettersOf(text);
    // Alignments come in threes with the left one first, so a remainder of 0 means left. Without a
    // jump to a next line there is no fault.
    return static_cast<int>(text.Alignment()) % 3 == 0 && RunsRightToLeft(text) &&
           std::ranges::adjacent_find(letters, isNextLine) != letters.end();
}

// Texts below the credits move through the screen, so Faults lets them leave it.
bool RollsBy(const SmartText& text)
{
    return text.GetObject()->GetComponentInParents<CreditsPopup>() != nullptr;
}

std::string Told(const SmartText& text)
{
    return text.GetObject()->Path() + " \"" + text.GetText() + '"';
}

} // namespace

ShownTexts::ShownTexts()
{
    std::vector<Rect> covers;
    const auto isCovered = [&](const Rect& letter) {
        return std::ranges::any_of(covers, [&](const Rect& cover) { return cover.Contains(MiddleOf(letter)); });
    };
    // The camera's mask has one bit for each layer, and the surface is hidden if the bit of its
    // root's layer is not set. A surface without a camera does not depend on this.
    const auto isHidden = [](const engine::Canvas& surface) {
        const engine::Camera* camera = surface.SeenBy();
        return camera && !(camera->CullingMask() >> surface.Root().GetObject()->Layer() & 1);
    };
    for (const engine::Canvas* surface : engine::Canvas::SurfacesFromTheTop())
        for (const engine::Graphic* graphic : surface->Graphics() | std::views::reverse)
        {
            // The answer is the same for each graphic of the surface, so the whole surface is
            // skipped, with its texts and its covers.
            if (isHidden(*surface))
                break;
            const auto* text = dynamic_cast<const SmartText*>(graphic);
            if (text && Opacity(*text) >= Faintest)
            {
                std::vector<Rect> letters = LettersOnScreen(*text, *surface);
                std::erase_if(letters, isCovered);
                // A text whose letters are all covered or masked is dropped. One that has words
                // but no letters at all is kept, so that Faults can tell that it is cut short.
                if (!letters.empty() || (LettersOf(*text).empty() && !text->GetText().empty()))
                    m_texts.push_back({text, std::move(letters)});
            }
            else if (!text && graphic->TouchTarget() && Opacity(*graphic) >= LeastCover)
            {
                // Only a graphic that takes touches and is opaque enough hides what lies below.
                // Added after the graphics above it were handled, it affects just those that
                // follow.
                const engine::ScreenBox box(*graphic->GetObject());
                covers.push_back(Between(box.corner, box.opposite));
            }
        }
}

std::vector<std::string> ShownTexts::All() const
{
    std::vector<std::string> texts;
    for (const Shown& shown : m_texts)
        texts.push_back(Told(*shown.text));
    return texts;
}

// Meet wants an overlap of more than 4 pixels each way, so a part that is no wider or higher than
// that finds nothing.
std::set<const SmartText*> ShownTexts::In(const Rect& part) const
{
    std::set<const SmartText*> texts;
    for (const Shown& shown : m_texts)
        if (std::ranges::any_of(shown.letters, [&](const Rect& letter) { return Meet(letter, part); }))
            texts.insert(shown.text);
    return texts;
}

std::vector<std::string> ShownTexts::Keys() const
{
    // A "#" before a letter marks a key, unless "=" precedes it: "#Title" is found, but the colour
    // in "<color=#ff0000>" is not. The second half finds gaps of one digit, such as "{0}".
    static const std::regex key(R"((^|[^=])#[A-Za-z]|\{\d\})");
    std::vector<std::string> faults;
    for (const Shown& shown : m_texts)
        if (std::regex_search(shown.text->GetText(), key))
            faults.push_back(Told(*shown.text) + " is no text for players");
    return faults;
}

std::vector<std::string> ShownTexts::Faults() const
{
    const Rect screen{0, 0, static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height())};
    const auto isOffScreen = [&](const Rect& letter) { return HowFarOutside(letter, screen) > LetterRim; };
    std::vector<std::string> faults = Keys();
    for (auto shown = m_texts.begin(); shown != m_texts.end(); ++shown)
    {
        const SmartText& text = *shown->text;
        if (text.GetCanvas()->Root().Place() == engine::CanvasPlace::World) // moves below the menus and out of sight
            continue;
        // The chain gives at most one fault of layout for each text, the first that applies;
        // overlaps are looked for in addition.
        if (IsCutShort(text))
            faults.push_back(Told(text) + " is cut short");
        else if (BreaksAWord(text))
            faults.push_back(Told(text) + " breaks a word");
        else if (LeavesItsBox(text))
            faults.push_back(Told(text) + " leaves its box");
        else if (BeginsAtTheWrongSide(text))
            faults.push_back(Told(text) + " begins at the wrong side");
        else if (!RollsBy(text) && std::ranges::any_of(shown->letters, isOffScreen))
            faults.push_back(Told(text) + " leaves the screen");
        // Earlier entries were met nearer the top, so this text is the lower of the two. Looking
        // only at those before it also compares each pair once.
        for (const Shown& other : std::ranges::subrange(m_texts.begin(), shown))
            if (std::ranges::find_first_of(shown->letters, other.letters, Meet) != shown->letters.end())
                faults.push_back(Told(text) + " lies under " + Told(*other.text));
    }
    return faults;
}
