# GCC 12 miscompiles coroutines, on which the whole game runs.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 13)
    message(FATAL_ERROR "GCC ${CMAKE_CXX_COMPILER_VERSION} miscompiles coroutines; build with clang 19 (./play does).")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# The game's numbers are 32-bit floats that must come out the same everywhere: no contraction, no fast-math.
add_compile_options(-O2 -ffp-contract=off -fno-omit-frame-pointer -fPIC)
# None may stop a player's build, as a library's next release could. ./test refuses them, from the same objects.
set(HOUSE_WARNINGS -Wall -Wextra $<$<COMPILE_LANGUAGE:CXX>:-Woverloaded-virtual> $<$<COMPILE_LANGUAGE:CXX>:-Wsuggest-override>)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    add_compile_options(-Wno-changes-meaning) # some members bear the names of their types
    list(APPEND HOUSE_WARNINGS -Wno-subobject-linkage) # it takes the files of a batch for headers
endif()
find_program(LLD NAMES ld.lld-19 ld.lld)
if(LLD AND CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    # Many programs are linked side by side; threads of their own only cost them time.
    add_link_options(--ld-path=${LLD} -Wl,--threads=1)
endif()
# Libraries name their objects and do not copy them.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcsT <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_FINISH "")

if(SANITIZE)
    add_compile_options(-g1) # for the lines in its reports; they are a tenth of a compiler's work
endif()
if(SANITIZE STREQUAL THREADS)
    add_compile_options(-fsanitize=thread)
    add_link_options(-fsanitize=thread)
elseif(SANITIZE)
    # Fuzzers see which code they reach.
    add_compile_options(-fsanitize=address,undefined,fuzzer-no-link -fno-sanitize-recover=all)
    add_compile_definitions(CHECKS_ADDRESSES) # so that nobody hides memory from the checks
    add_link_options(-fsanitize=address,undefined)
endif()

set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile.sh ${CMAKE_SOURCE_DIR})
