#include "content/weapons/WeaponDefinition.h"
#include "core/json/JSON.h"
#include "game/GameContext.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/SteppedGame.h"
#include "weapons/WeaponQueries.h"

#include "Quiet.h"

#include <cstdlib>

using Brenzo::Core::JsonMap;

namespace
{

/// The whole game, at its menus.
class Player : public SteppedGame
{
public:
    Player() { StartMenus(); }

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
        m_lines.clear();
        m_errors.clear();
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

// The game keeps much for as long as it runs.
extern "C" int __lsan_is_turned_off()
{
    return 1;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    fuzz::Silence(count, arguments);
    return 0;
}

/// Whatever a backend gives for a save, the game goes on, and no weapon is lost unless the player chose so: an input
/// that ends with a blank is such a choice.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Player& player = *new Player();
    Brenzo::Core::JsonValue save;
    try
    {
        save = Brenzo::Core::JSON::Deserialise(std::span(data, size));
    }
    catch (const base::FormatError&)
    {}
    if (const auto* entries = save.As<JsonMap>())
        player.Take(*entries, data[size - 1] == ' ');
    return 0;
}
