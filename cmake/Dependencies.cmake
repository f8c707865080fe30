# Each library stays behind one folder of src/engine (or src/core for the journal's keyed hash).
pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(EGL REQUIRED IMPORTED_TARGET egl)
pkg_check_modules(GLES REQUIRED IMPORTED_TARGET glesv2)
pkg_check_modules(BULLET REQUIRED IMPORTED_TARGET bullet)
pkg_check_modules(OPENAL REQUIRED IMPORTED_TARGET openal)
pkg_check_modules(SNDFILE REQUIRED IMPORTED_TARGET sndfile)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(CURL REQUIRED IMPORTED_TARGET libcurl)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
pkg_check_modules(ZIP REQUIRED IMPORTED_TARGET libzip)
pkg_check_modules(ICU REQUIRED IMPORTED_TARGET icu-uc icu-i18n)
pkg_check_modules(EXPAT REQUIRED IMPORTED_TARGET expat)
find_package(OpenSSL REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(ZLIB REQUIRED)

target_link_libraries(base PUBLIC Threads::Threads)
target_link_libraries(engine PRIVATE
    PkgConfig::SDL2 PkgConfig::EGL PkgConfig::GLES PkgConfig::BULLET PkgConfig::OPENAL PkgConfig::SNDFILE
    PkgConfig::FREETYPE PkgConfig::CURL PkgConfig::PNG PkgConfig::ZIP ZLIB::ZLIB PkgConfig::ICU OpenSSL::Crypto
    nlohmann_json::nlohmann_json)
target_link_libraries(core PRIVATE OpenSSL::Crypto PkgConfig::ICU)
target_link_libraries(game PRIVATE OpenSSL::Crypto PkgConfig::ICU PkgConfig::EXPAT)
