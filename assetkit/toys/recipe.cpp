/*
 * Turns a toy's text into a Recipe in one pass from top to bottom, or throws a Mistake that names
 * the line. Parser cuts a line into words and hands them to the reader of its first word, or to
 * ReadShape. A shape first gathers points and modifiers in a Draft; its finish function and Place
 * then make the Shape. Order counts: a line works on the last part above it, and after a paint the
 * shapes go to that paint's region, no longer to the body. What can only be known at the end is
 * checked last.
 */
#include "assetkit/toys/recipe.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <glm/common.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/mat4x4.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>
#include <map>
#include <sstream>

#include "assetkit/toys/curve.h"

namespace toys {
namespace {

using glm::mat3;
using glm::vec2;
using glm::vec3;
using glm::vec4;
using Numbers = std::vector<float>;

const std::map<std::string, unsigned> kColours = {
    {"coral", 0xF4483F}, {"sun", 0xFFC21A},   {"sea", 0x1F93F2},    {"leaf", 0x5CC626},  {"grape", 0xA548EE},
    {"rose", 0xFF6BB0},  {"mint", 0x22CDB2},  {"orange", 0xFF8A1E}, {"cream", 0xFFEFD2}, {"white", 0xFFFFFF},
    {"clay", 0xE0914F},  {"brown", 0x8A4A28}, {"dark", 0x2B1A3A},   {"ice", 0x8FE0FF},   {"peach", 0xFFC79A},
    {"deep", 0x0B5CB8},  {"steel", 0xBDCDE0},
};

// glm::rotate multiplies from the right, so the matrix is Y * X * Z and the call written last acts
// first on a vector.
mat3 Rotation(vec3 degrees) {  // about the fixed axes: z, then x, then y
  glm::mat4 m(1);
  m = glm::rotate(m, glm::radians(degrees.y), vec3(0, 1, 0));
  m = glm::rotate(m, glm::radians(degrees.x), vec3(1, 0, 0));
  m = glm::rotate(m, glm::radians(degrees.z), vec3(0, 0, 1));
  return mat3(m);
}

// One number stands for all three axes. Otherwise three are read unchecked, so the list must hold
// one or three; TakeNumbers sees to that through its counts.
vec3 ToVector(const Numbers& n) { return n.size() == 1 ? vec3(n[0]) : vec3(n[0], n[1], n[2]); }

// Doubles the copies: one at (2, 0, 0) mirrored along axis 0 gets a twin at (-2, 0, 0). The count
// is taken before the loop, or it would run on over its own twins, and the frame is copied because
// push_back may move the vector's memory.
void CopyMirrored(Shape& shape, int axis) {
  mat3 mirror(1);
  mirror[axis][axis] = -1;
  for (size_t i = 0, n = shape.copies.size(); i < n; i++) {
    Frame frame = shape.copies[i];
    // A frame's turn leads from the toy into the shape, so the mirror stands on the right and acts
    // before it.
    shape.copies.push_back({mirror * frame.at, frame.turn * mirror});
  }
}

// Replaces the copies by whole sets of them spread evenly over a circle. With a count of 4 about
// axis 1, a copy at (1, 0, 0) becomes four, at 0, 90, 180 and 270 degrees; the set at 0 degrees is
// the originals themselves.
void CopyAround(Shape& shape, int axis, float count) {
  std::vector<Frame> originals;
  originals.swap(shape.copies);
  for (int i = 0; i < int(count); i++) {
    vec3 degrees(0);
    degrees[axis] = 360.0f * float(i) / count;
    mat3 turn = Rotation(degrees);
    for (const Frame& frame : originals) shape.copies.push_back({turn * frame.at, frame.turn * glm::transpose(turn)});
  }
}

// What a shape's line says, before it is put together.
struct Draft {
  Shape shape;
  std::vector<Numbers> points;
  // Empty means that the line did not give them; Place then leaves the frame as it was.
  Numbers at, rot;
  float deep = 0.1f;
  float ring = 1, ringz = 1;
  bool hard = false, mirror = false, mirrorz = false;
};

// What may follow a shape's word, and how its points become the shape. ReadShape checks the number
// of points before it calls finish, so finish may index them without a check of its own.
struct ShapeWord {
  Shape::Kind kind;
  size_t fewest_points, most_points;
  std::vector<size_t> numbers;  // how many each point may have
  // The default reads the first point, so a shape that takes no points must bring its own finish,
  // as "below" and "like" do.
  std::function<void(Draft&)> finish = [](Draft& d) { d.shape.size = ToVector(d.points[0]); };
};

void SetPair(Draft& d) { d.shape.size = vec3(d.points[0][0], d.points[0][1], 0); }

// The points are smoothed here and not while they are read, because "hard" may come after them on
// the line.
void FinishTube(Draft& d) {
  for (const Numbers& n : d.points) d.shape.path.emplace_back(n[0], n[1], n[2], n[3]);
  if (!d.hard) d.shape.path = SmoothPath(d.shape.path);
}

void FinishLathe(Draft& d) {
  for (const Numbers& n : d.points) d.shape.outline.emplace_back(n[0], n[1]);
  if (!d.hard) d.shape.outline = SmoothProfile(d.shape.outline);
}

void FinishPlate(Draft& d) {
  for (const Numbers& n : d.points) d.shape.outline.emplace_back(n[0], n[1]);
  if (!d.hard) d.shape.outline = SmoothLoop(d.shape.outline);
  d.shape.size = vec3(d.deep);
}

// One point holds the number of tips, the outer radius and the inner one. Five tips give 10
// corners, 36 degrees apart and in turn far out and near; the first is a tip and points straight
// up, at 90 degrees.
void FinishStar(Draft& d) {
  const Numbers& n = d.points[0];
  int corners = std::clamp(int(n[0]), 2, 64) * 2;
  for (int i = 0; i < corners; i++) {
    float angle = glm::radians(90.0f + 360.0f * float(i) / float(corners));
    d.shape.outline.push_back(vec2(std::cos(angle), std::sin(angle)) * (i % 2 ? n[2] : n[1]));
  }
  if (!d.hard) d.shape.outline = SmoothLoop(d.shape.outline);
  d.shape.size = vec3(d.deep);
}

const std::map<std::string, ShapeWord> kShapes = {
    {"ball", {Shape::Kind::kBall, 1, 1, {1, 3}}},
    {"box", {Shape::Kind::kBox, 1, 1, {1, 3}}},
    {"cyl", {Shape::Kind::kCylinder, 1, 1, {2}, SetPair}},
    {"torus", {Shape::Kind::kTorus, 1, 1, {2}, SetPair}},
    {"tube", {Shape::Kind::kTube, 2, 40, {4}, FinishTube}},
    {"lathe", {Shape::Kind::kLathe, 3, 40, {2}, FinishLathe}},
    {"plate", {Shape::Kind::kPlate, 3, 40, {2}, FinishPlate}},
    {"star", {Shape::Kind::kPlate, 1, 1, {3}, FinishStar}},
    {"slabs", {Shape::Kind::kSlabs, 1, 1, {2}, SetPair}},
    {"wedges", {Shape::Kind::kWedges, 1, 1, {2}, SetPair}},
    {"below", {Shape::Kind::kBelow, 0, 0, {}, [](Draft&) {}}},
    {"like", {Shape::Kind::kLike, 0, 0, {}, [](Draft&) {}}},
};

// A word that may follow a shape, with the count of numbers it takes; an empty list means that it
// takes none and the next word is left alone. Setting only writes to the Draft, so of a word given
// twice the last one holds.
struct Modifier {
  std::vector<size_t> numbers;
  std::function<void(Draft&, const Numbers&)> set;
};

const std::map<std::string, Modifier> kModifiers = {
    {"at", {{3}, [](Draft& d, const Numbers& n) { d.at = n; }}},
    {"rot", {{3}, [](Draft& d, const Numbers& n) { d.rot = n; }}},
    {"blend", {{1}, [](Draft& d, const Numbers& n) { d.shape.blend = n[0]; }}},
    {"round", {{1}, [](Draft& d, const Numbers& n) { d.shape.round = n[0]; }}},
    {"grow", {{1}, [](Draft& d, const Numbers& n) { d.shape.grow = n[0]; }}},
    {"deep", {{1}, [](Draft& d, const Numbers& n) { d.deep = n[0]; }}},
    {"bend", {{1}, [](Draft& d, const Numbers& n) { d.shape.bend = n[0]; }}},
    {"twist", {{1}, [](Draft& d, const Numbers& n) { d.shape.twist = n[0]; }}},
    {"flute", {{2}, [](Draft& d, const Numbers& n) { d.shape.flutes = n[0], d.shape.flute_depth = n[1]; }}},
    {"ring", {{1}, [](Draft& d, const Numbers& n) { d.ring = n[0]; }}},
    {"ringz", {{1}, [](Draft& d, const Numbers& n) { d.ringz = n[0]; }}},
    {"hard", {{}, [](Draft& d, const Numbers&) { d.hard = true; }}},
    {"mirror", {{}, [](Draft& d, const Numbers&) { d.mirror = true; }}},
    {"mirrorz", {{}, [](Draft& d, const Numbers&) { d.mirrorz = true; }}},
};

class Parser {
 public:
  Parser(const std::string& file, const std::string& id) { recipe_.file = file, recipe_.id = id; }

