#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

namespace engine {
class Sprite;
struct FontAsset;
}  // namespace engine

ENUM(LanguageType, int, English, Polish, French, German, Portuguese, Italian, Spanish, Turkish)

/// The texts and pictures of the interface in the player's language. Labels with a key translate themselves.
class LocalizationManager : public FrameworkModule {
    FIELDS(LocalizationManager, engine::Component, defaultLanguage)

    ::LanguageType defaultLanguage = ::LanguageType::English;  // for players who have not chosen yet

    /// Takes up the language of the player's profile.
    void LocalizationInit();

    ::LanguageType LanguageType() const { return languageType; }
    void ChangeLanguage(::LanguageType type);

    /// In English where the player's language lacks it; the key itself when the table does not know it.
    std::string GetTextContent(std::string_view key) const;
    float GetFontSize(std::string_view key) const;  // 30 where the table says nothing
    // None where the table names none.
    engine::Ref<engine::Sprite> GetSprite(std::string_view key) const;

    // When the language changes, those who show texts are told first, then those who show pictures.
    void AddTextUpdateListener(engine::Delegate<> callback) { onTextUpdate.Add(std::move(callback)); }
    void RemoveTextUpdateListener(const engine::Delegate<>& callback) { onTextUpdate.Remove(callback); }
    void AddImageUpdateListener(engine::Delegate<> callback) { onImageUpdate.Add(std::move(callback)); }

    int Priority() const override { return ModulePriority::Localization; }
    void OnInit() override;

    // --- the game itself calls none of these ---
    engine::Ref<engine::FontAsset> GetFont(std::string_view key) const;
    void RemoveImageUpdateListener(const engine::Delegate<>& callback) { onImageUpdate.Remove(callback); }

private:
    void Show(::LanguageType type);
    void Save() const;

    ::LanguageType languageType = ::LanguageType::English;
    engine::Event<> onTextUpdate, onImageUpdate;
};
