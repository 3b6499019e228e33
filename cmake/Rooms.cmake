# A room of the house is a folder, a library and a test program. Sources are found, never listed.

# The standard headers that most files need, read once for all rooms that are compiled alike. They only save time: a file
# still includes what it uses, and -DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON builds without them.
function(share_standard_headers target)
    if(TARGET base AND NOT target STREQUAL base)
        target_precompile_headers(${target} REUSE_FROM base)
    else()
        target_precompile_headers(${target} PRIVATE <algorithm> <array> <cmath> <cstdint> <functional> <map> <memory>
            <numbers> <optional> <string> <string_view> <unordered_map> <utility> <variant> <vector>)
    endif()
endfunction()

# room(NAME FOLDER folder [NEEDS library…] [INSIDE library…])
# What a room NEEDS its users may include too; what it has INSIDE, only its own sources.
function(room name)
    cmake_parse_arguments(ROOM "" "FOLDER" "NEEDS;INSIDE" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${ROOM_FOLDER}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$") # programs of their own
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ROOM_NEEDS} PRIVATE ${ROOM_INSIDE})
    if(NOT ROOM_INSIDE) # which brings flags of its own
        share_standard_headers(${name})
    endif()
endfunction()

# room_tests(NAME [NEEDS library…]): tests/NAME/*.cpp as the program test_NAME
function(room_tests name)
    cmake_parse_arguments(ROOM "" "" "NEEDS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${name}/*.cpp)
    add_executable(test_${name} ${sources} ${CMAKE_SOURCE_DIR}/tests/main.cpp)
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(test_${name} PRIVATE ${name} ${ROOM_NEEDS})
    if(NOT ROOM_NEEDS MATCHES PkgConfig)
        share_standard_headers(test_${name})
    endif()
    add_test(NAME ${name} COMMAND test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()
