/*
 * Makes copies of the same object differ. The animation components draw random start times
 * whenever they are enabled, and CowRandomiser uses RandAnimStartTime::Scatter for its clips once
 * it has picked a coat and an idle. RandomActivate draws once, in OnStart. LookByPlace draws no
 * random numbers: it computes its choice from the level and its position.
 */
#include "game/behaviours/LookByChance.h"

#include "base/OrderedMap.h"
#include "content/conditions/ServiceOrNone.h"
#include "content/levels/LevelDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/picture/Light.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "utils/collections/ListUtils.h"

#include <cmath>

void RandAnimatorStartTime::Describe(engine::TypeBuilder<RandAnimatorStartTime>& type)
{
    type.Field("m_anim", &RandAnimatorStartTime::m_anim);
}

void RandAnimatorStartTime::OnEnable()
{
    m_anim->Play("Idle", RNGUtils::RandomValue());
}

void RandAnimStartTime::Describe(engine::TypeBuilder<RandAnimStartTime>& type)
{
    type.Field("m_anim", &RandAnimStartTime::m_anim)
        .Field("m_minSpeed", &RandAnimStartTime::m_minSpeed)
        .Field("m_maxSpeed", &RandAnimStartTime::m_maxSpeed);
}

void RandAnimStartTime::OnEnable()
{
    Scatter(*m_anim, m_minSpeed, m_maxSpeed);
}

void RandAnimStartTime::Scatter(engine::ClipPlayer& clips, float minSpeed, float maxSpeed)
{
    // Each clip gets its own time and speed, whether or not it is the one playing. Equal bounds
    // give a fixed speed.
    for (const std::string& clip : clips.ClipNames())
    {
        clips.SetClipTime(clip, RNGUtils::Range(0.0f, clips.ClipLength(clip)));
        clips.SetClipSpeed(clip, RNGUtils::Range(minSpeed, maxSpeed));
    }
}

void CowRandomiser::Describe(engine::TypeBuilder<CowRandomiser>& type)
{
    type.Field("m_anim", &CowRandomiser::m_anim)
        .Field("m_idles", &CowRandomiser::m_idles)
        .Field("m_mesh", &CowRandomiser::m_mesh)
        .Field("m_textures", &CowRandomiser::m_textures);
}

void CowRandomiser::OnEnable()
{
    if (!m_textures.empty())
        m_mesh->OwnMaterial().Values().Set("_MainTex", ListUtils::RandomItem(m_textures).get());
    m_anim->Play(ListUtils::RandomItem(m_idles));
    // Comes after Play, so the time drawn for the chosen idle is the last one set.
    RandAnimStartTime::Scatter(*m_anim, 0.5f, 1.0f);
}

void RandomActivate::Describe(engine::TypeBuilder<RandomActivate>& type)
{
    type.Field("m_myLight", &RandomActivate::m_myLight).Field("m_lightMesh", &RandomActivate::m_lightMesh);
}

void RandomActivate::OnStart()
{
    if (RNGUtils::RandomValue() > 0.5f)
        return;
    m_myLight->SetEnabled(false);
    m_lightMesh->SetEnabled(false);
}

void LookByPlace::OnEnable()
{
    const engine::Vector3 place = Transform().Position();
    const WorldManager* world = ServiceOrNone(&GameContext::WorldManager);
    const LevelDefinition* level = world ? world->m_levelDefinition.get() : nullptr;
    // Chapter 2, stage 3 gives 203, which stays distinct while stages are numbered below 100.
    // Without a world or level the place alone decides.
    uint64_t draw = level ? static_cast<uint64_t>(level->m_chapterNum * 100 + level->m_stageNum) : 0;
    // Whole metres, so that tiny differences in position seldom change the draw. The object must
    // be in its place before it is switched on.
    for (const float metres : {place.x, place.z})
        draw = base::MixBits(draw ^ static_cast<uint64_t>(std::lround(metres)));
    const auto children = GetObject()->Children();
    // A draw of 7 among 3 children shows the one at index 1. Without children the loop body, and
    // so the division, is never reached.
    for (size_t i = 0; i < children.size(); ++i)
        children[i]->SetActive(i == draw % children.size());
}
