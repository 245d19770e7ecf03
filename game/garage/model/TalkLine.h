#pragma once
#include "engine/core/Fields.h"

/// How the owner of a car stands while saying a line.
ENUM(TalkCharacter, int, M_CrossHands, M_ToolInHand, M_GoodJob)

struct TalkLine {
    FIELDS(TalkLine, engine::Record, say, character)
    std::string say;  // a key, or the words themselves
    TalkCharacter character = TalkCharacter::M_CrossHands;
};