  Recipe Read(const std::string& text) {
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
      // Empty lines and mere comments count too, so that a Mistake names the line as an editor
      // shows it.
      line_++;
      words_.clear(), next_ = 0;
      std::istringstream words(line);
      // A comment starts only at a word that begins with "//": in "sun//warm" the slashes stay
      // part of the word.
      for (std::string word; words >> word && word.rfind("//", 0) != 0;) words_.push_back(word);
      if (!words_.empty()) ReadLine();
    }
    CheckParts();
    // A member is not moved on return by itself. The recipe is gone from the parser afterwards, so
    // a Parser reads one text.
    return std::move(recipe_);
  }

 private:
  [[noreturn]] void Fail(const std::string& reason) const { throw Mistake(recipe_.file, line_, reason); }

  bool More() const { return next_ < words_.size(); }
  const std::string& Next(const char* what) {
    if (!More()) Fail(std::string("expected ") + what + " at the end of the line");
    return words_[next_++];
  }

  // Tells points from modifiers in a shape's line. A lone "-" is no number; whether the rest of
  // the word is sound is left to TakeNumbers.
  static bool LooksLikeNumbers(const std::string& word) {
    return std::isdigit(static_cast<unsigned char>(word[0])) || word[0] == '.' || (word[0] == '-' && word.size() > 1);
  }

