/*
 * Takes the player from the stage map to one weapon's page and stays until a skin there is bought
 * or equipped. Loading the map decides whether the lesson is due; once the map is at rest, a
 * routine shows the news popups, opens the weapon page and waits. Profile writes are on hold
 * during that routine, and Cleanup is where a completed lesson lifts the hold. If the player
 * leaves the map between the popups and the weapon page, the hold ends and the lesson waits for
 * the map to rest again.
 */
#include "tutorial/tips/NUFContextualSkins.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/story/StageSelectScreen.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/shield/RaisedShield.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <utility>

namespace
{

bool HasASkin()
{
    return GameContext::Instance()->WeaponSkinsManager->GetOwnedSkinsAmount() > 0;
}

} // namespace

void NUFContextualSkins::Describe(engine::TypeBuilder<NUFContextualSkins>& type)
{
    type.Field("m_skinDefintion", &NUFContextualSkins::m_skinDefintion)
        .Field("m_skinIndex", &NUFContextualSkins::m_skinIndex)
        .Field("m_darkenatorDelay", &NUFContextualSkins::m_darkenatorDelay);
}

void NUFContextualSkins::Cleanup()
{
    NUFContextualStepBase::Cleanup();
    // Also ends the routine that may have led here, so nothing in LeadToSkin or WaitForPurchase
    // may count on running after the step is done.
    StopAllRoutines();
    m_waitingForPurchase = false;
    if (m_stageSelect)
        m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFContextualSkins::OnMapAtRest);
    ArmoryWeaponDetailsScreen::OnWeaponSkinPurchases.Remove(this, &NUFContextualSkins::OnSkinBought);
    GameContext::Instance()->WeaponSkinsManager->OnSkinEquipped.Remove(this, &NUFContextualSkins::OnSkinEquipped);
    HoldProfileWrites(false);
}

/// Only the one hold of this tip: others have their own.
void NUFContextualSkins::HoldProfileWrites(bool hold)
{
    // Passes on changes only: true, true, false pauses once and resumes once, so Cleanup can
    // release without knowing whether there is a hold.
    if (std::exchange(m_holdsProfileWrites, hold) != hold)
        m_playerProfile->PauseProfileWrites(hold);
}

WeaponSkinData& NUFContextualSkins::TaughtSkin()
{
    return m_skinDefintion.Load(false)->m_skins.at(static_cast<size_t>(m_skinIndex));
}

void NUFContextualSkins::OnSceneLoaded(std::string_view sceneName)
{
    if (sceneName != Constants::StageSelectSceneName)
        return;
    // Whoever owns a skin has no need of the lesson, and it counts as done without being shown.
    if (HasASkin())
    {
        SetNUFDone();
        return;
    }
    // Not marked as done, so the next load of the map asks again.
    if (!TaughtSkin().m_unlockCondition.Completed)
        return;
    m_stageSelect = StageSelectScreen::Instance;
    m_stageSelect->OnTriggerPostAnimationSequence.Add(this, &NUFContextualSkins::OnMapAtRest);
}

void NUFContextualSkins::OnMapAtRest()
{
    // Fires once per subscription, or a second rest of the map would start a second routine.
    // LeadToSkin subscribes again when it gives up.
    m_stageSelect->OnTriggerPostAnimationSequence.Remove(this, &NUFContextualSkins::OnMapAtRest);
    if (HasASkin()) // found in the armory since the map was loaded
        return SetNUFDone();
    // Flushed before the hold, so that what was earned up to here is not caught in it.
    m_playerProfile->Flush();
    HoldProfileWrites(true);
    StartRoutine(LeadToSkin());
}

engine::Routine NUFContextualSkins::LeadToSkin()
{
    co_await ShowNews();
    if (!IsMapOpen()) // a press in that moment led on
    {
        // Undoes both steps of OnMapAtRest, the hold and the removed handler, which makes a later
        // rest of the map a full new attempt.
        HoldProfileWrites(false);
        if (m_stageSelect)
            m_stageSelect->OnTriggerPostAnimationSequence.Add(this, &NUFContextualSkins::OnMapAtRest);
        co_return;
    }
    co_await OpenWeapon();
    co_await WaitForPurchase();
}

