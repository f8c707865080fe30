/*
 * Shows the rounds left as one number and fills an image until the next recharged round. Init ties
 * it to the recharge component of the current weapon and has to run again when that weapon
 * changes. OnUpdate then advances the image by itself, and the component's events set it back to
 * zero. SetAmmoCount is called from outside and works without Init.
 */
#include "ui/hud/weapons/AmmoCountUI.h"

#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "text/SmartText.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoRechargeComponent.h"

void AmmoCountUI::Describe(engine::TypeBuilder<AmmoCountUI>& type)
{
    type.Field("m_text", &AmmoCountUI::m_text)
        .Field("m_fillImage", &AmmoCountUI::m_fillImage)
        .Field("m_hudAnimator", &AmmoCountUI::m_hudAnimator);
}

void AmmoCountUI::Init(bool isPrimary)
{
    // Without this a second Init would leave the old weapon driving the image, or hear the same
    // one twice.
    if (m_ammoRechargeComponent)
    {
        m_ammoRechargeComponent->OnAmmoIncrement.Remove(this, &AmmoCountUI::OnAmmoIncrement);
        m_ammoRechargeComponent->OnTimerReset.Remove(this, &AmmoCountUI::OnTimerReset);
    }
    const PlayerAttack& attack = *GameContext::Instance()->PlayerAttack;
    const WeaponBehaviour* weapon = isPrimary ? attack.PrimaryWeapon() : attack.SecondaryWeapon();
    m_ammoRechargeComponent = weapon ? weapon->GetComponent<AmmoRechargeComponent>() : nullptr;
    // A missing weapon and one that does not recharge are treated alike: the image goes, and
    // OnUpdate does nothing.
    m_fillImage->GetObject()->SetActive(m_ammoRechargeComponent != nullptr);
    if (!m_ammoRechargeComponent)
        return;
    m_ammoRechargeComponent->OnAmmoIncrement.Add(this, &AmmoCountUI::OnAmmoIncrement);
    m_ammoRechargeComponent->OnTimerReset.Add(this, &AmmoCountUI::OnTimerReset);
}

void AmmoCountUI::OnUpdate()
{
    if (!m_ammoRechargeComponent)
        return;
    // The rate is used as seconds per round: at 4, a frame of 0.02 s adds 0.005, and the image is
    // full after 4 s. It is added up here, not read from the component, so the events keep the two
    // in step.
    m_fillImage->SetFillAmount(m_ammoRechargeComponent->IsRecharging()
                                   ? m_fillImage->FillAmount() +
                                         engine::Time::Delta() / m_ammoRechargeComponent->RechargeRate()
                                   : 0.0f);
}

void AmmoCountUI::OnAmmoIncrement()
{
    // A recharged round is announced like one picked up, then the image starts over for the next.
    OnAmmoCollected();
    OnTimerReset();
}

void AmmoCountUI::OnTimerReset()
{
    m_fillImage->SetFillAmount(0.0f);
}

void AmmoCountUI::OnAmmoCollected()
{
    m_hudAnimator->SetTrigger("AmmoPickup");
}

void AmmoCountUI::SetAmmoCount(int ammoCount, int ammoStored, bool lowAmmo)
{
    const int total = ammoCount + ammoStored;
    // LowAmmo needs a total above zero, so it gives way to NoAmmo when the last round is gone.
    m_hudAnimator->SetBool("LowAmmo", lowAmmo && total > 0);
    m_hudAnimator->SetBool("NoAmmo", total < 1);
    // 12 loaded and 48 stored read as 60.
    const std::string shown = total < 0 ? "∞" : StringUtils::Format("{0}", total);
    for (const auto& text : m_text)
        text->SetText(shown);
}
