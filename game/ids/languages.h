// The languages of the game: the column of the text table, and what the player's choice is stored as.
//
// The build asks for what a new one at the end needs, but for its locale (LanguageOfLocale) and room in the list of
// assets/ui/account/language.xml.
#pragma once

#include "game/ids/list.h"

IDS(Language, fk_English = 0, fk_French, fk_Russian, fk_SimplifiedChinese, fk_German, fk_Italian, fk_Spanish,
    fk_TraditionalChinese, fk_Japanese, fk_Korean);
