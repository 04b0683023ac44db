// The tables. Times are milliseconds since 1970 UTC. Made-up players lie beside the real ones, so that teams, races and
// ranks need not know the difference. No table holds a user id or a device id in the clear: see keys.h.
#pragma once

namespace server {

// Can be run again on a database that has these tables, but it leaves those as they are: a column
// added here does not reach them. In SQLite the cascades work only on a connection with foreign
// keys switched on. Rows in helps have no reference at all, and points name a team without one, so
// both outlast it. Members who left keep their rows; the partial index one_team_each covers gone =
// 0 alone, so a player has at most one present team but any number of past ones. The key of racers
// lets a second insert of the same player be ignored.
inline constexpr char kSchema[] = R"sql(
CREATE TABLE IF NOT EXISTS meta (name TEXT PRIMARY KEY, value INTEGER NOT NULL) WITHOUT ROWID;

CREATE TABLE IF NOT EXISTS players (
  id INTEGER PRIMARY KEY AUTOINCREMENT,  -- user ids are made of it, so none may come back
  hash TEXT NOT NULL UNIQUE,          -- by which everybody else knows the player
  person INTEGER NOT NULL DEFAULT 0,  -- number of a made-up player, 0 for a real one
  country TEXT NOT NULL DEFAULT '',
  data TEXT NOT NULL DEFAULT '');     -- the saved profile, one flat JSON object; empty until the first save
CREATE TABLE IF NOT EXISTS logins (
  category TEXT NOT NULL, digest TEXT NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  PRIMARY KEY (category, digest)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS scores (  -- levels won by real players, one row a month
  month INTEGER NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, score INTEGER NOT NULL,
  PRIMARY KEY (month, player)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS uploads (  -- numbers of the newest uploads with points in them
  id INTEGER PRIMARY KEY, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, number INTEGER NOT NULL,
  UNIQUE (player, number));
CREATE TABLE IF NOT EXISTS archives (
  player INTEGER PRIMARY KEY REFERENCES players ON DELETE CASCADE, code TEXT NOT NULL, bytes BLOB NOT NULL);
CREATE TABLE IF NOT EXISTS mails (
  id INTEGER PRIMARY KEY, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, category INTEGER NOT NULL,
  content TEXT NOT NULL, status INTEGER NOT NULL DEFAULT 0, created INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS mails_of_player ON mails (player, status);

CREATE TABLE IF NOT EXISTS races (  -- groups of players who race each other for a while
  id INTEGER PRIMARY KEY, senior INTEGER NOT NULL, category INTEGER NOT NULL, level INTEGER NOT NULL,
  start INTEGER NOT NULL, end INTEGER NOT NULL, created INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS races_by_kind ON races (category, start, end, level);
CREATE TABLE IF NOT EXISTS racers (
  race INTEGER NOT NULL REFERENCES races ON DELETE CASCADE,
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  joined INTEGER NOT NULL,          -- a made-up player may have it in the future: until then nobody sees him
  data TEXT NOT NULL DEFAULT '{}',
  PRIMARY KEY (race, player)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS racers_by_player ON racers (player);

CREATE TABLE IF NOT EXISTS teams (
  id INTEGER PRIMARY KEY AUTOINCREMENT,  -- points name it, also when it is gone
  logo TEXT NOT NULL, name TEXT NOT NULL, description TEXT NOT NULL, status INTEGER NOT NULL,
  min_level INTEGER NOT NULL, leader INTEGER NOT NULL, founded INTEGER NOT NULL,
  lived INTEGER NOT NULL DEFAULT 0);  -- how far the life of its made-up members has been played; 0 while it sleeps
CREATE TABLE IF NOT EXISTS members (
  id INTEGER PRIMARY KEY, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
  player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE, joined INTEGER NOT NULL,
  gone INTEGER NOT NULL DEFAULT 0,    -- when he left; 0 while he is there
  admin INTEGER NOT NULL DEFAULT 0);
CREATE UNIQUE INDEX IF NOT EXISTS one_team_each ON members (player) WHERE gone = 0;
CREATE INDEX IF NOT EXISTS members_of_team ON members (team, gone);
CREATE TABLE IF NOT EXISTS helps (  -- lives given
  week INTEGER NOT NULL, team INTEGER NOT NULL, player INTEGER NOT NULL, lives INTEGER NOT NULL,
  PRIMARY KEY (week, team, player)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS points (  -- of real players in team battles and team treasures
  event INTEGER NOT NULL, team INTEGER NOT NULL, player INTEGER NOT NULL REFERENCES players ON DELETE CASCADE,
  points INTEGER NOT NULL DEFAULT 0, completed INTEGER NOT NULL DEFAULT 0,
  PRIMARY KEY (event, team, player)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS messages (
  id INTEGER PRIMARY KEY AUTOINCREMENT, team INTEGER NOT NULL REFERENCES teams ON DELETE CASCADE,
  category INTEGER NOT NULL, sender INTEGER NOT NULL, nickname TEXT NOT NULL, content TEXT NOT NULL,
  created INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS messages_of_team ON messages (team, category);
)sql";

}  // namespace server
