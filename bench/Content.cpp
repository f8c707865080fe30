// How long the definitions take that a run needs. Players wait for them at every start of a level.

#include "Target.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/RegisterTypes.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/ProxyZombies.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "game/RegisterTypes.h"
#include "support/Folders.h"

#include <chrono>
#include <cstdio>

namespace
{

class Watch
{
public:
    void Tell(const char* what)
    {
        const auto now = std::chrono::steady_clock::now();
        const double time = std::chrono::duration<double, std::milli>(now - m_start).count();
        std::printf("%-44s %7.2f ms\n", what, time);
        m_all += time;
        m_start = std::chrono::steady_clock::now();
    }

    double All() const { return m_all; }

private:
    double m_all = 0;
    std::chrono::steady_clock::time_point m_start = std::chrono::steady_clock::now();
};

engine::AssetBundle& Open(const char* bundle)
{
    return *engine::AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle);
}

} // namespace

int main()
{
    RegisterContentTypes();
    RegisterRunTypes();
    engine::EngineSettings settings;
    settings.contentFolder = (BuildRoot() / "content").string();
    const engine::Engine engine(settings);

    Watch watch;
    engine::AssetBundle& definitions = Open("definitions");
    for (const char* bundle : {"weapons", "level_environment", "level_props"})
        Open(bundle);
    engine::AssetBundle& zombies = Open("level_zombies");
    engine::AssetBundle& levels = Open("level_definitions");
    watch.Tell("opening the bundles");

    const GameBalanceCatalogue* catalogue = definitions.Load<GameBalanceCatalogue>("GameBalancingData");
    watch.Tell("balance catalogue");
    GameBalancingManager balancing;
    balancing.ApplyNewConfig(*catalogue);
    watch.Tell("its live copy");

    definitions.Load<LevelDefinitionHeader>("LevelDefinitions/Headers/Level08Header");
    levels.Load<LevelDefinition>("LevelDefinitions/Level08");
    watch.Tell("level with its tiles, zombies and crates");
    zombies.Load<ProxyZombiesResource>("ZombieProxyResources/_PZR_Default");
    zombies.LoadAll(ZombieDefinition::StaticType());
    zombies.Load<ZombieAnimationSet>("ZombieAnimationSets/Animations_Default");
    watch.Tell("zombies and their animations");
    TellTarget("all definitions of a run", watch.All(), 50, "ms");
}
