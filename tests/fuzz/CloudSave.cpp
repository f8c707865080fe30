#include "content/weapons/WeaponDefinition.h"
#include "core/json/JSON.h"
#include "game/GameContext.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "weapons/WeaponQueries.h"

#include "WholeGame.h"

#include <cstdlib>

using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;

namespace
{

class Player : public fuzz::Player
{
public:
    void Take(const JsonMap& save, bool hasChosenIt)
    {
        const std::vector<int> before = WeaponLevels();
        CloudSaveHelper::GenerateConflictInfo(CloudSaveDataSource::Orbalt, 1, save);
        CloudSaveHelper::UpdateProfileFromCloudSave(save, hasChosenIt);
        const std::vector<int> after = WeaponLevels();
        for (size_t weapon = 0; weapon < before.size(); ++weapon)
            if (!hasChosenIt && after[weapon] < before[weapon])
                std::abort();
        Brenzo::Core::Json::Serialize(CloudSaveHelper::GeneratePrivateCloudSave());
        Step();
        ForgetLog();
    }

private:
    static std::vector<int> WeaponLevels()
    {
        std::vector<int> levels;
        for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
            levels.push_back(Profile().GetValue(ProfileKeys::WeaponLevel(weapon->m_weaponIndex)));
        return levels;
    }
};

} // namespace

/// Whatever a backend gives for a save, the game goes on, and no weapon is lost unless the player chose so: an input
/// that ends with a blank is such a choice.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Player& player = *new Player();
    const JsonValue save = fuzz::ReadJson(data, size);
    if (const auto* entries = save.As<JsonMap>())
        player.Take(*entries, data[size - 1] == ' ');
    return 0;
}
