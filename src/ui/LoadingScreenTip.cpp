/*
 * Ties the fields of a loading tip, its pictures and its pictures for events to the names under
 * which the type builder knows them. The event pictures are a list of records with a description
 * of their own, so the tip names only the list.
 */
#include "ui/LoadingScreenTip.h"

#include "engine/controls/Sprite.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void LoadingScreenTipImages::Describe(TypeBuilder<LoadingScreenTipImages>& type)
{
    type.Field("m_imageSprite", &LoadingScreenTipImages::m_imageSprite)
        .Field("m_iconSprite", &LoadingScreenTipImages::m_iconSprite);
}

void LoadingScreenTip::EventSpecificLoadingTipImages::Describe(TypeBuilder<EventSpecificLoadingTipImages>& type)
{
    type.Field("m_eventName", &EventSpecificLoadingTipImages::m_eventName)
        .Field("m_images", &EventSpecificLoadingTipImages::m_images);
}

void LoadingScreenTip::Describe(TypeBuilder<LoadingScreenTip>& type)
{
    // The string and the member pointer are separate arguments, so renaming a member leaves its
    // string as it was.
    type.Field("m_name", &LoadingScreenTip::m_name)
        .Field("m_tipNumber", &LoadingScreenTip::m_tipNumber)
        .Field("m_unlockStage", &LoadingScreenTip::m_unlockStage)
        .Field("m_forceOnStage", &LoadingScreenTip::m_forceOnStage)
        .Field("m_forceForZQ1E", &LoadingScreenTip::m_forceForZQ1E)
        .Field("m_images", &LoadingScreenTip::m_images)
        .Field("m_eventSpecificImages", &LoadingScreenTip::m_eventSpecificImages)
        .Field("m_tipKey", &LoadingScreenTip::m_tipKey)
        .Field("m_titleKey", &LoadingScreenTip::m_titleKey);
}
