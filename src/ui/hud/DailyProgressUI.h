/*
 * Declares the displays that set a run's score against the stored best. AbstractGameProgress holds
 * the score, the best and the announcement, and leaves to its subclasses which best to read and
 * when to report a score. Distance is reported as a whole value, kills one by one.
 * DodozererevUzuviruInGameProgress stands outside this family and keeps its own count.
 */
#pragma once

#include "engine/objects/Component.h"
#include "ui/hud/UIHUD.h"

#include <string>

class LocaliseText;
class UIStateRules;

/// The player's best of today in a daily run, until the run passes it.
class AbstractGameProgress : public engine::Component
{
    ENGINE_TYPE(AbstractGameProgress, engine::Component)

public:
    virtual UIHUD::MetricType Metric() const = 0;

protected:
    // A subclass that overrides this has to call it, or the best is not loaded.
    void OnEnable() override;
    virtual int GetHighScore() const = 0;
    // Takes the whole score so far, not a step. It may be called in each frame, as an unchanged
    // score changes nothing.
    void SetCurrentScore(int score);
    int CurrentScore() const { return m_currentScore; }

private:
    engine::Ref<LocaliseText> m_scoreDisplayText;
    engine::Ref<UIStateRules> m_stateRules;
    std::string m_scoreDisplayLocalisationKey;
    std::string m_newBestAudio = "SFX/Menu/Daily/New_best_ingame_pop_up";

    int m_currentScore = 0;
    // Read on enabling and not raised by a better score, so the comparison stays with the best
    // from before.
    int m_highScore = 0;
    bool m_highestScoreAchieved = false; // and announced
};

class DistanceGameProgress : public AbstractGameProgress
{
    ENGINE_TYPE_PLAIN(DistanceGameProgress, AbstractGameProgress)

public:
    UIHUD::MetricType Metric() const override { return UIHUD::MetricType::Distance; }

protected:
    int GetHighScore() const override;
    void OnUpdate() override;
};

class KillsGameProgress : public AbstractGameProgress
{
    ENGINE_TYPE_PLAIN(KillsGameProgress, AbstractGameProgress)

public:
    UIHUD::MetricType Metric() const override { return UIHUD::MetricType::Kills; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    int GetHighScore() const override;

private:
    // Each call counts as one kill; the number that the event passes is not used.
    void OnZombieKilled(int) { SetCurrentScore(CurrentScore() + 1); }
};

/// Shows the one that today's goals count.
class InGameDailyProgressHandler : public engine::Component
{
    ENGINE_TYPE(InGameDailyProgressHandler, engine::Component)

protected:
    void OnEnable() override;

private:
    engine::Ref<KillsGameProgress> m_killsProgressDisplay;
    engine::Ref<DistanceGameProgress> m_distanceProgressDisplay;
    engine::Ref<UIStateRules> m_metricStateRule;
};

/// Kills against today's best, by itself. Its name is the daily mode's other one.
class DodozererevUzuviruInGameProgress : public engine::Component
{
    ENGINE_TYPE(DodozererevUzuviruInGameProgress, engine::Component)

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void OnZombieKilled(int);

    engine::Ref<LocaliseText> m_scoreDisplayText;
    engine::Ref<UIStateRules> m_stateRules;
    std::string m_newBestAudio = "SFX/Menu/Daily/New_best_ingame_pop_up";
    int m_killCount = 0;
    int m_highScore = 0;
};
