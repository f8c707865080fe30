// How far each weapon alone brings one who knows it, as it is when they get it: on the stage that they have reached by
// then, and on the last, where all can be compared. What is only lent has the pistol behind it, whose kills count too.
// "Dry" is the time without a round.
//
//     bench_PaceOfWeapons [tries [weapon...]]
#include "Equipment.h"
#include "Tries.h"

#include <cstdlib>

namespace
{

constexpr int FrameOfMountedGun = 600;

void TryWeapon(SteppedGame& game, const WeaponDefinition& weapon, int tries)
{
    const std::vector<std::string> story = LevelsToPlay("");
    std::vector<std::string> levels = {story.back()};
    if (const auto stage = static_cast<size_t>(StageWhereWon(weapon)); stage + 1 < story.size())
        levels.push_back(story[stage]);
    std::printf("%-14s grade %d", NameOf(weapon).c_str(), weapon.m_weaponPowerLevelOffset);
    for (const std::string& level : levels)
    {
        Tally tally;
        for (int run = 0; run < tries; ++run)
        {
            engine::Random::Seed(run); // a weapon fares alike whichever was tried before it
            SteppedGame::Profile().SetValue(ProfileKeys::AdaptiveDifficultyLosses, 0);
            EnterRunWith(game, level, weapon.IsMounted() ? *WeaponsToTry().front() : weapon);
            SteppedGame::World()->m_playerMovement->SetDisableFlatWallDeath(true); // no weapon helps against a wall
            Play(game, PractisedPlayer(), tally, [&](int frame) {
                if (frame == FrameOfMountedGun && weapon.IsMounted())
                    PlaceMountedGun();
            });
        }
        std::printf(" | %s: %2d of %d win, %3.0f %% of the way, %3d kills, %2.0f %% dry", level.c_str(), tally.arrivals,
                    tries, 100 * tally.way / tries, tally.kills / tries, 100 * tally.dry / tally.frames);
    }
    std::printf("\n");
    std::fflush(stdout);
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    for (const auto& weapon : WeaponsToTry({arguments + std::min(count, 2), arguments + count}))
        TryWeapon(game, *weapon, tries);
}
