# Makes the fonts, pictures and sounds. They are made again when the code that makes them changes, not whenever the tool is
# linked. A command makes many files. The one that is named as its output stands for all of them.
set(MEDIA ${CMAKE_SOURCE_DIR}/tools/build_media)
file(GLOB FONT_ENGINE CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/engine/font/*)
file(GLOB PAINTERS CONFIGURE_DEPENDS ${MEDIA}/*)
list(FILTER PAINTERS EXCLUDE REGEX "(fonts|sounds|picture_list)\\.cpp$")
file(GLOB TEAM_TABLES CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/world/*.tsv ${CMAKE_SOURCE_DIR}/world/clubs/*.tsv)

add_custom_command(OUTPUT world/data/large.ttf world-small/data/large.ttf
  COMMAND build_media fonts world ${SYSTEM_FONTS}
  COMMAND build_media fonts world-small ${SYSTEM_FONTS}
  DEPENDS ${MEDIA}/fonts.cpp ${FONT_ENGINE}
  COMMENT "Making the fonts")
# The small world gets only the pictures that every screen needs.
add_custom_command(OUTPUT world/data/DEFAULT_PIC.RGN
  COMMAND build_media pictures world
  COMMAND ${CMAKE_COMMAND} -E copy world/data/DEFAULT_PIC.RGN world/data/game.mbr world/data/match.mbr world-small/data
  DEPENDS ${PAINTERS} ${CMAKE_BINARY_DIR}/world/data/large.ttf
  COMMENT "Painting the pictures")
add_custom_command(OUTPUT world/data/pics.cfg
  COMMAND build_media list world ${CMAKE_SOURCE_DIR}/world
  DEPENDS ${MEDIA}/picture_list.cpp ${PAINTERS} ${TEAM_TABLES}
  COMMENT "Listing the pictures")
add_custom_command(OUTPUT world/sounds/fxloop2.wav
  COMMAND build_media sounds world
  DEPENDS ${MEDIA}/sounds.cpp ${MEDIA}/image.h
  COMMENT "Making the sounds")

add_custom_target(media ALL DEPENDS world/data/large.ttf world/data/DEFAULT_PIC.RGN world/data/pics.cfg world/sounds/fxloop2.wav)
