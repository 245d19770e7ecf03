/*
 * Walks from an object up its parents; the first active group that forbids decides.
 */
#include "engine/ui/CanvasGroup.h"

namespace engine {

REGISTER(CanvasGroup)

bool CanvasGroup::Allows(const Object& object, bool CanvasGroup::* what) {
    for (const Object* at = &object; at; at = at->Parent()) {
        const Ref<CanvasGroup> group = at->Get<CanvasGroup>();
        if (!group || !group->IsActive()) continue;
        if (!(*group.*what)) return false;
        // Asked after the group's own flag, so such a group can still refuse.
        if (group->ignoreParents) return true;
    }
    return true;
}

}  // namespace engine
