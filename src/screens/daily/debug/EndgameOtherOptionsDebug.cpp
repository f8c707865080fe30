/*
 * Carries values between a panel of controls and the settings held by the
 * CompetitiveEndgameModeManager singleton. Enabling the panel fills its controls from the manager.
 * From then on each setter goes the other way, reading its own control and writing one setting
 * straight to the manager. Describe registers the setters by name, and none takes an argument, so
 * the control must already hold the new value when its setter runs.
 */
#include "screens/daily/debug/EndgameOtherOptionsDebug.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "screens/daily/debug/EndgameSelectDebug.h"

void EndgameOtherOptionsDebug::Describe(engine::TypeBuilder<EndgameOtherOptionsDebug>& type)
{
    using Options = EndgameOtherOptionsDebug;
    type.Field("m_weaponsMaxNumField", &Options::m_weaponsMaxNumField)
        .Field("m_forceFirstWeaponToggle", &Options::m_forceFirstWeaponToggle)
        .Field("m_ignoreWorseToggle", &Options::m_ignoreWorseToggle)
        .Field("m_companionsMaxNumField", &Options::m_companionsMaxNumField)
        .Field("m_simultaneousCompanionsNumField", &Options::m_simultaneousCompanionsNumField)
        .Field("m_companionsFractionSlider", &Options::m_companionsFractionSlider)
        .Field("m_companionFractionText", &Options::m_companionFractionText)
        .Method("SetMaxConsecutiveWeapons", &Options::SetMaxConsecutiveWeapons)
        .Method("SetForceFirstWeapon", &Options::SetForceFirstWeapon)
        .Method("SetMaxConsecutiveCompanions", &Options::SetMaxConsecutiveCompanions)
        .Method("SetMaxSimultaneousCompanions", &Options::SetMaxSimultaneousCompanions)
        .Method("SetCompanionsFraction", &Options::SetCompanionsFraction);
}

void EndgameOtherOptionsDebug::OnEnable()
{
    // The manager has to exist before the panel is enabled, since it is used at once.
    const CompetitiveEndgameModeManager& endgame = *CompetitiveEndgameModeManager::Instance();
    m_weaponsMaxNumField->SetText(std::to_string(endgame.m_maxConsecutiveWeapons));
    m_companionsMaxNumField->SetText(std::to_string(endgame.m_maxConsecutiveCompanions));
    m_simultaneousCompanionsNumField->SetText(std::to_string(endgame.m_maxSimultaneousCompanions));
    m_forceFirstWeaponToggle->SetIsOn(endgame.m_forceFirstCrateToWeapon);
    m_companionsFractionSlider->SetValue(endgame.m_companionsAsFractionOfWeapons);
}

void EndgameOtherOptionsDebug::SetMaxConsecutiveWeapons()
{
    // Typing "12" stores 12. For "" or "12a" NumberIn gives nothing, so the setting keeps its last
    // value while the field goes on showing what was typed.
    if (const auto number = EndgameSelectDebug::NumberIn(*m_weaponsMaxNumField))
        CompetitiveEndgameModeManager::Instance()->m_maxConsecutiveWeapons = *number;
}

void EndgameOtherOptionsDebug::SetForceFirstWeapon()
{
    CompetitiveEndgameModeManager::Instance()->m_forceFirstCrateToWeapon = m_forceFirstWeaponToggle->IsOn();
}

void EndgameOtherOptionsDebug::SetMaxConsecutiveCompanions()
{
    if (const auto number = EndgameSelectDebug::NumberIn(*m_companionsMaxNumField))
        CompetitiveEndgameModeManager::Instance()->m_maxConsecutiveCompanions = *number;
}

void EndgameOtherOptionsDebug::SetMaxSimultaneousCompanions()
{
    if (const auto number = EndgameSelectDebug::NumberIn(*m_simultaneousCompanionsNumField))
        CompetitiveEndgameModeManager::Instance()->m_maxSimultaneousCompanions = *number;
}

void EndgameOtherOptionsDebug::SetCompanionsFraction()
{
    const float fraction = m_companionsFractionSlider->Value();
    // The manager gets the slider's value unrounded. Only the label is cut to one decimal, so
    // 0.333 is stored as it is and shown as 0.3.
    CompetitiveEndgameModeManager::Instance()->m_companionsAsFractionOfWeapons = fraction;
    m_companionFractionText->SetText(StringUtils::Format("{0:0.0}", fraction));
}
