#include "engine/ui/ScrollView.h"

using namespace engine;

/// Moves a row that scrolls to the middle of the screen while it is too short to scroll.
class CentredShelf : public Component {
    FIELDS(CentredShelf, Component)
public:
    void LateUpdate() override {
        Object& shelf = GetObject();
        const float spare = shelf.LocalRect().size.x - shelf.Get<ScrollView>()->content->LocalRect().size.x;
        shelf.SetAnchoredPosition({std::max(0.f, spare / 2), shelf.AnchoredPosition().y});
    }
};
REGISTER(CentredShelf)
