#include "engine/sound/SoundListener.h"

namespace engine
{
namespace
{

std::vector<SoundListener*> g_listeners; // in the order in which they were enabled

} // namespace

SoundListener* SoundListener::Active()
{
    return g_listeners.empty() ? nullptr : g_listeners.back();
}

void SoundListener::OnEnable()
{
    g_listeners.push_back(this);
}

void SoundListener::OnDisable()
{
    std::erase(g_listeners, this);
}

} // namespace engine
