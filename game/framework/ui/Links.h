#pragma once
#include "engine/core/Fields.h"

/// Pages that the game opens in the browser, from "config/Links.json".
struct Links : engine::Asset {
    FIELDS(Links, engine::Record, privacyPolicy, termsOfUse, socialPage, storePage)
    std::string privacyPolicy, termsOfUse, socialPage, storePage;

    static void OpenPrivacyPolicy();
    static void OpenTermsOfUse();
    static void OpenSocialPage();
    static void OpenStorePage();
    /// The game's own page in the store on this device, where it can be updated.
    static void OpenInStore();
};
