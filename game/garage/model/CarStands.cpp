#include "engine/core/Tween.h"
#include "game/garage/camera/CarShadowCtrl.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarWheels.h"
#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

using namespace engine;

/// Stands that hold a car: they are there while one of its wheels is not, and then that wheel's shadow is gone.
class CarStands : public Component {
    FIELDS(CarStands, Component)
public:
    void Begin() override {
        const CarModel& car = *GetInParents<CarScene>()->carModel;
        wheels_ = CarWheels(car);
        shadows_ = car.GetInChildren<CarShadowCtrl>(true);
    }

    void LateUpdate() override {
        const int seated = wheels_.CountSeated();
        const int before = std::exchange(seated_, seated);
        if (before == seated) return;
        if (before < 0)
            QzUtil::SetActive(GetObject().Children(), seated < 4);
        else if ((before < 4) != (seated < 4))
            Grow(seated < 4);
        if (shadows_)
            for (const Ref<Object>& shadow : shadows_->shadows) shadow->SetActive(wheels_.StandsOn(shadow->Position()));
    }

private:
    /// Up to the car, or back into the floor.
    void Grow(bool up) const {
        for (const Ref<Object>& stand : GetObject().Children()) {
            Tween::KillAll(stand);
            if (up) {
                if (!stand->IsActiveSelf()) stand->SetLocalScale({1, 0, 1});
                stand->SetActive(true);
                Tween::Scale(stand, 1).Over(0.35f).Ease(Ease::OutCubic);
            } else {
                Tween::Scale(stand, {1, 0, 1}).Over(0.35f).Ease(Ease::InCubic).OnComplete([stand = stand.Get()] {
                    stand->SetActive(false);
                    stand->SetLocalScale(1);
                });
            }
        }
    }

    CarWheels wheels_;
    Ref<CarShadowCtrl> shadows_;
    int seated_ = -1;
};
REGISTER(CarStands)
