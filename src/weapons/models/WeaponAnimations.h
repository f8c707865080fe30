#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

/// On a weapon's model: hears what its clips say, at the moment they show it, and tells whoever cares. Clips call the
/// methods by name.
class WeaponAnimations : public engine::Component
{
    ENGINE_TYPE(WeaponAnimations, engine::Component)

public:
    engine::Event<> FireAutomatic;
    engine::Event<> FireEvent;
    engine::Event<> BrassEjectedEvent;
    engine::Event<> GrenadeAttachEvent;
    engine::Event<> GrenadeReleaseEvent;
    engine::Event<> VehicleEntered;
    engine::Event<> OnPlayerStopCalledEvent; // the player has to stand still
    engine::Event<> OnPlayerResumeCalledEvent;

    void fireAutomaticWeapon() { FireAutomatic.Raise(); }
    void OnFireEvent() { FireEvent.Raise(); }
    void OnBrassEjectedEvent() { BrassEjectedEvent.Raise(); }
    void OnGrenadeAttachEvent() { GrenadeAttachEvent.Raise(); }
    void OnGrenadeReleaseEvent() { GrenadeReleaseEvent.Raise(); }
    void OnVehicleEntered() { VehicleEntered.Raise(); }
    void OnPlayerStopCalled() { OnPlayerStopCalledEvent.Raise(); }
    void OnPlayerResumeCalled() { OnPlayerResumeCalledEvent.Raise(); }
};
