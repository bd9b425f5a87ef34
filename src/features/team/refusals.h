#pragma once

// Why the server lets no battle begin, as all kinds of them and sweeps number it; each has more reasons of its own.
enum BattleRefusal { HeroesFull = 3, BagFull, NoVigour, TooHeavy, TooFewDiamonds };
void tellRefusal(int reason); // to the player
