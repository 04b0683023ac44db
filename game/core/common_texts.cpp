/*
 * Builds short texts and language keys for screens, and sets some of them on a text element
 * through LocalizationMgr. Countdowns are first split into a ready text or a key, then shown in
 * the matching style. The rest are lookups that turn a month, booster, ad reason or locale into a
 * name, with an empty or default answer for unknown input, and a filter for names.
 */
#include "game/core/common_texts.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/app/locale.h"
#include "engine/ui/text.h"
#include "game/core/format.h"
#include "game/core/localization.h"
#include "game/core/prop_config.h"

namespace CommonUtil {

CountdownText GetCountdownText(double seconds) {
  // Negative time counts as zero, and so does NaN, because max keeps its first argument when the
  // comparison fails.
  int64_t all = static_cast<int64_t>(std::floor(std::max(0.0, seconds)));
  int64_t days = all / 86400, hours = all / 3600 % 24, minutes = all / 60 % 60, rest = all % 60;
  // Whole days are words in the player's language, and minutes are dropped: 86400 and 89999
  // seconds both give the key for one day. From the next hour on, 90000 seconds, it is "1d 1h".
  if (days > 0 && hours == 0) {
    return {{}, days > 1 ? "CommonTimeDaysDesc" : "CommonTimeDayDesc", static_cast<int>(days)};
  }
  if (days > 0) return {FormatText("{0}d {1}h", {days, hours}), {}, 0};
  // Below a minute the hours are left out: 59 gives "00:59", but 60 gives "00:01:00".
  if (hours == 0 && minutes == 0) return {FormatText("00:{0:D2}", {rest}), {}, 0};
  return {FormatText("{0:D2}:{1:D2}:{2:D2}", {hours, minutes, rest}), {}, 0};
}

void ShowCountdown(engine::Text* text, double seconds) {
  if (!text) return;
  CountdownText shown = GetCountdownText(seconds);
  auto& texts = LocalizationMgr::GetInstance();
  if (shown.key.empty()) return texts.SetText(text, shown.text, LocalizationMgr::kTitle, false);  // words leave theirs
  texts.SetLocalizedFormat(text, std::string(shown.key), LocalizationMgr::kDescription, shown.days);
}

void ShowCycleLabel(engine::Text* text, HaldorDefine::CycleType type, int year, int period) {
  static constexpr std::string_view kKeys[] = {"", "Week", "Day", "Hour", "Minite"};
  auto& texts = LocalizationMgr::GetInstance();
  auto number = static_cast<size_t>(type);
  // Type 0 names the month by its period, so the first entry of kKeys only keeps the places of the
  // others. A type outside the table gives an empty key.
  std::string key(number == 0 ? GetMonthKey(period) : number < std::size(kKeys) ? kKeys[number] : "");
  // The period fills {0} in the label, and the label and year then fill {0} and {1} of
  // "CycleDate", so each language decides their order.
  std::string label = FormatText(texts.GetText(key), {period});
  texts.SetText(text, FormatText(texts.GetText("CycleDate"), {label, year}), LocalizationMgr::kDescription, true);
}

std::string FormatMinutesSeconds(double seconds) {
  int64_t all = static_cast<int64_t>(std::max(0.0, seconds));
  // 3725 seconds are 62 minutes and 5 seconds, shown as "02:05".
  return FormatText("{0:D2}:{1:D2}", {all / 60 % 60, all % 60});
}

std::string_view GetMonthKey(int month) {
  static constexpr std::string_view kMonths[] = {"January", "February", "March",     "April",   "May",      "June",
                                                 "July",    "August",   "September", "October", "November", "December"};
  return month >= 1 && month <= 12 ? kMonths[month - 1] : std::string_view();
}

std::string GetPropNameKey(ResKind kind) {
  return ObjectUtil::IsProp(kind) || ObjectUtil::IsPreProp(kind) ? std::string(NameOf(kind)) + "Name" : std::string();
}

std::string GetPropDescKey(ResKind kind) {
  return ObjectUtil::IsProp(kind) || ObjectUtil::IsPreProp(kind) ? std::string(NameOf(kind)) + "Desc" : std::string();
}

std::string_view GetLevelEndInterstitialName(InterstitialReason reason) {
  // Every reason other than success and failure counts as quitting.
  return reason == go_success ? "n_lvComplete" : reason == go_fail ? "n_lvFailed" : "n_lvQuit";
}

std::string FilterName(std::string_view text, bool* all_allowed, bool extended) {
  constexpr std::string_view kSigns = "~!@#$%^&*()-_=+;:'\"\\|,<.>/?", kMiddleDot = "·";
  std::string kept;
  // Goes byte by byte. Bytes of characters outside ASCII match none of the sets and fall out one
  // at a time; the middle dot is compared and kept whole, so no broken UTF-8 is left behind.
  // "Ann_7" becomes "Ann7", or stays as it is with the extended set.
  for (size_t i = 0; i < text.size();) {
    char c = text[i];
    bool letter = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == ' ';
    if (letter || (extended && kSigns.find(c) != kSigns.npos)) {
      kept += c;
    } else if (extended && text.substr(i).starts_with(kMiddleDot)) {
      kept += kMiddleDot;
      // The step at the end of the loop takes the last byte.
      i += kMiddleDot.size() - 1;
    }
    ++i;
  }
  // Bytes are only ever left out, so equal length means equal text.
  if (all_allowed) *all_allowed = kept.size() == text.size();
  return kept;
}

Language LanguageOfLocale(std::string_view locale) {
  // The first match wins, so the longer Chinese codes must stand before "zh", which would also
  // take "zh_TW".
  static constexpr struct {
    std::string_view code;
    Language language;
  } kLanguages[] = {
      {"zh_TW", fk_TraditionalChinese},
      {"zh_HK", fk_TraditionalChinese},
      {"zh_MO", fk_TraditionalChinese},
      {"zh_Hant", fk_TraditionalChinese},
      {"zh", fk_SimplifiedChinese},
      {"fr", fk_French},
      {"ru", fk_Russian},
      {"de", fk_German},
      {"it", fk_Italian},
      {"es", fk_Spanish},
      {"ja", fk_Japanese},
      {"ko", fk_Korean},
  };
  for (const auto& row : kLanguages) {
    if (locale.starts_with(row.code) &&
        (locale.size() == row.code.size() || !std::isalpha(static_cast<unsigned char>(locale[row.code.size()])))) {
      return row.language;
    }
  }
  return fk_English;
}

Language GetSystemLanguage() { return LanguageOfLocale(engine::SystemLocale()); }

}  // namespace CommonUtil
