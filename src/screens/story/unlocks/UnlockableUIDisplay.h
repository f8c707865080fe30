#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "profile/prizes/Unlocks.h"

#include <string_view>

namespace engine
{
class ClipPlayer;
class SpriteImage;
} // namespace engine
class PerkIconUI;
class SmartText;
class UIStateRules;
class WeaponAbilityComponent;

/// The tile of one reward of a ladder. Each of its parts may be left out.
///
/// Its state rules are given "ObtainedReward", "SelectedReward" (the next one) or "UpcomingReward", and then " Story",
/// with the blank, or "Daily".
class UnlockableUIDisplay : public engine::Component
{
    ENGINE_TYPE(UnlockableUIDisplay, engine::Component)

public:
    static inline engine::Event<const Utils::Unlock*, UnlockableUIDisplay&> OnDisplayClicked;

    /// A rung of a ladder, which outlives the tile.
    void Initialise(const Utils::Unlock& unlock);
    bool IsNextReward() const { return m_isNextReward; }
    void SetSelected(bool selected) const;
    /// As soon as the tile is shown.
    engine::Routine SetSelectedSafe(bool selected);

    void OnClicked() { OnDisplayClicked.Raise(m_unlock, *this); }

private:
    static constexpr std::string_view SELECTED_ANIM = "UnlockLadderItemSelected";
    static constexpr std::string_view UNSELECTED_ANIM = "UnlockLadderItemObtained";

    void ShowImage() const;
    void ShowTier() const;
    void ShowAbility() const;

    engine::Ref<engine::SpriteImage> m_image; // for weapons; for all, unless both of the next are there
    engine::Ref<engine::SpriteImage> m_companionImage;
    engine::Ref<PerkIconUI> m_boostImage;
    engine::Ref<SmartText> m_name;
    engine::Ref<SmartText> m_starXOfY;
    engine::Ref<SmartText> m_starTarget;
    engine::Ref<SmartText> m_tierText; // its key takes a weapon's grade
    engine::Ref<WeaponAbilityComponent> m_ability;
    engine::Ref<UIStateRules> m_uiStateRules;
    engine::Ref<engine::ClipPlayer> m_animation;

    const Utils::Unlock* m_unlock = nullptr;
    bool m_isNextReward = false;
};
