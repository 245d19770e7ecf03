#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// The skill that is enhanced in this battle: as it is, or stronger after a video.
class SeasonCard : public engine::Component {
    FIELDS(SeasonCard, engine::Component, skillImg, skillNameText, skillInfoText, isAd, lightImg, OnCardClick)
public:
    engine::Ref<engine::Image> skillImg;
    engine::Ref<engine::Label> skillNameText, skillInfoText;
    bool isAd = false;
    engine::Ref<engine::Image> lightImg;  // glows around the video's card

    void Init();
    /// The cards go at once; a video that is broken off changes nothing.
    void OnCardClick();
};

/// Offers the cards in battles that enhance a skill.
class SeasonCardManager : public engine::Component {
    FIELDS(SeasonCardManager, engine::Component, cards)
public:
    std::vector<engine::Ref<SeasonCard>> cards;

    void Hide();
    void Begin() override;
};
