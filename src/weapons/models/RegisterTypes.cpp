/*
 * Adds the components and animator state behaviours of weapon models to the engine's type
 * registry, all in one function. Add takes each type as a template argument, which is why their
 * headers are included above. Some of those headers declare several types, and each type needs a
 * call of its own.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/models/AnimationEventRegistor.h"
#include "weapons/models/AnimationReceivers.h"
#include "weapons/models/AttachPrefabComponent.h"
#include "weapons/models/BarrelRotationComponent.h"
#include "weapons/models/CommonWeaponObjectsLocator.h"
#include "weapons/models/EnableNodeBasedOnMode.h"
#include "weapons/models/GunPost.h"
#include "weapons/models/InvisibilityMeshIndetifier.h"
#include "weapons/models/MeshIdentifier.h"
#include "weapons/models/SkinLoaderComponent.h"
#include "weapons/models/StateTools.h"
#include "weapons/models/UVAnimatorComponent.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/models/WeaponBuildAnimEvents.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/models/WeaponModelReplacer.h"
#include "weapons/models/WeaponStateBehaviours.h"

// The calls stand in alphabetical order, with capitals before small letters, so AnimSetTrigger
// comes before AnimationEventRegistor. The order does not follow inheritance:
// InvisibilityMeshIndetifier is added before MeshIdentifier, its base. A new type goes in at its
// place in the alphabet, which also makes a double entry easy to spot.
void RegisterWeaponModelTypes()
{
    engine::TypeRegistry::Add<AnimDisableOnEnterBehaviour>();
    engine::TypeRegistry::Add<AnimParameterToggle>();
    engine::TypeRegistry::Add<AnimPriority>();
    engine::TypeRegistry::Add<AnimRandomiseParameter>();
    engine::TypeRegistry::Add<AnimSetTrigger>();
    engine::TypeRegistry::Add<AnimationEventRegistor>();
    engine::TypeRegistry::Add<AnimationTriggerBehaviour>();
    engine::TypeRegistry::Add<AnimationTriggerEvent>();
    engine::TypeRegistry::Add<AnimatorParameterController>();
    engine::TypeRegistry::Add<AnimatorStateLock>();
    engine::TypeRegistry::Add<AttachPrefabComponent>();
    engine::TypeRegistry::Add<BarrelRotationComponent>();
    engine::TypeRegistry::Add<CommonWeaponObjectsLocator>();
    engine::TypeRegistry::Add<DivergentAnimationReloadBehaviour>();
    engine::TypeRegistry::Add<EnableNodeBasedOnMode>();
    engine::TypeRegistry::Add<EventCallerBehaviour>();
    engine::TypeRegistry::Add<GunPost>();
    engine::TypeRegistry::Add<IndividualBulletReloadBehaviour>();
    engine::TypeRegistry::Add<InvisibilityMeshIndetifier>();
    engine::TypeRegistry::Add<MeshIdentifier>();
    engine::TypeRegistry::Add<PlayAnimAtTime>();
    // Declared beside SkinLoaderComponent, so there is no header of this name among the includes.
    engine::TypeRegistry::Add<ProjectileReplacerComponent>();
    engine::TypeRegistry::Add<RefreshShellDisplay>();
    engine::TypeRegistry::Add<ReloadTimerOverideBehaviour>();
    engine::TypeRegistry::Add<RestrictAimingBehaviour>();
    // Comes with the header of MeshIdentifier, its base, and is added separately all the same.
    engine::TypeRegistry::Add<ScanningEmissionMeshIdentifier>();
    engine::TypeRegistry::Add<SkinLoaderComponent>();
    engine::TypeRegistry::Add<ToggleNodeStateAnimationHelper>();
    engine::TypeRegistry::Add<UVAnimatorComponent>();
    engine::TypeRegistry::Add<WeaponAnimations>();
    engine::TypeRegistry::Add<WeaponBuildAnimEvents>();
    engine::TypeRegistry::Add<WeaponLookat>();
    engine::TypeRegistry::Add<WeaponModelReplacer>();
}
