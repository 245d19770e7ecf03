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
    struct SizedPicture {
        FIELDS(SizedPicture, engine::Record, size, image)
        IntVector2 size{1, 1};
        engine::Ref<engine::Sprite> image;
    };
    FIELDS(LevelEditorElement, engine::Component, image)
    engine::Ref<engine::Image> image;

protected:
    /// A size without a picture of its own shows the first.
    template <class Desc> void ShowPicture(const std::vector<Desc>& elements, IntVector2 size) {
        const auto own = std::ranges::find(elements, size, &Desc::size);
        if (!elements.empty()) image->sprite = (own == elements.end() ? elements.front() : *own).image;
    }
    void Place(const LevelEditorVisualizer& visualizer, const LevelDefinition& level, IntVector2 corner,
               IntVector2 opposite, IntVector2 size);
};

class LevelEditorBurriedElement : public LevelEditorElement {
public:
    /// Upright; an element that lies across shows it turned.
    struct BurriedElementDesc : SizedPicture {
        FIELDS(BurriedElementDesc, SizedPicture)
    };
    FIELDS(LevelEditorBurriedElement, LevelEditorElement, elements)
    std::vector<BurriedElementDesc> elements;

    void Init(const LevelEditorVisualizer& visualizer, const LevelDefinition& level,
              const LevelDefinition::BurriedElement& element);
};

class LevelEditorMonster : public LevelEditorElement {
public:
    /// For monsters whose colour has no picture in `sprites`.
    struct ElementDesc : SizedPicture {
        FIELDS(ElementDesc, SizedPicture)
    };
    FIELDS(LevelEditorMonster, LevelEditorElement, elements, sprites)
    std::vector<ElementDesc> elements;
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
