# Values that every build shares unless its maker decides otherwise.

# A save made under one key cannot be read under another, so this stays as it is for as long as there are players.
set(SAVE_RECORD_KEY "dusk-road-7" CACHE STRING "The 11 characters that sign every record of the save file")
set_source_files_properties(src/core/storage/KeyValueStorage.cpp PROPERTIES
    COMPILE_DEFINITIONS "SAVE_RECORD_KEY=\"${SAVE_RECORD_KEY}\"")

# What the system tells of the installed game.
set(GAME_PACKAGE_NAME "com.brenzo.coldmile" CACHE STRING "The name that app stores know the game by")
set(GAME_VERSION "1.0.0" CACHE STRING "The version that players see and the backend checks")
set(GAME_VERSION_CODE "1" CACHE STRING "Grows with every release")
set_source_files_properties(src/platform/desktop/DesktopFacts.cpp PROPERTIES COMPILE_DEFINITIONS
    "GAME_PACKAGE_NAME=\"${GAME_PACKAGE_NAME}\";GAME_VERSION=\"${GAME_VERSION}\";GAME_VERSION_CODE=\"${GAME_VERSION_CODE}\"")

# The maker's own pages and services.
set(SERVICES_ADDRESS "https://services.coldmile.example" CACHE STRING "More games, and the page to rate this one")
set(SUPPORT_ADDRESS "" CACHE STRING "Customer support; without it the settings have no button for it")
set(CAMPAIGN_ADDRESS "https://campaign.coldmile.example" CACHE STRING "The external site that campaigns link to")
set_source_files_properties(src/core/config/Links.cpp PROPERTIES COMPILE_DEFINITIONS
    "SERVICES_ADDRESS=\"${SERVICES_ADDRESS}\";SUPPORT_ADDRESS=\"${SUPPORT_ADDRESS}\";CAMPAIGN_ADDRESS=\"${CAMPAIGN_ADDRESS}\"")
set(PAGES_ADDRESS "" CACHE STRING "Sends players on to stores, help, legal and social pages; without it no button leads there")
set(SOCIAL_ACCOUNT "coldmile" CACHE STRING "The game's name on social networks")
set_source_files_properties(src/utils/apps/GameLinks.cpp PROPERTIES COMPILE_DEFINITIONS
    "PAGES_ADDRESS=\"${PAGES_ADDRESS}\";SOCIAL_ACCOUNT=\"${SOCIAL_ACCOUNT}\"")
set_source_files_properties(src/online/promotion/CrossPromoConfig.cpp PROPERTIES
    COMPILE_DEFINITIONS "SERVICES_ADDRESS=\"${SERVICES_ADDRESS}\"")
