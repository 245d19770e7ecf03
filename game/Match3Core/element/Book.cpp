#include "game/Match3Core/element/Book.h"

namespace Match3Core {

REGISTER(Book)

}  // namespace Match3Core
