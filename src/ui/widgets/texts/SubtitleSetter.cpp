#include "ui/widgets/texts/SubtitleSetter.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"

void SubtitleSetter::Describe(engine::TypeBuilder<SubtitleSetter>& type)
{
    type.Method("SetSubtitles", &SubtitleSetter::SetSubtitles);
}

void SubtitleSetter::SetSubtitles(std::string subtitleKey)
{
    const engine::Ref<SmartText> label = GameContext::Instance()->CutsceneManager->SubtitlesText();
    label->GetObject()->SetActive(!subtitleKey.empty());
    if (!subtitleKey.empty())
        LocaliseTextExtensions::SetText(label, subtitleKey);
}
