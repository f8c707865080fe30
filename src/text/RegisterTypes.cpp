#include "text/RegisterTypes.h"

#include "text/CustomStylesList.h"
#include "text/GlobalFontList.h"
#include "text/InlineImageSet.h"
#include "text/JustifyByLanguageDirection.h"
#include "text/LanguageGlobalFontSwitcher.h"
#include "text/Localisation.h"
#include "text/LocaliseText.h"
#include "text/LocalisedAssetManager.h"
#include "text/MirrorForRtl.h"
#include "text/ShowForSpecificLanguage.h"
#include "text/SmartText.h"
#include "text/StringTable.h"
#include "text/effects/SmartTextFadeController.h"
#include "text/effects/SmartTextScaleFadeFX.h"
#include "text/effects/SmartTextSlideFadeFX.h"

void RegisterTextTypes()
{
    engine::TypeRegistry::Add<CustomStylesList, GlobalFontList, InlineImageSet, InlineImageSetGroup,
                              JustifyByLanguageDirection, LanguageGlobalFontSwitcher, Localisation,
                              LocalisedAssetManager, LocaliseText, MirrorForRtl, ShowForSpecificLanguage, SmartText,
                              SmartTextFadeController, SmartTextFadeFX, SmartTextScaleFadeFX, SmartTextSlideFadeFX,
                              StringTableData, StringTableDiff>();
}
