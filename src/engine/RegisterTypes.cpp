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
    TypeRegistry::Add<AssetBundleManifest, ContentNames>();
    for (const char* ending : {"txt", "json", "xml", "csv"})
        AssetKinds::Add(ending, TextAsset::StaticType());

    TypeRegistry::Add<InputNames>();
    AssetKinds::Add("input", InputNames::StaticType());

    AssetKinds::Add("clip", AnimationClip::StaticType());
    AssetKinds::Add("controller", AnimatorController::StaticType());
    TypeRegistry::Add<Animator, ClipPlayer>();

    AssetKinds::Add("sound", SoundSet::StaticType());
    AssetKinds::Add("mixer", SoundMix::StaticType());
    TypeRegistry::Add<RandomClips, SoundBank, SoundEventList, SoundListener, SoundManager, SoundSource>();
    RegisterPhysicsTypes();
    RegisterPictureTypes();
    RegisterControlTypes();
}

} // namespace engine
