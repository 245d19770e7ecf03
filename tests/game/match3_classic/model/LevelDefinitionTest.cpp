/*
 * Checks how levels are drawn, saved, split and copied. A level starts as a text drawing whose
 * rows are written top first, while slot positions count from the bottom left, so {0, 0} is the
 * first sign of the last row. LevelDrawing::Draw fills the level and returns the signs that it
 * could not read. The tests then change fields directly and look at what comes back from JSON,
 * from Clone or from the splitting of buried elements.
 */
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/model/LevelDrawing.h"

namespace QzMatch3 {

namespace {
// A sign that cannot be read fails the calling test here, but the level is still returned and the
// test runs on.
LevelDefinition LevelOf(std::string_view drawing) {
    LevelDefinition level;
    EXPECT_TRUE(LevelDrawing::Draw(level, drawing).empty());
    return level;
}
}  // namespace

TEST(LevelDefinitionTest, LevelsKeepEverythingInTheirFile) {
    LevelDefinition level = LevelOf("?* r*x2 #\n .nl2 gi3[] B!");
    level.name = "Test";
    level.GetSlot({1, 0})->gravitySettings.left = true;  // which no sign says
    level.GetSlot({0, 0})->boxLevel = 12345;             // nor do they say these
    level.GetSlot({1, 0})->chainLevel = -3;
    level.goals = {20, {{.chipType = ChipType::Box}}};
    const std::string file = engine::WriteRecord(level).ToJson();
    LevelDefinition read;
    // The text goes along as the failure message, so a field that does not survive can be looked
    // up in it.
    EXPECT_EQ(engine::ReadRecord(read, engine::Data::Parse(file)), 0) << file;
    EXPECT_EQ(read.slots, level.slots);
    EXPECT_TRUE(read.GetSlot({0, 0})->hasColorSlate());
    EXPECT_FALSE(read.GetSlot({1, 0})->hasColorSlate());
    // Writing the read level again and comparing the text also covers the fields that the slot
    // comparison leaves out.
    EXPECT_EQ(engine::WriteRecord(read).ToJson(), file);
    EXPECT_EQ(read.goals.goals[0].chipType, ChipType::Box);
}

TEST(LevelDefinitionTest, UnknownSignsAreReported) {
    LevelDefinition level;
    EXPECT_EQ(LevelDrawing::Draw(level, "r Z\n ?Q ?x99999"), (std::vector<std::string>{"?Q", "?x99999", "Z"}));
    EXPECT_FALSE(level.GetSlot({2, 0}));
    EXPECT_FALSE(level.GetSlot({0, -1}));
}

TEST(LevelDefinitionTest, PortalsFindTheirOtherEnd) {
    const LevelDefinition level = LevelOf("?<2 ?<1\n ?>2 ?>5\n ?>1 ?");
    // Index 2 and index 1 each have both a < and a > sign, but 5 has no partner, so two portals
    // are valid while three indices are in use.
    int valid = 0;
    for (const auto& portal : level.GetAllPortals()) {
        if (!portal.isValid()) continue;
        ++valid;
        EXPECT_EQ(portal.entranceSlot->portalEntranceIndex, portal.exitSlot->portalExitIndex);
    }
    EXPECT_EQ(valid, 2);
    EXPECT_EQ(level.portalIndexCount(), 3);
}

TEST(LevelDefinitionTest, BuriedElementsAreCountedAndSplitByCells) {
    LevelDefinition level = LevelOf("? ? ? ?\n ? ? ? ?\n ? ? ? ?a");
    // The size {2, 3} lies on its side: three cells wide and two high, going right and down from
    // {1, 2}. That makes {3, 1} the opposite corner and gives six cells.
    level.burriedElements.elements = {{{1, 2}, {2, 3}, Orientation::Horizontal}};
    EXPECT_EQ(level.burriedElements.elements[0].oppositeCornerPosition(), (IntVector2{3, 1}));
    EXPECT_EQ(level.CountChips(ChipType::BurriedElement), 6);
    // Carpet counts the cells still without it: twelve less the one marked with a.
    EXPECT_EQ(level.CountChips(ChipType::Carpet), 11);
    level.ExchangeBurriedElementsForSmallOnes();
    EXPECT_EQ(level.burriedElements.elements.size(), 6u);
    EXPECT_TRUE(level.burriedElements.HasElementsUnderPosition({3, 1}));
    EXPECT_FALSE(level.burriedElements.HasElementsUnderPosition({3, 0}));
}

TEST(LevelDefinitionTest, WhatAFileBuriesBesideTheBoardIsLeftOut) {
    constexpr int farthest = std::numeric_limits<int>::max();
    LevelDefinition level = LevelOf("? ?\n ? ?");
    // Just the last element touches the board. Its huge size has to be cut to {1, 1} and {1, 0},
    // which gives the two pieces, and adding a size to the farthest position must not overflow.
    level.burriedElements.elements = {
        {{farthest, 0}}, {{farthest, 0}, {2, 2}}, {{-1, 1}}, {{1, 1}, {farthest, farthest}, Orientation::Vertical}};
    level.ExchangeBurriedElementsForSmallOnes();
    EXPECT_EQ(level.burriedElements.elements.size(), 2u);
    EXPECT_TRUE(level.burriedElements.HasElementsUnderPosition({1, 0}));
}

TEST(LevelDefinitionTest, TheDefaultDatabaseStandsInForAMissingOne) {
    engine::Application app;
    EXPECT_EQ(LevelDB::NamedInstance("NoSuchLevels"), LevelDB::instance());
    EXPECT_EQ(LevelDB::NamedInstance(""), LevelDB::instance());
    EXPECT_EQ(LevelDB::instance()->Get("Season_1")->name, "Season_1");
    // Level names are case-sensitive, and an unknown one gives null.
    EXPECT_FALSE(LevelDB::instance()->Get("season_1"));
}

TEST(LevelDefinitionTest, ACopyToPlayOnLeavesTheDesignersNotesBehindAndMovesAlone) {
    LevelDefinition level = LevelOf("r] g\n b y");
    level.notes = "too easy";
    level.versionIndex = 7;
    level.tutorialMatches.push_back({.matchingSlots = {{0, 0}}, .slotToSwipe = {1, 0}, .exchangeSlot = {1, 1}});
    level.burriedElements.elements.push_back({{0, 1}});

    LevelDefinition clone = level.Clone();
    EXPECT_EQ(clone.notes, "");
    EXPECT_EQ(clone.versionIndex, 0);
    EXPECT_FALSE(clone.GetSlot({0, 1})->wallSettings.noWall());
    clone.tutorialMatches[0].OffsetAllSlots({2, 0});
    clone.burriedElements.MoveByOffset({2, 0});
    // These are the three tutorial slots {0, 0}, {1, 0} and {1, 1}, each moved by two columns; the
    // source level must contain none of them.
    for (const IntVector2 place : {IntVector2{2, 0}, {3, 0}, {3, 1}}) {
        EXPECT_TRUE(clone.tutorialMatches[0].Contains(place));
        EXPECT_FALSE(level.tutorialMatches[0].Contains(place));
    }
    EXPECT_TRUE(clone.burriedElements.HasElementsUnderPosition({2, 1}));
    EXPECT_TRUE(level.burriedElements.HasElementsUnderPosition({0, 1}));
}

}  // namespace QzMatch3
