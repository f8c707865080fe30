#pragma once

/// How the game behaves among other programs.
namespace Desktop
{

/// Keeps the log's plain lines out of the terminal. Listeners still get them.
void PrintOnlyTrouble();
/// Once the built-in content is there.
void DressWindow();
/// Whoever clicks the game's icon sees no terminal. Waits until they have read it.
void TellThatTheGameRuns();

} // namespace Desktop
