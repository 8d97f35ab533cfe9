# The headers of the libraries are compiled once for all work trees of this machine, outside of them: so the compiler
# cache serves every tree.
set(HEADERS ${CMAKE_SOURCE_DIR}/cmake/library_headers.h)

get_property(options DIRECTORY PROPERTY COMPILE_OPTIONS)
string(TOUPPER ${CMAKE_BUILD_TYPE} type)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
set(flags ${flags} ${options} -std=c++23 -pthread)

if(DEFINED ENV{XDG_CACHE_HOME})
  set(cache $ENV{XDG_CACHE_HOME}/kestrow)
else()
  set(cache $ENV{HOME}/.cache/kestrow)
endif()
file(SHA1 ${HEADERS} content)
string(SHA1 key "${content} ${flags} ${CMAKE_CXX_COMPILER_VERSION}")
set(PCH ${cache}/${key}/library_headers.h)

if(NOT EXISTS ${PCH}.pch)
  message(STATUS "Compiling the library headers")
  file(MAKE_DIRECTORY ${cache}/${key})
  configure_file(${HEADERS} ${PCH} COPYONLY)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${flags} -x c++-header ${PCH} -o ${PCH}.part.$ENV{PPID} -Xclang -fno-pch-timestamp
                  COMMAND_ERROR_IS_FATAL ANY)
  file(RENAME ${PCH}.part.$ENV{PPID} ${PCH}.pch)
endif()

function(use_library_headers target)
  target_compile_options(${target} PRIVATE -pthread -include-pch ${PCH}.pch -Xclang -fno-pch-timestamp)
  target_link_options(${target} PRIVATE -pthread)
endfunction()
