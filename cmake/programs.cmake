# What ships beside the program: the tracked resources, and pictures drawn from their SVG sources at build time.
set(ART ${CMAKE_BINARY_DIR}/res)
file(GLOB_RECURSE SVGS CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/res/art ${CMAKE_SOURCE_DIR}/res/art/*.svg)
set(PNGS)
function(drawn png svg)
  add_custom_command(OUTPUT ${ART}/${png}  # Ninja makes the folder
    COMMAND rsvg-convert ${ARGN} -o ${ART}/${png} ${CMAKE_SOURCE_DIR}/res/art/${svg}
    DEPENDS ${CMAKE_SOURCE_DIR}/res/art/${svg} VERBATIM)
  set(PNGS ${PNGS} ${ART}/${png} PARENT_SCOPE)
endfunction()
foreach(svg ${SVGS})
  string(REGEX REPLACE "\\.svg$" ".png" png ${svg})
  drawn(${png} ${svg})
  # Heads are cut out of the portraits, at 96 and at 64 points.
  set(cut -s ${CMAKE_SOURCE_DIR}/res/art/general/heads.css)
  if(png MATCHES "^(general/bust|soldier/full)/")
    string(REGEX REPLACE "bust|full" "head" head ${png})
    drawn(${head} ${svg} ${cut} -w 144 -h 144 --page-width 96 --page-height 96 --left=-24 --top=-3)
  endif()
  if(png MATCHES "^general/bust/")
    string(REPLACE bust small small ${png})
    drawn(${small} ${svg} ${cut} -w 96 -h 96 --page-width 64 --page-height 64 --left=-16 --top=-2)
  endif()
  if(png MATCHES "^trap/full/(.*)")
    drawn(trap/head/${CMAKE_MATCH_1} ${svg} -s ${CMAKE_SOURCE_DIR}/res/art/trap/heads.css -w 96 -h 96)
  endif()
endforeach()
add_custom_target(art DEPENDS ${PNGS})

find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

# Only this one file is told where the checkout is, so that all others compile alike in every checkout.
add_library(checkout STATIC programs/checkout.cpp)
target_compile_definitions(checkout PRIVATE ROOT="${CMAKE_SOURCE_DIR}" ART="${ART}")
target_include_directories(checkout PUBLIC ${CMAKE_SOURCE_DIR})

# program(NAME FOLDER... ON LIBRARY...): every source below the folders goes into one program.
function(program name)
  cmake_parse_arguments(ARG "" "" "FOLDERS;ON" ${ARGN})
  set(sources)
  foreach(folder ${ARG_FOLDERS})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  if(name STREQUAL tests)
    list(FILTER sources INCLUDE REGEX "/tests/.*(${ONLY}|floors_test|screens_test)")
    list(APPEND sources tests/main.cpp)
  endif()
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARG_ON} checkout)
  add_dependencies(${name} art)
endfunction()

set(ONLY "." CACHE STRING "builds only the tests and screens whose path matches, while one feature is worked on")
if(CMAKE_BUILD_TYPE STREQUAL Release)
  # What follows is no part of the client but for its entry, and is mostly templates that take long to optimise.
  add_compile_options(-O1)
endif()
set(PLAYED <gtest/gtest.h> <nlohmann/json.hpp>)

# The stand-in server, as a library for the tests and as a program for ./play.
floor(standins FOLDERS standin ON state HEAVY <nlohmann/json.hpp>)
target_include_directories(standins PUBLIC ${CMAKE_SOURCE_DIR})
# What plays the client like a person, against the stand-in in the same process.
floor(player FOLDERS tests/play ON app standins checkout GTest::gtest HEAVY ${PLAYED})

program(client FOLDERS programs/client ON app)
program(standin FOLDERS programs/standin ON standins cpp-httplib)
program(tour FOLDERS programs/tour ON player)
target_precompile_headers(tour PRIVATE <host/pch.h> ${PLAYED})
# Every screen: saved as a picture by one program, and opened once by the tests.
file(GLOB SCREENS CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/pictures/*.cpp)
list(FILTER SCREENS INCLUDE REGEX "/tests/.*(${ONLY}|kit_parts)")
add_library(screens OBJECT ${SCREENS})
target_link_libraries(screens PUBLIC player)
target_precompile_headers(screens PRIVATE <host/pch.h> ${PLAYED})
program(pictures FOLDERS programs/pictures ON screens)
program(bench FOLDERS bench ON screens benchmark::benchmark cpp-httplib)
target_precompile_headers(bench PRIVATE <host/pch.h> ${PLAYED})

# The list of what ships, for the programs that begin with the update. The script knows what has changed.
add_custom_target(manifest VERBATIM COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/manifest.py package
  ${ART}/project.manifest ${ART} ${CMAKE_SOURCE_DIR}/res --memory ${CMAKE_BINARY_DIR}/digests.json)
add_dependencies(manifest art)
foreach(name client tour bench)
  add_dependencies(${name} manifest)
endforeach()

file(GLOB TEST_FOLDERS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests/*)
list(REMOVE_ITEM TEST_FOLDERS tests/main.cpp tests/play tests/pictures)
program(tests FOLDERS ${TEST_FOLDERS} ON screens cpp-httplib)
target_precompile_headers(tests PRIVATE <host/pch.h> ${PLAYED})
