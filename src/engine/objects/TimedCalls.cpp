/*
 * Keeps the calls that components asked for in one list; Run makes those that are due and then
 * drops the finished ones. Cancel only sets a flag, since a called method may cancel while Run
 * walks the list by index.
 */
#include "engine/objects/TimedCalls.h"

#include "engine/objects/ComponentCallbacks.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <vector>

namespace engine
{

namespace
{

struct Call
{
    Ref<Component> component;
    void (Component::*method)();
    double due; // game time
    // Seconds between repeats; below 0 the call is made once, and 0 repeats it at every later Run.
    float interval;
    int askedInFrame;
    bool cancelled = false;
};

std::vector<Call> g_calls; // in the order they were asked for

} // namespace

void TimedCalls::Add(Component& component, void (Component::*method)(), float seconds, float interval)
{
    g_calls.push_back({&component, method, Clock::State().game + seconds, interval, Clock::State().frame});
}

void TimedCalls::Cancel(Component& component)
{
    for (Call& call : g_calls)
        call.cancelled |= call.component == &component;
}

void TimedCalls::Cancel(Component& component, void (Component::*method)())
{
    for (Call& call : g_calls)
        call.cancelled |= call.component == &component && call.method == method;
}

void TimedCalls::Run()
{
    const double now = Clock::State().game;
    const int frame = Clock::State().frame;
    const size_t count = g_calls.size(); // those added meanwhile wait for the next frame
    for (size_t i = 0; i < count; ++i)
    {
        if (g_calls[i].cancelled || g_calls[i].due > now || g_calls[i].askedInFrame == frame)
            continue;
        Component* component = g_calls[i].component.get();
        const auto method = g_calls[i].method;
        // Settled before the call, which may add to g_calls and so move its entries. After a long
        // pause at most one interval is made up: due 2.0, interval 0.1 and now 5.0 give 4.9, not
        // 2.1.
        if (component && g_calls[i].interval >= 0.0f)
            g_calls[i].due = std::max(g_calls[i].due + g_calls[i].interval, now - g_calls[i].interval);
        else
            g_calls[i].cancelled = true;
        if (component)
            ComponentCallbacks::Guarded(*component, [&](Component& called) { (called.*method)(); });
    }
    std::erase_if(g_calls, [](const Call& call) { return call.cancelled || !call.component; });
}

void TimedCalls::Clear()
{
    g_calls.clear();
}

} // namespace engine
