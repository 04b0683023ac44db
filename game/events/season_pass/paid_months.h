// Which months have a season pass: each payment is good for one.
//
// The machine may start with a wrong date, and nobody is to lose a pass to a month that never was. So the months are
// kept in the order in which the player saw them, each with the day on which he saw it last. Days only rise: a month
// that lies ahead now was none, and neither was one whose day is earlier than that of a month before it. Their passes
// are free again. Who pays on "February 7" between March 10 and March 11 has the pass in March.
#pragma once

#include "game/core/date_time.h"

namespace PaidMonths {

void Start();  // takes over what former versions stored
void Pay();
bool Has(DateTime end, DateTime now);  // the month that ends then and runs now; it takes a pass that is still free

}  // namespace PaidMonths
