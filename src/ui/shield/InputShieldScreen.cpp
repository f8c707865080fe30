/*
 * Switches the touch shield and the tutorial's pieces on one screen. The lock guards only the
 * shield itself: the tutorial's flags, panels and full screen button change whether it is locked
 * or not. Everything starts hidden and unlocked, and taking back a tutorial flag clears the pieces
 * again.
 */
#include "ui/shield/InputShieldScreen.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseText.h"
#include "utils/collections/ListUtils.h"

namespace
{

void SetActive(const engine::Ref<engine::SceneObject>& object, bool active)
{
    if (object)
        object->SetActive(active);
}

void HideChildren(const engine::Ref<engine::SceneObject>& parent)
{
    if (parent)
        ListUtils::SetActive(parent->Children(), false);
}

} // namespace

void InputShieldScreen::Describe(engine::TypeBuilder<InputShieldScreen>& type)
{
    type.Field("m_inputShield", &InputShieldScreen::m_inputShield)
        .Field("m_nufDarkenator", &InputShieldScreen::m_nufDarkenator)
        .Field("m_nufHolesParent", &InputShieldScreen::m_nufHolesParent)
        .Field("m_nufFingersParent", &InputShieldScreen::m_nufFingersParent)
        .Field("m_nufInstructionsParent", &InputShieldScreen::m_nufInstructionsParent)
        .Field("m_nufTapToContinueObj", &InputShieldScreen::m_nufTapToContinueObj)
        .Field("m_animator", &InputShieldScreen::m_animator)
        .Field("m_fullScreenButton", &InputShieldScreen::m_fullScreenButton)
        .Field("m_ladderStarsText", &InputShieldScreen::m_ladderStarsText)
        .Method("FullScreenButtonClicked", &InputShieldScreen::FullScreenButtonClicked);
}

void InputShieldScreen::OnCreate()
{
    UIScreen::OnCreate();
    // Not stopped by the lock, which is off in a new screen.
    EnableInputShield(false, false);
    EnableFullScreenButton(false);
    HideTutorial();
}

void InputShieldScreen::EnableInputShield(bool enable, bool lockShield)
{
    // A locked shield ignores the whole call, its lock argument included. After (true, true) a
    // call with (false, false) changes nothing; SetLockOnInputShield(false) has to come first, and
    // then the same call lowers it.
    if (!m_inputShield || m_shieldLocked)
        return;
    m_inputShield->SetActive(enable);
    m_shieldLocked = lockShield;
}

bool InputShieldScreen::IsInputShieldEnabled() const
{
    // Also false if the shield is active itself but something above it in the scene is not.
    return m_inputShield && m_inputShield->ActiveInHierarchy();
}

void InputShieldScreen::EnableNUFUI(const std::string& animatorFlag, bool enable)
{
    if (m_animator)
    {
        // Switched on for a flag that is taken back too, so that the animator can act on either
        // value.
        m_animator->SetEnabled(true);
        m_animator->SetBool(animatorFlag, enable);
    }
    // One flag taken back hides the pieces of all, even if other flags are still set.
    if (!enable)
        HideTutorial();
}

void InputShieldScreen::EnableNUFInstructions(const std::string& instructionsPostfix, bool enable)
{
    // The postfix "Swipe" looks for the tag "NUF/Info/Swipe". If nothing bears it, SetActive
    // passes over the null.
    if (m_nufInstructionsParent)
        SetActive(m_nufInstructionsParent->FindBelowByTag("NUF/Info/" + instructionsPostfix), enable);
}

void InputShieldScreen::EnableFullScreenButton(bool enable)
{
    SetActive(m_fullScreenButton, enable);
}

// Only the children of the three parents are switched off. The parents stay as they are, so a
// single piece can be shown later by itself.
void InputShieldScreen::HideTutorial()
{
    SetActive(m_nufDarkenator, false);
    HideChildren(m_nufHolesParent);
    HideChildren(m_nufFingersParent);
    HideChildren(m_nufInstructionsParent);
}
