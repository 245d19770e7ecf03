#pragma once
#include "engine/core/Fields.h"

/// Pages that the game opens in the browser, from "config/Links.json".
struct Links : engine::Asset {
    FIELDS(Links, engine::Record, privacyPolicy, termsOfUse, socialPage)
    std::string privacyPolicy, termsOfUse, socialPage;

    static void OpenPrivacyPolicy();
    static void OpenTermsOfUse();
    static void OpenSocialPage();
    /// The game's own page in the platform's store.
    static void OpenStorePage();
};
