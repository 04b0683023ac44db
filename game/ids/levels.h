// What levels are made of: difficulty, mode, kinds of things on the floor, and the guide of a level.
#pragma once

#include "game/ids/list.h"

IDS(Difficulty, fl_Normal = 0, fl_Hard, fl_ExtremeHard);

// A level of the main line, a round of the graduate event, or one that is tried from the editor.
IDS(GameMode, fm_Normal = 1, fm_Round, fm_Try);

IDS(EntityKind, fn_Normal = 0, fn_Coin, fn_CollectEntity, fn_Lighting, fn_AddTime);

IDS(GuideKind, ez_None = 0, ez_BaseGuide, ez_GuideProp1, ez_GuideProp2, ez_GuideProp3, ez_GuideProp4, ez_GuidePreProp1,
    ez_GuidePreProp2);
