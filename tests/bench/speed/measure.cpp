/*
 * Gives the measures their clocks, their counts and the lines of the table. The global operator
 * new is replaced by one that counts, so a measure reads Allocations before and after its work and
 * takes the difference. The clocks are used the same way, each only against itself. Numbers
 * collects the results, Figure puts them into words and Tell prints them.
 */
#include "tests/bench/speed/measure.h"

#include <time.h>

#include <algorithm>
#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <new>
#include <numeric>

static std::atomic<long> allocations = 0;

void* operator new(size_t size) {
  ++allocations;
  // new must not return null, but malloc may for size 0, so it asks for one byte.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace speed {
namespace {

double Ms(clockid_t clock) {
  timespec now{};
  clock_gettime(clock, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) * 1e-6;
}

}  // namespace

double ThreadMs() { return Ms(CLOCK_THREAD_CPUTIME_ID); }
double ProcessMs() { return Ms(CLOCK_PROCESS_CPUTIME_ID); }
double WallMs() { return Ms(CLOCK_MONOTONIC); }
long Allocations() { return allocations; }

double ResidentMegabytes() {
  double kilobytes = 0;
  FILE* file = std::fopen("/proc/self/status", "r");
  for (char line[200]; file && std::fgets(line, sizeof line, file);) {
    // The system gives this in kB. Without the file or the line the result is 0.
    if (!std::strncmp(line, "VmRSS:", 6)) kilobytes = std::atof(line + 6);
  }
  if (file) std::fclose(file);
  return kilobytes / 1024;
}

double Numbers::Share(double share) const {
  if (empty()) return 0;
  std::vector<double> sorted = *this;
  std::sort(sorted.begin(), sorted.end());
  // Rounds the place down: for 600 numbers and 0.95 it is 569, which leaves 30 above it, 1 in 20.
  return sorted[static_cast<size_t>(share * static_cast<double>(size() - 1))];
}

double Numbers::Sum() const { return std::accumulate(begin(), end(), 0.0); }

void Tell(const char* what, const std::string& figure, const char* aim) {
  std::printf("%-55s %-34s %s\n", what, figure.c_str(), aim);
  // Each measure prints from its own process, so lines are flushed at once to keep their order.
  std::fflush(stdout);
}

std::string Figure(const char* format, ...) {
  char text[200];
  va_list values;
  va_start(values, format);
  std::vsnprintf(text, sizeof text, format, values);
  va_end(values);
  return text;
}

}  // namespace speed
