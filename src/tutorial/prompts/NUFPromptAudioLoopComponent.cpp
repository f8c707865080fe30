#include "tutorial/prompts/NUFPromptAudioLoopComponent.h"

#include "presentation/sound/Audio.h"

#include <utility>

void NUFPromptAudioLoopComponent::SetManualDisable(bool disable)
{
    m_manualDisable = disable;
    SetCounted(!disable && GetObject()->ActiveSelf());
}

void NUFPromptAudioLoopComponent::SetCounted(bool counted)
{
    if (std::exchange(m_componentActive, counted) == counted)
        return;
    if (counted && ++m_numComponentsActive == 1)
        Audio::PlaySoundEvent(Audio::NUFPrompt);
    else if (!counted && --m_numComponentsActive == 0)
        Audio::StopSoundEvent(Audio::NUFPrompt);
}
