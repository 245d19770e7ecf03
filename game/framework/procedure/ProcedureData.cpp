#include "game/framework/procedure/ProcedureData.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/IGarage.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

namespace {

struct Queues {
    AnimQueueData anims;
    PopupQueueData popups;
};

/// One entry that fails must not keep the player from going on.
void Guarded(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& error) {
        Log::Error("After a level: {}", error.what());
    }
}

/// No panel is open, and there are no such guides.
template <bool (IGarage::*guides)() const> bool IsQuiet() {
    const Ref<IGarage> garage = IGarage::Find();
    return GameModule::UI->IsClose(UIGroupType::Normal) && GameModule::UI->IsClose(UIGroupType::Info) &&
           !(garage && (garage.Get()->*guides)());
}

}  // namespace

AnimQueueData& AnimQueueData::AfterLevel() { return Single<Queues>()->anims; }
PopupQueueData& PopupQueueData::AfterLevel() { return Single<Queues>()->popups; }

void PopupQueueData::AddData(PopupData data) {
    for (const PopupData& other : list)
        if (other.UIType == data.UIType) return;
    list.push_back(std::move(data));
}

Routine AnimQueueData::Play() const {
    std::vector<AnimData> queue = list;  // features may add to the list meanwhile
    std::stable_sort(queue.begin(), queue.end(),
                     [](const AnimData& a, const AnimData& b) { return a.Priority < b.Priority; });
    for (const AnimData& next : queue) {
        {
            const auto block = MaskPanel::Block();
            if (next.Type == AnimType::Callback) {
                if (next.AnimCallback) Guarded(next.AnimCallback);
                co_await Seconds(next.Duration);
            } else {
                next.Sequence.Restart();
                const float length = next.Sequence.Length();
                co_await Seconds(std::isfinite(length) ? length : 0);
            }
        }
        co_await Until(IsQuiet<&IGarage::IsInGuideSteps>);
    }
}

Routine PopupQueueData::Play() const {
    std::vector<PopupData> queue = list;
    std::stable_sort(queue.begin(), queue.end(), [](const PopupData& a, const PopupData& b) {
        return UIManager::GetPriority(a.UIType) < UIManager::GetPriority(b.UIType);
    });
    for (const PopupData& next : queue) {
        Guarded([&] { GameModule::UI->OpenPanel(next.UIType, next.UserData); });
        co_await Until(IsQuiet<&IGarage::IsGuiding>);
        co_await Seconds(0.2f);
    }
}
