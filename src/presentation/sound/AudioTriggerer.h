#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <string>

// By these, clips and controls let themselves be heard.

/// Sounds of the object that it is on.
class AudioTriggerer : public engine::Component
{
    ENGINE_TYPE(AudioTriggerer, engine::Component)

public:
    void PlayAudio(const std::string& event);
    void StopAudio(const std::string& event);
    /// Chooses which variant of the event sounds from now on. It does not play it.
    void PlayAudioIndexed(const std::string& event, int index);
};

class CompanionBehaviour;

/// Sounds of a companion, whose part of the name it fills in.
class CompanionAudioTriggerer : public engine::Component
{
    ENGINE_TYPE(CompanionAudioTriggerer, engine::Component)

public:
    void PlayAudio(const std::string& format);

private:
    engine::Ref<CompanionBehaviour> m_companion;
};

/// Sounds for as long as its object is there.
class AudioPlayOnEnable : public engine::Component
{
    ENGINE_TYPE(AudioPlayOnEnable, engine::Component)

protected:
    void OnEnable() override { m_isDue = true; }
    void OnUpdate() override;
    void OnDisable() override;

private:
    std::string m_audioEffectName; // an event
    bool m_isDue = false;          // in the next frame, when the object stands where it belongs
};

/// One sound of a menu.
class MenuAudioTrigger : public engine::Component
{
    ENGINE_TYPE(MenuAudioTrigger, engine::Component)

public:
    void PlaySound();

private:
    std::string m_eventName;
};

/// The sounds that many menus share.
class GenericMenuSFX : public engine::Component
{
    ENGINE_TYPE(GenericMenuSFX, engine::Component)

public:
    enum class GenericSFX : int32_t
    {
        MenuTransition,
        IntroSlam,
        Sweep,
        Spin,
        StarImpact,
        PartsGeneric,
        PrizeGeneric,
        Currency,
        Shot,
        BannerDrop,
        Impact,
        LoomingImpact,
        BluePrints,
        Cut,
        Unlock,
        None,
    };
    ENUM_NAMES_IN_CLASS(GenericSFX, MenuTransition, IntroSlam, Sweep, Spin, StarImpact, PartsGeneric, PrizeGeneric,
                        Currency, Shot, BannerDrop, Impact, LoomingImpact, BluePrints, Cut, Unlock, None)

    void TriggerAudio(GenericSFX sound);
    void TriggerAudioFromPath(const std::string& event);
};
