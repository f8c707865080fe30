/*
 * Drives two animators by named triggers and numbers. After a short wait the card is put into its
 * waiting state; the public methods, registered by name in Describe, then play an award, reset the
 * card or run the scene's own sequences. Awards touch both animators, the reset only the card's,
 * and the last two methods only the scene's.
 */
#include "ui/effects/MissionClipPreview.h"

#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

void MissionClipPreview::Describe(engine::TypeBuilder<MissionClipPreview>& type)
{
    type.Field("scene_animator", &MissionClipPreview::scene_animator)
        .Field("card_item_animator", &MissionClipPreview::card_item_animator)
        .Method("PlayNormalClip", &MissionClipPreview::PlayNormalClip)
        .Method("PlayVIPClip", &MissionClipPreview::PlayVIPClip)
        .Method("ResetClip", &MissionClipPreview::ResetClip)
        .Method("NewCard", &MissionClipPreview::NewCard)
        .Method("MissionsComplete", &MissionClipPreview::MissionsComplete);
}

engine::Routine MissionClipPreview::SetUp()
{
    // A state chosen during this half second is replaced by Waiting.
    co_await engine::Seconds(0.5f);
    SetClipState(ClipState::Waiting);
    card_item_animator->SetInt("PrizeGridItemState", 2);
    engine::Log::Plain("card clip setup");
}

void MissionClipPreview::PlayNormalClip()
{
    Award(ClipState::Normal);
}

void MissionClipPreview::PlayVIPClip()
{
    Award(ClipState::VIP);
}

void MissionClipPreview::ResetClip()
{
    card_item_animator->SetTrigger("Reset");
    SetClipState(ClipState::Waiting);
}

void MissionClipPreview::NewCard()
{
    scene_animator->SetTrigger("NewMissionCard");
}

void MissionClipPreview::MissionsComplete()
{
    scene_animator->SetTrigger("CompletionSequence");
    scene_animator->SetBool("Completed", true);
}

void MissionClipPreview::Award(ClipState state)
{
    scene_animator->SetTrigger("MissionCardAwardClip");
    SetClipState(state);
}

void MissionClipPreview::SetClipState(ClipState state)
{
    // The enum starts at 1, so the animator receives 1 for Waiting, 2 for Normal and 3 for VIP.
    card_item_animator->SetInt("ClipState", static_cast<int>(state));
}