  // Takes one word such as "0.5,1,-2": numbers with commas and no spaces between them. A comma at
  // the end fails, since from_chars then finds nothing to read, and so do "inf" and "nan", which
  // it would accept. `counts` lists the lengths allowed; the message names the last of them.
  Numbers TakeNumbers(const std::vector<size_t>& counts) {
    const std::string word = Next("numbers");
    Numbers numbers;
    const char *at = word.data(), *end = at + word.size();
    while (true) {
      float value = 0;
      auto [stop, fault] = std::from_chars(at, end, value);
      if (fault != std::errc() || !std::isfinite(value) || (stop != end && *stop != ','))
        Fail("\"" + word + "\" is no list of numbers");
      numbers.push_back(value);
      if (stop == end) break;
      at = stop + 1;
    }
    if (std::find(counts.begin(), counts.end(), numbers.size()) == counts.end())
      Fail("\"" + word + "\" has " + std::to_string(numbers.size()) + " numbers, not " + std::to_string(counts.back()));
    return numbers;
  }

  float TakeShare(const char* what) {
    float share = TakeNumbers({1})[0];
    if (share < 0 || share > 1) Fail(std::string(what) + " goes from 0 to 1");
    return share;
  }

  vec3 TakeColour() {
    const std::string& word = Next("a colour");
    unsigned code = 0;
    if (auto known = kColours.find(word); known != kColours.end()) {
      code = known->second;
    } else {
      const char* end = word.data() + word.size();
      // Reads behind the first letter before that is known to be "#"; the next check covers this
      // together with the length, so "#F00" is refused. #FF8A1E gives 255, 138 and 30, each then
      // divided by 255.
      auto [stop, fault] = std::from_chars(word.data() + 1, end, code, 16);
      if (word.size() != 7 || word[0] != '#' || fault != std::errc() || stop != end)
        Fail("\"" + word + "\" is no colour: write #rrggbb or a name of the palette");
    }
    return vec3(code >> 16 & 255u, code >> 8 & 255u, code & 255u) / 255.0f;
  }

  Part& CurrentPart() {
    if (recipe_.parts.empty()) Fail("this belongs below a part");
    return recipe_.parts.back();
  }

