/*
 * Adds the graphics types to the engine's type registry, so that content can name them. One call
 * of RegisterGraphicsTypes does it, and it has to come before content that uses these types is
 * read. Add is a template over the type itself, so the header that defines the type has to be
 * included above; GhostGlow.h brings both GhostGlow and GhostGlowPostProcess. The calls stand in
 * the order of the type names, which makes a gap easy to spot.
 */
#include "graphics/RegisterTypes.h"

#include "graphics/camera/BloomData.h"
#include "graphics/camera/BloomOptimized.h"
#include "graphics/camera/CameraEffectManager.h"
#include "graphics/camera/GhostGlow.h"
#include "graphics/camera/PerfCameraControl.h"
#include "graphics/camera/PostEffectDepthOfFieldLow.h"
#include "graphics/camera/PostEffectTonemapping.h"
#include "graphics/camera/PostEffects.h"
#include "graphics/camera/PostEffectsFog.h"
#include "graphics/lighting/IntensityValueDriver.h"
#include "graphics/lighting/LightingVolume.h"
#include "graphics/lines/ElectricArcEffect.h"
#include "graphics/lines/LineTracer.h"
#include "graphics/models/FlipbookTexture.h"
#include "graphics/models/PictureArea.h"
#include "graphics/particles/BurstLight.h"
#include "graphics/particles/CutsceneParticlePlayer.h"
#include "graphics/particles/MuzzleFlashEffectPlayer.h"
#include "graphics/particles/ParticleGroup.h"
#include "graphics/particles/ParticlePlayer.h"
#include "graphics/particles/ParticlePlayerAutomatic.h"
#include "graphics/particles/ParticlePlayerMelee.h"
#include "graphics/particles/WaterEffects.h"
#include "graphics/quality/GraphicsManager.h"
#include "graphics/quality/QualitySettingDisabler.h"
#include "graphics/warmup/InGameGraphicsPrewarmer.h"
#include "graphics/weather/Lightning.h"
#include "graphics/weather/Tree.h"
#include "graphics/weather/Wind.h"
#include "graphics/weather/WindByQuality.h"

void RegisterGraphicsTypes()
{
    engine::TypeRegistry::Add<ActivateOnWaterImpact>();
    engine::TypeRegistry::Add<BasicPostEffect>();
    // An asset and not a component. BloomOptimized refers to it through m_data, so content with
    // bloom needs both types.
    engine::TypeRegistry::Add<BloomData>();
    // Its base, engine::Bloom, is the engine's own and is not added here.
    engine::TypeRegistry::Add<BloomOptimized>();
    engine::TypeRegistry::Add<BurstLight>();
    engine::TypeRegistry::Add<CameraDOFQuality>();
    engine::TypeRegistry::Add<CameraEffectManager>();
    engine::TypeRegistry::Add<CutsceneParticlePlayer>();
    engine::TypeRegistry::Add<ElectricArcEffect>();
    engine::TypeRegistry::Add<FlipbookTexture>();
    engine::TypeRegistry::Add<FlipbookTextureNonShared>();
    engine::TypeRegistry::Add<FocusPoint>();
    engine::TypeRegistry::Add<GhostGlow>();
    // CameraEffectManager refers to two of these, one for the hands and one for the world.
    engine::TypeRegistry::Add<GhostGlowPostProcess>();
    engine::TypeRegistry::Add<GraphicsManager>();
    engine::TypeRegistry::Add<InGameGraphicsPrewarmer>();
    engine::TypeRegistry::Add<IntensityValueDriver>();
    // Declares no fields, so content can say that it is there but has nothing to set on it.
    engine::TypeRegistry::Add<LightingVolume>();
    engine::TypeRegistry::Add<Lightning>();
    engine::TypeRegistry::Add<LineTracer>();
    engine::TypeRegistry::Add<MaintainWaterHeight>();
    engine::TypeRegistry::Add<MuzzleFlashEffectPlayer>();
    engine::TypeRegistry::Add<ParticleGroup>();
    engine::TypeRegistry::Add<ParticlePlayer>();
    engine::TypeRegistry::Add<ParticlePlayerAutomatic>();
    engine::TypeRegistry::Add<ParticlePlayerMelee>();
    engine::TypeRegistry::Add<PerfCameraControl>();
    engine::TypeRegistry::Add<PictureArea>();
    engine::TypeRegistry::Add<PostEffectDepthOfFieldLow>();
    engine::TypeRegistry::Add<PostEffectOverlayColourGrade>();
    engine::TypeRegistry::Add<PostEffectTonemapping>();
    // The order goes by character code, so the small s puts this after PostEffectTonemapping.
    engine::TypeRegistry::Add<PostEffects>();
    engine::TypeRegistry::Add<PostEffectsFog>();
    engine::TypeRegistry::Add<QualitySettingDisabler>();
    engine::TypeRegistry::Add<Tree>();
    engine::TypeRegistry::Add<WindByQuality>();
    engine::TypeRegistry::Add<WindEffector>();
    engine::TypeRegistry::Add<WindZone>();
}
