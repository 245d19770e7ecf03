/*
 * Fills the editor's tool pages and turns their buttons into a mode and an element. MakeTools
 * builds the spawner rows, wires the tabs and has ShowPalette list the pieces of the chosen layer.
 * Palette items and drop-downs pass a piece code to ElementClicked, while spawner rows go through
 * BtnCreaterClicked to Select, which stores the choice, shows its hint and marks the palette.
 * MakeTools has to come first, as it fills the pool and the list of input fields that the others
 * use.
 */
#include "engine/ui/Button.h"
#include "game/Match3Core/levels/editor/Editor.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;

namespace {
// By EditMode.
constexpr const char* hints[] = {"Click to place the piece, once more to take it away.",
                                 "Drag along the way that pieces fall. Each cell has to lie on one path.",
                                 "Drag over the cells of the group.",
                                 "Click two opposite corners. Areas are played in the order in which they were begun.",
                                 "Click where special pieces enter.",
                                 "Click the cells of the belt, once around.",
                                 "Click the walker's way, from its start to its house.",
                                 "Click the cell that has the wall on that side.",
                                 "Click for a thin cube, a thick one, none.",
                                 "Click where a ring generator may throw jewels.",
                                 "Click the piece that the numbers are for, or a curtain's top left cell."};

// By kind.
constexpr const char* spawned[] = {"jewel",       "flyer",       "rocket",        "bomb",        "colour",
                                   "nut",         "nut, flyer",  "flyer, rocket", "bomb, flyer", "nut, colour",
                                   "three kinds", "nut and two", "chest"};
}  // namespace

void Editor::MakeTools() {
    markInput = marks->GetAllInChildren<engine::InputField>(true);
    ComponentPool rows = PoolOf(spawners);
    // Kinds count from 1 and the words from 0, so kind 13 is the last word, "chest". A new word at
    // the end of the list brings its own row.
    for (int kind = 1; kind <= int(std::size(spawned)); ++kind) {
        const Ref<Object> row = rows.Next();
        row->name = fmt::format("Spawner{}", kind);
        row->FindBelow("Words")->Get<engine::Label>()->text = spawned[kind - 1];
        // The kind is captured by value, as the loop variable is gone by the time of a click.
        row->GetInChildren<engine::Button>(true)->onClick.Add(this, [this, kind] { BtnCreaterClicked(kind); });
        // Pushed in the order of the kinds: BtnCreaterClicked finds the field of a kind at idx -
        // 1.
        createrInputList.push_back(row->GetInChildren<engine::InputField>(true));
    }

    tabs->onChange.Add(this, [this](const Ref<engine::Toggle>& tab) {
        // Pages and tabs are paired by name alone, so a page whose name matches no tab is hidden
        // at the first change.
        for (const Ref<Object>& page : pages->Children()) page->SetActive(page->name == tab->Name());
    });
    kinds->onChange.Add(this, [this](const auto&) { ShowPalette(); });
    // The pool must exist before ShowPalette, which renews it from its own prefab.
    pieces_ = PoolOf(palette);
    ShowPalette();
}

