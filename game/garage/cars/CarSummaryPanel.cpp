/*
 * Fills and animates the panel that sums up a finished car. Each opening reads the active car from
 * the catalogue, writes its texts and counts, slides in both side regions, restarts the column of
 * rows and picks the effect for the grade. The button then opens the show through PartFitting and
 * closes the panel.
 */
#include "engine/core/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"
#include "game/garage/cars/RadarChart.h"
#include "game/garage/PartFitting.h"

using namespace engine;

/// A column of rows that drops in; they appear from the last to the first.
class CarSummaryScrollView : public Component {
    FIELDS(CarSummaryScrollView, Component, ease, totalTime, delay)

    Ease ease = Ease::OutQuad;
    float totalTime = 0, delay = 0;  // of the drop, and between two rows

    void Init() {
        // Tweens left from an earlier opening would go on moving what is reset here, so they are
        // stopped first, for the column and for each row.
        Tween::KillAll(this);
        GetObject().SetAnchoredPosition({0, 1620});
        for (const Ref<Object>& row : GetObject().Children()) {
            Tween::KillAll(row);
            row->Get<CanvasGroup>()->SetAlpha(0);
            // Only x is set back, to the left of the 150 at which Show lets the row end; its
            // height in the column stays.
            row->SetLocalPosition({-100, row->LocalPosition().y, 0});
        }
        Show();
    }

    void Show() {
        Tween::MoveAnchored(this, {0, 0}).Over(totalTime).Ease(ease);
        const auto& images = GetObject().Children();
        for (size_t i = 0; i < images.size(); ++i) {
            // The first row waits longest. With five rows and a delay of 0.1, the first starts
            // after 0.5 seconds and the last after 0.1.
            const float wait = delay * float(images.size() - i);
            Tween::Fade(images[i]->Get<CanvasGroup>(), 1).Over(0.2f).Ease(Ease::OutQuad).Delay(wait);
            Tween::MoveLocalX(images[i], 150).Over(0.2f).Ease(Ease::OutQuad).Delay(wait);
        }
    }
};

/// The car is finished: what it was, what it took, what it can do. From here it goes on stage.
class CarSummaryPanel : public CommonPanelBase {
    FIELDS(CarSummaryPanel, CommonPanelBase, carName, carDescription, description, characterName, partCount, starCount,
           radarChart, goButton, carGradeFx, leftRegionRect, rightRegionRect, carSummaryScrollView)

    Ref<Image> carName, carDescription;
    Ref<Label> description, characterName, partCount, starCount;
    Ref<RadarChart> radarChart;
    Ref<Button> goButton;
    Ref<Object> carGradeFx;  // a child for each grade
    Ref<Object> leftRegionRect, rightRegionRect;
    Ref<CarSummaryScrollView> carSummaryScrollView;

    void OnInit(const PanelData&) override { goButton->onClick.Add(this, &CarSummaryPanel::OpenShowCarScene); }
    void OnOpen(const PanelData&) override { Init(*CarsDB::instance()->Active()); }

    void Init(const CarsDB::Car& car) {
        carName->sprite = car.carNameSprite;
        // The size is taken from the sprite, so this has to follow the assignment.
        carName->SetNativeSize();
        carDescription->sprite = car.carDescriptionSprite;
        carDescription->SetNativeSize();
        description->SetKey(car.description);
        characterName->SetKey(car.characterName);
        partCount->text = std::to_string(car.carParts.parts.size());
        starCount->text = std::to_string(car.carParts.Total());
        SlideIn(leftRegionRect);
        SlideIn(rightRegionRect);
        carSummaryScrollView->Init();
        SwitchCarRating(car.carGrade);
        radarChart->UpdateChart(car.carEvaluation);
    }

    void SwitchCarRating(CarGrade carGrade) {
        // The children must stand in the order of the CarGrade values, since the place among the
        // siblings is compared with the grade. One is shown and the others are hidden.
        for (const Ref<Object>& grade : carGradeFx->Children())
            grade->SetActive(grade->SiblingIndex() == int(carGrade));
    }

    /// From as far beyond the edge on which it hangs.
    static void SlideIn(const Ref<Object>& region) {
        // Has to come before the position is read, because a slide still under way would be
        // changing it.
        Tween::KillAll(region, true);
        const float place = region->AnchoredPosition().x;
        // A region that belongs at x 400 starts at -400 and slides to 400; y becomes 0 in both
        // positions.
        region->SetAnchoredPosition({-place, 0});
        Tween::MoveAnchored(region, {place, 0}).Over(0.5f);
    }

    void OpenShowCarScene() {
        PartFitting::Instance()->OpenShowCarScene();
        ClosePanel();
    }
};

REGISTER(CarSummaryScrollView)
REGISTER(CarSummaryPanel)
