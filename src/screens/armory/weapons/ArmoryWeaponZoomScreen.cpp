/*
 * Shows the weapon of the details page enlarged and lets the player turn it by dragging. On
 * entering it borrows the model view of the page beneath it in the popup stack, switches that view
 * to its zoom state and fills in the texts. Each update then turns the model, by itself at first
 * and by the joystick's movement once it is touched. The borrowed view stays unset if the page was
 * not found, so the later methods check it before use.
 */
#include "screens/armory/weapons/ArmoryWeaponZoomScreen.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/input/OnscreenJoystick.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/armory/weapons/WeaponPopups.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

using LocaliseTextExtensions::SetText;

using ArmoryParts::Show;

void ArmoryWeaponZoomScreen::Describe(engine::TypeBuilder<ArmoryWeaponZoomScreen>& type)
{
    // The view and the flag for turning by itself are left out, as OnPopupEnter sets them anew.
    type.Method("DoSocialShare", &ArmoryWeaponZoomScreen::DoSocialShare)
        .Field("m_joystick", &ArmoryWeaponZoomScreen::m_joystick)
        .Field("m_weaponNameText", &ArmoryWeaponZoomScreen::m_weaponNameText)
        .Field("m_levelText", &ArmoryWeaponZoomScreen::m_levelText)
        .Field("m_zombiesSlainText", &ArmoryWeaponZoomScreen::m_zombiesSlainText)
        .Field("m_manufacturerLogo", &ArmoryWeaponZoomScreen::m_manufacturerLogo)
        .Field("m_levelTitle", &ArmoryWeaponZoomScreen::m_levelTitle)
        .Field("m_shareButton", &ArmoryWeaponZoomScreen::m_shareButton)
        .Field("m_statsSection", &ArmoryWeaponZoomScreen::m_statsSection)
        .Field("m_maxDegreeRotatePerSecond", &ArmoryWeaponZoomScreen::m_maxDegreeRotatePerSecond)
        .Field("m_autoRotateSpeed", &ArmoryWeaponZoomScreen::m_autoRotateSpeed)
        .Field("m_rotationVelocity", &ArmoryWeaponZoomScreen::m_rotationVelocity);
}

void ArmoryWeaponZoomScreen::OnPopupEnter()
{
    // This screen is the last entry, so the page is the one before it: with 3 popups open, index
    // 1. With fewer than 2, or with another kind of popup there, the result is null.
    const auto& open = GameContext::Instance()->UIManager->PopupStack();
    const auto* details =
        open.size() < 2 ? nullptr : dynamic_cast<ArmoryWeaponDetailsScreen*>(open[open.size() - 2]->Popup.get());
    if (!details) // it was left while this was loading
        return ClosePopupWithParams(true, true);
    m_armoryView = &details->ModelView();
    m_armoryView->SetViewState(ArmoryModelView::ViewState::Zoom);
    m_joystick->Reset();
    const WeaponDefinition& weapon = ArmoryParts::SelectedWeapon();
    SetText(m_weaponNameText, ArmoryParts::TitleKey(weapon));
    ArmoryParts::ShowLogo(weapon, m_manufacturerLogo.get());

    const bool isUnlocked = Utils::GetWeaponCurrentLevel(weapon, false) >= Constants::WeaponLevelUnlocked;
    const bool isMelee = Utils::IsWeaponMelee(weapon);
    m_autoRotationActive = isUnlocked;
    Show(m_statsSection, isUnlocked);
    Show(m_shareButton, isUnlocked && !isMelee);
    // Melee weapons have no level or kills on show. The texts are still filled below, but stay
    // hidden.
    Show(m_levelText, !isMelee);
    Show(m_levelTitle, !isMelee);
    Show(m_zombiesSlainText, !isMelee);
    // The number put into this text is the weapon's power, not its level.
    SetText(m_levelText, "WEAPON_LEVEL_NUM", {Utils::GetWeaponCurrentPower(weapon, true)});
    SetText(m_zombiesSlainText,
            weapon.m_class == WeaponClass::WRAITHBANE ? "WEAPON_NUMBER_ENEMIES_KILLED" : "WEAPON_NUMBER_ZOMBIES_KILLED",
            {ArmoryParts::Thousands(ArmoryParts::KillsWith(weapon))});
}

void ArmoryWeaponZoomScreen::OnUpdate()
{
    // Waits for the model to be loaded and the move to the zoom state to end, so that the turning
    // does not interfere with the transition.
    if (!m_armoryView || !m_armoryView->WeaponModel() || m_armoryView->Transitioning() ||
        m_armoryView->CurrentState() != ArmoryModelView::ViewState::Zoom)
        return;
    engine::Transform& model = m_armoryView->WeaponModel()->Transform();
    // The new turn is multiplied on the left, so the axis is not one of the model's own. A drag to
    // the right turns the weapon the same way however it already lies.
    const auto turn = [&](const engine::Vector3& axis, float degrees) {
        model.SetRotation(engine::Quaternion::AngleAxis(degrees, axis) * model.Rotation());
    };
    // The first touch ends the turning for this visit; only OnPopupEnter can start it again.
    if (m_joystick->JoystickPosition().Length() > 0.0f)
        m_autoRotationActive = false;
    // Scaled by the frame time: at 30 degrees a second, a frame of 0.1 seconds turns it by 3
    // degrees.
    if (m_autoRotationActive)
        turn({0.0f, -1.0f, 0.0f}, m_autoRotateSpeed * engine::Time::Delta());
    // It turns by the way that was dragged, however many frames that took. The speeds are for 60 a second.
    constexpr float UsualFrame = 1.0f / 60.0f;
    // The axis is at right angles to the drag and divided by its length; the check for a length
    // above zero prevents a division by zero. With the default speeds, a move of (0.1, 0) gives
    // the axis (0, -1, 0) and 45 / 60 * 0.1 * 10 = 0.75 degrees.
    const engine::Vector2 moved = m_joystick->PositionChangeLastFrame();
    if (const float length = moved.Length(); length > 0.0f)
        turn({moved.y / length, -moved.x / length, 0.0f},
             m_maxDegreeRotatePerSecond * UsualFrame * length * m_rotationVelocity);
}

void ArmoryWeaponZoomScreen::DoSocialShare()
{
    // Ignores the click when another popup already lies above this one, so a second tap does not
    // open a second share popup.
    if (!ArmoryParts::IsOnTop(*this))
        return;
    Popups::Open<WeaponSharePopup>(true);
}

void ArmoryWeaponZoomScreen::OnFocusLost()
{
    // The model's camera belongs to the borrowed view and not to this object, so it has to be
    // switched off separately.
    GetObject()->SetActive(false);
    if (m_armoryView)
        m_armoryView->SetModelCameraEnabled(false);
}

void ArmoryWeaponZoomScreen::OnFocusRegained()
{
    GetObject()->SetActive(true);
    // Clears what the joystick held when the focus went, so that an old drag does not turn the
    // model. Turning by itself is not started again.
    m_joystick->Reset();
    if (!m_armoryView)
        return;
    m_armoryView->SetViewState(ArmoryModelView::ViewState::Zoom, 0.0f);
    m_armoryView->SetModelCameraEnabled(true);
}
