/*
 * Works out with what strength each lamp lights an item. Begin counts for how many frames in a row
 * each light has had a colour. Soften then lets young lights through at full strength and passes
 * the others to Advance, which fades them in and out in fixed slots per item. Begin must have seen
 * the frame before Soften runs, since it moves the slots of the previous frame to where Soften
 * looks for them.
 */
#include "engine/picture/drawing/LampTurns.h"

#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine
{

namespace
{

constexpr float TurnTime = 0.4f;      // seconds
constexpr uint32_t LongestFlash = 60; // frames

// A lamp's number and how much of its light is missing share a byte: see Light.glsl.
constexpr long LampNumbers = 16;
constexpr float MissingSteps = 14.0f;

} // namespace

void LampTurns::Begin(const RenderWorld& world)
{
    // A second view of the same frame must not swap again, or the shares of the previous frame
    // would be lost.
    if (world.frame == m_frame)
        return;
    m_frame = world.frame;
    std::swap(m_turns, m_lastTurns);
    m_turns.clear();

    // Built afresh, so a light that goes dark for one frame drops out and counts from 0 when it
    // returns.
    std::unordered_map<const RenderLight*, uint32_t> framesLit;
    for (const RenderLight* light : world.lights)
        if (light->colour != Vector3::Zero())
        {
            const auto known = m_framesLit.find(light);
            framesLit[light] = known != m_framesLit.end() ? known->second + 1 : 0;
        }
    m_framesLit = std::move(framesLit);
}

uint32_t LampTurns::FramesLit(const RenderLight& lamp) const
{
    const auto known = m_framesLit.find(&lamp);
    return known != m_framesLit.end() ? known->second : 0;
}

void LampTurns::Soften(const RenderItem& item, std::span<const RenderLight* const> lamps, MeshInstance& instance)
{
    Lamps steady{};
    size_t steadyCount = 0;
    size_t count = 0; // of those that shine in full at once
    for (const uint8_t number : std::exchange(instance.lamps, {}))
        if (number != 0 && FramesLit(*lamps[number - 1u]) >= LongestFlash)
            steady[steadyCount++] = lamps[number - 1u];
        else if (number != 0)
            instance.lamps[count++] = number;

    // The first view to show an item in a frame advances its turns; later views find them and
    // reuse the same shares.
    const auto [turns, isNew] = m_turns.try_emplace(&item);
    if (isNew)
    {
        if (const auto last = m_lastTurns.find(&item); last != m_lastTurns.end())
        {
            turns->second = last->second;
            Advance(turns->second, steady, lamps);
        }
        else
            std::ranges::transform(steady, turns->second.begin(),
                                   [](const RenderLight* lamp) { return Turn{lamp, 1.0f}; });
    }
    for (const Turn& turn : turns->second)
        if (const auto lamp = std::ranges::find(lamps, turn.lamp); lamp != lamps.end() && count < MostLamps)
            instance.lamps[count++] = static_cast<uint8_t>(
                lamp - lamps.begin() + 1 + LampNumbers * std::lround((1.0f - turn.share) * MissingSteps));
}

/// Who is no longer wanted fades, and only then makes room for another.
void LampTurns::Advance(Turns& turns, Lamps wanted, std::span<const RenderLight* const> lamps) const
{
    const float step = Time::Delta() / TurnTime;
    // Counted before the loop below strikes out the lamps that already have a slot.
    const auto places = static_cast<size_t>(MostLamps - std::ranges::count(wanted, nullptr));
    for (Turn& turn : turns)
    {
        // An empty slot must not be looked up, as it would match an empty entry in wanted.
        const auto place = turn.lamp ? std::ranges::find(wanted, turn.lamp) : wanted.end();
        const bool isWanted = place != wanted.end();
        turn.share = std::min(turn.share + (isWanted ? step : -step), 1.0f);
        if (isWanted)
            *place = nullptr;
        else if (turn.share <= 0.0f || std::ranges::find(lamps, turn.lamp) == lamps.end())
            turn = {};
    }
    for (size_t i = 0; i < turns.size(); ++i)
    {
        // What has shone like a shot until now had a place already, and does not go out to wait for another.
        const auto shoneUntilNow = [this](const RenderLight* lamp) { return FramesLit(*lamp) == LongestFlash; };
        const auto next = std::ranges::find_if(
            wanted, [&](const RenderLight* lamp) { return lamp && (i < places || shoneUntilNow(lamp)); });
        if (turns[i].lamp || next == wanted.end())
            continue;
        turns[i] = {*next, shoneUntilNow(*next) ? 1.0f : 0.0f};
        *next = nullptr;
    }
}

} // namespace engine
