# Builds two worlds: the whole one for playing, and a small one for the tests.
find_program(PYTHON python3 REQUIRED)
set(TABLES ${CMAKE_SOURCE_DIR}/world)
file(GLOB_RECURSE TABLE_FILES CONFIGURE_DEPENDS ${TABLES}/*.tsv ${TABLES}/*.cfg ${TABLES}/*.txt ${TABLES}/*.his)
file(GLOB BUILDER_FILES CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/build_world/* ${CMAKE_SOURCE_DIR}/game/tactics/formation*
  ${CMAKE_SOURCE_DIR}/game/database/index_file.*)

add_custom_command(OUTPUT world.checked
  COMMAND ${PYTHON} ${TABLES}/check.py
  COMMAND ${CMAKE_COMMAND} -E touch world.checked
  DEPENDS ${TABLES}/check.py ${TABLE_FILES}
  COMMENT "Checking the world's tables")

# The builder is linked with the whole game. A world depends only on the sources that shape it, because otherwise every change
# would rebuild it.
function(add_world folder)
  add_custom_command(OUTPUT ${folder}/data/index.dat
    COMMAND build_world ${ARGN} ${TABLES} ${CMAKE_BINARY_DIR}/${folder}
    DEPENDS world.checked ${BUILDER_FILES} ${CMAKE_SOURCE_DIR}/tools/build_world.cpp ${CMAKE_SOURCE_DIR}/game/database/records.h
    COMMENT "Building ${folder}")
endfunction()
add_world(world)
add_world(world-small --small)
add_custom_target(worlds ALL DEPENDS world/data/index.dat world-small/data/index.dat)
