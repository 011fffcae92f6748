# What ships beside the program: the tracked resources, and pictures drawn from their SVG sources at build time.
set(ART ${CMAKE_BINARY_DIR}/res)
file(GLOB_RECURSE SVGS CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/res/art ${CMAKE_SOURCE_DIR}/res/art/*.svg)
set(PNGS)
foreach(svg ${SVGS})
  string(REGEX REPLACE "\\.svg$" ".png" png ${svg})
  get_filename_component(folder ${ART}/${png} DIRECTORY)
  add_custom_command(OUTPUT ${ART}/${png}
    COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
    COMMAND rsvg-convert -o ${ART}/${png} ${CMAKE_SOURCE_DIR}/res/art/${svg}
    DEPENDS ${CMAKE_SOURCE_DIR}/res/art/${svg} VERBATIM)
  list(APPEND PNGS ${ART}/${png})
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
program(pictures FOLDERS tests/pictures ON player)
program(bench FOLDERS bench ON player benchmark::benchmark)

file(GLOB TEST_FOLDERS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests/*)
list(REMOVE_ITEM TEST_FOLDERS tests/play tests/pictures)
program(tests FOLDERS ${TEST_FOLDERS} ON player)
target_precompile_headers(tests PRIVATE <gtest/gtest.h> src/host/pch.h)
