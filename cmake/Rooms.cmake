# A room of the house is a folder, a library and a test program. Sources are found, never listed.

# room(NAME FOLDER folder [WITHOUT subfolder] [NEEDS library…])
function(room name)
    cmake_parse_arguments(ROOM "" "FOLDER;WITHOUT" "NEEDS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${ROOM_FOLDER}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$") # programs of their own
    if(ROOM_WITHOUT)
        list(FILTER sources EXCLUDE REGEX "/${ROOM_WITHOUT}/")
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ROOM_NEEDS})
endfunction()

# room_tests(NAME [NEEDS library…]): tests/NAME/*.cpp as the program test_NAME
function(room_tests name)
    cmake_parse_arguments(ROOM "" "" "NEEDS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${name}/*.cpp)
    add_executable(test_${name} ${sources} ${CMAKE_SOURCE_DIR}/tests/main.cpp)
    target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(test_${name} PRIVATE ${name} ${ROOM_NEEDS})
    add_test(NAME ${name} COMMAND test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()