  void ReadLine() {
    static const std::map<std::string, void (Parser::*)()> kLines = {
        {"tags", &Parser::ReadTags},   {"view", &Parser::ReadView},       {"size", &Parser::ReadSize},
        {"hull", &Parser::ReadHull},   {"special", &Parser::ReadSpecial}, {"part", &Parser::ReadPart},
        {"paint", &Parser::ReadPaint}, {"ramp", &Parser::ReadRamp},
    };
    // A line's word is looked up before the shapes, and for a shape next_ stays 0, since ReadShape
    // must still see a join in front.
    if (auto line = kLines.find(words_[0]); line != kLines.end()) {
      next_ = 1;
      (this->*line->second)();
    } else {
      ReadShape();
    }
    // The readers take what they need and stop; words left over are caught here for all of them.
    if (More()) Fail("unexpected \"" + words_[next_] + "\"");
  }

  void ReadTags() {
    while (More()) recipe_.tags.push_back(Next("a tag"));
  }
  void ReadView() { recipe_.view = ToVector(TakeNumbers({3})); }
  void ReadSpecial() { recipe_.special = true; }
  void ReadSize() {
    recipe_.size = TakeNumbers({1})[0];
    if (*recipe_.size < 0.5f || *recipe_.size > 2) Fail("a toy is 0.5 to 2 units long");
  }
  void ReadHull() {
    vec3 low = ToVector(TakeNumbers({3})), high = ToVector(TakeNumbers({3}));
    // The corners may be written in any order; low and high are sorted for each axis.
    recipe_.hulls.push_back({glm::min(low, high), glm::max(low, high), line_});
  }

  void ReadPart() {
    Part part;
    part.line = line_;
    part.name = Next("a name");
    // Names must differ because "like" finds a part by its name.
    for (const Part& other : recipe_.parts)
      if (other.name == part.name) Fail("there is already a part \"" + part.name + "\"");
    Coat coat;
    coat.colour = TakeColour();
    while (More()) {
      const std::string word = Next("a word");
      if (word == "gloss")
        coat.gloss = TakeShare("gloss");
      else if (word == "clear")
        part.opacity = 1 - TakeShare("clear");
      else if (word == "detail")
        part.detail = std::clamp(TakeNumbers({1})[0], 0.25f, 4.0f);
      else
        Fail("a part has no \"" + word + "\"");
    }
    // The first coat is the part's own and needs no region. Ramps, paints and ReadShape count on
    // its being there.
    part.coats.push_back(coat);
    recipe_.parts.push_back(part);
  }

  void ReadPaint() {
    Coat coat;
    coat.line = line_;
    // Without a gloss of its own a paint takes that of the part's first coat, not that of the
    // paint above it.
    coat.gloss = CurrentPart().coats[0].gloss;
    coat.colour = TakeColour();
    if (More() && words_[next_] == "gloss") next_++, coat.gloss = TakeShare("gloss");
    CurrentPart().coats.push_back(coat);
  }

  void ReadRamp() {
    Ramp ramp;
    ramp.colour = TakeColour();
    ramp.from = ToVector(TakeNumbers({3}));
    ramp.to = ToVector(TakeNumbers({3}));
    if (ramp.from == ramp.to) Fail("a ramp leads from one point to another");
    if (More()) ramp.amount = TakeShare("a ramp's amount");
    // Goes to the newest coat: the part's own before any paint, afterwards the last paint's.
    CurrentPart().coats.back().ramps.push_back(ramp);
  }

