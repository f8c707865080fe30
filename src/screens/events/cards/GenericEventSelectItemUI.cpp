/*
 * Shows an event's artwork on a card: background, foreground, title and, if the definition has
 * one, a weapon as a 3D object. A group offers templates for several sizes, and the card takes the
 * one for its own format. The card holds one definition at a time in m_currentDef and unloads its
 * objects when another replaces it or the card is destroyed.
 */
#include "screens/events/cards/GenericEventSelectItemUI.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/layout/EventPlacements.h"
#include "ui/layout/RectTransformListData.h"
#include "ui/layout/WeaponLocatorListData.h"
#include "utils/collections/ListUtils.h"

#include <utility>

void GenericEventSelectItemUI::Describe(engine::TypeBuilder<GenericEventSelectItemUI>& type)
{
    type.Field("m_backgroundImage", &GenericEventSelectItemUI::m_backgroundImage)
        .Field("m_foregroundImage", &GenericEventSelectItemUI::m_foregroundImage)
        .Field("m_3dObjectLocator", &GenericEventSelectItemUI::m_3dObjectLocator)
        .Field("m_title", &GenericEventSelectItemUI::m_title)
        .Field("m_weaponLights", &GenericEventSelectItemUI::m_weaponLights)
        .Field("m_vipBackground", &GenericEventSelectItemUI::m_vipBackground)
        .Field("m_vipWeaponBadge", &GenericEventSelectItemUI::m_vipWeaponBadge)
        .Field("m_currentSizeFormat", &GenericEventSelectItemUI::m_currentSizeFormat);
}

void GenericEventSelectItemUI::PopulateWithDefinition(EventUIDefinitionTemplateGroup* group)
{
    EventUIDefinitionTemplate* definition = group ? group->GetTemplate(m_currentSizeFormat) : nullptr;
    // Without a template for this size the card keeps what it shows. The same definition again is
    // not reloaded.
    if (!definition || definition == m_currentDef)
        return;
    // Must run before m_currentDef changes, as it unloads the old definition through that member.
    ClearTemplate();
    m_currentDef = definition;
    LocaliseTextExtensions::SetText(m_title, group->EventNameKey);
    ListUtils::SetActive(m_weaponLights, definition->WeaponAsset.IsValid());
    if (m_vipBackground)
        m_vipBackground->SetActive(group->IsVIP);
    if (m_vipWeaponBadge)
        m_vipWeaponBadge->SetActive(group->IsVIP && group->IsWeapon());
    ShowWeapon(*definition);
    Utils::LoadImageIfValid(&definition->BackingImage, *m_backgroundImage);
    Utils::LoadImageIfValid(&definition->FrontImage, *m_foregroundImage);
    PlaceForeground(*definition);
}

void GenericEventSelectItemUI::ShowWeapon(EventUIDefinitionTemplate& definition)
{
    const engine::SceneObject* weapon = definition.WeaponAsset.IsValid() ? definition.WeaponAsset.Load(true) : nullptr;
    if (!weapon)
        return;
    m_instantiatedWeapon = engine::Instantiate(*weapon, m_3dObjectLocator.get());
    // The instance sits neutral under the locator; the locator itself is what gets placed.
    m_instantiatedWeapon->Transform().SetLocal({}, {}, engine::Vector3::One());
    const WeaponLocatorListData* places = WeaponLocatorListManager::EventUILocators();
    // An unknown place leaves the locator where it is.
    if (const WeaponLocatorData* place = places ? places->GetEventUILocator(definition.WeaponLocator) : nullptr)
        place->ApplyTo(m_3dObjectLocator->Transform());
}

void GenericEventSelectItemUI::PlaceForeground(const EventUIDefinitionTemplate& definition) const
{
    // Without a named place the foreground stays as ClearTemplate has reset it.
    if (definition.ForegroundPositioning.empty())
        return;
    const RectTransformListData* places = RectTransformListManager::EventForegroundTransforms();
    if (const RectTransformData* place =
            places ? places->GetRectTransformData(definition.ForegroundPositioning) : nullptr)
        place->ApplyTo(m_foregroundImage->Transform());
}

void GenericEventSelectItemUI::ClearTemplate()
{
    engine::Destroy(std::exchange(m_instantiatedWeapon, nullptr).get());
    // The images let go of their sprites before the definition unloads its objects, so they do not
    // show something that is gone.
    m_backgroundImage->SetSprite(nullptr);
    m_foregroundImage->SetSprite(nullptr);
    if (m_currentDef)
        std::exchange(m_currentDef, nullptr)->UnloadObjects();
    // Undoes the last placement, which a definition without its own would otherwise inherit.
    m_foregroundImage->Transform().SetLocal({}, {}, engine::Vector3::One());
}

void GenericEventSelectItemUI::OnDestroy()
{
    // The exchange leaves null behind, so the same definition is not unloaded twice.
    if (m_currentDef)
        std::exchange(m_currentDef, nullptr)->UnloadObjects();
}