void Editor::ShowPalette() {
    // The active toggle's name has to be that of a layer; with another name the palette falls back
    // to the middle one.
    const auto layer = engine::EnumFromName<CellLayer>(kinds->Active()->Name()).value_or(CellLayer::Middle);
    std::vector<int> codes;
    if (layer == CellLayer::Middle) codes = {-1, -2};  // a hole; a port, which pieces fall through
    for (const auto& [name, number] : NamesOf(ElementType()).Members()) {
        const int code = int(number);
        // Members of this range are listed even when the piece table has no entry for them; other
        // codes need one.
        const bool isGroup = code >= ElementType::RandomColor_1 && code <= ElementType::RandomColor_6;
        if (code > 0 && CellCode::LayerOf(code) == layer && CellCode::Holds(code, code) &&
            (isGroup || PieceTable::Get().Find(code)))
            codes.push_back(code);
    }

    pieces_.Renew(pieces_.prefab, palette);
    for (int code : codes) {
        const Ref<Object> item = pieces_.Next();
        const Ref<engine::Sprite> picture = code > 0 ? GeneralConfig::Picture(code) : nullptr;
        // The name is the code as text, by which Select later finds the item to mark.
        item->name = std::to_string(code);
        item->Find("Picture")->SetActive(bool(picture));
        item->Find("Picture")->Get<engine::Image>()->sprite = picture;
        // Without a picture the item shows words: -1 reads "hole", -2 "port", and a positive code
        // its number.
        if (!picture)
            item->Find("Code")->Get<engine::Label>()->text = code == -1 ? "hole" : code < 0 ? "port" : item->name;
        item->Get<engine::Button>()->onClick.Add(this, [this, code] { ElementClicked(code); });
    }
}

void Editor::Select(EditMode mode, int element) {
    currType = mode;
    currElement = element;
    // The hints are looked up by the mode's number, so they must keep the order of EditMode, and a
    // new mode needs a hint at its place.
    Say(hints[int(mode)]);
    // In every other mode the comparison fails for all items, which clears the mark of the piece
    // chosen before.
    for (const Ref<Object>& item : pieces_.usedObjects)
        item->Find("Chosen")->SetActive(mode == EditMode::Pieces && item->name == std::to_string(element));
    RefreshMarkers();
}

// The drop-down's value is an index into the codes: 1 in the ice list gives 2000. A value past the
// end gives 0, and so does a negative one, which turns into a huge number as size_t.
void Editor::SelectVariant(const Ref<engine::DropDown>& drop, std::initializer_list<int> codes) {
    ElementClicked(size_t(drop->value) < codes.size() ? codes.begin()[drop->value] : 0);
}

// In these lists the order of the codes has to follow the entries of the drop-down, not their
// size: the first treasure entry stands for 52, the second for 51.
void Editor::BtnIceClicked() { SelectVariant(IceDrop, {1000, 2000, 3000}); }
void Editor::BtnBoxClicked() { SelectVariant(BoxDrop, {31, 32, 33, 34, 35}); }
void Editor::BtnButtonClicked() { SelectVariant(ButtonDrop, {71, 72, 73, 74}); }
void Editor::BtnTreasureClicked() { SelectVariant(TreasureDrop, {52, 51}); }
void Editor::BtnNullTreasureClicked() { SelectVariant(NullTreasureDrop, {62, 61}); }
void Editor::BtnGreenBrambleClicked() { SelectVariant(GreenBrambleDrop, {100'000, 110'000}); }
void Editor::BtnRedBrambleClicked() { SelectVariant(RedBrambleDrop, {120'000, 130'000}); }
void Editor::BtnHoneyClicked() { SelectVariant(HoneyDrop, {200'000, 210'000, 220'000, 230'000, 240'000}); }
void Editor::BtnDoorClicked() { SelectVariant(DoorDrop, {100'000'000, 200'000'000, 300'000'000, 400'000'000}); }

void Editor::BtnCollectClicked() {
    SelectVariant(CollectDrop, {10'000'000, 11'000'000, 12'000'000, 13'000'000, 14'000'000, 15'000'000});
}

void Editor::BtnCloudClicked() {
    engine::Log::Debug("{}", CloudDrop->value);
    SelectVariant(CloudDrop, {42, 43});
}

void Editor::BtnCreaterClicked(int idx) {
    // Checked before idx - 1 is used as an index, so a number without a row changes neither mode
    // nor element.
    if (idx < 1 || idx > int(createrInputList.size())) return;
    // The field is read at the click on the row's button, so a number has to be typed before it.
    currExtra = NumberIn(createrInputList[idx - 1]);
    Select(EditMode::Spawners, idx);
}

}  // namespace Match3Core
