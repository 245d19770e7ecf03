/*
 * Holds the tags that callers hand to LogManager for the start of a line, as constants without any
 * state.
 */
#pragma once

/* LogManager formats the tag together with the message, so a tag must not contain braces: they
   would be read as places for values. */
struct LogTags {
    /* One declaration covers them all, so each new name needs its own star to be a pointer. Name
       and text can differ: EVENTS writes "[ Event ]" and SOCIAL_REQUEST "[ Facebook Req ]", so
       search a log for the text. */
    static constexpr const char *SCREEN_ORIENTATION = "[ Screen Orientation ]", *AB_TESTING = "[ AB Testing ]",
                                *APP_FOCUS = "[ Application Focus ]", *ANALYTICS = "[ Analytics ]",
                                *ANIMATION = "[ Animation ]", *BOARD = "[ Board ]", *BOOSTER = "[ Booster ]",
                                *CURRENCY = "[ Currency ]", *COINS = "[ Coins ]", *CRM = "[ Crm ]",
                                *DIALOG = "[ Dialog ]", *EVENTS = "[ Event ]", *FACEBOOK = "[ Facebook ]",
                                *FRIENDS = "[ Facebook Friends ]", *SOCIAL_REQUEST = "[ Facebook Req ]",
                                *GENERAL = "[ General ]", *INIT = "[ Init ]", *IO = "[ I/O ]", *LEVEL = "[ Level ]",
                                *LIFE = "[ Life ]", *MAP = "[ Map ]", *NETWORK = "[ Network Request ]",
                                *PAYMENT = "[ Payment ]", *PLUGINS = "[ External Plugins ]", *PROGRESS = "[ Progress ]",
                                *PURCHASE = "[ Purchase ]", *USER_INFO = "[ User Info ]", *SCENE = "[ Scene ]",
                                *SOCIAL = "[ Social ]", *TUTORIAL = "[ Tutorial ]", *WHEEL = "[ Wheel ]",
                                *GIFT_EVENT = "[ Gift Event ]", *CRITICAL = "[ Critical ]", *TREASURE = "[ Treasure ]",
                                *TOURNAMENT = "[ Tournament ]", *ADVERTISEMENT = "[ Advertisement ]",
                                *OFFER_FLOW = "[ Offer Flow ]";
};
