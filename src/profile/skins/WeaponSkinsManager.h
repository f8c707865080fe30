#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <utility>
#include <vector>

class WeaponDefinition;
class WeaponSkinData;

/// The skins that the player has, wears, and is about to unlock by missions. A skin whose mission is complete has to be
/// taken from the armory; prizes hand theirs over at once.
class WeaponSkinsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(WeaponSkinsManager, engine::Component)

public:
    using WeaponSkin = std::pair<const WeaponDefinition*, WeaponSkinData*>;

    /// Whether the story is far enough for missions.
    bool WeaponSkinsUnlockedInStory() const;

    /// All that this version of the game has.
    std::vector<WeaponSkinData*> GetSkinsForWeapon(const WeaponDefinition& weapon) const;
    std::vector<WeaponSkin> GetAllSkins() const;
    /// Of weapons that are built.
    std::vector<WeaponSkin> GetOwnedSkins() const;
    int GetOwnedSkinsAmount() const;
    /// Their numbers within the weapon.
    std::vector<int> GetOwnedSkinsForWeapon(const WeaponDefinition& weapon) const;

    void AddSkinToOwned(const WeaponDefinition& weapon, const WeaponSkinData& skin);
    /// Takes an unlocked skin; it costs nothing.
    void BuySkin(const WeaponDefinition& weapon, WeaponSkinData& skin);

    /// The first that is unlocked and waits to be taken.
    void BuyNext();

    /// −1 for none.
    int GetEquippedWeaponSkin(const WeaponDefinition& weapon) const;
    /// None takes the skin off. Ammunition that comes with the skin need not be loaded a second time.
    void EquipSkin(const WeaponDefinition& weapon, const WeaponSkinData* skin);

    struct SeenStatus
    {
        bool newInThisVersion = false;
        bool seen = false;
        bool unlockedSeen = false; // since its mission was complete
    };
    SeenStatus GetSkinSeenStatus(const WeaponDefinition& weapon, const WeaponSkinData& skin) const;
    void SetSkinSeenStatus(const WeaponDefinition& weapon, const WeaponSkinData& skin);

    /// Begins the missions that are due, and sees which are complete.
    void UpdateUnlockMissions(bool disableEvents = false);
    void OnWeeklyGoalAchieved() { UpdateUnlockMissions(); }

    engine::Event<const WeaponDefinition&, const WeaponSkinData&> OnSkinUnlocked;
    engine::Event<const WeaponDefinition&, const WeaponSkinData&> OnSkinBought;
    engine::Event<const WeaponDefinition&, const WeaponSkinData*> OnSkinEquipped; // none: taken off

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void KeepWonEvents();
    bool UpdateUnlockMission(const WeaponDefinition& weapon, WeaponSkinData& skin);

    std::vector<engine::Ref<WeaponDefinition>> m_weapons;
};
