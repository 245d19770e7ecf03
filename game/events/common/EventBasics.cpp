#include "game/events/common/EventBasics.h"

#include "engine/ui/Label.h"
#include "game/persistence/stages/Match3StagesDB.h"

int PassedStages() { return Match3StagesDB::instance()->passedStages(); }

std::string EventText(const std::string& key) {
    return engine::Label::Translator() ? engine::Label::Translator()(key) : key;
}
