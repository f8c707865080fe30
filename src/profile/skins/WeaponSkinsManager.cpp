#include "profile/skins/WeaponSkinsManager.h"

#include "base/Parse.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/prizes/RewardsManager.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "utils/Constants.h"
#include "utils/apps/AppVersion.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <ranges>

namespace
{

enum SeenValue // as the profile stores it
{
    NotSeen,
    Seen,
    SeenUnlocked,
};

constexpr int EventWon = 1; // in place of the value from which other missions count

bool IsBuilt(const WeaponDefinition& weapon)
{
    return Utils::GetWeaponCurrentLevel(weapon, false) >= 0;
}

std::string ProgressKey(const WeaponDefinition& weapon, const WeaponSkinData& skin)
{
    return ProfileKeys::WeaponSkinUnlockProgress(weapon.m_weaponIndex, skin.m_id);
}

bool AsksForEvent(const WeaponSkinData& skin)
{
    return skin.m_unlockCondition.m_type ==
           WeaponSkinUnlockCondition::SkinUnlockMissionType::CompleteEventDifficultyXYtimes;
}

} // namespace

void WeaponSkinsManager::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
    if (const auto game = GameContext::Instance())
        game->WeaponSkinsManager = this;
}

void WeaponSkinsManager::OnStart()
{
    m_weapons = Utils::GetWeaponList({.equippableOnly = true});
    const auto update = [this](const auto&...) { UpdateUnlockMissions(); };
    const auto game = GameContext::Instance();
    game->InGameEventHub.RunExit.Add(this, update);
    ArmoryEvents::OnWeaponUpgraded.Add(this, update);
    if (game->RewardsManager)
        game->RewardsManager->OnDailyRunCompleted.Add(this, update);
    SurvivalEventManager::OnRunScoreSubmitted.Add(this, update);
    UpdateUnlockMissions(true);
}

bool WeaponSkinsManager::WeaponSkinsUnlockedInStory() const
{
    return Game::Profile().GetNumStoryStagesCompleted() > Constants::WeaponSkinsUnlockStage;
}

std::vector<WeaponSkinData*> WeaponSkinsManager::GetSkinsForWeapon(const WeaponDefinition& weapon) const
{
    std::vector<WeaponSkinData*> skins;
    if (weapon.m_skinsDefinition)
        for (WeaponSkinData& skin : weapon.m_skinsDefinition->m_skins)
            if (Utils::IsAppVersionHigherOrEqual(skin.m_version))
                skins.push_back(&skin);
    return skins;
}

std::vector<WeaponSkinsManager::WeaponSkin> WeaponSkinsManager::GetAllSkins() const
{
    std::vector<WeaponSkin> skins;
    for (const auto& weapon : m_weapons)
        for (WeaponSkinData* skin : GetSkinsForWeapon(*weapon))
            skins.emplace_back(weapon.get(), skin);
    return skins;
}

std::vector<WeaponSkinsManager::WeaponSkin> WeaponSkinsManager::GetOwnedSkins() const
{
    std::vector<WeaponSkin> skins;
    for (const auto& weapon : m_weapons)
        if (weapon->m_skinsDefinition && IsBuilt(*weapon))
            for (const int id : GetOwnedSkinsForWeapon(*weapon))
                if (WeaponSkinData* skin = weapon->m_skinsDefinition->GetSkinById(id))
                    skins.emplace_back(weapon.get(), skin);
    return skins;
}

int WeaponSkinsManager::GetOwnedSkinsAmount() const
{
    size_t amount = 0;
    for (const auto& weapon : m_weapons)
        if (IsBuilt(*weapon))
            amount += GetOwnedSkinsForWeapon(*weapon).size();
    return static_cast<int>(amount);
}

std::vector<int> WeaponSkinsManager::GetOwnedSkinsForWeapon(const WeaponDefinition& weapon) const
{
    std::vector<int> ids;
    const std::string text = Game::Profile().GetValue(ProfileKeys::WeaponSkins(weapon.m_weaponIndex));
    for (const auto& piece : text | std::views::split(','))
        if (int id = -1; base::TryParse(std::string_view(piece.begin(), piece.end()), id) && id >= 0)
            ids.push_back(id);
    return ids;
}

void WeaponSkinsManager::AddSkinToOwned(const WeaponDefinition& weapon, const WeaponSkinData& skin)
{
    const std::vector<int> owned = GetOwnedSkinsForWeapon(weapon);
    if (std::ranges::find(owned, skin.m_id) != owned.end())
        return;
    std::string text;
    for (const int id : owned)
        text += std::to_string(id) + ",";
    Game::Profile().SetValue(ProfileKeys::WeaponSkins(weapon.m_weaponIndex), text + std::to_string(skin.m_id));
}

