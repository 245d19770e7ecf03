// No layout has one: who shows something to a few players asks ABTestConfig.
#include "game/persistence/config/TestObjectActivator.h"

#include "game/persistence/config/Optimize.h"

REGISTER(TestObjectActivator)

void TestObjectActivator::OnEnable() {
    const bool shown = QzAB::GetBool(propertyName, defaultValue);
    for (const auto& object : objectsToEnable) {
        if (object) object->SetActive(shown);
    }
}