  void ReadShape() {
    static const std::map<std::string, Shape::Join> kJoins = {
        {"+", Shape::Join::kAdd}, {"-", Shape::Join::kCut}, {"&", Shape::Join::kKeep}};
    Draft draft;
    Shape& shape = draft.shape;
    if (auto join = kJoins.find(words_[0]); join != kJoins.end()) shape.join = join->second, next_ = 1;
    const std::string word = Next("a shape");
    auto known = kShapes.find(word);
    if (known == kShapes.end()) Fail("\"" + word + "\" is no shape");
    shape.kind = known->second.kind;
    // Set before the modifiers are read, so that "round" can still replace it.
    shape.round = shape.kind == Shape::Kind::kLathe ? 0 : 0.04f;
    // The name must come right behind "like", before any modifier.
    if (shape.kind == Shape::Kind::kLike) shape.another = FindBody(Next("a part"));

    while (More()) {
      if (LooksLikeNumbers(words_[next_])) {
        draft.points.push_back(TakeNumbers(known->second.numbers));
        continue;
      }
      const std::string key = Next("a word");
      auto modifier = kModifiers.find(key);
      if (modifier == kModifiers.end()) Fail("a shape has no \"" + key + "\"");
      modifier->second.set(draft, modifier->second.numbers.empty() ? Numbers{} : TakeNumbers(modifier->second.numbers));
    }
    if (draft.points.size() < known->second.fewest_points || draft.points.size() > known->second.most_points)
      Fail("a " + word + " takes " + std::to_string(known->second.fewest_points) + " to " +
           std::to_string(known->second.most_points) + " points");
    known->second.finish(draft);
    Place(draft);

    // More than one coat means that a paint has begun. The body can't grow any more then, so its
    // shapes must stand above the first paint.
    Field& field = CurrentPart().coats.size() > 1 ? CurrentPart().coats.back().region : CurrentPart().body;
    if (field.shapes.empty() && shape.join != Shape::Join::kAdd) Fail("there is nothing yet to cut from");
    field.shapes.push_back(shape);
  }

  // Needs the size that finish has set. Rounding is held down to the smallest side: a box of
  // 0.5,0.02,0.5 gets 0.02 instead of 0.04. A cylinder leaves out size.z, which is 0 and would
  // take all rounding away.
  void Place(Draft& draft) {
    Shape& shape = draft.shape;
    if (shape.kind == Shape::Kind::kBox)
      shape.round = std::min({shape.round, shape.size.x, shape.size.y, shape.size.z});
    if (shape.kind == Shape::Kind::kCylinder) shape.round = std::min({shape.round, shape.size.x, shape.size.y});
    if (shape.kind == Shape::Kind::kPlate) shape.round = std::min(shape.round, shape.size.x);
    for (int k = 0; k < 3; k++)
      if (shape.kind == Shape::Kind::kBall && shape.size[k] <= 0) Fail("a ball has a radius above 0");
    if (draft.ring < 1 || draft.ring > 40 || draft.ringz < 1 || draft.ringz > 40) Fail("a ring has 1 to 40 copies");
    FindReach(&shape);
    Frame& frame = shape.copies[0];
    if (!draft.at.empty()) frame.at = ToVector(draft.at);
    // The transpose of a rotation is its inverse, which is what a frame keeps.
    if (!draft.rot.empty()) frame.turn = glm::transpose(Rotation(ToVector(draft.rot)));
    // Each step multiplies what the ones before it made: "mirror", "mirrorz" and a ring of 3 give
    // 2 * 2 * 3 = 12 copies. The mirrored ones are thus carried around the ring as well.
    if (draft.mirror) CopyMirrored(shape, 0);
    if (draft.mirrorz) CopyMirrored(shape, 2);
    if (draft.ring > 1) CopyAround(shape, 1, draft.ring);
    if (draft.ringz > 1) CopyAround(shape, 2, draft.ringz);
  }

  // Copies the body as it is at this line, so shapes added to that part later do not show up in
  // the copy. For the same reason a part may name itself without going in circles.
  std::shared_ptr<const Field> FindBody(const std::string& name) const {
    for (const Part& part : recipe_.parts)
      if (part.name == name) return std::make_shared<Field>(part.body);
    Fail("there is no part \"" + name + "\" above");
  }

  void CheckParts() {
    if (recipe_.parts.empty()) Fail("a toy needs a part");
    for (const Part& part : recipe_.parts) {
      // Moves the line back, so that Fail points at the part or paint that lacks a shape and not
      // at the end of the text.
      line_ = part.line;
      if (part.body.shapes.empty()) Fail("the part \"" + part.name + "\" has no shape");
      for (size_t i = 1; i < part.coats.size(); i++) {
        line_ = part.coats[i].line;
        if (part.coats[i].region.shapes.empty()) Fail("this paint has no shape to cover");
      }
    }
  }

  Recipe recipe_;
  std::vector<std::string> words_;
  size_t next_ = 0;
  int line_ = 0;
};

}  // namespace

Recipe ParseRecipe(const std::string& file, const std::string& id, const std::string& text) {
  return Parser(file, id).Read(text);
}

}  // namespace toys
