# Headers that nearly every file reads are compiled once: `common_headers` for all, `game_headers` for the game's own
# folders, and `test_headers` with GoogleTest besides. No header of the game belongs here; a change to it would compile
# everything again.
set(COMMON_HEADERS
    <algorithm> <array> <charconv> <chrono> <cmath> <cstdint> <deque> <filesystem> <fstream> <functional> <limits> <map>
    <memory> <numeric> <optional> <ranges> <set> <span> <sstream> <string> <string_view> <unordered_map> <utility>
    <variant> <vector>
    <base/DateTime.h> <base/Enum.h> <base/Errors.h> <base/Format.h> <base/Math.h> <base/OrderedMap.h> <base/Text.h>
    <engine/assets/Asset.h> <engine/events/Event.h> <engine/log/Log.h> <engine/maths/Colour.h> <engine/maths/Numbers.h>
    <engine/objects/Objects.h> <engine/time/Time.h> <engine/types/TypeBuilder.h>)
set(GAME_HEADERS ${COMMON_HEADERS}
    <atomic> <mutex> <random>
    <engine/animation/Animator.h> <engine/assets/Assets.h> <engine/controls/Graphic.h> <engine/controls/Selectable.h>
    <engine/picture/Camera.h> <engine/sound/SoundSystem.h>
    <core/json/JsonValue.h> <core/log/Log.h> <core/storage/Value.h> <core/text/StringUtils.h>)

# CMake's own options name the header by its absolute path and stamp it with the time, which no second checkout would
# find in ccache. tools/compile.sh does the rest.
if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    set(CMAKE_PCH_PROLOGUE "")
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
    list(APPEND CMAKE_CXX_COMPILE_OPTIONS_CREATE_PCH -Xclang -fno-pch-timestamp)
else()
    add_compile_definitions(_REENTRANT) # as SDL does: GCC's headers fit only where the same is defined
endif()

# add_precompiled_headers(NAME HEADERS header... [OPTIONS option...] [USES library...])
function(add_precompiled_headers name)
    cmake_parse_arguments(ARG "" "" "HEADERS;OPTIONS;USES" ${ARGN})
    if(BATCHES)
        file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/Empty.cpp CONTENT "")
        add_library(${name} OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/Empty.cpp)
        foreach(library base engine core)
            target_include_directories(${name} PRIVATE ${CMAKE_BINARY_DIR}/include/${library})
        endforeach()
        target_compile_options(${name} PRIVATE ${HOUSE_WARNINGS} ${ARG_OPTIONS})
        target_link_libraries(${name} PRIVATE ${ARG_USES})
        target_precompile_headers(${name} PRIVATE ${ARG_HEADERS})
    endif()
endfunction()

function(use_precompiled_headers target name)
    if(BATCHES)
        target_precompile_headers(${target} REUSE_FROM ${name})
    endif()
endfunction()

add_precompiled_headers(common_headers HEADERS ${COMMON_HEADERS})
add_precompiled_headers(game_headers HEADERS ${GAME_HEADERS})
