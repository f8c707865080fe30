#include "text/RegisterTypes.h"

#include "text/Localisation.h"
#include "text/LocalisedAssetManager.h"
#include "text/StringTable.h"

void RegisterTextTypes()
{
    engine::TypeRegistry::Add<Localisation, LocalisedAssetManager, StringTableData, StringTableDiff>();
}
