#pragma once

#include "base/Enum.h"
#include "engine/animation/Animator.h"
#include "engine/events/Event.h"
#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "engine/picture/Camera.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Texture;
} // namespace engine
class WeaponSkinData;

/// Holds the model on a page of the armory, and glides it between its places.
class ArmoryModelView : public engine::Component
{
    ENGINE_TYPE(ArmoryModelView, engine::Component)

public:
    enum class ViewState : int32_t
    {
        Start,
        Details,
        Zoom,
    };
    ENUM_NAMES_IN_CLASS(ViewState, Start, Details, Zoom)

    struct ModelLocation
    {
        ENGINE_RECORD(ModelLocation)

        ViewState m_state = ViewState::Details;
        engine::Ref<engine::SceneObject> m_locator;
        // The locator takes these from each new model.
        bool m_maintainWeaponScale = false;
        bool m_maintainWeaponRotation = false;
        bool m_maintainWeaponPosition = false;
    };

    /// Builds the model, at the start.
    void Initialise();
    void DestroyModel();
    /// The newest request ends the moves before it. Without seconds it takes as long as such a move usually does.
    void SetViewState(ViewState state, std::optional<float> seconds = {});
    float GetTransitionTime(ViewState newState, ViewState previousState) const;
    /// Builds the model and brings it in.
    void LoadDetails();
    /// The same, after the one that is there has left.
    void SwitchWeaponModels();
    /// The one that is there has not left yet.
    bool HasPreviousModel() const { return m_hasPreviousModel; }
    void SetModelCameraEnabled(bool enabled) { m_camera->SetEnabled(enabled); }
    const ModelLocation* GetModelLocation(ViewState state) const;

    engine::SceneObject* WeaponModel() const { return m_weaponModel.get(); }
    engine::Animator* WeaponModelAnimator() const { return m_weaponModelAnimator.get(); }
    ViewState CurrentState() const { return m_currentState; }
    bool Transitioning() const { return m_transition.Running(); }

    engine::Event<> OnTransitionComplete; // a new model is there

protected:
    virtual void ModelInit() {}

    engine::Ref<engine::SceneObject> m_weaponModel; // or a companion
    engine::Vector3 m_offset{0.0f, 0.0f, 0.0f};     // from the locator of the details

private:
    engine::Routine Transition(ViewState state, float seconds);
    engine::Routine Switch();

    std::vector<ModelLocation> m_modelLocations;
    // Seconds
    float m_detailsToZoomSpeed = 0.5f;
    float m_startToDetailsSpeed = 0.5f;
    float m_detailsToExitSpeed = 0.3f;
    float m_swapSpeed = 0.1f; // out and in together
    engine::Curve m_transitionCurve;
    engine::Ref<engine::Camera> m_camera;
    engine::Ref<engine::Texture> m_cubemap; // optional: what the model mirrors

    engine::Ref<engine::Animator> m_weaponModelAnimator;
    ViewState m_currentState = ViewState::Start;
    engine::RoutineHandle m_transition;
    engine::RoutineHandle m_switch;
    bool m_hasPreviousModel = false;
};

/// Shows the weapon that the player has selected.
class ArmoryWeaponModelView : public ArmoryModelView
{
    ENGINE_TYPE_PLAIN(ArmoryWeaponModelView, ArmoryModelView)

public:
    void RefreshOffset(const WeaponSkinData* skin);

protected:
    void ModelInit() override;
};

/// Shows a companion, who pants or whines for its treats.
class ArmoryCompanionModelView : public ArmoryModelView
{
    ENGINE_TYPE_PLAIN(ArmoryCompanionModelView, ArmoryModelView)

public:
    void SetCompanionId(int companionIndex) { m_companionId = companionIndex; }
    void SetExcited(bool excited);
    void DoSnack();
    void StopAllSounds() const;
    bool IsSnackAudioPlaying() const;
    void SetAnimatorBools(std::string_view name, bool value) const;
    void SetAnimatorTriggers(std::string_view name) const;

    bool CanPlayAudio = false;

protected:
    void ModelInit() override;

private:
    std::vector<engine::Animator*> Animators() const;
    std::string SoundOf(std::string_view format) const;

    int m_companionId = 0;
    bool m_excited = false;
};

/// On a weapon in the armory: makes sounds for its clips.
class WeaponDetailsAudioTrigger : public engine::Component
{
    ENGINE_TYPE(WeaponDetailsAudioTrigger, engine::Component)

public:
    void TriggerFiringSound();
    void TriggerCustomSound(std::string event);
};
