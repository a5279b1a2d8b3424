#pragma once

class PartBase;

// What screens tell the server of the new-player guide. The Club page takes the answers.

enum class Reward { None, Earned };

void sendGuideStep(PartBase &sender, int step, Reward reward);
/// It is over on this device whatever the server says; every overlay closes.
void endGuide(PartBase &sender, Reward reward);
