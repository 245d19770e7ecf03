#include "engine/core/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/RadarChart.h"
#include "game/garage/story/Speaker.h"

using namespace engine;

/// The car is finished: what it was, what it took, what it can do. From here it goes on stage.
class CarSummaryPanel : public CommonPanelBase {
    FIELDS(CarSummaryPanel, CommonPanelBase, carName, carDescription, characterImage, characterName, partCount,
           starCount, radarChart, carGradeFx, leftRegion, rightRegion, OpenShowCarScene)

    Ref<Label> carName, carDescription;
    Ref<Image> characterImage;
    Ref<Label> characterName, partCount, starCount;
    Ref<RadarChart> radarChart;
    std::vector<Ref<Object>> carGradeFx;  // by grade
    Ref<Object> leftRegion, rightRegion;

    void OnOpen(const PanelData&) override {
        const CarsDB::Car& car = *CarsDB::instance()->Active();
        carName->SetKey(car.displayName);
        carDescription->SetKey(car.description);
        characterImage->sprite = Speaker::PictureOf(NameOf(car.character), "happy");
        characterName->SetKey(std::string(NameOf(car.character)));
        int stars = 0;
        for (const auto& part : car.carParts.parts) stars += part.partPrice;
        partCount->text = std::to_string(car.carParts.parts.size());
        starCount->text = std::to_string(stars);
        for (size_t i = 0; i < carGradeFx.size(); ++i) carGradeFx[i]->SetActive(i == size_t(car.carGrade));
        SlideIn(leftRegion);
        SlideIn(rightRegion);
        radarChart->UpdateChart(car.carEvaluation);
    }

    /// From beyond the edge on which it hangs.
    static void SlideIn(const Ref<Object>& region) {
        const Vec2 place = region->AnchoredPosition();
        region->SetAnchoredPosition({-place.x - std::copysign(region->Size().x, place.x), place.y});
        Tween::MoveAnchored(region, place).Over(0.5f).Ease(Ease::OutBack, 0.8f);
    }

    void OpenShowCarScene() {
        AssembleCarScreen::Instance()->OpenShowCarScene();
        ClosePanel();
    }
};

REGISTER(CarSummaryPanel)
