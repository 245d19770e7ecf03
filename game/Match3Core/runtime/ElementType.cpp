/*
 * Supplies the readable names of the piece kinds, by turning the whole ELEMENT_TYPES list into
 * text once and keeping the result.
 */
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core::element_type {

const engine::EnumNames& NamesOf(ElementType) {
// Two steps are needed, because # takes its argument as written: TEXT lets the list expand first,
// and TEXT_OF then turns the entries into text instead of the macro's name.
#define TEXT_OF(...) #__VA_ARGS__
#define TEXT(list) TEXT_OF(list)
    static const engine::EnumNames names(TEXT(ELEMENT_TYPES));
    return names;
}

}  // namespace Match3Core::element_type
