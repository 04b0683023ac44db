// The one clock. Nothing else asks the system for the time, so a script can set it and a game can be played again.
//
// Game time runs with the frames and their scale. Real time is what really passed, also while a frame took long or the
// game stood in the background. The date is UTC; local time adds the zone. All of it stands still within a frame.
#pragma once

#include <cstdint>
#include <string>
#include <utility>

namespace engine {

class Clock {
 public:
  static constexpr int64_t kTicksPerSecond = 10'000'000;          // of 100 ns
  static constexpr int64_t kUnixEpochTicks = 621355968000000000;  // 1970-01-01, in ticks since 0001-01-01

  double Now() const { return game_; }              // seconds of game time since the start
  double Delta() const { return delta_; }           // seconds of game time that this frame took
  double RealNow() const { return real_; }          // seconds since the start
  double RealDelta() const { return real_delta_; }  // seconds that this frame counts for, whatever the scale
  int64_t Frame() const { return frame_; }
  double Scale() const { return scale_; }
  void SetScale(double scale) { scale_ = scale < 0 ? 0 : scale; }

  int64_t UtcTicks() const { return utc_ticks_ + wrong_by_; }
  int64_t LocalTicks() const { return UtcTicks() + ZoneSeconds() * kTicksPerSecond; }
  int64_t UnixMillis() const { return (UtcTicks() - kUnixEpochTicks) / 10'000; }
  int ZoneSeconds() const { return ZoneSecondsAt(UtcTicks()); }
  int ZoneSecondsAt(int64_t utc_ticks) const;  // a zone may have a summer time

  // How long the machine has been running, asleep or awake: what no player can set. It begins anew with every boot,
  // whose name tells the one from the other.
  int64_t RunningTicks() const;
  const std::string& Boot() const;

  // Called by the frame loop with the seconds since the last frame. A frame counts for at most 0.1 s.
  void Advance(double seconds);
  static double MachineSeconds();  // the same at this very moment: what the frame loop measures with

  // For scripts: from here on the date runs with the frames, from the given moment and in the given zone. What lies
  // between the moments counts as time that passed. Then the player may set the device's date wrong by so much.
  void SetUtcTicks(int64_t ticks);
  void SetZoneSeconds(int seconds);
  void SetBoot(std::string name) { script_boot_ = std::move(name); }
  void SetWrongBy(int64_t ticks) { wrong_by_ = ticks; }
  int64_t WrongBy() const { return wrong_by_; }

 private:
  static int64_t SystemTicks();

  double game_ = 0, delta_ = 0, real_ = 0, real_delta_ = 0, scale_ = 1;
  int64_t frame_ = 0;
  bool scripted_ = false;
  std::string script_boot_ = "script";
  int64_t utc_ticks_ = SystemTicks(), wrong_by_ = 0;
  double running_ = MachineSeconds();
  bool zone_set_ = false;
  int zone_seconds_ = 0;
};

Clock& TheClock();

}  // namespace engine
