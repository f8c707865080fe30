// How long players wait for their profile: at the start of the game, and whenever it is saved.

#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/RegisterTypes.h"
#include "core/platform/StorageFolders.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "support/Folders.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

// An odd number, so that Rounds / 2 picks the true middle: of 21 sorted rounds it takes index 10,
// with ten on either side.
constexpr int Rounds = 21;

// Only action runs against the clock. prepare brings back the same starting point before each
// round and costs nothing in the result.
template <typename Prepare, typename Action>
void Measure(const char* what, Prepare prepare, Action action)
{
    std::vector<double> rounds;
    for (int round = 0; round < Rounds; ++round)
    {
        prepare();
        const auto begin = std::chrono::steady_clock::now();
        action();
        rounds.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - begin).count());
    }
    std::ranges::sort(rounds);
    std::printf("%-36s best %8.1f, median %8.1f µs\n", what, rounds.front(), rounds[Rounds / 2]);
}

template <typename Part>
Part* AddPart(const char* name)
{
    return engine::SceneObject::Create(name)->AddComponent<Part>();
}

} // namespace

int main()
{
    engine::Log::SetEcho(false);
    RegisterContentTypes();
    engine::EngineSettings settings;
    settings.contentFolder = (BuildRoot() / "content").string();
    const engine::Engine engine(settings);
    const std::filesystem::path folder = ScratchFolder() / "saves";
    platform::StorageFolders::SetCurrent({.persistentData = folder, .internal = {}, .external = {}});

    engine::SceneObject::Create("GameContext")->SetTag("GameContext");
    const auto game = GameContext::Instance();
    game->BalancingManager = AddPart<GameBalancingManager>("BalancingManager");
    game->BalancingManager->ApplyNewConfig(
        *engine::AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles/definitions")
             ->Load<GameBalanceCatalogue>("GameBalancingData"));
    AddPart<CurrencyHandler>("CurrencyHandler");

    // The check lets this run before there is a profile, as in the very first round.
    const auto close = [&] {
        if (game->PlayerProfile)
            engine::DestroyNow(game->PlayerProfile->GetObject());
        KeyValueStorage::Dispose();
    };
    // The folder goes only after closing, so that anything written on closing goes with it.
    const auto forget = [&] {
        close();
        std::filesystem::remove_all(folder);
    };
    const auto start = [] { AddPart<PlayerProfile>("PlayerProfile"); };
    // The order of these two matters: the last first start leaves its folder behind for the next
    // starts to find, and the last next start leaves a profile standing for the measurements
    // below.
    Measure("first start", forget, start);
    Measure("next start", close, start);

    // Taken only now, since each start above made another profile. It must not be used after the
    // last close().
    PlayerProfile& profile = *game->PlayerProfile;
    const auto nothing = [] {};
    Measure("saving without a change", nothing, [&] { profile.Flush(); });
    // Counts up from 1 to 21, so that no round sets the value that is there already.
    int kills = 0;
    const auto change = [&] { profile.SetValue(ProfileKeys::StatZombiesKilled, ++kills); };
    Measure("saving a change", change, [&] { profile.Flush(); });
    const auto read = [&] {
        for (int i = 0; i < 1000; ++i)
            profile.GetValue(ProfileKeys::StatZombiesKilled);
    };
    // As the result is for 1000 reads, its microseconds are nanoseconds for one read.
    Measure("reading 1000 times", nothing, read);
    Measure("looking up 1000 levels of weapons", nothing, [&] {
        for (int i = 0; i < 1000; ++i)
            profile.GetValue(ProfileKeys::WeaponLevel(i % 5));
    });
    // While the engine still exists, which ends with main.
    close();
}
