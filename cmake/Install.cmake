# The programs lie beside their assets, where assetPath() finds them; bin/ has links.

set(home lib/velkora)
install(CODE "set(CMAKE_INSTALL_DO_STRIP TRUE)")
install(TARGETS velkora velkora-hall DESTINATION ${home})
install(PROGRAMS scripts/with-hall DESTINATION ${home})
install(TARGETS sound DESTINATION ${home}/assets/plugins)

get_property(asset_folders GLOBAL PROPERTY VELKORA_ASSETS)
install(DIRECTORY ${asset_folders} DESTINATION ${home}/assets PATTERN README.md EXCLUDE)

install(CODE "
    set(bin \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/bin\")
    file(MAKE_DIRECTORY \"\${bin}\")
    foreach(program velkora velkora-hall)
        file(CREATE_LINK ../${home}/\${program} \"\${bin}/\${program}\" SYMBOLIC)
    endforeach()")

# The prefix is known only now, and a desktop need not have its bin/ in PATH.
install(CODE "
    get_filename_component(home \"\${CMAKE_INSTALL_PREFIX}/${home}\" ABSOLUTE)
    configure_file(\"${CMAKE_SOURCE_DIR}/app/client/velkora.desktop\" \"${CMAKE_BINARY_DIR}/velkora.desktop\" @ONLY)")
install(FILES "${CMAKE_BINARY_DIR}/velkora.desktop" DESTINATION share/applications)
install(FILES app/ui/pictures/appicon.svg DESTINATION share/icons/hicolor/scalable/apps RENAME velkora.svg)
