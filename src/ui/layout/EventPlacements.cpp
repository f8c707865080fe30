/*
 * Loads two shared asset lists on demand and keeps them in function statics, so later calls return
 * the same list. The foreground list is also dropped when UIManager begins a phase change, and the
 * next call loads it again.
 */
#include "ui/layout/EventPlacements.h"

#include "content/bundles/AssetBundleManager.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/layout/RectTransformListData.h"
#include "ui/layout/WeaponLocatorListData.h"

namespace
{

template <typename List>
List* LoadIfGone(engine::Ref<List>& list, std::string_view name)
{
    // A load that yields nothing leaves the reference empty, so the next call tries again.
    if (!list)
        list = AssetBundleManager::Instance()->LoadAsset<List>(name);
    return list.get();
}

} // namespace

RectTransformListData* RectTransformListManager::EventForegroundTransforms()
{
    static engine::Ref<RectTransformListData> list;
    static engine::Ref<UIManager> followed;
    // Subscribes only while no manager is followed, so repeated calls don't stack up handlers.
    // Without a UIManager the list still loads, and a later call can subscribe.
    if (const engine::Ref<UIManager> ui = GameContext::Instance()->UIManager; ui && !followed)
    {
        followed = ui;
        // Needs no capture, because the list is static.
        ui->OnPhaseChangeBegin.Add(ui.get(), [](std::string_view, bool, std::string_view) { list = nullptr; });
    }
    return LoadIfGone(list, "menu_ui:EventUIForegroundTransformDataList");
}

WeaponLocatorListData* WeaponLocatorListManager::EventUILocators()
{
    static engine::Ref<WeaponLocatorListData> list;
    return LoadIfGone(list, "menu_ui:WeaponLocatorList");
}

void RectTransformDataExtractor::Describe(engine::TypeBuilder<RectTransformDataExtractor>& type)
{
    type.Field("m_locatorList", &RectTransformDataExtractor::m_locatorList)
        .Field("ID", &RectTransformDataExtractor::ID);
}

void LocatorDataExtractor::Describe(engine::TypeBuilder<LocatorDataExtractor>& type)
{
    type.Field("m_locatorList", &LocatorDataExtractor::m_locatorList)
        .Field("ID", &LocatorDataExtractor::ID)
        .Field("EvaluateChildren", &LocatorDataExtractor::EvaluateChildren);
}
