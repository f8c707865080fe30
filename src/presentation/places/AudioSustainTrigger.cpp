/*
 * Keeps a looping sound going across neighbouring places that name the same event. Each trigger
 * reports the player's coming and going to the manager, which holds one entry for each event with
 * a count of the places that hold it. When the count reaches zero, OnUpdate lets the sustain time
 * run out before it stops the sound. A new entry within that time simply carries the loop on.
 */
#include "presentation/places/AudioSustainTrigger.h"

#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/world/Tags.h"
#include "presentation/sound/Audio.h"
#include "ui/hud/UIHUD.h"

#include <algorithm>
#include <utility>

void AudioSustainTrigger::Describe(engine::TypeBuilder<AudioSustainTrigger>& type)
{
    type.Field("m_eventName", &AudioSustainTrigger::m_eventName);
}

void AudioSustainTriggerManager::Describe(engine::TypeBuilder<AudioSustainTriggerManager>& type)
{
    type.Field("m_sustainDuration", &AudioSustainTriggerManager::m_sustainDuration)
        .Field("m_hud", &AudioSustainTriggerManager::m_hud);
}

void AudioSustainTrigger::OnTriggerEnter(engine::Collider& other)
{
    const auto manager = AudioSustainTriggerManager::Instance();
    if (!manager || !other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    m_playerInside = other.GetObject();
    manager->TriggerEnter(m_eventName, *m_playerInside);
}

void AudioSustainTrigger::OnTriggerExit(engine::Collider& other)
{
    if (other.GetObject() == m_playerInside.get())
        Leave();
}

/// Also when the place goes with the player inside.
void AudioSustainTrigger::Leave()
{
    // Clears the reference before reporting, so an exit followed by disabling lowers the count
    // only once.
    const auto player = std::exchange(m_playerInside, nullptr);
    if (const auto manager = AudioSustainTriggerManager::Instance(); manager && player)
        manager->TriggerExit(m_eventName, *player);
}

void AudioSustainTriggerManager::OnStart()
{
    if (m_hud)
        m_hud->OnPauseMenuShown.Add(this, &AudioSustainTriggerManager::OnPauseMenuShown);
}

AudioSustainTriggerManager::SustainEventEntry* AudioSustainTriggerManager::Find(std::string_view event)
{
    const auto found = std::ranges::find(m_sustainedEvents, event, &SustainEventEntry::m_eventName);
    return found == m_sustainedEvents.end() ? nullptr : &*found;
}

void AudioSustainTriggerManager::TriggerEnter(std::string_view event, SceneObject& player)
{
    // The sound is still playing for a known event, so it is only counted and given its full time
    // again. Playing it anew would start the loop a second time.
    if (SustainEventEntry* const entry = Find(event))
    {
        *entry = {entry->m_eventName, m_sustainDuration, &player, entry->counter + 1};
        return;
    }
    m_sustainedEvents.push_back({std::string(event), m_sustainDuration, &player, 1});
    Audio::PlaySoundEvent(event, &player);
}

void AudioSustainTriggerManager::TriggerExit(std::string_view event, SceneObject& player)
{
    // With two overlapping places the count goes from 2 to 1 and the sound is still held. An event
    // without an entry is ignored.
    if (SustainEventEntry* const entry = Find(event))
        *entry = {entry->m_eventName, m_sustainDuration, &player, entry->counter - 1};
}

void AudioSustainTriggerManager::OnUpdate()
{
    std::erase_if(m_sustainedEvents, [](SustainEventEntry& entry) {
        // The time runs only while no place holds the sound.
        if (entry.counter != 0)
            return false;
        // With 0.5 seconds left and frames of 0.2, it falls to 0.3, then 0.1, then below zero, and
        // the third frame stops the sound.
        entry.m_timeRemaining -= engine::Time::Delta();
        if (entry.m_timeRemaining > 0.0f)
            return false;
        // Must come before the entry is erased, since the entry holds the name and the object
        // needed to stop it.
        Audio::StopSoundEvent(entry.m_eventName, entry.playSoundOn.get());
        return true;
    });
}

void AudioSustainTriggerManager::OnPauseMenuShown(bool shown)
{
    // The entries stay while the menu is shown, so their counts are still right when it closes and
    // the sounds can be started again.
    for (const SustainEventEntry& entry : m_sustainedEvents)
        if (shown)
            Audio::StopSoundEvent(entry.m_eventName, entry.playSoundOn.get());
        else if (entry.m_timeRemaining > 0.0f)
            Audio::PlaySoundEvent(entry.m_eventName, entry.playSoundOn.get());
}
