#pragma once

#include <string>

namespace engine
{
class Component;
}

/// Starts the animations between screens and popups. Which there are is up to content: of several trigger names, from
/// the most special to the most general, the first that the animator on the object knows is set. The answer tells
/// whether there was one.
namespace Transitions
{

bool Intro(const engine::Component& screen, const std::string& previousScene);
bool Outro(const engine::Component& screen, const std::string& nextScene);
/// What lies under a popup that opens.
bool LaunchedOver(const engine::Component& under, const std::string& popupScene, const std::string& underScene);
/// What lies under a popup that closes.
bool ClosedOver(const engine::Component& under, const std::string& popupScene, const std::string& underScene);

/// What is on its way out takes no second press, not even in the same frame.
void SetTakesPresses(const engine::Component& screen, bool takes);

} // namespace Transitions
