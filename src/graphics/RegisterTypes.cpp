#include "graphics/RegisterTypes.h"

#include "graphics/BloomData.h"
#include "graphics/BloomOptimized.h"
#include "graphics/CameraEffectManager.h"
#include "graphics/CutsceneParticlePlayer.h"
#include "graphics/ElectricArcEffect.h"
#include "graphics/FlipbookTexture.h"
#include "graphics/GhostGlow.h"
#include "graphics/GraphicsManager.h"
#include "graphics/InGameGraphicsPrewarmer.h"
#include "graphics/IntensityValueDriver.h"
#include "graphics/LightingVolume.h"
#include "graphics/Lightning.h"
#include "graphics/LineTracer.h"
#include "graphics/MuzzleFlashEffectPlayer.h"
#include "graphics/ParticleGroup.h"
#include "graphics/ParticlePlayer.h"
#include "graphics/ParticlePlayerAutomatic.h"
#include "graphics/ParticlePlayerMelee.h"
#include "graphics/PerfCameraControl.h"
#include "graphics/PictureArea.h"
#include "graphics/PostEffectDepthOfFieldLow.h"
#include "graphics/PostEffectTonemapping.h"
#include "graphics/PostEffects.h"
#include "graphics/PostEffectsFog.h"
#include "graphics/QualitySettingDisabler.h"
#include "graphics/WaterEffects.h"
#include "graphics/Wind.h"
#include "graphics/WindByQuality.h"

void RegisterGraphicsTypes()
{
    engine::TypeRegistry::Add<ActivateOnWaterImpact>();
    engine::TypeRegistry::Add<BasicPostEffect>();
    engine::TypeRegistry::Add<BloomData>();
    engine::TypeRegistry::Add<BloomOptimized>();
    engine::TypeRegistry::Add<CameraDOFQuality>();
    engine::TypeRegistry::Add<CameraEffectManager>();
    engine::TypeRegistry::Add<CutsceneParticlePlayer>();
    engine::TypeRegistry::Add<ElectricArcEffect>();
    engine::TypeRegistry::Add<FlipbookTexture>();
    engine::TypeRegistry::Add<FlipbookTextureNonShared>();
    engine::TypeRegistry::Add<FocusPoint>();
    engine::TypeRegistry::Add<GhostGlow>();
    engine::TypeRegistry::Add<GhostGlowPostProcess>();
    engine::TypeRegistry::Add<GraphicsManager>();
    engine::TypeRegistry::Add<InGameGraphicsPrewarmer>();
    engine::TypeRegistry::Add<IntensityValueDriver>();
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
    engine::TypeRegistry::Add<PostEffects>();
    engine::TypeRegistry::Add<PostEffectsFog>();
    engine::TypeRegistry::Add<QualitySettingDisabler>();
    engine::TypeRegistry::Add<Tree>();
    engine::TypeRegistry::Add<WindByQuality>();
    engine::TypeRegistry::Add<WindEffector>();
    engine::TypeRegistry::Add<WindZone>();
}
