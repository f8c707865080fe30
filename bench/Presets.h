#pragma once

#include "content/ProfilePreset.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "support/SteppedGame.h"

/// In place of the save there was. Nobody is asked for a name.
inline void GoOnFrom(const ProfilePreset& preset)
{
    PlayerProfile& profile = SteppedGame::Profile();
    ProfileEditingDebug::LoadProfilePreset(preset);
    profile.ClearCache();
    profile.OnProfilePresetLoaded();
    profile.SetValue(ProfileKeys::UserNameDefined, true);
}
