# `cmake --install build/release --prefix FOLDER` lays the game out as desktop programs lie; engine/assets/Folders finds
# its content there.
include(GNUInstallDirs)
set(shared ${CMAKE_INSTALL_DATADIR}/cold-mile)
install(TARGETS app RUNTIME)
install(DIRECTORY ${CMAKE_BINARY_DIR}/content DESTINATION ${shared} PATTERN packed EXCLUDE)
install(DIRECTORY live DESTINATION ${shared})
install(FILES THIRD_PARTY.md DESTINATION ${CMAKE_INSTALL_DATADIR}/doc/cold-mile)
install(FILES cmake/cold-mile.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications)
install(FILES assets/resources/WindowIcon.svg
    DESTINATION ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps RENAME cold-mile.svg)
