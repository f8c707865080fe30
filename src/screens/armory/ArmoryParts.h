#pragma once

#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/objects/Component.h"
#include "text/LocaliseText.h"
#include "weapons/WeaponQueries.h"

#include <string>

class UIPopup;
class WeaponDefinition;
class WeaponSkinData;

/// What the armory's pages and cards have in common.
namespace ArmoryParts
{

/// Shows or hides a part that content may leave out.
void Show(engine::Ref<engine::SceneObject> part, bool shown);
void Show(const engine::Component* part, bool shown);
template <std::derived_from<engine::Component> T>
void Show(const engine::Ref<T>& part, bool shown)
{
    Show(part.get(), shown);
}

/// For a label that may have nothing to say: without a key it shows nothing, where others keep their last words.
void SetLine(engine::Ref<engine::Graphic> label, std::string_view key,
             const LocaliseText::TextParameters& parameters = {});

/// "12,345"
std::string Thousands(int number);
/// Rounded up; a dash for nothing.
std::string StatText(float value);

/// One that is fading out, or covered, must not answer a press.
bool IsOnTop(const UIPopup& popup);

/// The one that a key of the profile names; for one that has no model to show, the first that has.
WeaponDefinition& WeaponUnder(std::string_view profileKey);
/// The one that the armory's pages are about.
WeaponDefinition& SelectedWeapon();
/// The weaker first, as the armory lists them.
Utils::WeaponList WeaponsOfClass(WeaponClass weaponClass);
void SortByPower(Utils::WeaponList& weapons);
int KillsWith(const WeaponDefinition& weapon);

std::string TitleKey(const WeaponDefinition& weapon);
/// "Shotgun", where WeaponDefinition has "Shotguns".
std::string ClassKey(WeaponClass weaponClass);
/// The maker's large logo, in its colour.
void ShowLogo(const WeaponDefinition& weapon, engine::SpriteImage* image);
/// Name and icon of the ammunition that the weapon always fires.
void ShowPermanentAmmo(const WeaponDefinition& weapon, engine::Ref<engine::Graphic> name, engine::SpriteImage& icon);
/// What the weapon can do beside shooting: its second button, else the ammunition that it always fires. Hides the node
/// of one that can do neither.
void ShowAbility(const WeaponDefinition& weapon, engine::Ref<engine::SceneObject> node,
                 engine::Ref<engine::Graphic> name, engine::SpriteImage& icon);
/// The template that shows the weapon; none, where the menus have no model of it.
const engine::SceneObject* ModelOf(const WeaponDefinition& weapon);
/// Puts the skin on a weapon's model; none gives it its own look.
void Dress(const engine::SceneObject& model, const WeaponSkinData* skin);

} // namespace ArmoryParts
