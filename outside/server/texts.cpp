/*
 * Holds the fixed names, team texts and chat lines and hands them out as spans. The tables are
 * constants that last as long as the program, so a span may be kept and costs no copy. Countries
 * and TeamNames give whole tables, while Lines picks one by the kind of talk. Nothing is chosen at
 * random or filled in here: a line goes out with its {0} still in it, and whoever sends it has to
 * put the name there.
 */
#include "outside/server/texts.h"

namespace server {
namespace {

// English has 64 names where each other language has 20, because it also has the largest share of
// players and would repeat itself sooner. "Grandpa Joe" and "Captain Ted" use up the 11 characters
// that a name may have, so count before adding a longer one.
constexpr const char* kEnglish[] = {
    "Maggie",  "Nana Sue", "Big Al",      "JennyB",    "Biscuit",     "Tilly",      "DadOf3",     "Rosie May",
    "Oscar",   "Poppy",    "Grandpa Joe", "Kev",       "SunnyDee",    "Ellie",      "Mr Pickles", "Teapot",
    "Harriet", "Gus",      "Moonpie",     "Laura J",   "Captain Ted", "Bumblebee",  "Chloe",      "Wendy",
    "Pudding", "Aunt Bea", "Sammy",       "Lucky Lou", "Nora",        "Jellybean",  "Dotty",      "Uncle Rob",
    "Freya",   "Maple",    "Tina T",      "Noodle",    "Ivy",         "Sleepy Sam", "Hazel",      "Marge",
    "Pip",     "Kiki",     "Ruby Red",    "Otis",      "Peaches",     "Daisy",      "Polly",      "Rusty",
    "Bella",   "Mo",       "Sprout",      "Abby",      "Waffles",     "Finn",       "Gemma",      "Old Pete",
    "Birdie",  "Mabel",    "Lemon Drop",  "Skye",      "Hank",        "Dee Dee",    "Buttercup",  "Theo"};
// Accents are left out, as in Amelie and Zoe, which keeps each character a single byte.
constexpr const char* kFrench[] = {"Amelie",  "Mamie Jo", "Petit Loup", "Jules",     "Manon",   "Titou",   "Chouquette",
                                   "Lucie",   "Nono",     "Camille",    "Papi Marc", "Clem",    "Pauline", "Ptit Chou",
                                   "Bastien", "Coralie",  "Zoe",        "Fanfan",    "Margaux", "Leo"};
// Written in Latin letters, like the Chinese, Japanese and Korean names below, so that one rule
// for letters and length holds for all of them.
constexpr const char* kRussian[] = {"Katya",   "Sasha", "Olga",     "Misha", "Babulya", "Lena",   "Dima",
                                    "Natasha", "Kotik", "Nastya",   "Vova",  "Sveta",   "Anya K", "Yura",
                                    "Ryzhik",  "Tanya", "Lisichka", "Masha", "Pasha",   "Zhenya"};
// A doubled name such as "Tian Tian" counts with its blank, so it takes 9 of the 11 characters.
constexpr const char* kChinese[] = {"Xiao Yu",   "Lili",  "Ming",     "Mei Mei", "Xiao Long", "Wei",     "Jing",
                                    "Tian Tian", "Fang",  "Lao Wang", "Yuan",    "Hong",      "Mao Mao", "Ling",
                                    "Bao Bao",   "An An", "Jia",      "Qiqi",    "Dou Dou",   "Lan"};
// An umlaut is spelled with two letters, as in Kruemel, and both count towards the length.
constexpr const char* kGerman[] = {"Heike", "Uwe",    "Sabine",  "Omi Gerda", "Kruemel", "Jonas",   "Lotte",
                                   "Maxi",  "Steffi", "Waldfee", "Moni",      "Tobi",    "Anke",    "Opa Heinz",
                                   "Greta", "Knut",   "Fritzi",  "Emil",      "Birgit",  "Schnecke"};
constexpr const char* kItalian[] = {"Giulia", "Luca",    "Nonna Pina", "Chiara",   "Beppe",    "Stellina", "Matteo",
                                    "Ale",    "Francy",  "Martina",    "Zio Gino", "Elena",    "Pallina",  "Marco B",
                                    "Dani",   "Ornella", "Sara",       "Peppe",    "Federica", "Lorenzo"};
// "Abuela Tere" has the full 11 characters, blank included.
constexpr const char* kSpanish[] = {"Lucia", "Pablo", "Abuela Tere", "Carmen", "Paco",    "Solete",  "Marta",
                                    "Javi",  "Nuria", "Chispa",      "Rocio",  "Diego",   "La Mari", "Andres",
                                    "Pilar", "Luna",  "Toni",        "Gatita", "Elena R", "Manolo"};
constexpr const char* kJapanese[] = {"Yuki",  "Hana", "Mochi", "Sakura", "Kenji", "Aoi",  "Tama",
                                     "Riko",  "Haru", "Momo",  "Taro",   "Nana",  "Sora", "Miki",
                                     "Azuki", "Ren",  "Kaori", "Hiro",   "Chibi", "Yuzu"};
constexpr const char* kKorean[] = {"Minji", "Jihoon", "Haneul", "Soyeon", "Dalgi", "Hyunwoo", "Jiwoo",
                                   "Bori",  "Yuna",   "Minsu",  "Sujin",  "Kongi", "Eunji",   "Taeho",
                                   "Areum", "Nari",   "Dodam",  "Mina K", "Jisoo", "Hodu"};

// The shares have to add up to twelve: 4 for English and 1 for each of the eight others. English
// thus stands for a third of the players. A new language needs its share taken from one that is
// here, or the sum no longer fits the twelfths. The length of each name table travels in its span,
// so the tables may grow without a change here.
constexpr Country kCountries[] = {
    {"EN", 4, kEnglish}, {"FR", 1, kFrench},  {"RU", 1, kRussian},  {"ZH", 1, kChinese}, {"DE", 1, kGerman},
    {"IT", 1, kItalian}, {"ES", 1, kSpanish}, {"JA", 1, kJapanese}, {"KO", 1, kKorean},
};

// Forty teams, each name with a description that belongs to it, so the two should be moved or
// changed together. Names keep to 11 characters, which "Cozy Corner" and "Marshmallow" use up, and
// the longest description has 28. "Thirty friends" repeats kTeamSize from teams.h in words and has
// to follow when that number changes.
constexpr TeamTexts kTeams[] = {
    {"Happy Heap", "Play daily, be nice :)"},
    {"Night Owls", "Always somebody awake here"},
    {"Cozy Corner", "Tea, cats and matching toys"},
    {"The Sorters", "We answer every life request"},
    {"Lucky Seven", "Seven slots, thirty friends"},
    {"Puzzle Pals", "New here? You're welcome!"},
    {"Kaffeeklub", "Erst Kaffee, dann Level"},
    {"Slow Snails", "No pressure, just puzzles"},
    {"Busy Bees", "Active players only, please"},
    {"Les Copains", "Bonne humeur obligatoire !"},
    {"Sofa Heroes", "Saving toys from the sofa"},
    {"One More Go", "It's never just one, is it?"},
    {"Early Birds", "Coffee first, then a level"},
    {"Los Amigos", "Jugamos, charlamos, ganamos"},
    {"Rainy Days", "Best played under a blanket"},
    {"Panda Party", "Lives shared all day long"},
    {"Magnet Gang", "Battle every weekend!"},
    {"Sakura Club", "Take your time and enjoy"},
    {"Old Friends", "Together since level one"},
    {"Matrioshka", "Small, smaller, smallest"},
    {"Paper Boats", "Go with the flow"},
    {"Team Nonna", "Mangia, gioca, riposa"},
    {"Red Rockets", "Up the list we go!"},
    {"Cat People", "Paws on the screen allowed"},
    {"Dog People", "Good boys and good players"},
    {"Hedgehogs", "Small, prickly, very kind"},
    {"Snow Days", "Schools closed, game's on"},
    {"Pancakes", "Stacking up since breakfast"},
    {"Sea Breeze", "Relaxed team, all welcome"},
    {"Team Teapot", "Short, stout and unbeatable"},
    {"Button Box", "Everything in its place"},
    {"Moonlight", "Late levels, sweet dreams"},
    {"Dalbit", "Play a little every day"},
    {"Fresh Start", "Beginners help beginners"},
    {"Marshmallow", "Soft talk, strong play"},
    {"Good Vibes", "Friends and family team"},
    {"Nap Time", "Levels between the naps"},
    {"Green Frogs", "Hop in!"},
    {"Sunny Side", "Chatty bunch, join the fun!"},
    {"Tin Robots", "Beep. Match. Beep."},
};

// Small talk that needs no occasion and no partner: no line holds {0}, so it can go out without a
// name at hand. A line about a battle or an event doesn't belong here, since it would also turn up
// while none is running.
constexpr const char* kAny[] = {
    "Morning everyone! Coffee first, then one level. Maybe five.",
    "Finally beat the one I was stuck on since Tuesday!",
    "Who hid the last duck at the very bottom? I was there for ages",
    "Down to my last slot and still won. My heart!",
    "I always tap the wrong thing when the clock turns red",
    "Anyone else saving their magnets for the hard ones?",
    "Lunch break level, wish me luck",
    "Lost with two toys left on the floor. Two!",
    "My daughter just beat the level I gave up on. She's six",
    "The freeze is so underrated, try it when time gets tight",
    "Three wins in a row, not stopping now",
    "Good night all, see you tomorrow",
    "Back from holiday, what did I miss?",
    "That was a rough one. Needed all my coins to save it",
    "Tip: clear the big ones first, the little ones hide underneath",
    "Is it me or are there more donuts lately? Now I'm hungry",
    "Bus was late, so I got four levels done. Not complaining",
    "Fan first, think later. Works every time",
    "Rain all day here, so puzzles all day it is",
    "My cat sat on the tablet and made a match. So proud of her",
    "One more level, I said. An hour ago",
    "We're climbing the list! Nice work, everybody",
    "So close, then I ran out of space. Again!",
    "If you're low on lives just ask, I'm around all evening",
    "That duck is so cute I don't want to match it",
    "New phone, same old habit",
    "The undo just saved me. I'll never laugh at it again",
    "I need a level without mushrooms. Just one",
    "Won with one second left!!",
    "Hi all, quiet day today?",
    "Nobody talk to me until I've beaten this one :)",
    "Grandkids are here, so I've got expert help today",
    "Slow and steady, no lives lost today",
    "I hear that little match sound in my sleep",
    "Tea's ready, tablet's charged. Perfect evening",
    "Second try! Told you it gets easier",
    "Saving my coins from now on. Really. This time for sure",
    "The wheel gave me boosters today, what did you get?",
    "Took me ten tries, but who's counting? Me. I'm counting",
    "Just popping in to say hello!",
    "Whoever gave me lives last night, thank you!",
    "I match the carrots first. Eat your veggies, people",
};
// These take for granted that a battle is on, and one even that a team stands above ours. They
// have a kind of their own so that a caller can ask for them at the right time only.
constexpr const char* kBattle[] = {
    "Battle's on! Every level counts",
    "Hard levels are worth more in the battle, just saying",
    "We can still catch the team above us, come on!",
    "Doing a few more for the battle, then off to bed",
    "Go team go! Let's take home some coins this time",
};
// Kept apart for the same reason as the battle lines: lollipops and boxes mean nothing to a reader
// outside the treasure event.
constexpr const char* kTreasure[] = {
    "Keep collecting those lollipops, every one helps!",
    "Let's get that last box open this time",
    "I can smell the treasure from here. Or is it dinner?",
    "Lollipops everywhere, I love this event",
};
// Spoken by the others to somebody new. Each line holds {0} once, so the newcomer's name has to be
// known; with Nora the second one becomes "Hi Nora, glad you're here!".
constexpr const char* kWelcome[] = {
    "Welcome, {0}!",
    "Hi {0}, glad you're here!",
    "Hey {0}, welcome to the team",
    "Welcome {0}! Ask for lives any time",
    "A new face! Hello {0} :)",
};
constexpr const char* kHello[] = {
    "Hi {0}!", "Hey {0} :)", "Good to see you, {0}", "Hello {0}, how's it going?", "{0}! Always nice to hear from you",
};
// Only the first line holds {0}, so whoever fills in the name must also accept a line with no
// place for it. None gives a real answer, which lets them follow a question on any subject.
constexpr const char* kQuestion[] = {
    "Good question, {0}. Anyone?",
    "No idea, but now I want to know too",
    "Hmm, I'd have to think about that one",
};
// Said after lives have come in. They thank the whole team and hold no {0}, so it doesn't matter
// who or how many gave.
constexpr const char* kThanks[] = {
    "Thanks for the lives!",
    "You're lifesavers, thank you!",
    "Full again, thanks all",
    "Aw, thank you all so much",
};

// The newcomer's own first words, the counterpart to kWelcome. He greets everybody at once, so
// there is no {0}.
constexpr const char* kArrival[] = {
    "Hi everyone, thanks for having me!",   "Hello from your newest member :)",
    "Hey team! Happy to be here",           "Hi all! Heard this is where the nice people are",
    "Hello! Lives for everybody, just ask",
};

}  // namespace

// The span takes its length from the array, so a new row is seen by callers without a count to
// update.
std::span<const Country> Countries() { return kCountries; }
std::span<const TeamTexts> TeamNames() { return kTeams; }

// Every kind of talk has its own table. There is no default branch, so a compiler that warns about
// switches can name a kind that was added to Talk and forgotten here.
std::span<const char* const> Lines(Talk talk) {
  switch (talk) {
    case Talk::kAny:
      return kAny;
    case Talk::kBattle:
      return kBattle;
    case Talk::kTreasure:
      return kTreasure;
    case Talk::kWelcome:
      return kWelcome;
    case Talk::kHello:
      return kHello;
    case Talk::kQuestion:
      return kQuestion;
    case Talk::kThanks:
      return kThanks;
    case Talk::kArrival:
      return kArrival;
  }
  // Reached only by a value that is none of the kinds above. The caller then gets no lines, so an
  // index must not be drawn from the result before its size is known.
  return {};
}

}  // namespace server
