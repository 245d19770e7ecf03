#pragma once
#include <GLES3/gl3.h>

namespace engine::gl {

/// The number of the current context; 0 while there is none. GL names belong to the context they were made in:
/// one of an earlier context is gone with it and must be neither used nor deleted.
inline unsigned context = 0;
inline unsigned made = 0;  ///< contexts so far

}  // namespace engine::gl
