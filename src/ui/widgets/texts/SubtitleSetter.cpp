/*
 * Puts a cutscene line on the HUD's subtitle text, with its speaker in front. The key of the line
 * is all that is needed: SpeakerOf derives the key of the name from it, and Show translates both
 * and fills them into "SPOKEN_LINE".
 */
#include "ui/widgets/texts/SubtitleSetter.h"

#include "base/Text.h"
#include "content/CharacterDataManager.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "text/Localisation.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/hud/UIHUD.h"

#include <algorithm>
#include <array>
#include <utility>

namespace
{

/// Those of the opening are older than the letters.
bool IsMaritsOfOpening(std::string_view line)
{
    constexpr std::string_view opening = "SUB_CH01_S01_START_";
    constexpr auto hers = std::to_array<std::string_view>({"03", "05A", "06", "06B", "07"});
    // "SUB_CH01_S01_START_05A" leaves "05A", which is in the list. The rest must match as a whole,
    // so "05" alone does not.
    return line.starts_with(opening) && std::ranges::find(hers, line.substr(opening.size())) != hers.end();
}

/// The key of a name, by the letter at the end of a line's key. Pell has none.
std::string SpeakerOf(std::string_view line)
{
    constexpr auto speakers = std::to_array<std::pair<std::string_view, std::string_view>>({
        {"_S", "SPEAKER_GARCIA"},
        {"_W", "SPEAKER_ROOKIE"},
        {"_Q", "SPEAKER_QUILL"},
        {"_C", "SPEAKER_MASON"},
        {"_D", "SPEAKER_SECOND_CORNET"},
        {"_H", "SPEAKER_SHAW"},
        {"_T", "SPEAKER_CUTTER"},
        {"_K", "SPEAKER_CLERK"},
    });
    // Has to come before the letters: a key that ends in "06B" matches none of them and would fall
    // through to the default name.
    if (IsMaritsOfOpening(line))
        return "SPEAKER_ZOROZ";
    // The current character speaks here, so the key is built at run time and in capitals, like the
    // fixed ones.
    if (line.ends_with("_J"))
        return "SPEAKER_" + base::ToUpperAscii(GameContext::Instance()->CharacterDataManager->CurrentCharacterName());
    const auto speaker = std::ranges::find_if(speakers, [line](const auto& one) { return line.ends_with(one.first); });
    return std::string(speaker != speakers.end() ? speaker->second : "SPEAKER_PELL");
}

} // namespace

void SubtitleSetter::Describe(engine::TypeBuilder<SubtitleSetter>& type)
{
    type.Method("SetSubtitles", &SubtitleSetter::SetSubtitles);
}

void SubtitleSetter::Show(std::string_view key)
{
    SmartText* line = GameContext::Instance()->HUD->SubtitlesText();
    // An empty key hides the object and leaves its old text alone; the next key shows it again.
    line->GetObject()->SetActive(!key.empty());
    if (!key.empty())
        LocaliseTextExtensions::SetText(line, "SPOKEN_LINE",
                                        {Localisation::Translate(SpeakerOf(key)), Localisation::Translate(key)});
}