engine::Routine NUFContextualSkins::ShowNews()
{
    const UIManager* ui = GameContext::Instance()->UIManager.get();
    GameContext::Instance()->UIManager->Trigger("LaunchMPNUF");
    {
        // The shield is down again as soon as a popup is up, because the player has to close it.
        // Waiting for it to appear comes first: "no popup" would be true right away.
        const Utils::RaisedShield shield(true); // or back may close them before they are seen here
        co_await engine::Until([ui] { return ui->GetTopMostPopup() != nullptr; });
    }
    co_await engine::Until([ui] { return ui->GetTopMostPopup() == nullptr; });
    co_await engine::Until([] { return !Utils::IsInputShieldEnabled(); }); // up while another screen loads
}

bool NUFContextualSkins::IsMapOpen() const
{
    const UIManager& ui = *GameContext::Instance()->UIManager;
    return m_stageSelect && ui.CurrentScreen() == m_stageSelect.get() && !ui.GetTopMostPopup() && ui.CanTrigger();
}

engine::Routine NUFContextualSkins::OpenWeapon()
{
    // Lives as long as this routine, so input is blocked from the choice of the weapon until its
    // page is on top.
    const Utils::RaisedShield shield(true);
    const Utils::WeaponList weapons = Utils::GetWeaponList();
    const auto weapon = std::ranges::find(weapons, m_skinDefintion.Load(false),
                                          [](const auto& candidate) { return candidate->m_skinsDefinition.get(); });
    // Both values are set before the trigger, so they are in place when the page opens.
    m_playerProfile->SetValue(ProfileKeys::UIArmorySelectedWeapon, (*weapon)->m_weaponIndex);
    m_playerProfile->SetValue(ProfileKeys::UIWeaponDetailsViewedFromArmory, true);
    m_playerProfile->Flush();
    GameContext::Instance()->UIManager->Trigger("FirstTimeOfferToWeaponDetails");
    co_await engine::Until([] { return Utils::IsOnTop(Constants::ArmoryWeaponDetailsScreenName); });
}

engine::Routine NUFContextualSkins::WaitForPurchase()
{
    // Can be fetched only now, since OpenWeapon returns once this screen is on top.
    m_weaponDetails = ArmoryWeaponDetailsScreen::Loaded();
    m_weaponDetails->SetSelectedSkin(&TaughtSkin());
    m_weaponDetails->SetTab(false);
    m_weaponDetails->UpdateSkins();
    m_weaponDetails->TurnOffSkinNotifications();
    ArmoryWeaponDetailsScreen::OnWeaponSkinPurchases.Add(this, &NUFContextualSkins::OnSkinBought);
    // The page takes skins that are due by itself; then there is only this left to do.
    GameContext::Instance()->WeaponSkinsManager->OnSkinEquipped.Add(this, &NUFContextualSkins::OnSkinEquipped);
    // Raised before the delay of the prompt, so that a purchase during it can already clear the
    // flag through Cleanup.
    m_waitingForPurchase = true;
    // The loop after it ends when a purchase clears the flag or when the page closes. Escape goes
    // to the purchase button in the meantime.
    co_await WaitThenShowNUFUI("WeaponSkinUnlock", "UnlockWeaponSkin", m_darkenatorDelay, false);
    // Back is the way out everywhere else; here it leads on.
    for (; m_waitingForPurchase && IsWeaponOpen(); co_await engine::NextFrame())
        if (engine::Input::Down(engine::Key::Escape))
            m_weaponDetails->OnPurchaseSkinClicked();
    if (m_waitingForPurchase) // a lesson that only points lets the player leave, and the page has taken the skin
        OnSkinBought(TaughtSkin());
}

bool NUFContextualSkins::IsWeaponOpen() const
{
    return m_weaponDetails && GameContext::Instance()->UIManager->IsOpen(*m_weaponDetails);
}

void NUFContextualSkins::OnSkinBought(const WeaponSkinData&)
{
    // The prompt goes and the controls return before the step is closed. This is reached from the
    // purchase event, from the equip event and from the end of the wait.
    DisableNUFUI();
    RestoreControls();
    SetNUFDone();
    // SetNUFDone flushes before its Cleanup lifts the hold, so this second flush is the first one
    // made without it.
    m_playerProfile->Flush();
}

void NUFContextualSkins::OnSkinEquipped(const WeaponDefinition&, const WeaponSkinData* skin)
{
    // Null means a weapon was equipped without a skin, which doesn't complete the lesson.
    if (skin)
        OnSkinBought(*skin);
}
