#pragma once

class PlayerProfile;
class SurvivalEventManager;
class UIManager;

/// The parts of GameContext that half the game asks, for code that only runs while they are there.
namespace Game
{

PlayerProfile& Profile();
UIManager& UI();
SurvivalEventManager& Events();

} // namespace Game
