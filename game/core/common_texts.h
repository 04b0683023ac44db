// Small texts that many screens share: countdowns, language keys, names as players may write them.
#pragma once

#include <string>
#include <string_view>

#include "game/ids/ads.h"
#include "game/ids/cycles.h"
#include "game/ids/languages.h"
#include "game/ids/resources.h"

namespace engine {
class Text;
}

// A countdown is a ready text ("01:00:00", "1d 2h"), or the key of one that takes the number of days as {0}.
struct CountdownText {
  std::string text;
  std::string_view key;
  int days = 0;
};

namespace CommonUtil {

CountdownText GetCountdownText(double seconds);
void ShowCountdown(engine::Text* text, double seconds);
std::string FormatMinutesSeconds(double seconds);  // "02:05"; whole hours are left out
// A period of a ranking and the year: "March 2026", "Week 12 2026".
void ShowCycleLabel(engine::Text* text, HaldorDefine::CycleType type, int year, int period);

// Language keys; empty for what has none.
std::string_view GetMonthKey(int month);
std::string GetPropNameKey(ResKind kind);  // boosters only
std::string GetPropDescKey(ResKind kind);

std::string_view GetLevelEndInterstitialName(InterstitialReason reason);

// The text without what a name must not hold: anything but ASCII letters, digits and spaces; the extended set adds
// common signs. all_allowed tells whether nothing had to go.
std::string FilterName(std::string_view text, bool* all_allowed, bool extended = false);

Language LanguageOfLocale(std::string_view locale);  // "zh_TW"; English for what the game does not speak
Language GetSystemLanguage();

}  // namespace CommonUtil
