# Values that every build shares unless its maker decides otherwise.

# A save made under one key cannot be read under another, so this stays as it is for as long as there are players.
set(SAVE_RECORD_KEY "dusk-road-7" CACHE STRING "The 11 characters that sign every record of the save file")
set_source_files_properties(src/core/storage/KeyValueStorage.cpp PROPERTIES
    COMPILE_DEFINITIONS "SAVE_RECORD_KEY=\"${SAVE_RECORD_KEY}\"")
