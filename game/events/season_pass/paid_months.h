// Which months have a season pass: each payment is good for one.
//
// A date that was wrong when the machine started shows a month too early, or an old one once more. So the months are
// kept in the order in which the player saw them. Those that lie ahead now, and those to which the date had gone back
// from an earlier day than now, were none: they give their payments back.
#pragma once

#include "game/core/date_time.h"

namespace PaidMonths {

void Start();  // takes over what former versions stored
void Pay();
bool Has(DateTime end, DateTime now);  // the month that ends then and runs now; it takes a pass that is still free

}  // namespace PaidMonths
