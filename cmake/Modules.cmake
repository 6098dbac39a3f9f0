# module(Name USES ... LIBRARIES ... PACKAGES ...)
#
# One static library from the folder's sources. Its headers are included as "Name/Header.h" and are visible
# to the modules that use it and to nobody else: each module gets a folder of its own in the build tree that
# holds a single link, so a wrong include doesn't compile.
find_package(PkgConfig REQUIRED)

# Most of what a file reads is the standard library. It is compiled once; each file still includes what it uses.
set(standard_headers <algorithm> <array> <atomic> <chrono> <cmath> <deque> <filesystem> <fstream> <functional>
    <map> <memory> <mutex> <optional> <random> <set> <span> <string> <string_view> <thread> <unordered_map> <utility>
    <variant> <vector>)
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/nothing.cpp CONTENT "")

# Clang writes the checkout's path into what it precompiles. For ccache the list of headers stands in its place.
function(precompile name)
    add_library(${name} OBJECT ${PROJECT_BINARY_DIR}/nothing.cpp)
    target_precompile_headers(${name} PRIVATE ${ARGN})
    file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum
        CONTENT "${CMAKE_CXX_COMPILER_VERSION} ${ARGN}")
endfunction()
precompile(StandardHeaders ${standard_headers})

function(module name)
    cmake_parse_arguments(M "" "FOLDER" "USES;LIBRARIES;PACKAGES" ${ARGN})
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
        target_precompile_headers(${name} REUSE_FROM StandardHeaders)
    else()
        add_library(${name} INTERFACE)
        target_include_directories(${name} INTERFACE ${headers})
        target_link_libraries(${name} INTERFACE ${M_USES})
    endif()
endfunction()