void WeaponSkinsManager::BuySkin(const WeaponDefinition& weapon, WeaponSkinData& skin)
{
    Game::Profile().SetValue(ProgressKey(weapon, skin), -1);
    AddSkinToOwned(weapon, skin);
    UpdateUnlockMissions();
    Game::Profile().Flush();
    OnSkinBought.Raise(weapon, skin);
}

void WeaponSkinsManager::BuyNext()
{
    for (const auto& [weapon, skin] : GetAllSkins())
        if (skin->m_unlockCondition.Completed && !Utils::IsWeaponSkinUnlocked(*weapon, skin->m_id))
            return BuySkin(*weapon, *skin);
}

int WeaponSkinsManager::GetEquippedWeaponSkin(const WeaponDefinition& weapon) const
{
    const auto game = GameContext::Instance();
    return game && game->PlayerProfile
               ? game->PlayerProfile->GetValue(ProfileKeys::RunWeaponSkin(weapon.m_weaponIndex)).ToInt32()
               : -1;
}

void WeaponSkinsManager::EquipSkin(const WeaponDefinition& weapon, const WeaponSkinData* skin)
{
    Game::Profile().SetValue(ProfileKeys::RunWeaponSkin(weapon.m_weaponIndex), skin ? skin->m_id : -1);
    if (skin && skin->m_ammoType != AmmoType::STANDARD &&
        skin->m_ammoType == SpecialAmmoHelpers::GetSelectedAmmo(weapon.m_weaponIndex, false))
        SpecialAmmoHelpers::ClearEquippedAmmo(weapon);
    OnSkinEquipped.Raise(weapon, skin);
}

WeaponSkinsManager::SeenStatus WeaponSkinsManager::GetSkinSeenStatus(const WeaponDefinition& weapon,
                                                                     const WeaponSkinData& skin) const
{
    const int seen = Game::Profile().GetValue(ProfileKeys::WeaponSkinSeenStatus(weapon.m_weaponIndex, skin.m_id));
    return {Utils::IsAppVersionEqual(skin.m_version), seen >= Seen, seen >= SeenUnlocked};
}

void WeaponSkinsManager::SetSkinSeenStatus(const WeaponDefinition& weapon, const WeaponSkinData& skin)
{
    Game::Profile().SetValue(ProfileKeys::WeaponSkinSeenStatus(weapon.m_weaponIndex, skin.m_id),
                             static_cast<int>(skin.m_unlockCondition.Completed ? SeenUnlocked : Seen));
}

void WeaponSkinsManager::UpdateUnlockMissions(bool disableEvents)
{
    KeepWonEvents();
    if (!WeaponSkinsUnlockedInStory())
        return;
    for (const auto& weapon : m_weapons)
        for (WeaponSkinData* skin : GetSkinsForWeapon(*weapon))
            if (UpdateUnlockMission(*weapon, *skin) && !disableEvents &&
                !GetSkinSeenStatus(*weapon, *skin).unlockedSeen)
                OnSkinUnlocked.Raise(*weapon, *skin);
}

/// An event is over after a week, and may be won before there are missions: the skin's own progress tells of it.
void WeaponSkinsManager::KeepWonEvents()
{
    for (const auto& [weapon, skin] : GetAllSkins())
        if (AsksForEvent(*skin) && skin->m_unlockCondition.GetCurrentValue(*weapon) > 0 &&
            !Utils::IsWeaponSkinUnlocked(*weapon, skin->m_id))
            Game::Profile().SetValue(ProgressKey(*weapon, *skin), EventWon);
}

/// Tells whether it was completed just now.
bool WeaponSkinsManager::UpdateUnlockMission(const WeaponDefinition& weapon, WeaponSkinData& skin)
{
    WeaponSkinUnlockCondition& mission = skin.m_unlockCondition;
    if (mission.Completed || Utils::IsWeaponSkinUnlocked(weapon, skin.m_id))
        return false;
    const std::string key = ProgressKey(weapon, skin);
    const int stored = Game::Profile().GetValue(key);
    if (mission.m_startValue < 0)
    {
        if (stored >= 0)
            mission.Continue(stored);
        else
            Game::Profile().SetValue(key, mission.Start(weapon));
    }
    const int value = AsksForEvent(skin) ? stored : mission.GetCurrentValue(weapon);
    mission.Completed = value - mission.m_startValue >= mission.m_paramY;
    return mission.Completed;
}
