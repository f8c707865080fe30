// How long the definitions take that a run needs. Players wait for them at every start of a level.

#include "Target.h"
#include "app/GameTypes.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/ProxyZombies.h"
#include "content/zombies/CustomAnimationSet.h"
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "support/Folders.h"

#include <chrono>
#include <cstdio>

namespace
{

// Splits one stretch of time into steps: each Tell prints what passed since the one before, or
// since construction for the first, and adds it to the sum.
class Watch
{
public:
    void Tell(const char* what)
    {
        const auto now = std::chrono::steady_clock::now();
        const double time = std::chrono::duration<double, std::milli>(now - m_start).count();
        std::printf("%-44s %7.2f ms\n", what, time);
        m_all += time;
        // Read afresh rather than taken from now, so that the printing isn't charged to the next
        // step.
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
    RegisterGameTypes();
    engine::EngineSettings settings;
    settings.contentFolder = (BuildRoot() / "content").string();
    const engine::Engine engine(settings);

    // Opened before the watch exists, as are the six below, so none of them counts towards the
    // limit.
    engine::AssetBundle& definitions = Open("definitions");
    for (const char* bundle : {"audio", "shader", "common", "weapons", "companions", "ui"}) // there since the start
        Open(bundle);

    Watch watch;
    for (const char* bundle : {"level_audio", "level_environment", "level_weapons", "level_props", "level_companions"})
        Open(bundle);
    // This one and the next are kept by reference because later steps load from them, while the
    // others are only opened.
    engine::AssetBundle& zombies = Open("level_zombies");
    engine::AssetBundle& levels = Open("level_definitions");
    watch.Tell("opening the bundles");

    const GameBalanceCatalogue* catalogue = definitions.Load<GameBalanceCatalogue>("GameBalancingData");
    watch.Tell("balance catalogue");
    GameBalancingManager balancing;
    balancing.ApplyNewConfig(*catalogue);
    watch.Tell("its live copy");

    // Only the time of loading matters here, so the results are dropped.
    definitions.Load<LevelDefinitionHeader>("LevelDefinitions/Headers/Level08Header");
    levels.Load<LevelDefinition>("LevelDefinitions/Level08");
    watch.Tell("level with its tiles, zombies and crates");
    const auto* cast = zombies.Load<ProxyZombiesResource>("ZombieProxyResources/_PZR_Default");
    // Goes through sections, proxies and options and asks for the definition of every option by
    // its path. One that several options share is asked for again each time.
    for (const SectionProxyZombies& section : cast->m_proxyZombies)
        for (const ProxyZombies& proxy : section.m_proxyZombies)
            for (const ProxyZombieOption& option : proxy.m_zombieOptions)
                zombies.Load<ZombieDefinition>(option.m_zombieDefinition.m_assetPath);
    zombies.Load<CustomAnimationSet>("ZombieAnimationSets/Animations_Default");
    watch.Tell("zombies and their animations");
    // The sum of the five steps told above, without the time that went into printing them.
    TellTarget("all definitions of a run", watch.All(), 50, "ms");
}
