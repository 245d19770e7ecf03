#pragma once
#include <GLES3/gl3.h>

#include <string>

namespace engine::gl {

/// The number of the current context; 0 while there is none. GL names belong to the context they were made in:
/// one of an earlier context is gone with it and must be neither used nor deleted.
inline unsigned context = 0;
inline unsigned made = 0;  ///< contexts so far

/// A program of these two shaders. 0 if it does not work: the log says why, and calls it by that name.
GLuint Compile(std::string_view name, const std::string& vertex, const std::string& fragment);

}  // namespace engine::gl
