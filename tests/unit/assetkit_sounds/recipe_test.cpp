/*
 * Checks how recipe text becomes a list of events, without mixing any sound. Good recipes are read
 * from strings, and their events are compared by piano key, start, length, velocity or slur. Bad
 * ones run through a table that pairs each text with the exact message it must raise.
 */
#include "assetkit/sounds/recipe.h"

#include <gmock/gmock.h>

#include "assetkit/sounds/pitch.h"

namespace sounds {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

// Pitches as the keys of a piano, in the order they are played.
std::vector<int> Keys(const Recipe& recipe) {
  std::vector<int> keys;
  for (const Event& event : recipe.events) keys.push_back(NearestKey(event.hz));
  return keys;
}

TEST(Recipe, OneLineWalksTheScale) {
  // Four notes over .3 s start .1 s apart, at .5, .6, .7 and .8. The scale from C5 to A5 has five
  // notes, so four even steps fall on C, D, G and A and pass over F. The last velocity is .8 times
  // end=.5, which is .4.
  Recipe recipe = ReadRecipe("x/A.txt", "0.5 marimba C5 n=4 over=.3 to=A5 end=.5 vel=.8  # C D F G A\n");
  EXPECT_EQ(recipe.name, "A");
  EXPECT_THAT(Keys(recipe), ElementsAre(72, 74, 79, 81));
  EXPECT_NEAR(recipe.events[3].at, .8, 1e-6);
  EXPECT_NEAR(recipe.events[3].vel, .4, 1e-6);
}

TEST(Recipe, BarsFollowChordsAndSwing) {
  Recipe recipe = ReadRecipe("a.txt",
                             "clip tempo=60 swing=.6\n"
                             "chords\n1 | F Bb/D |\n"
                             "track harp human=0 low=C4\n1 | a . b - | \n"
                             "track bass human=0 low=E2\n1 | . 1 . 1 . . . . |\n");
  // Events stand in the order of the tracks, not of time: the bass at .6 s follows the harp's note
  // at 2 s.
  EXPECT_THAT(Keys(recipe), ElementsAre(60, 65, 41, 41));  // C4 of F C A, F4 of D F Bb; F2 twice
  EXPECT_NEAR(recipe.events[1].at, 2, 1e-6);
  // At tempo 60 a step of the harp lasts 1 s, and the dash holds the note for a second step.
  EXPECT_NEAR(recipe.events[1].len, 2, 1e-6);
  EXPECT_NEAR(recipe.events[2].at, .6, 1e-6);  // the second half of the beat comes late
}

TEST(Recipe, NotesThatTouchAreSlurredOnlyWhenBlown) {
  Recipe recipe = ReadRecipe("a.txt", "track ocarina\n1 | F4 G4 . A4 |\ntrack uke\n1 | F4 G4 |\n");
  std::vector<float> slurs;
  for (const Event& event : recipe.events) slurs.push_back(event.options.Get("slur", 0));
  // A slur carries the pitch in Hz of the note before, here F4. The rest before A4 breaks it.
  EXPECT_THAT(slurs, ElementsAre(0, FloatNear(349.2f, .1f), 0, 0, 0));
}

TEST(Recipe, MistakesNameFileLineAndReason) {
  // A bare number counts as a pitch in Hz, so 5 fails on the range, while nan is refused as no
  // number at all.
  const struct {
    const char *text, *mistake;
  } cases[] = {
      {"\n0 marimbo F4", "a.txt:2: unknown instrument 'marimbo'"},
      {"0 marimba H4", "a.txt:1: 'H4' is neither a number nor a pitch"},
      {"0 marimba nan", "a.txt:1: 'nan' is neither a number nor a pitch"},
      {"0 marimba 5", "a.txt:1: a pitch must lie between 20 and 15000 Hz"},
      {"0 marimba F4 loud=3", "a.txt:1: unknown option 'loud=3'"},
      {"0 marimba F4 t60=-1", "a.txt:1: t60 must lie between 0.01 and 10"},
      {"0 marimba F4\nclip loud=-20", "a.txt:2: 'clip' must be the first line"},
      {"track marimba\n1 | F4 . . |", "a.txt:2: bar 1 has 3 steps, not 1, 2, 4, 8, 12 or 16"},
      {"track uke\n1 | v |", "a.txt:2: 'v' needs a chord in bar 1"},
      {"clip loop=1 bars=2\ntrack uke\n3 | F4 |", "a.txt:3: there is no bar 3"},
      {"chords\n1 | Fx |", "a.txt:2: unknown chord 'Fx'"},
      {"1 | F4 |", "a.txt:1: bars need a 'track' or 'chords' before them"},
      {"# nothing", "a.txt:1: no notes"},
  };
  for (const auto& [text, mistake] : cases) {
    try {
      ReadRecipe("a.txt", text);
      // Adds a failure without leaving the test, so the remaining cases still run.
      ADD_FAILURE() << "taken: " << text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), mistake);
    }
  }
}

}  // namespace
}  // namespace sounds
