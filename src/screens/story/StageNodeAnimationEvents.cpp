/*
 * Passes calls from a map stage's animation on to the map screen, the sound events and the flow
 * graph, finding the screen anew at the moment of the call.
 */
#include "screens/story/StageNodeAnimationEvents.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "screens/story/StageSelectScreen.h"
#include "ui/UIManager.h"

void StageNodeAnimationEvents::Describe(engine::TypeBuilder<StageNodeAnimationEvents>& type)
{
    type.Field("m_starStartPoint", &StageNodeAnimationEvents::m_starStartPoint)
        .Method("LaunchStar", &StageNodeAnimationEvents::LaunchStar)
        .Method("TriggerStarBumpAudio", &StageNodeAnimationEvents::TriggerStarBumpAudio)
        .Method("Trigger", &StageNodeAnimationEvents::Trigger);
}

void StageNodeAnimationEvents::LaunchStar(int number)
{
    const engine::SceneObject* shown = GameContext::Instance()->UIManager->CurrentScreenOrPopup();
    // The animation may still run when another screen or popup is on top; then the star is
    // dropped, and its sound too.
    auto* screen = shown ? shown->GetComponent<StageSelectScreen>() : nullptr;
    if (!screen)
        return;
    if (number == 1)
        Audio::PlaySoundEvent(Audio::MapNodeStarSweep);
    // Star 1 starts from entry 0; the number must lie between 1 and the count of start points.
    screen->LaunchStar(*m_starStartPoint.at(static_cast<size_t>(number - 1)), number);
}

void StageNodeAnimationEvents::TriggerStarBumpAudio()
{
    Audio::PlaySoundEvent(Audio::MapNodeStar);
}

void StageNodeAnimationEvents::Trigger(const std::string& name)
{
    GameContext::Instance()->UIManager->Trigger(name);
}
