// The testers' panel and the frame rate.
#pragma once

void OfferTesterPanel();
