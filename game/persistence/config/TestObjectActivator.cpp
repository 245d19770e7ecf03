#include "game/persistence/config/TestObjectActivator.h"

#include "game/persistence/config/Optimize.h"

REGISTER(TestObjectActivator)

void TestObjectActivator::OnEnable() {
    const bool shown = QzAB::GetBool(propertyName, defaultValue);
    for (const auto& object : objectsToEnable) {
        if (object) object->SetActive(shown);
    }
}
