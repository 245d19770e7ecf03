#include "game/Match3Core/levels/LanguageConfig.h"

#include "engine/services/LocalDevice.h"
#include "engine/services/Services.h"
#include "engine/ui/Label.h"
#include "tests/engine/EngineTest.h"

namespace Match3Core {

struct LanguageConfigTest : engine::EngineTest {};

TEST_F(LanguageConfigTest, TheSavedLanguageComesBeforeTheDevices) {
    LanguageConfig& texts = *engine::Single<LanguageConfig>();
    texts.Load();
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::English);

    engine::Local<engine::LocalDevice>(app.services->device).language = "ja";
    texts.Load();
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::Japanese);
    texts.Load(int(Language::German));
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::German);

    engine::Local<engine::LocalDevice>(app.services->device).language = "fi";
    texts.Load(99);
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::English);
}

TEST_F(LanguageConfigTest, EveryTextExistsInEveryLanguage) {
    LanguageConfig& texts = *engine::Single<LanguageConfig>();
    texts.Load();
    for (Language language : engine::MembersOf<Language>()) {
        texts.ChangeLangage(language);
        for (const char* key : {"guide_1_1", "guide_5_4", "guide_32_2"})
            EXPECT_NE(texts.GetString(key), key) << engine::NameOf(language);
    }
    EXPECT_EQ(texts.GetString("no such key"), "no such key");
    EXPECT_FALSE(texts.IsContainKey("no such key"));
}

TEST_F(LanguageConfigTest, LabelsFollowTheLanguage) {
    engine::Label::Translator() = [](const std::string& key) { return "<" + key + ">"; };
    LanguageConfig& texts = *engine::Single<LanguageConfig>();
    texts.Load();
    texts.Load();  // as every level does
    const auto label = engine::NewObject("Label")->Add<engine::Label>();
    label->SetKey("guide_2_3");
    EXPECT_EQ(label->text, texts.GetString("guide_2_3"));
    texts.ChangeLangage(Language::French);
    EXPECT_EQ(label->text, "Crée-en une autre.");
    label->SetKey("elsewhere");
    EXPECT_EQ(label->text, "<elsewhere>");
}

}  // namespace Match3Core
