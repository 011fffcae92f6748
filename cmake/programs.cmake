find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

# Tests: every tests/FOLDER/*.cpp goes into one program.
file(GLOB_RECURSE TEST_SOURCES CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/*.cpp)
if(TEST_SOURCES)
  add_executable(tests ${TEST_SOURCES})
  target_include_directories(tests PRIVATE .)
  target_link_libraries(tests PRIVATE app GTest::gtest)
  target_precompile_headers(tests PRIVATE <gtest/gtest.h> src/host/pch.h)
endif()
