#pragma once

#include "base/Enum.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "engine/picture/Camera.h"
#include "profile/ArmoryEvents.h"
#include "screens/armory/SharePopup.h"
#include "ui/UIPopup.h"
#include "ui/popups/TextEntryPopup.h"

#include <string>

class ArmoryCompanionModelView;
class CompanionDefinition;

/// Presents a companion that has just joined the player. Nothing else of the menus shows meanwhile.
class CompanionRevealPopup : public UIPopup
{
    ENGINE_TYPE(CompanionRevealPopup, UIPopup)

public:
    // For the next launch: the companion's name and index.
    static constexpr auto& CompanionUnlockID = ArmoryEvents::CompanionUnlockID;
    static constexpr auto& CompanionUnlockIndexID = ArmoryEvents::CompanionUnlockIndexID;
    static inline engine::Event<> CompanionRevealPopupClosed;

    /// By name; one that has nothing to reveal leaves the stage empty.
    void SetCompanion(const std::string& id);
    /// Goes on to the companion's name.
    void OnSequenceFinished();

    void OnPopupEnter() override;
    void OnBackButtonPressed() override { OnSequenceFinished(); }
    void OnOutroAnimStarted() override { m_modelCamera->SetEnabled(false); }
    void OnPopupExit() override;

private:
    engine::Ref<engine::SceneObject> m_stand;
    engine::Ref<engine::Camera> m_modelCamera;
    engine::Ref<engine::Graphic> m_breedText;
    engine::Ref<engine::SceneObject> m_revealed;
    bool m_leadsToName = false;
};

/// On what is revealed: its clip makes the popup sound, and ends it.
class CompanionRevealPopupAnimationEvents : public engine::Component
{
    ENGINE_TYPE(CompanionRevealPopupAnimationEvents, engine::Component)

public:
    enum class AudioEffect : int32_t
    {
        Chat,
        CameraShot,
        TitleSlam,
    };
    ENUM_NAMES_IN_CLASS(AudioEffect, Chat, CameraShot, TitleSlam)

    void OnSequenceFinished();
    void TriggerAudio(AudioEffect effect);
};

/// Asks what the player calls a companion, and keeps it.
class CompanionNameEntryPopup : public TextEntryPopup
{
    ENGINE_TYPE(CompanionNameEntryPopup, TextEntryPopup)

public:
    static constexpr const char* OpenedBy = "LaunchNameEntryPopup";
    static void SetContents(int companionIndex);

    static inline engine::Event<> OnGone; // with a name or without

    void OnPopupEnter() override;
    void OnPopupExit() override;

private:
    void KeepName(const std::string& name);

    engine::Ref<engine::SpriteImage> m_companionImage;
};

/// A card of a companion, to show to others.
class CompanionSharePopup : public SharePopup
{
    ENGINE_TYPE(CompanionSharePopup, SharePopup)

public:
    /// False, and the companion's index.
    static inline engine::Event<bool, int> OnCompanionShare;

    void Share();

    void OnPopupEnter() override;
    void OnOutroAnimStarted() override;

private:
    engine::Ref<engine::Graphic> m_companionNameText;
    engine::Ref<ArmoryCompanionModelView> m_modelView;
    engine::Ref<CompanionDefinition> m_companionDefinition;
};
