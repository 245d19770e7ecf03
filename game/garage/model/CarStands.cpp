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
        if (std::exchange(seated_, seated) == seated) return;
        QzUtil::SetActive(GetObject().Children(), seated < 4);
        if (shadows_)
            for (const Ref<Object>& shadow : shadows_->shadows) shadow->SetActive(wheels_.StandsOn(shadow->Position()));
    }

private:
    CarWheels wheels_;
    Ref<CarShadowCtrl> shadows_;
    int seated_ = -1;
};
REGISTER(CarStands)
