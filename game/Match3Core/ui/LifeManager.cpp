#include "game/Match3Core/ui/LifeManager.h"

#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/MessageDispatcher.h"
#include "game/Match3Core/ui/dialogs/SmallDialogs.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

REGISTER(LifeManager)

namespace {
engine::PerRun<engine::Ref<LifeManager>> instance;
constexpr int total = GeneralConfig::LifeTotal, period = GeneralConfig::LifeRecoverTime;

UserData& Record() { return UserDataManager::Instance()->GetService(); }

void SaveAndShow() {
    UserDataManager::Instance()->Save();
    if (const auto dialog = engine::FindFirst<GetLifeDlg>()) dialog->ShowDetail();
}
}  // namespace

engine::Ref<LifeManager> LifeManager::Instance() { return *instance; }

void LifeManager::Awake() { instance = this; }

void LifeManager::Begin() {
    if (Record().lifeConsumeTime != -1 || Record().life >= total) return;
    Record().life = total;
    UserDataManager::Instance()->Save();
}

void LifeManager::Update() {
    UserData& data = Record();
    const int64_t now = UserDataManager::Now();
    if (data.unlimitedLife) {
        if (data.unlimitedLifeStartTM + data.unlimitedLifeTM > now) return;
        data.unlimitedLife = false;
        data.unlimitedLifeTM = data.unlimitedLifeStartTM = -1;
        return SaveAndShow();
    }
    const int64_t overdue = now - data.lifeConsumeTime - period;
    if (data.life >= total || data.lifeConsumeTime == -1 || overdue < 0) return;
    const int64_t number = overdue / period + 1;
    DebugUtils::Log(DebugType::Other, "recover num{0}", number);
    if (data.life >= total - 1 && engine::World::Current().FindScene("GameScene")) return;  // that one is at stake
    AddUserLife(int(std::min<int64_t>(number, total)), true);
}

void LifeManager::AddUserLife(int lifeNumber, bool isRecoverConsumeTime) {
    UserData& data = Record();
    data.life = std::clamp(data.life + lifeNumber, 0, total);
    if (data.life == total) {
        data.lifeConsumeTime = -1;
        MessageDispatcher::SendMessage(MessageDispatcherType::FullHeart);
    } else if (isRecoverConsumeTime) {
        data.lifeConsumeTime = UserDataManager::Now();
    }
    SaveAndShow();
}

}  // namespace Match3Core
