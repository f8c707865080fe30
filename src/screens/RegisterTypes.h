#pragma once

/// Makes the screens known to content.
void RegisterScreenTypes();

// Each sub-folder has a list of its own; the function above calls them all.
void RegisterArmoryScreenTypes();
void RegisterBootScreenTypes();
void RegisterDailyScreenTypes();
void RegisterEquipScreenTypes();
void RegisterEventScreenTypes();
void RegisterHubScreenTypes();
void RegisterMenuScreenTypes();
void RegisterRewardScreenTypes();
void RegisterRunScreenTypes();
void RegisterStoryScreenTypes();
