/*
 * Declares a weekly countdown that refreshes itself and can also be refreshed or blanked from
 * outside.
 */
#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

namespace engine
{
class Graphic;
}
class LocaliseText;

/// Counts down what is left of the game's week.
class WeeklyTimer : public engine::Component
{
    ENGINE_TYPE(WeeklyTimer, engine::Component)

public:
    // Comes with every UpdateTimer that finds no time left, so listeners must bear repeats.
    engine::Event<> OnTimerExpired;

    void UpdateTimer();
    void DisableTimerText();

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Graphic> m_timerText;
    engine::Ref<LocaliseText> m_TitleText;
    engine::Ref<engine::SceneObject> m_suffix;
    int m_lastSecondChecked = 0;
};
