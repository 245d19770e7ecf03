#pragma once
#include "engine/animation/ClipPlayer.h"

namespace engine {

/// A scene that plays from its start whenever its object is shown: one clip over all objects below it, which may play
/// further clips on them (`clip`), show them for spans (`active`) and call operations at moments.
class Timeline : public ClipPlayer {
    FIELDS(Timeline, ClipPlayer, clip)
public:
    std::string clip;  ///< empty: the first of the file
    Event<> ended;

    float Duration() const { return Length(Chosen()); }
    float Elapsed() const;

    void OnEnable() override;

private:
    std::string Chosen() const;
};

}  // namespace engine
