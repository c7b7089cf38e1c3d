# Fonts, pictures and sounds. They are made again when the code that makes them changes, not whenever the tool is linked.
set(MEDIA_SOURCES ${CMAKE_SOURCE_DIR}/tools/build_media)
file(GLOB FONT_ENGINE CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/engine/font/*)

add_custom_command(OUTPUT world/data/symbol.ttf world-small/data/symbol.ttf
  COMMAND build_media fonts world ${SYSTEM_FONTS}
  COMMAND build_media fonts world-small ${SYSTEM_FONTS}
  DEPENDS ${MEDIA_SOURCES}/fonts.cpp ${FONT_ENGINE}
  COMMENT "Making the fonts")
add_custom_target(media ALL DEPENDS world/data/symbol.ttf world-small/data/symbol.ttf)
