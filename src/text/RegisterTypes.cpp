/*
 * Adds the types of the text system to the engine's type registry, one call for each. Content
 * names such types in its "type" entry, as the examples at `LocaliseText` and `SmartText` show. No
 * call uses the result of another.
 */
#include "text/RegisterTypes.h"

#include "text/CustomStylesList.h"
#include "text/GlobalFontList.h"
#include "text/InlineImageSet.h"
#include "text/JustifyByLanguageDirection.h"
#include "text/LanguageGlobalFontSwitcher.h"
#include "text/Localisation.h"
#include "text/LocalisationLongestStringFinder.h"
#include "text/LocaliseText.h"
#include "text/LocalisedAssetManager.h"
#include "text/MirrorForRtl.h"
#include "text/ShowForSpecificLanguage.h"
#include "text/SmartText.h"
#include "text/SmartTextField.h"
#include "text/StringTable.h"
#include "text/effects/SmartTextFadeController.h"
#include "text/effects/SmartTextScaleFadeFX.h"
#include "text/effects/SmartTextSlideFadeFX.h"

// A new type needs its include above and its line here. `LanguageFollower`, the base of
// `LocaliseText` and `MirrorForRtl`, is not in the list, nor is `FontData`, whose fields
// `SmartText` describes as its own.
void RegisterTextTypes()
{
    engine::TypeRegistry::Add<CustomStylesList>();
    engine::TypeRegistry::Add<GlobalFontList>();
    engine::TypeRegistry::Add<InlineImageSet>();
    engine::TypeRegistry::Add<InlineImageSetGroup>();
    engine::TypeRegistry::Add<JustifyByLanguageDirection>();
    engine::TypeRegistry::Add<LanguageGlobalFontSwitcher>();
    engine::TypeRegistry::Add<Localisation>();
    engine::TypeRegistry::Add<LocalisationLongestStringFinder>();
    engine::TypeRegistry::Add<LocalisedAssetManager>();
    engine::TypeRegistry::Add<LocaliseText>();
    engine::TypeRegistry::Add<MirrorForRtl>();
    engine::TypeRegistry::Add<ShowForSpecificLanguage>();
    engine::TypeRegistry::Add<SmartText>();
    engine::TypeRegistry::Add<SmartTextFadeController>();
    engine::TypeRegistry::Add<SmartTextFadeFX>();
    engine::TypeRegistry::Add<SmartTextField>();
    engine::TypeRegistry::Add<SmartTextScaleFadeFX>();
    engine::TypeRegistry::Add<SmartTextSlideFadeFX>();
    engine::TypeRegistry::Add<StringTableData>();
    engine::TypeRegistry::Add<StringTableDiff>();
}
