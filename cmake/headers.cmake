# The headers of the libraries are compiled once for all work trees of this machine, outside of them: so the compiler
# cache serves every tree.
get_property(options DIRECTORY PROPERTY COMPILE_OPTIONS)
string(TOUPPER ${CMAKE_BUILD_TYPE} type)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
set(flags ${flags} ${options} -std=c++23 -pthread)

if(DEFINED ENV{XDG_CACHE_HOME})
  set(cache $ENV{XDG_CACHE_HOME}/kestrow)
else()
  set(cache $ENV{HOME}/.cache/kestrow)
endif()

# Compiles these lines as a header unless that has been done; its place is then in NAME_COMPILED.
function(compile_headers name lines)
  string(SHA1 content "${lines}")
  string(SHA1 key "${content} ${flags} ${CMAKE_CXX_COMPILER_VERSION}")
  set(copy ${cache}/${key}/${name}.h)
  set(${name}_COMPILED ${copy}.pch PARENT_SCOPE)
  if(EXISTS ${copy}.pch)
    return()
  endif()
  message(STATUS "Compiling ${name}")
  file(WRITE ${copy} "${lines}")
  string(RANDOM part)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${copy} -o ${copy}.${part} -Xclang -fno-pch-timestamp COMMAND_ERROR_IS_FATAL ANY)
  file(RENAME ${copy}.${part} ${copy}.pch)
endfunction()

set(list ${CMAKE_SOURCE_DIR}/cmake/library_headers.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${list})
file(READ ${list} lines)
compile_headers(library_headers "${lines}")
compile_headers(test_headers "${lines}#include <gtest/gtest.h>\n")

function(use_headers target compiled)
  target_compile_options(${target} PRIVATE -pthread -include-pch ${compiled} -Xclang -fno-pch-timestamp)
  target_link_options(${target} PRIVATE -pthread)
endfunction()
