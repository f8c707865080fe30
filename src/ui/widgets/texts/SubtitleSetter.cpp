#include "ui/widgets/texts/SubtitleSetter.h"

#include "engine/types/TypeBuilder.h"
#include "presentation/cutscenes/CutsceneScreen.h"

void SubtitleSetter::Describe(engine::TypeBuilder<SubtitleSetter>& type)
{
    type.Method("SetSubtitles", &SubtitleSetter::SetSubtitles);
}

void SubtitleSetter::SetSubtitles(std::string subtitleKey)
{
    CutsceneScreen::ShowLine(subtitleKey);
}
