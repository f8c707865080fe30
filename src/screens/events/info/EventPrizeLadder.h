#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "liveops/events/EventPrizeLadderDefinition.h"

namespace engine
{
class Animator;
class SpriteImage;
} // namespace engine
class PrizeIconUI;
class RewardDisplay;
class UIStateRules;

// The parts of an event's ladder of prizes. Each rung takes an equal share of the bar, whatever its points.

class IEventPrizeLadderScoreUI
{
public:
    virtual ~IEventPrizeLadderScoreUI() = default;
    virtual void OnTabOpened() {}
    /// The points of this journey, and of the best before it.
    virtual void SetProgress(int points, int bestPoints, bool animated) = 0;
};

class EventPrizeLadderBar : public engine::Component, public IEventPrizeLadderScoreUI
{
    ENGINE_TYPE(EventPrizeLadderBar, engine::Component)

public:
    void SetProgress(int points, int bestPoints, bool animated) override;
    /// How far the last call has moved the bar, as a share of it.
    float PrevFrameProgress() const { return m_prevFrameProgress; }

    // By the ladder that the event's pages show: 2.5 is half-way from the second rung to the third.
    static float GetNumBarsAchieved(int points);
    static int GetNumPointsAchieved(float bars);

private:
    engine::Ref<engine::Slider> m_slider;
    float m_prevFrameProgress = 0.0f;
};

class EventPrizeLadderScoreText : public engine::Component, public IEventPrizeLadderScoreUI
{
    ENGINE_TYPE(EventPrizeLadderScoreText, engine::Component)

public:
    void SetProgress(int points, int bestPoints, bool animated) override;

private:
    engine::Ref<engine::Graphic> m_text;
};

/// Keeps the tip of the bar in the middle.
class EventPrizeLadderScoreScrollRect : public engine::Component, public IEventPrizeLadderScoreUI
{
    ENGINE_TYPE(EventPrizeLadderScoreScrollRect, engine::Component)

public:
    void OnTabOpened() override;
    void SetProgress(int points, int bestPoints, bool animated) override;

private:
    /// Of a share of the bar, as a share of all that can be scrolled.
    float ToScrollPosition(float barValue) const;

    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::Slider> m_barSlider;
    engine::Ref<engine::RectTransform> m_bar;
    engine::Ref<EventPrizeLadderBar> m_prizeLadderBar;
    float m_barSliderCentreNormalised = 0.0f; // from here on the list moves
};

/// The prize that the ladder is climbed for.
class EventPrizeLadderStaticPrize : public engine::Component
{
    ENGINE_TYPE(EventPrizeLadderStaticPrize, engine::Component)

public:
    void Init(const EventPrizeLadderDefinition::PrizeLadderTier& tier) const;
    /// It stands before all popups, so it has to give way to those that open over its own.
    void ShowModel(bool show) const;
    void RemoveModel() const;

private:
    void ShowWeapon(int weaponIndex) const;

    engine::Ref<engine::SpriteImage> m_prizeImage;
    engine::Ref<engine::Graphic> m_prizeName;
    engine::Ref<engine::Graphic> m_prizeLevel;
    engine::Ref<engine::Graphic> m_unlockGoal;
    engine::Ref<RewardDisplay> m_numbers; // what it can do
    engine::Ref<RewardDisplay> m_model;
};

/// A rung.
class PrizeLadderStepPrefabUI : public engine::Component, public IEventPrizeLadderScoreUI
{
    ENGINE_TYPE(PrizeLadderStepPrefabUI, engine::Component)

public:
    void Init(const EventPrizeLadderDefinition::PrizeLadderTier& tier);
    void SetProgress(int points, int bestPoints, bool animated) override;

private:
    engine::Ref<PrizeIconUI> m_commonPrize;
    engine::Ref<engine::Graphic> m_scoreText;
    engine::Ref<UIStateRules> m_regularRewards; // "Awarded", "NotAwarded"
    engine::Ref<engine::Animator> m_regularAnimator;

    EventPrizeLadderDefinition::PrizeLadderTier m_tierdata;
    bool m_awarded = true;
};
