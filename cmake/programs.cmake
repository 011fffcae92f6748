# The pictures that ship are drawn from their SVG sources, once for all presets of a checkout. Then follows the list of
# all that ships. Both scripts know what has changed. The lock keeps two builds from writing at once.
set(BUILT ${CMAKE_SOURCE_DIR}/build)
set(ART ${BUILT}/res)
file(MAKE_DIRECTORY ${BUILT})
add_custom_target(art VERBATIM
  COMMAND flock ${BUILT}/res.lock python3 ${CMAKE_SOURCE_DIR}/tools/draw.py
    ${CMAKE_SOURCE_DIR}/res/art ${ART} ${BUILT}/drawn.json
  COMMAND flock ${BUILT}/res.lock python3 ${CMAKE_SOURCE_DIR}/tools/manifest.py package
    ${ART}/project.manifest ${ART} ${CMAKE_SOURCE_DIR}/res --memory ${BUILT}/digests.json)

find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

# Only this file knows the path of the checkout. All others compile to the same result in every checkout, so that the
# compiler cache can be shared. Only messages of the sanitizers may name a file of another checkout.
add_library(checkout STATIC programs/checkout.cpp)
target_compile_definitions(checkout PRIVATE ROOT="${CMAKE_SOURCE_DIR}" ART="${ART}")
target_include_directories(checkout PUBLIC ${CMAKE_SOURCE_DIR})

# program(NAME FOLDERS FOLDER... ON LIBRARY...): a program of all sources below the folders.
function(program name)
  cmake_parse_arguments(ARG "" "" "FOLDERS;ON" ${ARGN})
  set(sources)
  foreach(folder ${ARG_FOLDERS})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  if(name STREQUAL tests)
    list(FILTER sources INCLUDE REGEX "/tests/.*(${ONLY}|floors_test|screens_test)")
    list(APPEND sources ${CMAKE_SOURCE_DIR}/tests/main.cpp)
  endif()
  together(sources)
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_ON} checkout)
  add_dependencies(${name} art)
endfunction()

set(ONLY "." CACHE STRING "builds only the tests and screens whose path matches, while one feature is worked on")
if(CMAKE_BUILD_TYPE STREQUAL Release)
  # The libraries and programs below aren't part of the client, except its entry. They are mostly templates, which take
  # long to optimise.
  add_compile_options(-O1)
endif()
set(PLAYED <gtest/gtest.h> <nlohmann/json.hpp>)

# The stand-in server, as a library for the tests and as a program for ./play.
floor(standins FOLDERS standin ON state HEAVY <nlohmann/json.hpp>)
target_include_directories(standins PUBLIC ${CMAKE_SOURCE_DIR})
# Plays the client as a person would, against the stand-in in the same process.
floor(player FOLDERS tests/play ON app standins checkout GTest::gtest HEAVY ${PLAYED})

program(client FOLDERS programs/client ON app)
program(standin FOLDERS programs/standin ON standins cpp-httplib)
program(tour FOLDERS programs/tour ON player)
target_precompile_headers(tour PRIVATE <host/pch.h> ${PLAYED})
# Every screen of the game. `pictures` saves them, the tests open each once, and the bench times them.
file(GLOB SCREENS CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/pictures/*.cpp)
list(FILTER SCREENS INCLUDE REGEX "/tests/.*(${ONLY}|kit_parts)")
together(SCREENS)
add_library(screens OBJECT ${SCREENS})
target_link_libraries(screens PUBLIC player)
target_precompile_headers(screens PRIVATE <host/pch.h> ${PLAYED})
program(pictures FOLDERS programs/pictures ON screens)
program(bench FOLDERS bench ON screens benchmark::benchmark cpp-httplib)
target_precompile_headers(bench PRIVATE <host/pch.h> ${PLAYED})

file(GLOB TEST_FOLDERS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests/*)
list(REMOVE_ITEM TEST_FOLDERS tests/main.cpp tests/play tests/pictures)
program(tests FOLDERS ${TEST_FOLDERS} ON screens cpp-httplib)
target_precompile_headers(tests PRIVATE <host/pch.h> ${PLAYED})
