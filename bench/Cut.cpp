// What it costs to cut a zombie in two, from the hit to both halves on their bones. One cut may take a millisecond.
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "weapons/slicing/SlicerEffect.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cstdio>

int main()
{
    constexpr int Runs = 5;
    constexpr int CutsOfARun = 12;
    SteppedGame game;
    game.StartMenus();
    std::vector<double> times; // milliseconds
    size_t triangles = 0;
    for (int run = 0; run < Runs; ++run)
    {
        // Each run gives twelve cuts, so the five together give the sixty from which the quantiles
        // are taken.
        game.EnterRun("Level01");
        for (int cut = 0; cut < CutsOfARun; ++cut)
        {
            ZombieSpawnData wanted;
            wanted.NewZombiePos = {static_cast<float>(cut), 0.0f, 60.0f};
            wanted.ZombieProx = ZombieProxy::Easy;
            const auto zombie = GameContext::Instance()->ZombieManager->SpawnZombie(wanted);
            game.Step(2);
            const auto& body = *zombie->GetComponent<ZombieBehaviour>()->GetBodyMeshRenderer();
            // Three indices make a triangle. The largest body met is the one told, so that the
            // times can be read against it.
            triangles = std::max(triangles, body.SharedMesh()->Data()->indices.size() / 3);
            // Only the cut lies between the two readings; spawning the zombie and the two steps
            // after it aren't counted.
            const double start = ThreadTime();
            SlicerEffect().HandleContact(*zombie, {0.0f, 1.1f, 0.0f}, {0.3f, 1.0f, 0.0f});
            times.push_back(ThreadTime() - start);
        }
        game.LeaveRun();
    }
    std::printf("%zu cuts of up to %zu triangles: median %.3f ms, nine in ten %.3f ms, worst %.3f ms\n", times.size(),
                triangles, Quantile(times, 0.5), Quantile(times, 0.9), Quantile(times, 1.0));
    // Quantile 1.0 is the slowest of all, so a single cut of more than a millisecond misses the
    // target, however good the median is.
    TellTarget("the slowest cut of a zombie", Quantile(times, 1.0), 1, "ms");
}
