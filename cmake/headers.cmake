# Precompiled headers. Most source files need the library headers that library_headers.h includes,
# so these are compiled only once. The results are stored in a folder outside of the project, which
# all work trees on this machine share. So the commands of the compiler are the same in all trees,
# and the compiler cache can use the results of one tree for the others.
#
#   use_headers(TARGET HEADERS)    compiles the sources of the target with these precompiled headers
#
# HEADERS is one of these:
#   library_headers    for most targets
#   engine_headers     the same headers, for code that is always compiled with -O2
#   test_headers       the same headers and GoogleTest

# Precompiled headers only work if they are compiled with the same options as the sources.
get_property(options DIRECTORY PROPERTY COMPILE_OPTIONS)
string(TOUPPER ${CMAKE_BUILD_TYPE} type)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
list(APPEND flags ${options} -std=c++23 -pthread -fpch-instantiate-templates)

if(DEFINED ENV{XDG_CACHE_HOME})
  set(cache $ENV{XDG_CACHE_HOME}/kestrow)
else()
  set(cache $ENV{HOME}/.cache/kestrow)
endif()

# Compiles a header with this text, unless the cache contains the result already. Further arguments
# are additional options of the compiler. Sets NAME_COMPILED to the path of the result.
function(compile_headers name text)
  list(APPEND flags ${ARGN})

  # The folder in the cache depends on everything that changes the result.
  string(SHA1 text_hash "${text}")
  string(SHA1 key "${text_hash} ${flags} ${CMAKE_CXX_COMPILER_VERSION}")
  set(header ${cache}/${key}/${name}.h)
  set(compiled ${header}.pch)
  set(${name}_COMPILED ${compiled} PARENT_SCOPE)

  # If somebody clears the cache, the next build runs CMake again, which compiles the header anew.
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${header} ${compiled})
  if(EXISTS ${header} AND EXISTS ${compiled})
    return()
  endif()

  message(STATUS "Compiling ${name}")
  file(WRITE ${header} "${text}")
  # All object files depend on this header. It always gets the same old date, because a new date
  # would make Ninja compile them all again.
  execute_process(COMMAND touch -d @0 ${header} COMMAND_ERROR_IS_FATAL ANY)

  # Another work tree may compile the same header right now. So the result first gets a name of its
  # own, and is renamed when it is complete.
  string(RANDOM suffix)
  set(unfinished ${header}.${suffix})
  execute_process(
    COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${header} -o ${unfinished}
            -Xclang -fno-pch-timestamp
    COMMAND_ERROR_IS_FATAL ANY)
  file(RENAME ${unfinished} ${compiled})
endfunction()

set(source ${CMAKE_SOURCE_DIR}/cmake/library_headers.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source})
file(READ ${source} text)
compile_headers(library_headers "${text}")
compile_headers(engine_headers "${text}" -O2)
compile_headers(test_headers "${text}#include <gtest/gtest.h>\n")

function(use_headers target headers)
  set(compiled ${${headers}_COMPILED})
  target_compile_options(${target} PRIVATE -pthread -include-pch ${compiled}
                         -Xclang -fno-pch-timestamp)
  target_link_options(${target} PRIVATE -pthread)
endfunction()
