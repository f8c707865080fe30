#include "engine/controls/RegisterTypes.h"

#include "engine/assets/AssetKinds.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Images.h"
#include "engine/controls/Layout.h"
#include "engine/controls/Mask.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TextField.h"

namespace engine
{

void RegisterControlTypes()
{
    TypeRegistry::Add<RectTransform, Canvas, CanvasScaler, CanvasGroup, Mask, LayoutElement, LineLayout, GridLayout,
                      SizeFitter, AspectFitter, EventSystem, SpriteImage, TextureImage, TextLabel, Button, Toggle,
                      ToggleGroup, Slider, ScrollView, PagedList, TextField, DropDown>();
    AssetKinds::Add("png", Sprite::StaticType());
    AssetKinds::Add("font", Font::StaticType());
}

} // namespace engine
