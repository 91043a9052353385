// Solid things that let something behind them be seen: of their dots, evenly spread, only a part is drawn.
#define THIN
#include lit
