#include "text/RegisterTypes.h"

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

void RegisterTextTypes()
{
    engine::TypeRegistry::Add<GlobalFontList, InlineImageSet, InlineImageSetGroup, JustifyByLanguageDirection,
                              LanguageGlobalFontSwitcher, Localisation, LocalisedAssetManager, LocaliseText,
                              MirrorForRtl, ShowForSpecificLanguage, SmartText, StringTableData, StringTableDiff>();
}
