# The headers of the libraries are compiled once for all work trees of this machine, outside of them: so the compiler
# cache serves every tree.
get_property(options DIRECTORY PROPERTY COMPILE_OPTIONS)
string(TOUPPER ${CMAKE_BUILD_TYPE} type)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
set(flags ${flags} ${options} -std=c++23 -pthread -fpch-instantiate-templates)

if(DEFINED ENV{XDG_CACHE_HOME})
  set(cache $ENV{XDG_CACHE_HOME}/kestrow)
else()
  set(cache $ENV{HOME}/.cache/kestrow)
endif()

# Compiles these lines as a header, with any further options, unless that has been done; its place is then in NAME_COMPILED.
function(compile_headers name lines)
  list(APPEND flags ${ARGN})
  string(SHA1 content "${lines}")
  string(SHA1 key "${content} ${flags} ${CMAKE_CXX_COMPILER_VERSION}")
  set(copy ${cache}/${key}/${name}.h)
  set(${name}_COMPILED ${copy}.pch PARENT_SCOPE)
  # If the cache has been cleared, the next build configures anew, which ends up here.
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${copy} ${copy}.pch)
  if(EXISTS ${copy} AND EXISTS ${copy}.pch)
    return()
  endif()
  message(STATUS "Compiling ${name}")
  file(WRITE ${copy} "${lines}")
  # Objects depend on the copy. With a new date, all of them would be compiled again, although its text is still the same.
  execute_process(COMMAND touch -d @0 ${copy} COMMAND_ERROR_IS_FATAL ANY)
  string(RANDOM part)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${copy} -o ${copy}.${part} -Xclang -fno-pch-timestamp COMMAND_ERROR_IS_FATAL ANY)
  file(RENAME ${copy}.${part} ${copy}.pch)
endfunction()

set(list ${CMAKE_SOURCE_DIR}/cmake/library_headers.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${list})
file(READ ${list} lines)
compile_headers(library_headers "${lines}")
compile_headers(engine_headers "${lines}" -O2)
compile_headers(test_headers "${lines}#include <gtest/gtest.h>\n")

function(use_headers target compiled)
  target_compile_options(${target} PRIVATE -pthread -include-pch ${compiled} -Xclang -fno-pch-timestamp)
  target_link_options(${target} PRIVATE -pthread)
endfunction()
