/*
 * Makes the control components known to TypeRegistry and ties two asset kinds to the types that
 * stand for them, all in one call of RegisterControlTypes.
 */
#include "engine/controls/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/FocusArea.h"
#include "engine/controls/GraphicShadow.h"
#include "engine/controls/Images.h"
#include "engine/controls/Layout.h"
#include "engine/controls/Mask.h"
#include "engine/controls/PagedList.h"
#include "engine/controls/PressMotion.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"

namespace engine
{

void RegisterControlTypes()
{
    // Alphabetical, so PagedList comes before its base ScrollView: the order here says nothing
    // about inheritance. A place in the execution order is asked for elsewhere, as RectTransform
    // does in its own Describe.
    TypeRegistry::Add<AspectFitter>();
    TypeRegistry::Add<Button>();
    TypeRegistry::Add<Canvas>();
    TypeRegistry::Add<CanvasGroup>();
    TypeRegistry::Add<CanvasScaler>();
    TypeRegistry::Add<DropDown>();
    TypeRegistry::Add<EventSystem>();
    TypeRegistry::Add<FocusArea>();
    TypeRegistry::Add<GraphicShadow>();
    TypeRegistry::Add<GridLayout>();
    TypeRegistry::Add<LayoutElement>();
    TypeRegistry::Add<LineLayout>();
    TypeRegistry::Add<Mask>();
    TypeRegistry::Add<PagedList>();
    TypeRegistry::Add<PressMotion>();
    TypeRegistry::Add<RectTransform>();
    TypeRegistry::Add<ScrollView>();
    TypeRegistry::Add<SizeFitter>();
    TypeRegistry::Add<Slider>();
    TypeRegistry::Add<SpriteImage>();
    TypeRegistry::Add<TextField>();
    TypeRegistry::Add<TextLabel>();
    TypeRegistry::Add<TextureImage>();
    TypeRegistry::Add<Toggle>();
    TypeRegistry::Add<ToggleGroup>();

    // Each kind is tied to a single type here: "png" to Sprite, "font" to Font.
    AssetKinds::Add("png", Sprite::StaticType());
    AssetKinds::Add("font", Font::StaticType());
}

} // namespace engine
