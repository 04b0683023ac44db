/*
 * Checks the attributes of one element against word lists and says in a sentence what is wrong
 * first. FindFault gathers the words that the tag and its "also" qualities allow, then takes the
 * attributes in their order: the name must be known, a value of numbers must have the right count,
 * and a colour the right form. The tables are plain strings parted by blanks, so a new attribute
 * needs only a word there, and a line in kNumbers if it holds numbers.
 */
#include "assetkit/layouts/vocabulary.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "engine/data/words.h"

namespace layouts {
namespace {

// What each kind of element knows beside the common attributes.
const std::map<std::string, std::string> kOwn = {
    {"rect", ""},
    {"object", ""},
    {"image", ""},
    {"raw", "texture window"},
    {"text", "text font font-size align outline outline-color spacing wraps best-fit"},
    {"button", "press"},
    {"scroll", "axes viewport content elastic"},
    {"input", "limit lines written placeholder"},
    {"toggle", "on off checked"},
    {"slider", "bar handle value"},
    {"mask", ""},
    {"group", "touch"},
    {"canvas", "layer order touch"},
    {"row", "spacing align padding counts-scale fits"},
    {"column", "spacing align padding counts-scale fits"},
    {"grid", "spacing align padding counts-scale fits columns"},
    {"particles",
     "picture glow burst rate warm delay during every life area ring aim spread speed drag pull across growth fade "
     "colours tints turn whirl streak flips stays layer order"},
    {"trail", "picture glow life across growth fade colours layer order"},
    {"skeleton", "skeleton motion loop"},
};
const std::string kCommon =
    "name at size anchor pivot stretch scale angle active spin class taps maskable also color alpha fits-text widest";
const std::string kPicture = "sprite kind fill amount keep-aspect";

// Both ends are included.
struct Count {
  size_t least, most;
};
// Looked up by name alone, whatever the element is: "spacing" takes one or two numbers in a text
// as in a grid.
const std::map<std::string, Count> kNumbers = {
    {"at", {2, 3}},        {"size", {2, 2}},    {"anchor", {2, 4}},   {"pivot", {2, 2}},   {"scale", {1, 2}},
    {"angle", {1, 3}},     {"spin", {1, 1}},    {"window", {4, 4}},   {"spacing", {1, 2}}, {"padding", {4, 4}},
    {"columns", {1, 1}},   {"alpha", {1, 1}},   {"amount", {1, 1}},   {"limit", {1, 1}},   {"value", {1, 1}},
    {"font-size", {1, 1}}, {"outline", {1, 1}}, {"best-fit", {2, 2}}, {"order", {1, 1}},   {"stretch", {4, 4}},
    {"widest", {1, 1}},
};

// The blanks around both make only whole words match: "size" is not found in "font-size".
bool Contains(const std::string& words, const std::string& word) {
  return (" " + words + " ").find(" " + word + " ") != std::string::npos;
}

bool IsColor(const std::string& text) {
  // Six hex digits or eight after the #, so seven or nine characters in all.
  return (text.size() == 7 || text.size() == 9) && text[0] == '#' &&
         std::all_of(text.begin() + 1, text.end(), [](unsigned char c) { return std::isxdigit(c); });
}

std::string FindNumberFault(const std::string& name, const Count& count, std::string& value) {
  std::vector<std::string> words = engine::Words(value);
  value.clear();
  // The range for an anchor is 2 to 4, but three numbers fit neither form, so they are refused
  // separately.
  bool good = words.size() >= count.least && words.size() <= count.most && !(name == "anchor" && words.size() == 3);
  for (const std::string& word : words) {
    // A stretch may leave a side out with "-", which still counts as one of its four words.
    good = good && (IsNumber(word) || (name == "stretch" && word == "-"));
    // The value is put together again even after a bad word, so the message quotes all of it.
    value += (value.empty() ? "" : " ") + word;
  }
  std::string many = std::to_string(count.least);
  if (count.most > count.least) many += " to " + std::to_string(count.most);
  return good ? "" : "needs " + many + (count.most > 1 ? " numbers in " : " number in ") + name + "=\"" + value + "\"";
}

}  // namespace

std::string FindFault(const std::string& tag, Attributes& attributes) {
  auto own = kOwn.find(tag);
  if (own == kOwn.end()) return "is no kind of element";
  std::string known = kCommon + " " + own->second;
  if (tag != "text" && tag != "raw" && tag != "object") known += " " + kPicture;
  for (const std::string& quality : engine::Words(attributes.Get("also"))) {
    // Each quality in this list must also be a key of kOwn, or the at() below throws.
    if (!Contains("mask group canvas row column grid button", quality)) return "cannot also be a " + quality;
    known += " " + kOwn.at(quality);
  }
  Attributes checked;
  // Name and value are copies, so FindNumberFault can rewrite the value without touching the
  // caller's list.
  for (auto [name, value] : attributes) {
    // Names with a capital letter pass with any value, as the tables hold only small ones.
    bool is_data = std::isupper(static_cast<unsigned char>(name[0]));
    if (!is_data && !Contains(known, name))
      return "knows no " + name + "=\"…\" (data of the code begins with a capital letter)";
    if (auto count = kNumbers.find(name); count != kNumbers.end()) {
      if (std::string fault = FindNumberFault(name, count->second, value); !fault.empty()) return fault;
    }
    if ((name == "color" || name == "outline-color") && !IsColor(value))
      return "needs a colour such as #FFC822 in " + name + "=\"" + value + "\"";
    checked.Set(name, value);
  }
  // Reached only when all is good; after a fault the caller still has its attributes as they were.
  attributes = checked;
  return "";
}

// FindFault lets these through without looking at the path.
bool NamesDescendant(const std::string& attribute) {
  return Contains("viewport content written placeholder on off bar handle fits-text", attribute);
}

}  // namespace layouts
