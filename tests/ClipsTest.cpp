// An object that was renamed, or lost a component, shows only when a clip looks for it; here every clip looks for all.
#include <set>

#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Timeline.h"
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

class ClipsTest : public EngineTest {
protected:
    /// Notes which clips the players of a layout can play, and whatever keeps one from a clip that is meant for it.
    void Check(const Layout& layout, const std::string& place) {
        const Ref<Object> ground = NewObject("Ground");
        ground->SetActive(false);
        layout.Build(ground.Get(), nullptr);
        for (const auto& player : ground->GetAllInChildren<ClipPlayer>(true))
            if (player->clips) Check(*player, place);
        DestroyNow(ground);
    }

    std::set<std::string> fitting;
    std::vector<std::string> misfits;

private:
    struct Fit {
        bool some = false;  // of the objects that the clip names
        std::vector<std::string> missing;
        std::set<std::string> clips;  // those that it plays too
    };

    void Check(ClipPlayer& player, const std::string& place) {
        // A template whose users bring the objects has none yet.
        const bool filled = !player.GetObject().Children().empty();
        const std::set<std::string> surely = PlayedByItself(player);
        bool plays = false;
        for (const AnimationClip& clip : player.clips->clips) {
            Fit fit;
            Look(*Pose().Bind(&player.GetObject(), player.clips, clip), fit);
            // A file may hold clips for several objects. One that has nothing of what a clip moves is none of its own.
            if (fit.missing.empty()) {
                fitting.merge(fit.clips);
                plays = true;
            } else if (fit.some || (filled && surely.contains(clip.name))) {
                misfits.push_back(fmt::format("{}: {} lacks {} for {}/{}", place, player.GetObject().Path(),
                                              fmt::join(fit.missing, ", "), player.clips->assetName, clip.name));
            }
        }
        if (filled && !plays) misfits.push_back(fmt::format("{}: no clip fits {}", place, player.GetObject().Path()));
    }

    /// What the layout names, and what follows on that.
    static std::set<std::string> PlayedByItself(const ClipPlayer& player) {
        std::string name;
        if (const auto* animator = dynamic_cast<const Animator*>(&player)) name = animator->state;
        if (const auto* skeleton = dynamic_cast<const Skeleton*>(&player)) name = skeleton->animation;
        if (const auto* timeline = dynamic_cast<const Timeline*>(&player)) name = timeline->clip;
        std::set<std::string> names;
        while (!name.empty() && names.insert(name).second) {
            const AnimationClip* clip = player.clips->Find(name);
            EXPECT_TRUE(clip) << player.GetObject().Path() << " plays \"" << name << '"';
            name = clip ? clip->then : "";
        }
        return names;
    }

    static void Look(const Pose::Bound& bound, Fit& fit) {
        const AnimationClip& clip = *bound.clip;
        fit.clips.insert(bound.set->assetName + "/" + clip.name);
        const auto find = [&](const std::string& path) {
            const Ref<Object> object = path.empty() ? bound.root : bound.root->Find(path);
            fit.some |= object && !path.empty();
            return object;
        };
        for (size_t i = 0; i < clip.tracks.size(); ++i) {
            const auto& [path, property, keys] = clip.tracks[i];
            if (!find(path) || (bound.slots[i] < 0 && property != "clip"))
                fit.missing.push_back(path + " (" + property + ")");
        }
        for (const auto& [time, path, call] : clip.moments) {
            const Ref<Object> object = find(path);
            if (!object || !call.IsOffered(*object)) fit.missing.push_back(path + " (" + call.text + ")");
        }
        for (const auto& part : bound.parts) Look(*part.bound, fit);
    }
};

TEST_F(ClipsTest, EveryClipFitsTheObjectsThatPlayIt) {
    for (const char* folder : {"panels", "dialogs", "scenes", "classic", "effects", "tools"})
        for (const std::string& file : Assets::ListFiles(folder, ".layout"))
            Check(*Layout::Parse(*Assets::ReadFile(file), file), file);
    for (const std::string& file : Assets::ListFiles("kit", ".layout")) {
        const Ref<Layout> kit = Layout::Parse(*Assets::ReadFile(file), file);
        for (const Layout::Node& part : kit->roots)
            Check(*Layout::Parse("Part : " + part.name + " text=Text title=Title icon=ui/coin\n", part.name), file);
    }
    EXPECT_THAT(misfits, testing::IsEmpty());
    EXPECT_THAT(problems, testing::Not(testing::Contains(testing::HasSubstr("there is no clip"))));

    for (const std::string& file : Assets::ListFiles("clips", ".clip")) {
        const std::string name = file.substr(6, file.size() - 11);  // without "clips/" and ".clip"
        for (const AnimationClip& clip : Assets::Get<AnimationSet>(name)->clips)
            EXPECT_TRUE(fitting.contains(name + "/" + clip.name)) << name << "/" << clip.name << " fits no object";
    }
}

}  // namespace
}  // namespace engine
