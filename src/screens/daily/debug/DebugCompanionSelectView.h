/*
 * Declares a list entry that is given a companion through Init and raises OnSelected with it when
 * clicked.
 */
#pragma once

#include "engine/controls/Images.h"
#include "engine/controls/TextLabel.h"
#include "engine/events/Event.h"

class CompanionDefinition;
class SmartText;

/// A companion in a developer's list.
class DebugCompanionSelectView : public engine::Component
{
    ENGINE_TYPE(DebugCompanionSelectView, engine::Component)

public:
    // The leading colons are needed: within this class the plain name means the getter below, not
    // the type.
    void Init(::CompanionDefinition& companion);
    ::CompanionDefinition* CompanionDefinition() const { return m_companionDefinition.get(); }
    void SelectOnClick();
    engine::Event<::CompanionDefinition&> OnSelected;

private:
    engine::Ref<SmartText> m_companionNameText;
    engine::Ref<engine::SpriteImage> m_companionImage;
    engine::Ref<engine::TextLabel> m_companionLevelText;

    engine::Ref<::CompanionDefinition> m_companionDefinition;
};
