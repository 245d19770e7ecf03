#include "game/garage/story/TalkingDialog.h"

#include "engine/core/Application.h"
#include "game/garage/cars/CarsDB.h"
#include "game/shared/QzUtil.h"

REGISTER(TalkingDialog)

using namespace engine;

namespace {
Speaker::Line LineOf(std::string text) {
    const CarsDB::Car* car = CarsDB::instance() ? CarsDB::instance()->Active() : nullptr;
    return {std::string(NameOf(car ? car->character : CharacterName::Mechanic)), "smile", std::move(text)};
}
}  // namespace

Routine TalkingDialog::DoShow(std::vector<std::string> thingsToSay) {
    const Ref<Object> dialog = &GetObject();
    const std::shared_ptr<void> hidden(nullptr, [dialog](void*) {  // also when the caller goes
        if (Application::IsRunning() && !Application::Current().IsQuitting()) QzUtil::Hide(dialog);
    });
    SetActive(true);
    for (std::string& text : thingsToSay) co_await character->Say(LineOf(std::move(text)));
}

void TalkingDialog::ShowSingleLine(std::string toSay) {
    SetActive(true);
    character->ShowLine(LineOf(std::move(toSay)));
}
