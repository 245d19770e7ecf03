#pragma once
#include "engine/ui/Image.h"
#include "game/match3_classic/editor/UIElementPool.h"
#include "game/match3_classic/model/LevelDefinition.h"

// What the editor lays over its cells.
namespace QzMatch3 {

class LevelEditorVisualizer;

/// A picture as large as the cells of its element.
class LevelEditorElement : public engine::Component {
public:
    struct ElementDesc {
        FIELDS(ElementDesc, engine::Record, size, image)
        IntVector2 size{1, 1};
        engine::Ref<engine::Sprite> image;
    };
    FIELDS(LevelEditorElement, engine::Component, image, elements)
    engine::Ref<engine::Image> image;
    std::vector<ElementDesc> elements;  // for sizes that look different; all others show the first

protected:
    void Place(const LevelEditorVisualizer& visualizer, const LevelDefinition& level, IntVector2 corner,
               IntVector2 opposite, IntVector2 size);
};

class LevelEditorBurriedElement : public LevelEditorElement {
    FIELDS(LevelEditorBurriedElement, LevelEditorElement)
public:
    void Init(const LevelEditorVisualizer& visualizer, const LevelDefinition& level,
              const LevelDefinition::BurriedElement& element);
};

class LevelEditorMonster : public LevelEditorElement {
    FIELDS(LevelEditorMonster, LevelEditorElement, sprites)
public:
    std::map<ItemColor, engine::Ref<engine::Sprite>> sprites;

    void Init(const LevelEditorVisualizer& visualizer, const LevelDefinition& level,
              const LevelDefinition::MonsterElement& element);
};

/// One of the chips that a generator begins with, or the free cell after them.
class LevelEditorGeneratorSetupChip : public engine::Component {
    FIELDS(LevelEditorGeneratorSetupChip, engine::Component, chipsContainer, emptyContainer, colorCodeImage)
public:
    engine::Ref<engine::Image> chipsContainer;
    engine::Ref<engine::Object> emptyContainer;
    engine::Ref<engine::Image> colorCodeImage;  // tells which generator it belongs to

    void Init(const GeneratorSetup::GeneratorChipSetup* chipSetup, const GeneratorSetup& setup);
};

/// The chips that a generator begins with, from below.
class LevelEditorGeneratorSetup : public engine::Component {
    FIELDS(LevelEditorGeneratorSetup, engine::Component, chipsPool)
public:
    UIElementPool chipsPool;

    float ChipHeight() const { return chipsPool.prefabHeight(); }
    void Init(const GeneratorSetup& generatorSetup, engine::Vec3 startPosition);
};

}  // namespace QzMatch3
