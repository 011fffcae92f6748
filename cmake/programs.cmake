# What ships beside the program: the tracked resources, and pictures drawn from their SVG sources at build time.
set(ART ${CMAKE_BINARY_DIR}/res)
file(GLOB_RECURSE SVGS CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/res/art ${CMAKE_SOURCE_DIR}/res/art/*.svg)
set(PNGS)
function(drawn png svg)
  get_filename_component(folder ${ART}/${png} DIRECTORY)
  add_custom_command(OUTPUT ${ART}/${png}
    COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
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

# program(NAME FOLDER... ON LIBRARY...): every source below the folders goes into one program.
function(program name)
  cmake_parse_arguments(ARG "" "" "FOLDERS;ON" ${ARGN})
  set(sources)
  foreach(folder ${ARG_FOLDERS})
    if(folder MATCHES "\\.cpp$")
      list(APPEND sources ${CMAKE_SOURCE_DIR}/${folder})
    endif()
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  if(sources)
    add_executable(${name} ${sources})
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE ${ARG_ON})
    target_compile_definitions(${name} PRIVATE RES="${CMAKE_SOURCE_DIR}/res" ART="${ART}")
    add_dependencies(${name} art)
  endif()
endfunction()

# The stand-in server, as a library for the tests and as a program for ./play.
floor(standins FOLDERS standin ON core)
target_include_directories(standins PUBLIC ${CMAKE_SOURCE_DIR})
# What plays the client like a person, against the stand-in in the same process.
floor(player FOLDERS tests/play ON app standins GTest::gtest)
target_include_directories(player PUBLIC ${CMAKE_SOURCE_DIR})
target_compile_definitions(player PRIVATE RES="${CMAKE_SOURCE_DIR}/res" ART="${ART}")

program(client FOLDERS programs/client ON app)
program(standin FOLDERS programs/standin ON standins cpp-httplib)
program(tour FOLDERS programs/tour ON player)
# Every screen: saved as a picture by one program, and opened once by the tests.
file(GLOB SCREENS CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/pictures/*.cpp)
add_library(screens OBJECT ${SCREENS})
target_link_libraries(screens PUBLIC player)
target_compile_definitions(screens PRIVATE RES="${CMAKE_SOURCE_DIR}/res" ART="${ART}")
target_precompile_headers(screens PRIVATE <gtest/gtest.h> src/host/pch.h)
program(pictures FOLDERS programs/pictures ON screens)
# How fast a reply is read is measured first, before a game has scattered the heap.
program(bench FOLDERS bench/data_bench.cpp bench ON player benchmark::benchmark)

file(GLOB TEST_FOLDERS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests/*)
list(REMOVE_ITEM TEST_FOLDERS tests/play tests/pictures)
program(tests FOLDERS ${TEST_FOLDERS} ON screens)
target_precompile_headers(tests PRIVATE <gtest/gtest.h> src/host/pch.h)
