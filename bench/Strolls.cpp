// Strolls along every road, or the levels given, with none of the dead about, and tells where such runs end, and
// against what: one should slide off whatever does not stand square in the way. The first two hold a key for two
// seconds first.
//
//     bench_Strolls [tries [level...]]
#include "Crowd.h"
#include "Stages.h"
#include "engine/physics/Physics.h"
#include "support/Shipped.h"
#include "support/StrollingPlayer.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

using namespace engine;

namespace
{

constexpr float LongestEndless = 1000.0f; // metres

std::string WhatStandsAhead(const Vector3& place)
{
    std::array<PhysicsHit, 16> hits;
    std::string things;
    const int count = Physics::CastSphere(hits, place + Vector3::Up(), 0.6f, Vector3::Forward(), 0.6f);
    for (const PhysicsHit& hit : std::span(hits).first(static_cast<size_t>(count)))
        if (!hit.collider->IsTrigger() && !hit.Object()->IsBelow(SteppedGame::World()->m_playerPhysics.get()))
            for (const SceneObject* object = hit.Object(); object; object = object->Parent())
                things += (object == hit.Object() ? " " : "<") + object->Name();
    return things;
}

/// Whether it arrives.
bool Stroll(SteppedGame& game, const std::string& level, StrollingPlayer&& player)
{
    game.EnterRun(level);
    const Ref<WorldManager> world = SteppedGame::World();
    bool arrives = true;
    Vector3 place;
    for (int frame = 0; arrives && world && place.z < LongestEndless; ++frame)
    {
        place = world->m_playerPhysics->Transform().Position();
        const bool isHeld = frame == LongestStage;
        arrives = !isHeld && GameContext::Instance()->PlayerDeath->IsAlive();
        if (!arrives)
            std::printf("%s: %s at %.1f, %.1f before%s\n", level.c_str(), isHeld ? "is held" : "ends", double{place.x},
                        double{place.z}, WhatStandsAhead(place).c_str());
        player.Play();
        game.Step();
    }
    game.LeaveRun();
    return arrives;
}

} // namespace

int main(int count, char** arguments)
{
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 60;
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    std::vector<std::string> roads(arguments + std::min(count, 2), arguments + count);
    if (roads.empty())
        roads = ShippedRoads();
    for (const std::string& level : roads)
    {
        int ends = 0;
        for (int run = 0; run < tries; ++run)
        {
            Random::Seed(run);
            ends += !Stroll(game, level, StrollingPlayer(run == 0 ? -1 : run == 1 ? 1 : 0));
        }
        std::printf("%s: %d of %d strolls end on the way\n", level.c_str(), ends, tries);
        std::fflush(stdout);
    }
}
