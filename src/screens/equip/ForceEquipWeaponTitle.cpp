/*
 * Sets the title anew each time its object is enabled, with one text key during a side story and
 * another otherwise, so it follows the event of that moment.
 */
#include "screens/equip/ForceEquipWeaponTitle.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "text/LocaliseTextExtensions.h"

void ForceEquipWeaponTitle::Describe(engine::TypeBuilder<ForceEquipWeaponTitle>& type)
{
    type.Field("m_titleText", &ForceEquipWeaponTitle::m_titleText);
}

void ForceEquipWeaponTitle::OnEnable()
{
    LocaliseTextExtensions::SetText(m_titleText,
                                    Game::Events().IsSideStoryEvent() ? "SIDE_STORY_TRIAL" : "EVENT_TRIAL");
}
