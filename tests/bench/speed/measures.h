// The measures. Each runs in a process of its own and tells its lines of the table.
#pragma once

namespace speed {

void MeasureFrame();
void MeasureHome();
void MeasurePhysics();
void MeasureRest();
void MeasurePicture();
void MeasureMemory();
void MeasureStart();
void MeasurePlay();
void MeasureCanvas();
void MeasureList();
void MeasureBoard();
void MeasureLake();

}  // namespace speed
