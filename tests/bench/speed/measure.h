// What all measures share. The machine has other work too, so times are those of the processor, not of the clock on the
// wall, unless a line says otherwise.
#pragma once

#include <string>
#include <vector>

namespace speed {

double ThreadMs();   // that this thread has worked
double ProcessMs();  // that all threads have worked
double WallMs();
long Allocations();  // since the start, of all threads
double ResidentMegabytes();

struct Numbers : std::vector<double> {
  double Share(double share) const;  // 0.5: the middle one
  double Middle() const { return Share(0.5); }
  double Sum() const;
};

// One line of the table: what, our figure, what we aim at.
void Tell(const char* what, const std::string& figure, const char* aim);
std::string Figure(const char* format, ...) __attribute__((format(printf, 1, 2)));

}  // namespace speed
