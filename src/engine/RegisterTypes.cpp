/*
 * Enters the engine's types in the type registry and ties file endings to asset types, then lets
 * physics, picture and controls add their own. AddStandardModules calls it before it makes the
 * modules, once for each engine.
 */
#include "engine/RegisterTypes.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/ContentNames.h"
#include "engine/assets/TextAsset.h"
#include "engine/controls/RegisterTypes.h"
#include "engine/input/InputNames.h"
#include "engine/physics/RegisterTypes.h"
#include "engine/picture/RegisterTypes.h"
#include "engine/sound/RandomClips.h"
#include "engine/sound/SoundBank.h"
#include "engine/sound/SoundEventList.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundManager.h"
#include "engine/sound/SoundSource.h"

namespace engine
{

void RegisterEngineTypes()
{
    // AnimatedValue::FaultIn looks component types up in this registry, so a clip's value track
    // for a component that is not registered is reported and dropped.
    TypeRegistry::Add<Animator>();
    TypeRegistry::Add<AssetBundleManifest>();
    TypeRegistry::Add<ClipPlayer>();
    TypeRegistry::Add<ContentNames>();
    TypeRegistry::Add<InputNames>();
    TypeRegistry::Add<RandomClips>();
    TypeRegistry::Add<SoundBank>();
    TypeRegistry::Add<SoundEventList>();
    TypeRegistry::Add<SoundListener>();
    TypeRegistry::Add<SoundManager>();
    TypeRegistry::Add<SoundSource>();

    // These four endings share one asset type. Endings are given without their dot.
    for (const char* ending : {"txt", "json", "xml", "csv"})
        AssetKinds::Add(ending, TextAsset::StaticType());
    AssetKinds::Add("input", InputNames::StaticType());
    AssetKinds::Add("clip", AnimationClip::StaticType());
    AssetKinds::Add("controller", AnimatorController::StaticType());
    AssetKinds::Add("sound", SoundSet::StaticType());
    AssetKinds::Add("mixer", SoundMix::StaticType());
    RegisterPhysicsTypes();
    RegisterPictureTypes();
    RegisterControlTypes();
}

} // namespace engine
