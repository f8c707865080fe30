/*
 * Registers the fields of cutscenes and their tracks, and answers two lookups on them. One turns a
 * step's trigger number into an animation name, which depends on the character. The other finds
 * the track flagged for subtitles.
 */
#include "content/cutscenes/CutsceneDefinition.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

void CutsceneTrack::Describe(engine::TypeBuilder<CutsceneTrack>& type)
{
    type.Field("m_name", &CutsceneTrack::m_name)
        .Field("m_subtitlesTrack", &CutsceneTrack::m_subtitlesTrack)
        .Field("m_physicsTrack", &CutsceneTrack::m_physicsTrack)
        .Field("m_lightsTrack", &CutsceneTrack::m_lightsTrack)
        .Field("m_cutsceneSteps", &CutsceneTrack::m_cutsceneSteps);
}

void CutsceneDefinition::Describe(engine::TypeBuilder<CutsceneDefinition>& type)
{
    type.Field("m_cutsceneCharacter", &CutsceneDefinition::m_cutsceneCharacter)
        .Field("m_audioPrefab", &CutsceneDefinition::m_audioPrefab)
        .Field("m_syncSettings", &CutsceneDefinition::m_syncSettings)
        .Field("m_prePlayStartAudio", &CutsceneDefinition::m_prePlayStartAudio)
        .Field("m_condition", &CutsceneDefinition::m_condition)
        .Field("m_cutsceneTracks", &CutsceneDefinition::m_cutsceneTracks)
        .Field("m_propsToKeep", &CutsceneDefinition::m_propsToKeep)
        .Field("m_usesVodededavoBlending", &CutsceneDefinition::m_usesVodededavoBlending);
}

// The two enums agree from 0 to 7 and then part. 8 is MapLook for the characters listed here but
// PhotoLook for the rest, and RadioOut is 15 here but 18 there. A number must therefore be picked
// for the scene's character, and a new character falls to the Zoroz list unless it gets a case.
engine::NameHash CutsceneDefinition::GetAnimTriggerValue(CutsceneCharacter character, int value)
{
    switch (character)
    {
    case CutsceneCharacter::Garcia:
    case CutsceneCharacter::Ben:
    case CutsceneCharacter::Rookie:
    case CutsceneCharacter::Mason:
    case CutsceneCharacter::Kathy:
    case CutsceneCharacter::KathyInfection1:
    case CutsceneCharacter::KathyInfection2:
    case CutsceneCharacter::KathyInfection3:
    case CutsceneCharacter::KathyInfection4:
        return base::EnumToText(static_cast<AnimationTriggerGarcia>(value));
    default:
        return base::EnumToText(static_cast<AnimationTriggerZoroz>(value));
    }
}

const CutsceneTrack* CutsceneDefinition::GetSubtitleTrack() const
{
    // The first flagged track wins. The result points into m_cutsceneTracks, so it is valid only
    // until that vector changes.
    const auto found = std::ranges::find(m_cutsceneTracks, true, &CutsceneTrack::m_subtitlesTrack);
    return found != m_cutsceneTracks.end() ? &*found : nullptr;
}
