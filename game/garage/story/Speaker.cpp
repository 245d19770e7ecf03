#include "game/garage/story/Speaker.h"

#include "engine/animation/Animator.h"
#include "engine/core/Time.h"
#include "engine/core/Tween.h"

REGISTER(Speaker)

using namespace engine;

namespace {
constexpr float entrance = 0.33f, departure = 0.5f, outside = 700;

std::string Lower(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return lower;
}

/// The first letters can be seen; the others keep their places.
std::string Typed(const std::string& text, int letters) {
    size_t at = 0;
    while (at < text.size() && ((text[at] & 0xc0) == 0x80 || letters-- > 0)) ++at;
    return text.substr(0, at) + "<color=#00000000>" + text.substr(at);
}
int Letters(const std::string& text) {
    return int(std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; }));
}
}  // namespace

Ref<Sprite> Speaker::PictureOf(std::string_view who, std::string_view mood) {
    return Assets::Get<Sprite>(fmt::format("characters/{}_{}", Lower(who), mood));
}

void Speaker::Stand(float scale, float light) {
    Tween::KillAll(portrait);
    Tween::Scale(portrait, scale).Over(0.2f).Ease(Ease::OutQuad);
    Tween::Color(portrait, Color{light, light, light, 1}).Over(0.2f);
}

/// The person, their face for this line, and an empty bubble.
void Speaker::Appear(const Line& line) {
    SetActive(true);
    const bool comes = !portrait->GetObject().IsActiveSelf() || who_ != line.who;
    who_ = line.who;
    picture->sprite = PictureOf(who_, line.mood);
    lids->sprite = Assets::Get<Sprite>("characters/lids_" + Lower(who_));
    nameLabel->SetKey(who_);
    portrait->SetActive(true);
    if (comes) {
        portrait->GetObject().SetLocalScale(1);
        portrait->color = {};
        portrait->GetObject().SetAnchoredPosition({side * outside, 0});
        Tween::MoveAnchored(portrait, Vec2(0)).Over(entrance).Ease(Ease::OutBack, 1);
    } else {
        Stand(1, 1);
    }
    if (line.mood == "happy") portrait->GetInChildren<Animator>()->Play("Cheer");
    words->SetKey(line.text);
    bubble->SetActive(true);
    bubble->SetLocalScale(0.7f);
    Tween::KillAll(bubble);
    Tween::Scale(bubble, 1).Over(0.25f).Ease(Ease::OutBack).Delay(comes ? entrance - 0.15f : 0);
}

void Speaker::ShowLine(const Line& line) {
    Appear(line);
    moreText->SetActive(false);
    clickContainer->SetActive(false);
}

Routine Speaker::Say(Line line) {
    const bool wasThere = portrait->IsActive() && who_ == line.who;
    Appear(line);
    moreText->SetActive(false);
    clickContainer->SetActive(true);
    const std::string text = words->text;
    words->text.clear();
    if (!wasThere) co_await Seconds(entrance);
    tapped_ = false;
    const int all = Letters(text);
    for (float shown = 0; int(shown) < all && !tapped_; shown += Time::Delta() * textShowSpeed) {
        words->text = Typed(text, int(shown));
        co_await NextFrame();
    }
    words->text = text;
    moreText->SetActive(true);
    tapped_ = false;
    co_await Until([this] { return tapped_; });
    clickContainer->SetActive(false);
    moreText->SetActive(false);
}

void Speaker::Listen() {
    bubble->SetActive(false);
    clickContainer->SetActive(false);
    if (portrait->IsActive()) Stand(0.92f, 0.7f);
}

Routine Speaker::Leave() {
    bubble->SetActive(false);
    if (!portrait->IsActive()) co_return;
    co_await Tween::MoveAnchored(portrait, {side * outside, 0}).Over(departure).Ease(Ease::InBack, 1);
    Hide();
}

void Speaker::Hide() {
    Tween::KillAll(portrait);
    portrait->SetActive(false);
    bubble->SetActive(false);
    clickContainer->SetActive(false);
    who_.clear();
}
