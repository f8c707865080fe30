/*
 * Shows loaded and stored ammo as a single sum in each of its texts, and tells the HUD's animator
 * about low ammo and pickups.
 */
#include "ui/hud/AmmoCountUI.h"

#include "base/StandIn.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAttack.h"
#include "text/SmartText.h"
#include "utils/StringUtils.h"
#include "weapons/WeaponBehaviour.h"

void AmmoCountUI::Describe(engine::TypeBuilder<AmmoCountUI>& type)
{
    type.Field("m_text", &AmmoCountUI::m_text)
        .Field("m_fillImage", &AmmoCountUI::m_fillImage)
        .Field("m_hudAnimator", &AmmoCountUI::m_hudAnimator);
}

STAND_IN void AmmoCountUI::Init(bool) {} // no weapon recharges yet

void AmmoCountUI::OnUpdate() {}

void AmmoCountUI::OnAmmoCollected()
{
    m_hudAnimator->SetTrigger("AmmoPickup");
}

void AmmoCountUI::SetAmmoCount(int ammoCount, int ammoStored, bool lowAmmo)
{
    const int total = ammoCount + ammoStored;
    // The warning is for a supply that is not yet used up: a total of 0 clears it, whatever the
    // caller says.
    m_hudAnimator->SetBool("LowAmmo", lowAmmo && total > 0);
    m_hudAnimator->SetBool("NoAmmo", total < 1);
    // 30 loaded and 90 stored show 120; a sum below zero is shown as endless.
    const std::string shown = total < 0 ? "∞" : StringUtils::Format("{0}", total);
    for (const auto& text : m_text)
        text->SetText(shown);
}
