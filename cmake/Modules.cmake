# module(Name USES ... LIBRARIES ... PACKAGES ...)
#
# One static library from the folder's sources. Its headers are included as "Name/Header.h" and are visible
# to the modules that use it and to nobody else: each module gets a folder of its own in the build tree that
# holds a single link, so a wrong include doesn't compile.
find_package(PkgConfig REQUIRED)

# Most of what a file reads are headers that all read. They are compiled once; each file still includes what it
# uses. What the compiler makes of them differs with the checkout's path: ccache is shown their text in its place.
set(standard_headers <algorithm> <array> <atomic> <chrono> <cmath> <deque> <filesystem> <fstream> <functional>
    <map> <memory> <mutex> <optional> <random> <set> <span> <string> <string_view> <thread> <unordered_map> <utility>
    <variant> <vector>)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/nothing.cpp CONTENT "")
function(precompile name)
    cmake_parse_arguments(P "" "OF" "USES;HEADERS" ${ARGN})
    add_library(${name} OBJECT ${PROJECT_BINARY_DIR}/nothing.cpp)
    target_link_libraries(${name} PRIVATE ${P_USES})
    if(P_OF) # a module whose own files read them
        target_include_directories(${name} PRIVATE $<TARGET_PROPERTY:${P_OF},INCLUDE_DIRECTORIES>)
    endif()
    target_precompile_headers(${name} PRIVATE ${P_HEADERS})
    if(CMAKE_CXX_COMPILER_LAUNCHER)
        # ccache has to compare the files themselves here: the compiler refuses a precompiled header when even a
        # comment has changed since.
        set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER
            "${CMAKE_COMMAND};-E;env;CCACHE_DEPEND=1;${CMAKE_CXX_COMPILER_LAUNCHER}")
    endif()

    set(header ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx)
    set(text ${header}.$<IF:$<STREQUAL:${CMAKE_CXX_COMPILER_ID},Clang>,pch,gch>.sum)
    set(folders $<TARGET_PROPERTY:${name},INCLUDE_DIRECTORIES>)
    add_custom_command(OUTPUT ${text} DEPENDS ${header} DEPFILE ${text}.d COMMAND_EXPAND_LISTS VERBATIM
        COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -E -P -w -fmacro-prefix-map=${PROJECT_BINARY_DIR}=.
            "$<$<BOOL:${folders}>:-I$<JOIN:${folders},;-I>>"
            -MD -MF ${text}.d -MT ${text} -o ${text} ${header})
    add_custom_target(${name}Text DEPENDS ${text})
    add_dependencies(${name} ${name}Text)
endfunction()
function(use_precompiled target headers)
    target_precompile_headers(${target} REUSE_FROM ${headers})
    add_dependencies(${target} ${headers}Text)
endfunction()
precompile(StandardHeaders HEADERS ${standard_headers})

function(module name)
    cmake_parse_arguments(M "" "FOLDER;PRECOMPILED" "USES;LIBRARIES;PACKAGES" ${ARGN})
    if(NOT M_PRECOMPILED)
        set(M_PRECOMPILED StandardHeaders)
    endif()
    if(NOT M_FOLDER)
        set(M_FOLDER ${CMAKE_CURRENT_SOURCE_DIR}/${name})
    endif()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${M_FOLDER}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")

    set(headers ${PROJECT_BINARY_DIR}/headers/${name})
    file(MAKE_DIRECTORY ${headers})
    file(CREATE_LINK ${M_FOLDER} ${headers}/${name} SYMBOLIC)

    set(private)
    foreach(package ${M_PACKAGES})
        pkg_check_modules(${package} REQUIRED IMPORTED_TARGET ${package})
        list(APPEND private PkgConfig::${package})
    endforeach()

    if(sources)
        add_library(${name} STATIC ${sources})
        target_include_directories(${name} PUBLIC ${headers})
        target_link_libraries(${name} PUBLIC ${M_USES} PRIVATE ${private} ${M_LIBRARIES})
        use_precompiled(${name} ${M_PRECOMPILED})
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${headers})
        target_link_libraries(${name} INTERFACE ${M_USES})
    endif()
endfunction()
