#include "screens/menu/SettingsOverlay.h"

#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

void SettingsOverlay::SelectInputScheme(int index)
{
    m_playerProfile->SetValue(ProfileKeys::InputScheme, index);
    OnInputSchemeChanged.Raise(index);
}
