/*
 * Runs the tutorial's prompts over a run. Refresh resets them at the start, after which other code
 * switches single parts on through the getters. Prompts laid out for both hands choose their parts
 * by the input scheme saved in the profile. The name entry is the one panel not placed beforehand:
 * it is loaded from a bundle when asked for, tied to the running step, and destroyed when closed.
 */
#include "ui/hud/UIHudNufNodes.h"

#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFManager.h"
#include "tutorial/steps/NUFStepUnlockCompanion.h"
#include "ui/hud/InGameCompanionNameEntryUI.h"

namespace
{

// Schemes up to 2 get the regular parts, 3 and above the mirrored ones, so the order of the scheme
// numbers matters.
constexpr int LastSchemeOfRightHand = 2;

} // namespace

void UIHudNufNodes::Describe(engine::TypeBuilder<UIHudNufNodes>& type)
{
    // m_companionNameEntryUI is left out, as it exists only between a show and a hide of the name
    // entry.
    type.Field("m_nufNode", &UIHudNufNodes::m_nufNode)
        .Field("m_continueButton", &UIHudNufNodes::m_continueButton)
        .Field("m_emptyTapToContinueButton", &UIHudNufNodes::m_emptyTapToContinueButton)
        .Field("m_crate", &UIHudNufNodes::m_crate)
        .Field("m_knife", &UIHudNufNodes::m_knife)
        .Field("m_zombieHit", &UIHudNufNodes::m_zombieHit)
        .Field("m_zombieMultipleHit", &UIHudNufNodes::m_zombieMultipleHit)
        .Field("m_weaponSwap", &UIHudNufNodes::m_weaponSwap)
        .Field("m_mountedGun", &UIHudNufNodes::m_mountedGun)
        .Field("m_bayonet", &UIHudNufNodes::m_bayonet)
        .Field("m_wolfPack", &UIHudNufNodes::m_wolfPack)
        .Field("m_dreadhounds", &UIHudNufNodes::m_dreadhounds)
        .Field("m_gloomer", &UIHudNufNodes::m_gloomer)
        .Field("m_switchFireMode", &UIHudNufNodes::m_switchFireMode)
        .Field("m_companionAdoptionPrefab", &UIHudNufNodes::m_companionAdoptionPrefab)
        .Field("m_holdButtonNUF", &UIHudNufNodes::m_holdButtonNUF);
}

void UIHudNufNodes::NUFNodeElementsHolder::Describe(engine::TypeBuilder<NUFNodeElementsHolder>& type)
{
    type.Field("Holder", &NUFNodeElementsHolder::Holder)
        .Field("RegularViewElements", &NUFNodeElementsHolder::RegularViewElements)
        .Field("MirroredViewElements", &NUFNodeElementsHolder::MirroredViewElements);
}

// Leaves Holder alone: whoever opens the prompt switches that on separately.
void UIHudNufNodes::NUFNodeElementsHolder::ShowForHand(const PlayerProfile& profile) const
{
    const bool isMirrored = profile.GetValue(ProfileKeys::InputScheme).ToInt32() > LastSchemeOfRightHand;
    for (const auto& part : RegularViewElements)
        part->SetActive(!isMirrored);
    for (const auto& part : MirroredViewElements)
        part->SetActive(isMirrored);
}

void UIHudNufNodes::Refresh()
{
    m_nufNode->SetActive(true);
    // Prompts not listed here, such as the knife, keep the state they have. Of the weapon swap
    // only the Holder is hidden, so its two lists stay set for the hand last chosen.
    for (SceneObject* part : {m_crate.get(), m_continueButton.get(), m_emptyTapToContinueButton.get(),
                              m_weaponSwap.Holder.get(), m_mountedGun.get(), m_holdButtonNUF.get()})
        part->SetActive(false);
}

// Pair each show with a hide, since only the latest panel is remembered and can be destroyed here.
void UIHudNufNodes::ShowCompanionNameEntry(bool show)
{
    if (!show)
    {
        // Takes the whole object, not just the component on it. With no panel open nothing is
        // destroyed.
        if (m_companionNameEntryUI)
            engine::Destroy(m_companionNameEntryUI->GetObject());
        // Dropped before the unloading, so that this reference no longer points at the panel when
        // unused assets are looked for.
        m_companionNameEntryUI = nullptr;
        engine::Assets::UnloadUnused();
        return;
    }
    const auto* panel =
        AssetBundleManager::Instance()->LoadAsset<SceneObject>(Constants::UIAssetBundle, m_companionAdoptionPrefab);
    SceneObject* shown = engine::Instantiate(*panel);
    // Placed beside m_nufNode and not below it, so switching that node off does not hide the
    // panel.
    shown->SetParent(m_nufNode->Parent(), engine::Keep::Local);
    m_companionNameEntryUI = shown->GetComponent<InGameCompanionNameEntryUI>();
    // Under any other step, or none, the panel still opens, but nobody is told the name from here.
    if (auto* step = dynamic_cast<NUFStepUnlockCompanion*>(GameContext::Instance()->NUFManager->CurrentStep()))
        m_companionNameEntryUI->OnCompanionNameSet.Add(step, &NUFStepUnlockCompanion::OnCompanionNameSet);
}
