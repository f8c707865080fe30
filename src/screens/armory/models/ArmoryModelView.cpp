#include "screens/armory/models/ArmoryModelView.h"

#include "companions/CompanionQueries.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

using engine::SceneObject;
using engine::Vector3;

void ArmoryModelView::ModelLocation::Describe(engine::TypeBuilder<ModelLocation>& type)
{
    type.Field("m_state", &ModelLocation::m_state)
        .Field("m_locator", &ModelLocation::m_locator)
        .Field("m_maintainWeaponScale", &ModelLocation::m_maintainWeaponScale)
        .Field("m_maintainWeaponRotation", &ModelLocation::m_maintainWeaponRotation)
        .Field("m_maintainWeaponPosition", &ModelLocation::m_maintainWeaponPosition);
}

void ArmoryModelView::Describe(engine::TypeBuilder<ArmoryModelView>& type)
{
    type.Field("m_modelLocations", &ArmoryModelView::m_modelLocations)
        .Field("m_detailsToZoomSpeed", &ArmoryModelView::m_detailsToZoomSpeed)
        .Field("m_startToDetailsSpeed", &ArmoryModelView::m_startToDetailsSpeed)
        .Field("m_detailsToExitSpeed", &ArmoryModelView::m_detailsToExitSpeed)
        .Field("m_swapSpeed", &ArmoryModelView::m_swapSpeed)
        .Field("m_transitionCurve", &ArmoryModelView::m_transitionCurve)
        .Field("m_camera", &ArmoryModelView::m_camera)
        .Field("m_cubemap", &ArmoryModelView::m_cubemap);
}

void ArmoryModelView::Initialise()
{
    StopRoutine(m_transition);
    m_hasPreviousModel = false;
    m_offset = {};
    DestroyModel();
    ModelInit();
    m_currentState = ViewState::Start;
    SetModelCameraEnabled(true);
    if (!m_weaponModel)
        return;
    engine::Transform& model = m_weaponModel->Transform();
    for (const ModelLocation& location : m_modelLocations)
        location.m_locator->Transform().SetLocal(location.m_maintainWeaponPosition ? model.LocalPosition() : Vector3(),
                                                 location.m_maintainWeaponRotation ? model.LocalRotation()
                                                                                   : engine::Quaternion(),
                                                 location.m_maintainWeaponScale ? model.LocalScale() : Vector3::One());
    m_weaponModel->SetParent(GetModelLocation(ViewState::Start)->m_locator.get(), engine::Keep::Local);
    model.SetLocal(m_offset, {}, Vector3::One());
    m_weaponModel->SetLayerOfAll(GetObject()->Layer());
    m_weaponModelAnimator = m_weaponModel->GetComponentInChildren<engine::Animator>();
    if (m_cubemap)
        engine::Picture::SetReflection(m_cubemap.get());
}

void ArmoryModelView::DestroyModel()
{
    engine::Destroy(m_weaponModel.get());
    m_weaponModel = nullptr;
    m_weaponModelAnimator = nullptr;
}

const ArmoryModelView::ModelLocation* ArmoryModelView::GetModelLocation(ViewState state) const
{
    const auto found = std::ranges::find(m_modelLocations, state, &ModelLocation::m_state);
    return found == m_modelLocations.end() ? nullptr : &*found;
}

float ArmoryModelView::GetTransitionTime(ViewState newState, ViewState previousState) const
{
    if (newState == previousState)
        return 1.0f;
    if (newState == ViewState::Zoom || previousState == ViewState::Zoom)
        return m_detailsToZoomSpeed;
    return newState == ViewState::Start ? m_detailsToExitSpeed : m_startToDetailsSpeed;
}

void ArmoryModelView::SetViewState(ViewState state, std::optional<float> seconds)
{
    const ViewState previous = std::exchange(m_currentState, state);
    if (state == previous)
        return;
    StopRoutine(m_transition);
    m_transition = StartRoutine(Transition(state, seconds.value_or(GetTransitionTime(state, previous))));
}

engine::Routine ArmoryModelView::Transition(ViewState state, float seconds)
{
    if (!m_weaponModel)
        co_return;
    m_weaponModel->SetParent(GetModelLocation(state)->m_locator.get());
    engine::Transform& model = m_weaponModel->Transform();
    const Vector3 position = model.LocalPosition();
    const engine::Quaternion rotation = model.LocalRotation();
    const Vector3 scale = model.LocalScale();
    for (float progress = 0.0f; progress < 1.0f && m_weaponModel;)
    {
        progress = seconds <= 0.0f ? 1.0f : std::min(progress + engine::Time::Delta() / seconds, 1.0f);
        const float share = std::clamp(m_transitionCurve.Evaluate(progress), 0.0f, 1.0f);
        const Vector3 target = state == ViewState::Details ? m_offset : Vector3();
        model.SetLocal(position + (target - position) * share, engine::Slerp(rotation, {}, share),
                       scale + (Vector3::One() - scale) * share);
        co_await engine::NextFrame();
    }
}

