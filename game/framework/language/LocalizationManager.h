#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

ENUM(LanguageType, int, English, Polish, French, German, Portuguese, Italian, Spanish, Turkish)

/// The texts and pictures of the interface in the player's language. Labels with a key translate themselves.
class LocalizationManager : public FrameworkModule {
    FIELDS(LocalizationManager, engine::Component, defaultLanguage)

    LanguageType defaultLanguage = LanguageType::English;  // for players who have not chosen yet

    /// Takes up the language of the player's profile.
    void LocalizationInit();
    LanguageType CurrentLanguage() const { return languageType; }
    void ChangeLanguage(LanguageType type);

    /// The key itself when the table does not know it.
    std::string GetTextContent(std::string_view key) const;
    /// The picture's name; empty when there is none.
    std::string GetImagePath(std::string_view key) const;

    engine::Event<> LanguageChanged;

    int Priority() const override { return ModulePriority::Localization; }
    void OnInit() override;

private:
    void Save() const;
    LanguageType languageType = LanguageType::English;
};
