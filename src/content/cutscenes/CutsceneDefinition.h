#pragma once

#include "content/bundles/BundledObject.h"
#include "content/conditions/MultipleConditions.h"
#include "content/cutscenes/CutsceneStep.h"
#include "engine/animation/NameHash.h"
#include "engine/assets/Asset.h"

#include <string>
#include <vector>

/// Whoever the player is. It decides which radio they hold, and what their arms can do.
enum class CutsceneCharacter : int32_t
{
    Zoroz,
    Garcia,
    Ben,
    Rookie,
    Hector,
    Kayla,
    Issac,
    FrostyZoroz,
    WetZoroz,
    Mason,
    Kathy,
    KathyInfection1,
    KathyInfection2,
    KathyInfection3,
    KathyInfection4,
};
ENUM_NAMES(CutsceneCharacter, Zoroz, Garcia, Ben, Rookie, Hector, Kayla, Issac, FrostyZoroz, WetZoroz, Mason, Kathy,
           KathyInfection1, KathyInfection2, KathyInfection3, KathyInfection4)

/// What the arms can do beside talking, by the number that a step gives.
enum class AnimationTriggerZoroz : int32_t
{
    None,
    Alarmed,
    Confused,
    Frustrated,
    Instruct,
    lookAround,
    GlanceAround,
    Startle,
    PhotoLook,
    PhotoAway,
    StareStart,
    StareEnd,
    BlizzardStart,
    BlizzardEnd,
    GlareStart,
    GlareStop,
    WaveGoodbye,
    Point,
    RadioOut,
};
ENUM_NAMES(AnimationTriggerZoroz, None, Alarmed, Confused, Frustrated, Instruct, lookAround, GlanceAround, Startle,
           PhotoLook, PhotoAway, StareStart, StareEnd, BlizzardStart, BlizzardEnd, GlareStart, GlareStop, WaveGoodbye,
           Point, RadioOut)

/// The same for those who carry a map.
enum class AnimationTriggerGarcia : int32_t
{
    None,
    Alarmed,
    Confused,
    Frustrated,
    Instruct,
    lookAround,
    GlanceAround,
    Startle,
    MapLook,
    MapAway,
    MapPointStart,
    MapPointEnd,
    Halt,
    Freeze,
    Advance,
    RadioOut,
    Stop,
};
ENUM_NAMES(AnimationTriggerGarcia, None, Alarmed, Confused, Frustrated, Instruct, lookAround, GlanceAround, Startle,
           MapLook, MapAway, MapPointStart, MapPointEnd, Halt, Freeze, Advance, RadioOut, Stop)

/// Steps that follow each other.
struct CutsceneTrack
{
    ENGINE_RECORD(CutsceneTrack)

    std::string m_name;
    bool m_subtitlesTrack = false; // brings words and the clock they go by
    bool m_physicsTrack = false;   // says whether the player can be touched
    bool m_lightsTrack = false;    // switches the player's lights
    std::vector<CutsceneStep> m_cutsceneSteps;
};

/// A scene before or after a run: tracks side by side, each with its steps.
class CutsceneDefinition : public engine::DataAsset
{
    ENGINE_TYPE(CutsceneDefinition, engine::DataAsset)

public:
    /// The trigger that this number stands for; without a name there it is the number's own text.
    static engine::NameHash GetAnimTriggerValue(CutsceneCharacter character, int value);
    /// None when nobody speaks.
    const CutsceneTrack* GetSubtitleTrack() const;

    CutsceneCharacter m_cutsceneCharacter = CutsceneCharacter::Zoroz;
    std::string m_audioPrefab; // its sounds; without one they follow from its name
    CutsceneSyncSettings m_syncSettings;
    bool m_prePlayStartAudio = false;
    MultipleConditions m_condition; // for others the run begins or ends without it
    std::vector<CutsceneTrack> m_cutsceneTracks;
    std::vector<std::string> m_propsToKeep; // in the level
    bool m_usesVodededavoBlending = false;  // Vodededavo: places that change the colours
};

using CutsceneResource = BundledObjectOf<CutsceneDefinition>;
