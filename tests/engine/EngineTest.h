#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Call.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Tween.h"

namespace engine {

/// A fresh application around each test, stepped by hand, and what it logged.
class EngineTest : public testing::Test {
protected:
    EngineTest() {
        Log::listener = [this](LogLevel level, std::string_view text) {
            if (level >= LogLevel::Warning) problems.emplace_back(text);
            return true;
        };
    }
    ~EngineTest() override { Log::listener = nullptr; }

    std::vector<std::string> problems;
    Application app;
};

}  // namespace engine
