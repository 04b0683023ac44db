// Which way the bubbles and the arrows of the guide point.
#pragma once

#include "game/ids/list.h"

// The side on which the bubble stands.
IDS(BubbleDirection, ly_Up = 0, ly_Down, ly_Left, ly_Right);

// Bottom, left top, top, right top, left, right, left bottom, right bottom.
IDS(ArrowDirection, lp_B = 0, lp_LT, lp_T, lp_RT, lp_L, lp_R, lp_LB, lp_RB);
