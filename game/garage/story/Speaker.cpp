#include "game/garage/story/Speaker.h"

#include "engine/core/Tween.h"
#include "game/shared/QzUtil.h"

REGISTER(Speaker)

using namespace engine;

namespace {
std::string Lower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return lower;
}

bool BeginsLetter(char byte) { return (byte & 0xc0) != 0x80; }
}  // namespace

Ref<Sprite> Speaker::PictureOf(std::string_view who, std::string_view mood) {
    return Assets::Get<Sprite>(fmt::format("characters/{}_{}", Lower(who), mood));
}

void Speaker::Become(const std::string& who, const std::string& mood) {
    characterImage->sprite = PictureOf(who, mood);
    lids->sprite = Assets::Get<Sprite>("characters/lids_" + Lower(who));
    textBubbleNameLabel->SetKey(who);
    if (mood == "happy") characterImage->GetInParents<Animator>()->Play("Cheer");
}

int Speaker::CountLetters(const std::string& text) { return int(std::ranges::count_if(text, BeginsLetter)); }

void Speaker::Type(const std::string& text, int letters) {
    size_t at = 0;
    while (at < text.size() && (!BeginsLetter(text[at]) || letters-- > 0)) ++at;
    textBubbleLabel->text = at == text.size() ? text : text.substr(0, at) + "<color=#00000000>" + text.substr(at);
}

void Speaker::ToScale(float target, float speed) {
    Tween::KillAll(characterContainer);
    const float way = std::abs(target - characterContainer->GetObject().LocalScale().x);
    if (way >= 0.01f) Tween::Scale(characterContainer, target).Over(way / speed).Ease(Ease::Linear);
}

void Speaker::HideText() {
    textBubbleLabel->text.clear();
    QzUtil::Hide(textBubbleContainer);
    QzUtil::Hide(moreTextIcon);
}
