#pragma once

#include "content/input/GamepadMappingDefinition.h"
#include "engine/input/Input.h"
#include "engine/objects/Component.h"
#include "player/input/SteeringPush.h"

#include <set>
#include <string>

/// What the player wants in this frame, whatever they hold in their hands. Keys and gamepads always work; each scheme
/// derived from this adds a way to steer by touch or tilt.
///
/// What a single frame asks for is forgotten after it was drawn.
class PlayerInput : public engine::Component
{
    ENGINE_TYPE(PlayerInput, engine::Component)

public:
    float HorizontalInput = 0.0f;       // −1 (left) to 1
    float HorizontalInputChange = 0.0f; // for aiming freely
    bool Attacking = false;
    bool ThrowingGrenade = false;
    bool SwappingWeapon = false;
    bool InstantGrenade = false; // thrown by a swipe
    float SwipeLength = 0.0f;    // of that swipe, 0 to 1
    bool SwipeControls = false;  // touches shoot, swipes throw
    bool DebugSlowDown = false;
    bool DebugSpeedUp = false;
    bool WeaponSlowWorldDown = false; // a weapon slows the world down
    bool TappedAny = false;           // anything went down, also a second finger
    bool Tapped = false;              // fire or steering went down; for struggles
    bool ControllerContinue = false;  // space, or the gamepad's button for it
    bool KeyboardContinue = false;    // return
    bool UnlimitedAmmo = false;       // for trying out
    bool UnlimitedClip = false;

    static inline bool LastMovementInputFromGamepad = false;

    /// Finds out what the player wants now. Without movement they do not steer.
    virtual void UpdateInput(bool movementEnabled);
    /// For menus and cutscenes: nobody steers, shoots or throws.
    virtual void UpdateInputMenu();

    /// Whatever steers already counts only once it begins anew.
    void AwaitNewSteering();

    void SetControlType(bool swipeBased);
    bool UsesRightHandButtons() const { return m_useRightHandButtons; }

    /// What was pressed for a button on the screen is not meant for the game as well, until it is let go.
    void LockGamepadStates();
    void ProcessLockedState();

    // Buttons on the screen
    void OnAttackTapped() { Attacking = true; }
    void OnAttackHeld() { Attacking = true; }
    void OnAttackReleased() { Attacking = false; }
    void OnSwipe(float swipeLength);
    void OnSecondaryFireButtonPressed();
    bool OnSecondaryFireButtonPressedGamepad(); // whether there was something to fire
    void OnSquadAbilityButtonPressed(int abilityIndex);

    // For trying out
    void ToggleVisualButton(std::string buttonName);
    void ResetLevel();
    void ResetInputStates();

    /// How many fingers came down in this frame, wherever that was.
    static int NewTouches();
    /// Whether anything went down in this frame. Some read the controls late in it; this is known from its beginning.
    static bool IsAnythingPressed();

protected:
    /// Its button went down in this frame.
    static bool IsPressedByMouse();
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void UpdateGamepad();
    void Execute(InputTypes input, float value);
    bool ShootsByMouse();
    bool IsSteering(engine::Key key) const { return engine::Input::Held(key) && !m_earlyKeys.contains(key); }
    void UpdateKeyboard();
    engine::Routine ForgetAfterFrames();

    engine::Ref<engine::SceneObject> m_UIButtons; // of this scheme, if it has any
    bool m_useRightHandButtons = true;
    engine::Ref<engine::SceneObject> m_debugMenu;
    engine::RoutineHandle m_forgetting;
    bool m_gamepadInputLocked = false;
    bool m_wasPaused = false;          // in the frame before
    std::set<engine::Key> m_earlyKeys; // held, but not for steering
    SteeringPush m_pushOfScheme;
    SteeringPush m_pushOfGamepad;
    bool m_mouseIsOnRoad = false; // it was pressed where no control lies
};
