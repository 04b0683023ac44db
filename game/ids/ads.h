// Where a rewarded video is offered, and what ends before an interstitial.
#pragma once

#include "game/ids/list.h"

IDS(AdPlacement, bpj_None = 0, bpj_clear_slot, bpj_add_game_time, bpj_add_life, bpj_open_box_retry,
    bpj_level_add_preprop, bpj_prop_ad, bpj_victory_award, bpj_video_coin, bpj_lucky_wheel);

IDS(InterstitialReason, go_success = 0, go_fail, go_pause);
