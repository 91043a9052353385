// Solid things that let something behind them be seen.
#define THIN
#include lit
