#include "screens/daily/DailyModeBorrowedWeaponPopup.h"

#include "engine/types/TypeBuilder.h"
#include "screens/daily/DailyModeScreen.h"

void DailyModeBorrowedWeaponPopup::Describe(engine::TypeBuilder<DailyModeBorrowedWeaponPopup>& type)
{
    type.Method("PlayOnClick", &DailyModeBorrowedWeaponPopup::PlayOnClick);
}

void DailyModeBorrowedWeaponPopup::PlayOnClick()
{
    DailyModeScreen::SetStartRunOnRegainFocus(true);
    ClosePopup();
}