void ArmoryModelView::LoadDetails()
{
    Initialise();
    OnTransitionComplete.Raise();
    SetViewState(ViewState::Details, m_swapSpeed / 2);
}

void ArmoryModelView::SwitchWeaponModels()
{
    m_hasPreviousModel = true;
    StopRoutine(m_switch);
    m_switch = StartRoutine(Switch());
}

engine::Routine ArmoryModelView::Switch()
{
    SetViewState(ViewState::Start, m_swapSpeed / 2);
    while (Transitioning())
        co_await engine::NextFrame();
    // What was asked for meanwhile still holds: the zoom, or a popup that covers the model.
    const ViewState wanted = m_currentState;
    const bool isSeen = m_camera->Enabled();
    LoadDetails();
    SetModelCameraEnabled(isSeen);
    if (wanted == ViewState::Zoom)
        SetViewState(wanted);
}

void ArmoryWeaponModelView::ModelInit()
{
    const WeaponDefinition& weapon = ArmoryParts::SelectedWeapon();
    RefreshOffset(weapon.CurrentSkin());
    if (const SceneObject* model = ArmoryParts::ModelOf(weapon))
        m_weaponModel = engine::Instantiate(*model);
}

void ArmoryWeaponModelView::RefreshOffset(const WeaponSkinData* skin)
{
    m_offset = skin ? skin->m_uiOffset.GetOffset(WeaponUIOffsets::Screen::Armory) : Vector3();
    if (m_weaponModel)
        m_weaponModel->Transform().SetLocalPosition(m_offset);
}

void ArmoryCompanionModelView::ModelInit()
{
    const std::string path = Utils::GetCompanionDefinition(m_companionId)->UIPrefabPath();
    if (const auto* model = AssetBundleManager::Instance()->LoadAsset<SceneObject>(path))
        m_weaponModel = engine::Instantiate(*model);
    SetExcited(m_excited);
}

std::vector<engine::Animator*> ArmoryCompanionModelView::Animators() const
{
    return m_weaponModel ? m_weaponModel->GetComponentsInChildren<engine::Animator>()
                         : std::vector<engine::Animator*>();
}

void ArmoryCompanionModelView::SetAnimatorBools(std::string_view name, bool value) const
{
    for (engine::Animator* animator : Animators())
        animator->SetBool(name, value);
}

void ArmoryCompanionModelView::SetAnimatorTriggers(std::string_view name) const
{
    for (engine::Animator* animator : Animators())
        animator->SetTrigger(name);
}

std::string ArmoryCompanionModelView::SoundOf(std::string_view format) const
{
    return Utils::GetCompanionMenuAudioEventString(m_companionId, format);
}

void ArmoryCompanionModelView::SetExcited(bool excited)
{
    m_excited = excited;
    SetAnimatorBools("Excited", excited);
    if (!CanPlayAudio)
        return;
    const std::string panting = SoundOf(Audio::ArmoryCompanionDetailsPanting);
    const std::string whine = SoundOf(Audio::ArmoryCompanionDetailsWhine);
    if (!Audio::IsEventActive(excited ? panting : whine))
        Audio::PlaySoundEvent(excited ? panting : whine);
    Audio::StopSoundEvent(excited ? whine : panting);
}

void ArmoryCompanionModelView::DoSnack()
{
    SetAnimatorTriggers("Snack");
    StopAllSounds();
    Audio::PlaySoundEvent(SoundOf(Audio::ArmoryCompanionDetailsPurchase));
}

void ArmoryCompanionModelView::StopAllSounds() const
{
    for (const std::string_view format : {Audio::ArmoryCompanionDetailsPurchase, Audio::ArmoryCompanionDetailsPanting,
                                          Audio::ArmoryCompanionDetailsWhine})
        Audio::StopSoundEvent(SoundOf(format));
}

bool ArmoryCompanionModelView::IsSnackAudioPlaying() const
{
    return Audio::IsEventActive(SoundOf(Audio::ArmoryCompanionDetailsPurchase));
}

void WeaponDetailsAudioTrigger::Describe(engine::TypeBuilder<WeaponDetailsAudioTrigger>& type)
{
    type.Method("TriggerFiringSound", &WeaponDetailsAudioTrigger::TriggerFiringSound)
        .Method("TriggerCustomSound", &WeaponDetailsAudioTrigger::TriggerCustomSound);
}

void WeaponDetailsAudioTrigger::TriggerFiringSound()
{
    if (const auto* details = ArmoryWeaponDetailsScreen::Loaded())
        details->TriggerAudio(ArmoryWeaponDetailsScreen::AudioType::Fire);
}

void WeaponDetailsAudioTrigger::TriggerCustomSound(std::string event)
{
    Audio::PlaySoundEvent(event);
}
