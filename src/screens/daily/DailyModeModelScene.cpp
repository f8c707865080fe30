#include "screens/daily/DailyModeModelScene.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "screens/armory/ArmoryParts.h"

using engine::SceneObject;

namespace
{

constexpr std::string_view CrateLocator = "WeaponCrate";

} // namespace

void DailyModeModelScene::Describe(engine::TypeBuilder<DailyModeModelScene>& type)
{
    type.Field("m_weaponLocators", &DailyModeModelScene::m_weaponLocators)
        .Field("m_companionLocators", &DailyModeModelScene::m_companionLocators)
        .Field("m_camera", &DailyModeModelScene::m_camera)
        .Field("m_maintainWeaponsTransforms", &DailyModeModelScene::m_maintainWeaponsTransforms)
        .Field("m_ghostGlowEnabler", &DailyModeModelScene::m_ghostGlowEnabler)
        .Field("m_cratePrefab", &DailyModeModelScene::m_cratePrefab);
}

void DailyModeModelScene::RefreshModel(const WeaponDefinition& weapon)
{
    Show(ArmoryParts::ModelOf(weapon), weapon.Name());
    if (m_ghostGlowEnabler.m_ghostGlow)
        m_ghostGlowEnabler.RefreshModel(weapon, nullptr);
}

void DailyModeModelScene::RefreshModel(const CompanionDefinition& companion)
{
    Show(AssetBundleManager::Instance()->LoadAsset<SceneObject>(companion.UIPrefabPath()), companion.Name());
    if (m_ghostGlowEnabler.m_ghostGlow)
        m_ghostGlowEnabler.RefreshModel(companion);
}

void DailyModeModelScene::RefreshModelWithCrate()
{
    Show(m_cratePrefab.get(), CrateLocator);
    if (!m_cratePrefab)
        engine::Log::Error("DailyModeModelScene: missing reference to crate prefab");
}

void DailyModeModelScene::Show(const SceneObject* model, std::string_view locator)
{
    engine::Destroy(m_model.get());
    m_model = nullptr;
    if (!model)
        return;
    SceneObject& place = LocatorFor(locator);
    m_model = engine::Instantiate(*model, &place);
    m_model->SetLayerOfAll(m_weaponLocators->Layer());
    if (!m_maintainWeaponsTransforms)
        m_model->Transform().SetLocal({}, {}, engine::Vector3::One());
}

SceneObject& DailyModeModelScene::LocatorFor(std::string_view name) const
{
    for (const auto& locators : {m_weaponLocators, m_companionLocators})
        if (SceneObject* locator = locators ? locators->FindChild(name) : nullptr)
            return *locator;
    engine::Log::Error("DailyModeUpsellPopup: Couldnt find locator for " + std::string(name));
    return *m_weaponLocators->Child(0);
}

void DailyModeModelScene::SetCameraActive(bool active) const
{
    if (m_camera)
        m_camera->SetEnabled(active);
}

void DailyModeModelScene::SetWeaponModelActive(bool active) const
{
    if (m_model)
        m_model->SetActive(active);
}
