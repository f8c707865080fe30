/*
 * Declares a panel whose setters each copy one control into the endgame manager, while OnEnable
 * copies the manager's values back into the controls.
 */
#pragma once

#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"

/// Developers choose how the crates of the endgame variant take turns.
class EndgameOtherOptionsDebug : public engine::Component
{
    ENGINE_TYPE(EndgameOtherOptionsDebug, engine::Component)

public:
    void SetMaxConsecutiveWeapons();
    void SetForceFirstWeapon();
    void SetMaxConsecutiveCompanions();
    void SetMaxSimultaneousCompanions();
    void SetCompanionsFraction();

protected:
    // Runs each time the panel is enabled, so changes made elsewhere in the meantime show up then.
    void OnEnable() override;

private:
    engine::Ref<engine::TextField> m_weaponsMaxNumField;
    engine::Ref<engine::Toggle> m_forceFirstWeaponToggle;
    engine::Ref<engine::Toggle> m_ignoreWorseToggle; // does nothing
    engine::Ref<engine::TextField> m_companionsMaxNumField;
    engine::Ref<engine::TextField> m_simultaneousCompanionsNumField;
    engine::Ref<engine::Slider> m_companionsFractionSlider;
    engine::Ref<engine::TextLabel> m_companionFractionText;
};
