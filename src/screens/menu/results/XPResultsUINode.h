#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class ClipPlayer;
class Slider;
class Sprite;
class SpriteImage;
} // namespace engine
class LocaliseText;
class SmartText;
class UIStateRules;

/// The way of a weapon or a companion to its next level, and how far the kills of a run have brought it.
class XPResultsUINode : public engine::Component
{
    ENGINE_TYPE(XPResultsUINode, engine::Component)

public:
    /// As it was before the run; hidden when it took no part.
    void Initialise();
    /// Shows the gain, then fills the bar in so many seconds.
    engine::Routine AnimateXPSlider(float duration);
    void UpdateReadyToUpgradeObjects() const;
    /// The animation of the gain has to call it: the bar waits for that.
    void XPAnimationComplete();

protected:
    virtual bool Used() const { return false; }
    virtual std::string ItemName() const { return {}; }
    virtual engine::Sprite* Image() const { return nullptr; }
    virtual int Level() const { return 0; }
    virtual int XPGained() const { return 0; }
    virtual int XPCurrent() const { return 0; }
    virtual int XPTarget() const { return 0; }
    virtual int XPBeforeGains() const { return XPCurrent() - XPGained(); }
    virtual bool Maxed() const { return false; }
    virtual bool Trial() const { return false; } // lent for the run
    virtual bool ReadyToUpgrade() const { return XPCurrent() >= XPTarget(); }
    virtual bool ReadyToUpgradeBeforeGains() const { return XPBeforeGains() >= XPTarget(); }
    virtual engine::Slider& XPSlider() const;

private:
    void ShowNumbers() const;
    void ShowLook() const;
    /// With so much of the gain.
    void ShowBar(float gain) const;

    engine::Ref<SmartText> m_nameUI;
    engine::Ref<engine::SpriteImage> m_iconUI;
    engine::Ref<SmartText> m_levelUI;
    engine::Ref<LocaliseText> m_maxLevelText;
    engine::Ref<SmartText> m_xpGainedUI;
    engine::Ref<SmartText> m_xpCurrentUI;
    engine::Ref<SmartText> m_xpTargetUI;
    engine::Ref<engine::Slider> m_xpSlider;
    engine::Ref<engine::Slider> m_xpEffectsSlider; // in its place when it will be full
    engine::Ref<UIStateRules> m_uiState;           // "Trial", "Max", "Upgrade", "Normal"
    engine::Ref<engine::SceneObject> m_readyToUpgrade;
    engine::Ref<engine::SceneObject> m_xpSliderMaxObj;
    engine::Ref<engine::SceneObject> m_XPGainedObj;
    engine::Ref<engine::ClipPlayer> m_xpAnimation;
    engine::Curve m_animationCurve;        // eases the bar; optional
    float m_xpToBarAnimationDelay = 0.25f; // seconds

    bool m_animateSlider = false;
    bool m_animateXP = false;
    bool m_xpAnimationComplete = false;
};
